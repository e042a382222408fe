import type { Refusal } from "../core/server";
import { dateText } from "../i18n/dates";
import { t } from "../i18n/engine";
import { errorTexts } from "../i18n/errorTexts";
import type { Said } from "../ui/kit";

export const errText = errorTexts(
  {
    handle_taken: "profile_err_handle_taken",
    handle_bad: "profile_err_handle_bad",
    handle_required: "profile_err_handle_required",
    cooldown: ({ renameAfter }) =>
      t("profile_err_cooldown", { date: dateText(renameAfter as number | string) }),
    login_required: "profile_login_needed",
    bad_value: "bday_bad",
  },
  "profile_err_save",
);

/** How a save of the profile went. */
export const saidOf = (refusal: Refusal | null): Said =>
  refusal ? { text: errText(refusal), tone: "danger" } : { text: t("profile_saved"), tone: "accent" };
