/*
 * Turns the error codes of the ways to sign in into texts for the user. Each table maps codes to
 * text keys, with a last key for codes it does not name.
 */
import { mustSignInAgain } from "../../core/who/expired";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";

/** For who was refused what not every sign-in allows: theirs may only have run out. */
export const needsOtherSignIn = (): string =>
  t(mustSignInAgain.read() ? "sf_err_login" : "profile_login_needed");

export const mailErrText = errorTexts(
  {
    bad_email: "mail_bad_email",
    expired: "mail_expired",
    too_many: "mail_too_many",
    bad_code: "mail_bad_code",
    trip: "sign_out_trip",
    full: "phone_full",
    net: "mail_fail",
  },
  "mail_fail",
);

export const lineErrText = errorTexts(
  { trip: "sign_out_trip", full: "phone_full", net: "line_no_token" },
  "line_no_token",
);

/**
 * `login_required` is given as a function, so the expired sign-in is looked up when the error is
 * told, not when this module loads.
 */
export const linkErrText = errorTexts(
  {
    bad_code: "link_err_bad",
    used: "link_err_used",
    expired: "link_err_expired",
    same_device: "link_err_same",
    login_required: needsOtherSignIn,
    net: "link_err",
  },
  "link_err",
);
