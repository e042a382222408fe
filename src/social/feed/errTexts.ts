/*
 * Turns the codes of refusals into keys of translated texts, with one table for the feed at large
 * and a smaller one for comments. Different codes may share a text, as "store_failed" and "no
 * storage" do.
 */
import { errorTexts } from "../../i18n/errorTexts";

/** What the user is told of a refusal, wherever people write and follow each other. */
export const errText = errorTexts({
  login_required: "sf_err_login",
  profile_required: "sf_err_profile",
  rate_limited: "sf_err_rate",
  day_cap: "sf_err_day",
  duplicate: "sf_err_dup",
  too_long: "sf_err_long",
  too_many_links: "sf_err_links",
  empty: "sf_err_empty",
  follow_cap: "sf_err_follow_cap",
  too_big: "sf_err_photo_big",
  quota: "sf_err_photo_many",
  store_failed: "sf_err_photo_store",
  "no storage": "sf_err_photo_store",
  video_off: "sf_err_video_off",
  upload_unavailable: "sf_err_video_off",
  video_long: "sf_err_video_long",
  upload_failed: "sf_err_video_up",
  video_bad: "sf_err_video_bad",
  not_found: "sf_err_notfound",
});

/**
 * Here too_long gives "sc_err_long", where errText has "sf_err_long".
 */
export const commentErrText = errorTexts(
  {
    too_long: "sc_err_long",
    day_cap: "sc_err_day",
    duplicate: "sc_err_dup",
    empty: "sc_err_empty",
    not_found: "sc_err_notfound",
  },
  errText,
);
