/*
 * Turns the outcome of a save into a line of text with a tone. A refusal is first put into words
 * by `errText`, and `saidOf` then picks the tone from those words, not from the error code.
 */
import { needsOtherSignIn } from "../account/signIn/errTexts";
import type { Refusal } from "../core/asking/server";
import { dateText } from "../i18n/dates";
import { type TextKey, t } from "../i18n/engine";
import { errorTexts } from "../i18n/errorTexts";
import type { Said } from "../ui/kit";

export const errText = errorTexts(
  {
    handle_taken: "profile_err_handle_taken",
    handle_bad: "profile_err_handle_bad",
    handle_required: "profile_err_handle_required",
    cooldown: ({ renameAfter }) =>
      t("profile_err_cooldown", { date: dateText(renameAfter as number | string) }),
    login_required: needsOtherSignIn,
    bad_value: "bday_bad",
    net: "profile_err_save",
  },
  "profile_err_save",
);

export const accent = (text: string): Said => ({ text, tone: "accent" });

/** How a save of the profile went. What the user can put right is no failure. */
export function saidOf(refusal: Refusal | null, done: TextKey = "profile_saved"): Said {
  if (!refusal) return accent(t(done));
  const text = errText(refusal);
  // `net` is given the general text `profile_err_save`, so it comes out in the danger tone; a code
  // with wording of its own, such as `cooldown`, keeps the accent.
  return text === t("profile_err_save") ? { text, tone: "danger" } : accent(text);
}
