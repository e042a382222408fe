import { errorTexts } from "../../i18n/errorTexts";

/** What the user is told of a refusal. */
export const errText = errorTexts(
  {
    no_recipient: "dm_err_no_recipient",
    closed: "dm_err_closed",
    dm_disabled: "dm_err_disabled",
    listing_closed: "dm_err_listing_closed",
    request_limit: "dm_err_request_limit",
    rate_threads: "dm_err_rate_threads",
    rate_msgs: "dm_err_rate_msgs",
    login_required: "sf_err_login",
    net: "dm_err",
  },
  "dm_err",
);
