/*
 * Puts a composition's problem into words for the user, with a second line below the reason when
 * the draft was kept.
 */
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";
import { errText } from "../feed/errTexts";
import type { Problem } from "./composition";

const reason = errorTexts({ clip_on_its_way: "sf_video_wait", photo_on_its_way: "sf_photo_wait" }, errText);

export const problemText = (problem: Problem): string =>
  problem.isKept ? `${reason(problem)}\n${t("sf_draft_kept")}` : reason(problem);
