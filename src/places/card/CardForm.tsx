/*
 * Shows the form for a place's first card or for a correction to an existing one. Typed texts live
 * in state and are trimmed on each render; sending passes them to a creator or to the corrections.
 * Both ways run through the `press` that the parent owns, so their result can be shown after the
 * form is gone. Success closes the form and reloads the card, while a refusal leaves it open with
 * everything typed.
 */
import { useState } from "react";
import { SendSaid } from "../../account/signIn/SendSaid";
import { failed } from "../../core/asking/server";
import { lang } from "../../core/language";
import { t } from "../../i18n/engine";
import { Btn, Field, Labelled, Pair, type Said, Txt, type usePress } from "../../ui/kit";
import { errText, type PlaceCard } from "../api";
import { CatPicker } from "../CatPicker";
import { correct } from "../data/corrections";
import { createCreator, sentKey } from "../data/createPlace";
import { type OpenPlace, refOf } from "../data/shownPlace";

const FIELDS = ["name", "cat", "descr", "phone", "hours", "site"] as const;
type CardTexts = Record<(typeof FIELDS)[number], string>;

interface CardFormProps {
  place: OpenPlace;
  card: PlaceCard;
  /** Otherwise it makes the first card. */
  isEdit: boolean;
  /** Says how it went, also after the form has closed. */
  press: ReturnType<typeof usePress>;
  onClose: () => void;
}

/** What anybody may write about a place. A moderator looks at it first. */
export function CardForm({ place: { opened, known }, card, isEdit, press, onClose }: CardFormProps) {
  const ref = refOf(opened, card);
  // Taken once, when the form mounts, so a card that reloads meanwhile does not move the baseline
  // that corrections are compared with. The empty texts come first and are overlaid by what the
  // card or the reference has.
  const [before] = useState((): CardTexts => {
    const its = isEdit ? card.place : { name: ref.name ?? "", cat: ref.cat ?? "" };
    return { name: "", cat: "", descr: "", phone: "", hours: "", site: "", ...its };
  });
  const [typed, setTyped] = useState(before);
  // React calls createCreator once and keeps the creator for as long as this form is mounted. The
  // parent's `key` decides when a fresh form, and with it a new creator, begins.
  const [makeCard] = useState(createCreator);
  const { isBusy, said, hush } = press;
  const edit = (field: keyof CardTexts) => (text: string) => setTyped((all) => ({ ...all, [field]: text }));
  // Picks just the six fields, because `before` may also carry others of the card, such as its id
  // and rating.
  const texts = Object.fromEntries(FIELDS.map((field) => [field, typed[field].trim()])) as CardTexts;

  const refused = (refusal: Parameters<typeof errText>[0]): Said => ({
    text: errText(refusal),
    tone: "danger",
  });

  async function create(): Promise<Said> {
    const { poiId, lat, lon } = ref;
    const { name, ...others } = texts;
    // Empty texts are left out, but the name is always sent: with only a phone filled in, the
    // request has name and phone.
    const filled = Object.fromEntries(Object.entries(others).filter(([, text]) => text));
    const reply = await makeCard({ poiId, lat, lon, lang: lang(), name, ...filled });
    // "exists" is a refusal, yet it means that a card is there already, so the place is marked as
    // waiting in that case too.
    if (reply.pending || reply.error === "exists") known.change((its) => ({ ...its, isWaiting: true }));
    return failed(reply) ? refused(reply) : good(t(sentKey(reply)));
  }

  async function change(placeId: string): Promise<Said> {
    // Others may have changed the rest meanwhile.
    const changed = FIELDS.filter((field) => texts[field] !== before[field]);
    // The name goes along even when unchanged. If only the phone differs, placeId, name and phone
    // are sent; a field that was emptied differs as well and goes as an empty text.
    const reply = await correct({
      placeId,
      name: texts.name,
      ...Object.fromEntries(changed.map((field) => [field, texts[field]])),
    });
    if (failed(reply)) return refused(reply);
    if (reply.pending) return good(t(reply.capped ? "place_pending_capped" : "place_edit_pending_awarded"));
    return good(t("place_edit_sent"));
  }

  // The reload is not awaited, so the message does not wait for it.
  function good(text: string): Said {
    onClose();
    void known.load();
    return { text, tone: isEdit ? "good" : "accent" };
  }

  const field = (
    name: Exclude<keyof CardTexts, "cat">,
    caption: string,
    placeholder: string,
    most: number,
  ) => ({
    caption,
    placeholder,
    maxLength: most,
    value: typed[name],
    onChange: edit(name),
    testID: `card-${name}`,
  });
  // The length is that of the trimmed name: " a " counts as 1 and keeps the button disabled. A
  // correction without a placeId in the reference is sent as a new card.
  return (
    <>
      {isEdit && <Txt dim>{t("place_edit_hint")}</Txt>}
      <Field {...field("name", `${t("place_name")} *`, t("place_name_ph"), 120)} />
      <Labelled caption={t("place_f_cat")}>
        <CatPicker
          title={t("place_f_cat")}
          value={typed.cat}
          onChange={edit("cat")}
          allowNone
          testID="card-cat"
        />
      </Labelled>
      <Field multiline {...field("descr", t("place_descr"), t("place_descr_ph"), 2000)} />
      <Field keyboardType="phone-pad" {...field("phone", t("place_f_phone"), t("place_f_phone_ph"), 40)} />
      <Field {...field("hours", t("place_f_hours"), t("place_f_hours_ph"), 120)} />
      <Field autoCapitalize="none" {...field("site", t("place_f_site"), t("place_f_site_ph"), 200)} />
      <Pair>
        <Btn
          block
          variant="primary"
          title={t(isEdit ? "place_edit_send" : "place_save")}
          disabled={isBusy || texts.name.length < 2}
          onPress={() => void press.run(() => (isEdit && ref.placeId ? change(ref.placeId) : create()))}
          testID="card-send"
        />
        <Btn block title={t("place_cancel")} disabled={isBusy} onPress={onClose} testID="card-cancel" />
      </Pair>
      <SendSaid said={said} onSignedIn={hush} testID="card-said" />
    </>
  );
}
