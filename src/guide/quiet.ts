// When nobody but the way itself has the word: from shortly before a turn until it is done, when a prompt would cut
// off what is told, and while the driver tells the phone something.
import { metresBetween } from "../core/here/position";
import { guide as guideParams } from "../nav/guidance/guideParams";
import { isRunning as isListening } from "../nav/reports/voiceReports";
import { isWarningNear } from "../nav/reports/warnings";
import { arrivalWordsAtM, isTurning } from "../nav/route/ahead";
import { getState as getRoute } from "../nav/routeState";
import { memory } from "./memory";

/** How long a sentence takes. */
const SENTENCE_S = 4;
const S_PER_CHARACTER = 0.07;

/** How long a voice needs for a text. */
export const speechS = (text: string): number => text.length * S_PER_CHARACTER;

/** The metres to the next maneuver, when it leaves no time to speak for so long. */
function maneuverNear(talkS: number): number | null {
  const { dest, manDist: distanceM, maneuvers, manIdx, vehicle } = getRoute();
  if (!dest) return null;
  const { here, motion } = memory;
  if (isTurning()) return 0;
  const spokenM = motion.speedMs * talkS;
  const next = maneuvers[manIdx];
  if (!next || next.type?.toLowerCase() === "arrive") {
    const leftM = distanceM ?? (here && metresBetween(here, dest));
    // Nobody misses a turn there: only what the next words would cut off has to wait.
    return leftM !== null && leftM - spokenM < arrivalWordsAtM() ? leftM : null;
  }
  if (distanceM === null) return null;
  // From the first word about a turn to the turn itself nothing else is told.
  return distanceM - guideParams(vehicle).MAN_FAR_M < spokenM ? distanceM : null;
}

/** As the journal tells it. */
export type Quiet = { reason: "listening" | "warning_near" } | { reason: "maneuver_near"; manDist: number };

/**
 * Why nothing may be told that takes so long; null when nothing is in the way. A turn ends a story, while a warning
 * comes between two sentences: `pieceS` is how long it has to wait.
 */
export function whyQuiet(talkS = SENTENCE_S, pieceS = SENTENCE_S): Quiet | null {
  if (isListening()) return { reason: "listening" };
  if (isWarningNear(pieceS)) return { reason: "warning_near" };
  const distM = maneuverNear(talkS);
  return distM === null ? null : { reason: "maneuver_near", manDist: Math.round(distM) };
}
