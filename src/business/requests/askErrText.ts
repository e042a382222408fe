/*
 * Turns a refusal code into a text for the user. Codes with a fixed text name its key, while three
 * build theirs from details that came with the refusal, and each of these has a fallback for a
 * missing detail.
 */
import { entryOf } from "../../core/checked";
import { dateText, type Moment } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";

const MISSING: Readonly<Record<string, TextKey>> = {
  first_name: "hs_miss_first_name",
  last_name: "hs_miss_last_name",
  photo: "hs_miss_photo",
  bio: "hs_miss_bio",
  business: "hs_miss_business",
};
/**
 * Told when the refusal itself names no limit; a limit of 0 would be shown as 0.
 */
const USUAL_LIMIT = 5;

/** What an employer is told of a request for contacts that was not taken. */
export const askErrText = errorTexts(
  {
    profile_incomplete: ({ missing }) => {
      const names = (missing as readonly string[] | undefined)?.map((key) => {
        // A key that is not in `MISSING` is shown as it came: `["photo", "x"]` gives the text for
        // the photo, a comma and "x".
        const its = entryOf(MISSING, key);
        return its ? t(its) : key;
      });
      return t("hs_err_profile", { f: names?.join(", ") ?? "" });
    },
    too_soon: ({ retryAt }) => t("hs_err_too_soon", { d: dateText((retryAt as Moment) ?? Date.now()) }),
    daily_limit: ({ limit }) => t("hs_err_daily_limit", { n: (limit as number) ?? USUAL_LIMIT }),
    not_recruiter: "hs_err_not_recruiter",
    cannot_request_self: "hs_err_self",
    login_required: "hs_err_login",
    net: "hs_err_net",
  },
  "hs_err_net",
);
