// When the guide keeps silent for the route's sake: shortly before a turn, and when a prompt would cut it off.
import { guide as guideParams } from "../nav/guidance/guideParams";
import { isNextAnnounced } from "../nav/route/ahead";
import { getState as getRoute } from "../nav/routeState";
import { memory } from "./memory";

const MANEUVER_QUIET_M = 350;
/** How long a sentence takes. */
const SENTENCE_S = 4;
const S_PER_CHARACTER = 0.07;

/** How long a voice needs for a text. */
export const speechS = (text: string): number => text.length * S_PER_CHARACTER;

/** The metres to the next maneuver of the route, other than the arrival; null when there is none. */
function maneuverAhead(): number | null {
  const { dest, manDist, maneuvers, manIdx } = getRoute();
  return !dest || maneuvers[manIdx]?.type?.toLowerCase() === "arrive" ? null : manDist;
}

/** The same, when it leaves no time to speak for so long; null when nothing is in the way. */
export function maneuverNear(talkS = SENTENCE_S): number | null {
  const distanceM = maneuverAhead();
  if (distanceM === null || distanceM <= MANEUVER_QUIET_M) return distanceM;
  const { MAN_FAR_M, MAN_NEAR_M } = guideParams(getRoute().vehicle);
  // The guide hears of a position first: what is due there is said a moment later.
  if (distanceM <= MAN_FAR_M && !isNextAnnounced()) return distanceM;
  const promptM = distanceM > MAN_FAR_M ? MAN_FAR_M : MAN_NEAR_M;
  return distanceM - promptM < memory.motion.speedMs * talkS ? distanceM : null;
}
