// Leads the driver from one maneuver to the next: says what is due, and keeps the distance that the screen shows.
import { isWithin } from "../../core/elapsed";
import { metresBetween } from "../../core/here/position";
import { record } from "../../core/navlog/record";
import { getQueueDiagnostics } from "../../drive/voice/voiceQueue";
import { changeProgress, readProgress } from "../progress";
import { type Following, headingNote, isAgainst, readFollowing, type Sight } from "../route/followedLine";
import { forgetManDist, setManDist } from "../route/maneuverDistance";
import { getState, keep } from "../routeState";
import type { GuideParams } from "./guideParams";
import { isToldWithLast, nextPrompt, type Reached } from "./prompts";
import { sayManeuver } from "./sayManeuver";

/** A maneuver reached so soon after its plan could not be announced. */
const JUST_PLANNED_MS = 5000;
/** Positions come at least this often, save where the phone finds none. */
const FIX_EVERY_MS = 3000;

/** For the journal: turns of which the driver heard nothing. */
function noteSilent({ idx, distM }: Reached, { maneuvers, sinceMs }: Following, about: object): void {
  const passed = { type: maneuvers[idx]?.type, idx, distM: Math.round(distM), ...about };
  if (isWithin(JUST_PLANNED_MS, sinceMs)) {
    record("man_at_start", passed);
    return;
  }
  const { queueLen, speakingKind } = getQueueDiagnostics();
  record("man_missed", { ...passed, queue_len: queueLen, speaking_kind: speakingKind });
}

/** `sinceFixMs`: how long ago the position before was. */
export function followTurns(sight: Sight, guide: GuideParams, sinceFixMs: number | null): void {
  const following = readFollowing();
  const place = following?.place;
  if (!following || !place) return;
  const { maneuvers, turnsAtM } = following;
  const { near, far } = readProgress();
  const { progress, reached, distM, say } = nextPrompt(
    { manIdx: getState().manIdx, near, far },
    {
      maneuvers,
      turnsAtM,
      hereM: place.atM,
      isOnLine: following.isOnLine,
      isAgainst: isAgainst(),
      speedMs: sight.speedKmh / 3.6,
      nextFixS: Math.min(sinceFixMs ?? 0, FIX_EVERY_MS) / 1000,
      distanceTo: (maneuver) => metresBetween(sight, maneuver),
    },
    guide,
  );
  const { manIdx } = progress;
  const about = { sinceFixMs, ...headingNote() };
  changeProgress({ near: progress.near, far: progress.far });
  keep({ manIdx });
  for (const one of reached) if (one.isSilent) noteSilent(one, following, about);

  const maneuver = maneuvers[manIdx];
  if (distM === null || !maneuver) {
    forgetManDist();
    keep({ manDist: null });
    return;
  }
  setManDist(distM, sinceFixMs);
  if (!say) return;
  const { queueLen } = getQueueDiagnostics();
  const isFar = say === "far";
  const apart = maneuvers.findIndex((_, idx) => idx > manIdx && !isToldWithLast(idx, following, guide));
  const after = isFar ? [] : maneuvers.slice(manIdx + 1, apart < 0 ? undefined : apart);
  sayManeuver(maneuver, isFar ? distM : null, manIdx, after);
  const { type } = maneuver;
  record("man_said", { when: say, type, distM: Math.round(distM), queue_len: queueLen, ...about });
}
