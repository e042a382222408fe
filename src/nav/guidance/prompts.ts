// Decides which maneuver comes next and whether it is time to speak of it: once from afar, once shortly before.
import type { Maneuver } from "../routeState";
import type { GuideParams } from "./guideParams";

export interface ManeuverProgress {
  /** The maneuver to be announced next. */
  readonly manIdx: number;
  /** Which of its prompts were spoken. */
  readonly near: boolean;
  readonly far: boolean;
}

export interface Approach {
  maneuvers: readonly Maneuver[];
  /** How far each maneuver lies from the start of the line, and the car. */
  turnsAtM: readonly number[];
  hereM: number;
  /** Beside the line nothing tells that a maneuver behind was made. */
  isOnLine: boolean;
  /** The car drives against the line, and has yet to turn round. */
  isAgainst: boolean;
  speedMs: number;
  /** When the next position may be expected. */
  nextFixS: number;
  /** The straight distance from the car to a maneuver. */
  distanceTo(maneuver: Maneuver): number;
}

export interface Reached {
  idx: number;
  distM: number;
  /** Neither prompt was spoken. */
  isSilent: boolean;
}

export interface Prompt {
  progress: ManeuverProgress;
  reached: readonly Reached[];
  /** Metres to the next maneuver; null after the last. */
  distM: number | null;
  say: "near" | "far" | null;
}

/** Who has made one turn has no time to hear of another this soon: they are told together. */
const TOGETHER_M = 50;

/** Nearer than this a driver is in the turn already. */
const TOO_LATE_M = 5;

/** With less time between them, the prompt from afar and the one shortly before would be one, said twice. */
const APART_S = 5;

/** The driver is told of the arrival when it is there; only the side of the road is worth a word before. */
export const isWorthSaying = ({ type, mod = "" }: Maneuver): boolean =>
  type !== "arrive" || mod.includes("left") || mod.includes("right");

/** Whether a maneuver follows the one before so closely that the driver hears of both at once. */
export function isToldWithLast(
  idx: number,
  { maneuvers, turnsAtM }: Pick<Approach, "maneuvers" | "turnsAtM">,
  guide: GuideParams,
): boolean {
  const maneuver = maneuvers[idx];
  const gapM = (turnsAtM[idx] ?? 0) - (turnsAtM[idx - 1] ?? 0);
  return maneuver !== undefined && isWorthSaying(maneuver) && gapM <= Math.min(TOGETHER_M, guide.MAN_NEAR_M);
}

export function nextPrompt(before: ManeuverProgress, approach: Approach, guide: GuideParams): Prompt {
  const { maneuvers, turnsAtM, hereM, isOnLine, isAgainst, speedMs, nextFixS, distanceTo } = approach;
  const reached: Reached[] = [];
  let progress = before;
  for (;;) {
    const { manIdx: idx, near, far } = progress;
    const maneuver = maneuvers[idx];
    if (!maneuver) return { progress, reached, distM: null, say: null };
    const aheadM = (turnsAtM[idx] ?? 0) - hereM;
    // The line may pass the junction before it turns there.
    const distM = Math.max(distanceTo(maneuver), aheadM);
    const isReached = distM < guide.MAN_PASSED_M || (isOnLine && aheadM < -guide.MAN_PASSED_M);
    if (maneuver.type === "depart" || isReached) {
      if (maneuver.type !== "depart") reached.push({ idx, distM, isSilent: !near && !far });
      progress = { manIdx: idx + 1, near: near && isToldWithLast(idx + 1, approach, guide), far: false };
      continue;
    }
    // Words about the next turn would be taken for this one.
    const last = maneuvers[idx - 1];
    const isInUturn = isAgainst && last?.mod?.includes("uturn");
    const isTurning = isInUturn || (last && last.type !== "depart" && hereM < (turnsAtM[idx - 1] ?? 0));
    const isDue = !isTurning && aheadM > TOO_LATE_M && isWorthSaying(maneuver);
    // On a motorway the next position may lie in the exit.
    const isNearIn = (seconds: number): boolean => distM - speedMs * seconds <= guide.MAN_NEAR_M;
    if (isDue && !near && isNearIn(nextFixS)) {
      return { progress: { ...progress, near: true }, reached, distM, say: "near" };
    }
    if (isDue && !near && !far && distM <= guide.MAN_FAR_M && !isNearIn(APART_S)) {
      return { progress: { ...progress, far: true }, reached, distM, say: "far" };
    }
    return { progress, reached, distM, say: null };
  }
}
