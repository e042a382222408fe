/*
 * Shows the draft's photos as a strip, with a tile to add more while there is room. Picked files
 * go to the form, which hands back photos with a state of their own, and this card turns that
 * state into a busy mark or a retry. Order carries meaning: the first photo is the main one, and a
 * tap on another asks the form to put it first. The `press` comes from the owner, which shows what
 * adding had to say beside its other messages.
 */
import { StyleSheet } from "react-native";
import { t } from "../../i18n/engine";
import { pickPhotos } from "../../photos/sendPhotos";
import { Icon } from "../../ui/icons/Icon";
import { Card, Heading, PhotoStrip, type StripPhoto, Tap, Txt, type usePress } from "../../ui/kit";
import { FS, R, SP, usePalette } from "../../ui/theme";
import { photoSource } from "../api";
import { errText } from "../terms";
import { type DraftPhoto, PHOTOS_MAX } from "./draft";
import type { SellForm } from "./sellForm";

/**
 * Used for the strip and for the add tile, so that the tile lines up with the photos.
 */
const SIDE = 96;
/** What the server has, and not a file of this phone. */
const isOnServer = ({ id, uri }: DraftPhoto): boolean => id !== null && uri.startsWith("http");

interface PhotosCardProps {
  form: SellForm;
  photos: readonly DraftPhoto[];
  press: ReturnType<typeof usePress>;
}

export function PhotosCard({ form, photos, press }: PhotosCardProps) {
  const add = () =>
    press.run(async () => {
      // Counts failed and unfinished photos too, since they hold their places until removed.
      const free = PHOTOS_MAX - photos.length;
      const picked = await pickPhotos(free);
      // All that was picked goes to the form, even beyond `free`. With two places left and three
      // picked, the three are handed over and the message about the limit follows; a cancelled
      // pick adds nothing and says nothing.
      if (picked.length > 0) form.addPhotos(picked);
      // A picker may give more than it was asked for.
      if (picked.length <= free) return null;
      return { text: t("mk_err_photos_max", { n: PHOTOS_MAX }), tone: "danger" };
    });
  // A photo is loaded from the server when it has an id and its address is a web one. One that has
  // just been sent keeps showing the phone's own file, even with an id.
  const shown = photos.map((photo, index): StripPhoto => {
    const { key, id, uri, state } = photo;
    return {
      key,
      ...(id && isOnServer(photo) ? photoSource(id) : { uri }),
      label: `${t("mk_photos")} ${index + 1}`,
      on: index === 0,
      ...(index === 0 && { badge: t("mk_ph_main") }),
      ...(state === "up" && { state: "busy" }),
      ...(state === "err" && { state: { failed: t("mk_ph_retry") } }),
      // A failed photo uses its tap for the retry, so it can't be made the main one by a tap until
      // it leaves that state.
      onPress: () => (state === "err" ? form.retryPhoto(key) : form.putFirst(key)),
      onRemove: () => form.removePhoto(key),
      removeLabel: t("mk_ph_del"),
    };
  });
  return (
    <Card testID="sell-photos">
      <Heading title={`${t("mk_photos")} *  ${photos.length}/${PHOTOS_MAX}`} />
      <PhotoStrip photos={shown} width={SIDE} height={SIDE}>
        {photos.length < PHOTOS_MAX && <AddTile isBusy={press.isBusy} onPress={() => void add()} />}
      </PhotoStrip>
      {photos.length > 1 && (
        <Txt size={FS.cap} dim>
          {t("mk_ph_hint")}
        </Txt>
      )}
    </Card>
  );
}

/**
 * Disabled while a pick is running, so a second tap can't open another picker with the same count
 * of free places.
 */
function AddTile({ isBusy, onPress }: { isBusy: boolean; onPress: () => void }) {
  const c = usePalette();
  return (
    <Tap
      onPress={onPress}
      disabled={isBusy}
      style={[styles.add, { borderColor: c.accent }]}
      testID="sell-photo-add"
    >
      <Icon name="camera" color={c.accent} size={26} />
      <Txt size={FS.sm} weight="700" color={c.accent} center>
        {t("mk_ph_add")}
      </Txt>
    </Tap>
  );
}

/** Why a photo did not get there: the photo itself has room for "Retry" alone. */
export function problemText(photos: readonly DraftPhoto[]): string | null {
  // Failed photos without a known reason are passed over, and of several with one the first in the
  // strip is told.
  const problem = photos.find((photo) => photo.state === "err" && photo.problem)?.problem;
  return problem ? errText(problem) : null;
}

const styles = StyleSheet.create({
  add: {
    width: SIDE,
    height: SIDE,
    alignItems: "center",
    justifyContent: "center",
    gap: SP.s1,
    padding: SP.s1,
    borderWidth: 1.5,
    borderStyle: "dashed",
    borderRadius: R.sm,
  },
});
