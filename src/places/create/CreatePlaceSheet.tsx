// A new place anywhere in the world, with one photo.
import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import type { LatLon } from "../../core/here/position";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { MapPickerModal } from "../../map/picker/MapPickerModal";
import { sendPhotos } from "../../photos/sendPhotos";
import type { PickedPicture } from "../../platform/gallery.types";
import {
  Btn,
  Card,
  Field,
  Heading,
  Labelled,
  type Said,
  Sheet,
  showDialog,
  Txt,
  usePress,
} from "../../ui/kit";
import { errText, photoUp } from "../api";
import { CatPicker } from "../CatPicker";
import { createCreator, sentKey } from "../data/createPlace";
import { PhotoField } from "./PhotoField";

/**
 * Make a new object for each opening: the sheet compares it by identity. A null `at` is allowed,
 * and the user then has to pick the point before sending.
 */
export interface StartingPoint {
  at: LatLon | null;
  city: string;
}

interface FormProps {
  start: StartingPoint;
  onClose: () => void;
  /**
   * Called once the place is created and its photo, if any, has been tried. The id is undefined
   * when the reply carried none.
   */
  onSuccess: (placeId: string | undefined) => void;
  /**
   * Told false just before a request leaves and, when the reply is there, whether it succeeded.
   */
  onTried: (isSent: boolean) => void;
}

interface CreatePlaceSheetProps extends Omit<FormProps, "start" | "onTried"> {
  /** Opens the form at this point; null closes it. */
  start: StartingPoint | null;
}

export function CreatePlaceSheet({ start, ...rest }: CreatePlaceSheetProps) {
  // It slides out as it was, and begins anew at the next opening, unless it is still to be sent or on its way.
  const [last, setLast] = useState({ start, count: 0 });
  // True from the moment a request leaves until one succeeds, so it covers both a failed attempt
  // and one still on its way.
  const [isUnsent, setUnsent] = useState(false);
  // Setting state while rendering is allowed here because the condition is false at the next pass.
  // `count` is the key of the form: the first opening makes it 1, and the next one 2, with empty
  // fields. While something is unsent the count stays, so the same form comes back with its texts
  // and its point, and the new start is not read.
  if (start && start !== last.start) setLast({ start, count: last.count + (isUnsent ? 0 : 1) });
  return (
    <Sheet open={start !== null} title={t("places_create_title")} onClose={rest.onClose}>
      {last.start && (
        <Form key={last.count} start={last.start} onTried={(isSent) => setUnsent(!isSent)} {...rest} />
      )}
    </Sheet>
  );
}

/**
 * A value of the picker only. It is never sent as `cat`: the user's own words go out as `catFree`
 * instead.
 */
const OWN = "custom";
/** Sent in place of a category that was left empty; the server knows it in this language. */
const SOME_PLACE = "Интересное место";

/**
 * Taken from `errText`, so that whatever is refused here can be passed on to it unchanged.
 */
type Refused = Parameters<typeof errText>[0];

/** Somebody who only has to drive further is signed in. */
const needsSignIn = ({ error, right }: Refused): boolean =>
  error === "login_required" || (error === "km_required" && !(right as { real?: boolean } | undefined)?.real);

const refusals = errorTexts(
  {
    // One code with two meanings: whoever is not signed in is told to do so, and whoever is gets
    // the text `errText` makes of the refusal.
    km_required: (refusal) => (needsSignIn(refusal) ? t("places_err_sign_in") : errText(refusal)),
    login_required: "app_place_login",
    exists: "places_err_exists",
    net: "places_err_save",
  },
  "places_err_save",
);
const bad = (text: string): Said => ({ text, tone: "danger" });

function Form({ start, onClose, onSuccess, onTried }: FormProps) {
  const [name, setName] = useState("");
  const [cat, setCat] = useState("beach");
  const [ownCat, setOwnCat] = useState("");
  const [descr, setDescr] = useState("");
  const [hours, setHours] = useState("");
  // Copied from `start` at mounting; from then on only the map picker changes it.
  const [point, setPoint] = useState({ ...start, address: "" });
  const [photo, setPhoto] = useState<PickedPicture | null>(null);
  const [isPicking, setPicking] = useState(false);
  // Keeps a fresh form from complaining. After the first press the complaint follows the fields
  // and goes away as they are filled in.
  const [isTried, setTried] = useState(false);
  // Made once and used for each attempt of this form; only a form with a new key gets another.
  const [create] = useState(createCreator);
  const { isBusy, said, run, hush } = usePress();

  // The name is checked first and without its outer spaces: " a " counts as one character and is
  // refused. The point is asked for only when the name will do.
  const missing = name.trim().length < 2 ? t("places_err_name") : point.at ? null : t("places_err_point");

  // A pick without both coordinates leaves the point where it was. The update builds on the latest
  // state, not on the one of the render that made this function.
  const choose = (address: string, city: string, lat?: number, lon?: number) =>
    setPoint((now) => ({
      at: lat === undefined || lon === undefined ? now.at : { lat, lon },
      address: address || now.address,
      city: city || now.city,
    }));

  async function publish(): Promise<Said | null> {
    setTried(true);
    // Gives nothing to say, because the text of `missing` is drawn below once `isTried` is set.
    // The check of the point also tells the compiler that it is there.
    if (missing || !point.at) return null;
    // Has to come before the request: if the sheet is closed and opened again meanwhile, the same
    // form is kept rather than replaced by an empty one.
    onTried(false);
    const reply = await create({
      ...point.at,
      name: name.trim(),
      ...(cat === OWN ? { catFree: ownCat.trim() || SOME_PLACE } : { cat }),
      descr: descr.trim() || null,
      hours: hours.trim() || null,
      lang: lang(),
    });
    onTried(!failed(reply));
    // The sheet stays open with everything filled in, ready for another try.
    if (failed(reply)) return bad(refusals(reply));
    const { placeId } = reply;
    // The empty string only satisfies the type, since photos are sent below only when there is an
    // id.
    const upload: Parameters<typeof sendPhotos>[1]["upload"] = (small, exif) =>
      photoUp(placeId ?? "", small, exif);
    // Without a photo or an id nothing is sent and `sent` is undefined, so the dialog mentions no
    // photo. A photo that fails does not undo the place: the lists are told and the sheet closes
    // just the same.
    const [sent] = photo && placeId ? await sendPhotos([photo], { upload }) : [];
    onSuccess(placeId);
    onClose();
    // The place is there all the same, and takes photos on its card.
    showDialog(
      t("places_publish_btn"),
      [t(sentKey(reply)), sent && failed(sent) && t("ph_err")].filter(Boolean).join(" "),
    );
    // Nothing to say in the form, which is closing; the dialog has told it.
    return null;
  }

  const where = [point.city, point.address].filter(Boolean).join(", ");
  // After a first try, what is missing hides the last reply, as it has to be put right first. The
  // button is disabled while a request runs, which keeps a second press from sending the place
  // again.
  return (
    <>
      <Field
        caption={`${t("places_name_ph")} *`}
        placeholder={t("places_name_example")}
        value={name}
        onChange={setName}
        maxLength={120}
        testID="create-name"
      />
      <Labelled caption={t("places_cat_label")}>
        <CatPicker
          title={t("places_cat_label")}
          value={cat}
          onChange={setCat}
          customKey={OWN}
          testID="create-cat"
        />
        {cat === OWN && (
          <Field placeholder={t("places_own_cat_ph")} value={ownCat} onChange={setOwnCat} maxLength={60} />
        )}
      </Labelled>
      <Card>
        <Heading icon="map-pin" title={t("places_loc_label")} />
        {where !== "" && <Txt weight="600">{where}</Txt>}
        <Txt dim testID="create-at">
          {point.at
            ? t("places_point_at", { at: `${point.at.lat.toFixed(5)}, ${point.at.lon.toFixed(5)}` })
            : t("places_no_point")}
        </Txt>
        <Btn
          icon="map"
          title={t("places_pick_on_map")}
          onPress={() => setPicking(true)}
          testID="create-pick"
        />
      </Card>
      <Field
        multiline
        caption={t("places_descr_label")}
        placeholder={t("places_descr_ph")}
        value={descr}
        onChange={setDescr}
        maxLength={1000}
        testID="create-descr"
      />
      <PhotoField photo={photo} onChange={setPhoto} />
      <Field
        caption={t("places_hours_label")}
        placeholder={t("places_hours_ph")}
        value={hours}
        onChange={setHours}
        maxLength={120}
        testID="create-hours"
      />
      <SendSaid said={isTried && missing ? bad(missing) : said} onSignedIn={hush} testID="create-said" />
      <Btn
        lg
        block
        variant="primary"
        title={t("places_publish_btn")}
        disabled={isBusy}
        onPress={() => void run(publish)}
        testID="create-send"
      />
      <MapPickerModal open={isPicking} onClose={() => setPicking(false)} onSelect={choose} />
    </>
  );
}
