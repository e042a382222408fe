/*
 * Edits one vacancy in a sheet, new or existing, from a draft kept in a form object made by
 * vacancyFormFor. The outer component decides when a fresh Form is mounted; the inner one passes
 * every change into the draft and draws from it. Saving goes through the same form object, and a
 * refusal stays in it as saveError, which is shown above the button. After a good save the caller
 * is told first, and then the sheet is closed.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { SendSaid } from "../../account/signIn/SendSaid";
import { UNNAMED } from "../../core/asking/transport";
import { isBlank } from "../../core/isBlank";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import {
  Btn,
  Chip,
  ChipRow,
  Chips,
  Field,
  Labelled,
  Sheet,
  StatusLine,
  useBegin,
  useLoaded,
} from "../../ui/kit";
import { SP } from "../../ui/theme";
import type { Vacancy } from "../api";
import { type VacancyDraft, vacancyFormFor } from "../data/vacancyForm";
import { EMPLOYMENT_TYPES, VACANCY_CATEGORIES, VACANCY_CURRENCIES } from "../data/vocabulary";
import { useIsThere } from "../requests/useOpening";

interface VacancyEditorSheetProps {
  open: boolean;
  /** Null for a new one. */
  vacancy: Vacancy | null;
  onClose: () => void;
  onSaved: () => void;
}

/**
 * Changing the key makes React mount a new Form, which is what starts a new draft. The count rises
 * on opening only: closed at 0, opened at 1, still 1 while closing, and 2 at the next opening.
 */
export function VacancyEditorSheet({ open, vacancy, ...rest }: VacancyEditorSheetProps) {
  // It begins anew at each opening, and slides out as it was.
  const [opening, setOpening] = useState({ open, count: 0 });
  // Setting state while rendering makes React draw again at once, before the children, so no Form
  // is drawn with the key of the former opening. The condition is false on that second pass, which
  // ends the loop.
  if (open !== opening.open) setOpening({ open, count: opening.count + (open ? 1 : 0) });
  // True for null as well as for a vacancy without an id, so both are treated as new. The button
  // text in Form follows the same test.
  const title = t(vacancy?.id === undefined ? "vac_new" : "vac_edit");
  return (
    <Sheet open={open} title={title} onClose={rest.onClose}>
      <Form key={opening.count} vacancy={vacancy} {...rest} />
    </Sheet>
  );
}

/**
 * The word is both key and label, so the draft holds exactly the text that is shown.
 */
const listed = (words: readonly string[]) => words.map((key) => ({ key, label: key }));

/** Why a vacancy stays as it was. */
export const vacancyErrText = errorTexts(
  {
    login_required: "biz_login",
    net: "vac_err_net",
    [UNNAMED]: "sf_err_other",
    // A function and not a key, because this text needs the caption of the pay field put into it.
    bad_pay: () => t("mk_err_attr_bad", { f: t("vac_pay") }),
  },
  ({ error }) => t("vac_err", { why: error }),
);

/**
 * Kept outside the component so that each render passes the same object.
 */
const EACH_OPENING = { eachOpening: true };

/**
 * Lives for one opening. A different vacancy reaches it only through a new key, since the draft is
 * made on the first render.
 */
function Form({ vacancy, onClose, onSaved }: Omit<VacancyEditorSheetProps, "open">) {
  // The initializer runs once per mount; calling vacancyFormFor in the body would call it again at
  // each render.
  const [form] = useState(() => vacancyFormFor(vacancy));
  const { values: draft, isSaving, saveError } = useLoaded(form, EACH_OPENING);
  const begun = useBegin(form);
  const isThere = useIsThere();
  // Makes the change handler for one field: set("city")("Riga") calls form.edit with city as
  // "Riga". Chips use it just as the text fields do, since the draft takes their choice as text
  // too.
  const set = (name: keyof VacancyDraft) => (text: string) => form.edit({ [name]: text });

  async function save(): Promise<void> {
    // The flag is read from the form itself, because the one from the last render may be out of
    // date when two presses come quickly. A truthy result of form.save is a refusal: the sheet
    // stays open with the draft in it.
    if (form.read().isSaving || (await form.save())) return;
    onSaved();
    // Asked after the wait, during which the user may have closed the sheet or opened it for
    // another vacancy. The save is reported to the caller either way.
    if (isThere()) onClose();
  }

  // Whatever is not "closed" counts as active, and a press on the chip writes the opposite of what
  // it shows.
  const isClosed = draft.status === "closed";
  const button = t(vacancy?.id === undefined ? "vac_publish" : "vac_save");
  return (
    <>
      <StatusLine {...(saveError ? null : begun)} testID="vac-begun" />
      <Field
        caption={t("vac_name")}
        placeholder={t("vac_name_ph")}
        value={draft.title}
        onChange={set("title")}
        testID="vac-title"
      />
      <Labelled caption={t("mk_cat")}>
        <ChipRow>
          {VACANCY_CATEGORIES.map((category) => (
            <Chip
              key={category}
              look="bordered"
              label={category}
              on={category === draft.category}
              onPress={() => set("category")(category)}
            />
          ))}
        </ChipRow>
      </Labelled>
      <Labelled caption={t("vac_type")}>
        <Chips
          look="bordered"
          items={listed(EMPLOYMENT_TYPES)}
          value={draft.employmentType}
          onChange={set("employmentType")}
        />
      </Labelled>
      <Labelled caption={t("vac_pay")}>
        <View style={styles.pay}>
          <Field
            placeholder={t("vac_pay_from")}
            keyboardType="decimal-pad"
            value={draft.salaryMin}
            onChange={set("salaryMin")}
            style={styles.sum}
            testID="vac-min"
          />
          <Field
            placeholder={t("vac_pay_to")}
            keyboardType="decimal-pad"
            value={draft.salaryMax}
            onChange={set("salaryMax")}
            style={styles.sum}
            testID="vac-max"
          />
        </View>
      </Labelled>
      <Labelled caption={t("vac_currency")}>
        <ChipRow>
          {VACANCY_CURRENCIES.map((currency) => (
            <Chip
              key={currency}
              look="bordered"
              label={currency}
              on={currency === draft.currency}
              onPress={() => set("currency")(currency)}
            />
          ))}
        </ChipRow>
      </Labelled>
      <Field
        caption={t("vac_schedule")}
        placeholder={t("vac_schedule_ph")}
        value={draft.schedule}
        onChange={set("schedule")}
      />
      <Field
        caption={t("vac_skills")}
        placeholder={t("vac_skills_ph")}
        value={draft.skills}
        onChange={set("skills")}
      />
      <Field
        multiline
        maxLength={500}
        caption={t("vac_descr")}
        placeholder={t("vac_descr_ph")}
        value={draft.description}
        onChange={set("description")}
      />
      <Field
        caption={t("vac_city")}
        placeholder={t("vac_city_ph")}
        value={draft.city}
        onChange={set("city")}
      />
      <Labelled caption={t("vac_status")}>
        <Chip
          look="bordered"
          on={!isClosed}
          label={t(isClosed ? "vac_closed" : "vac_active")}
          onPress={() => set("status")(isClosed ? "active" : "closed")}
          style={styles.status}
          testID="vac-status"
        />
      </Labelled>
      <SendSaid
        said={saveError && { text: vacancyErrText(saveError), tone: "danger" }}
        onSignedIn={form.hush}
        testID="vac-said"
      />
      <Btn
        block
        variant="primary"
        title={isSaving ? t("loading") : button}
        disabled={isSaving || isBlank(draft.title)}
        onPress={() => void save()}
        testID="vac-save"
      />
    </>
  );
}

/**
 * With minWidth at 0 the two pay fields can shrink below the width of their content and share the
 * row evenly; alignSelf keeps the status chip from stretching.
 */
const styles = StyleSheet.create({
  pay: { flexDirection: "row", gap: SP.s2 },
  sum: { flex: 1, minWidth: 0 },
  status: { alignSelf: "flex-start" },
});
