// Finds out whether the driver has left the route line. What follows from it is decided elsewhere.
import { relAngle } from "../../core/here/geo";

/** A heading this far from the line's direction counts only beyond this distance from it. */
export const ANGLE_CONFIRM_M = 30;
export const ANGLE_DEG = 45;
/** Slower than this a heading says little. */
export const HEADING_MIN_KMH = 5;
/** A position less exact than this is a weak one. */
export const MAX_ACC_M = 30;
/** One less exact than this tells that the line was left only together with the next. */
const EXACT_M = 15;
/** After a route that was planned without a heading the driver may first have to turn round. */
export const START_NO_ANGLE_M = 300;
/** So long a driver may take to reach a new line. */
export const SETTLE_MS = 30_000;
/** Who drives along beside the line may be on a wide road, or badly located. */
export const ALIGNED_DEG = 10;
export const ALIGNED_MULT = 2;

/** Positions in a row that were off the line, without being enough to tell yet. */
export interface DetectState {
  streak: number;
}

export interface MotionSample {
  heading: number | null;
  speedKmh: number;
  accM: number | null;
}

export interface OffRouteParams {
  offRouteM: number;
  confirmFixes: number;
  minSpeedKmh?: number;
  /** Headings do not count. */
  noAngle?: boolean;
}

/** What happened since the line was taken up. */
export interface SettleContext {
  sinceMs: number;
  pathM: number;
  /** The driver has been on it. */
  onLine: boolean;
  /** It was planned for the direction of travel. */
  lineHasHeading: boolean;
}

export const initDetectState = (): DetectState => ({ streak: 0 });
export function resetDetectState(state: DetectState): void {
  state.streak = 0;
}

export const weakFix = ({ accM }: Pick<MotionSample, "accM">): boolean => accM !== null && accM > MAX_ACC_M;

/** A new line is given time to be reached. */
export function settleParams(params: OffRouteParams, context: SettleContext): OffRouteParams {
  const settling = !context.onLine && context.sinceMs < SETTLE_MS;
  const noHeadingStart = !context.lineHasHeading && context.pathM < START_NO_ANGLE_M;
  return {
    ...params,
    offRouteM: params.offRouteM * (settling ? 2 : 1),
    noAngle: params.noAngle || settling || noHeadingStart,
  };
}

/** `distM` is the distance from the line, `segBearing` the line's direction there; null without a line. */
export function checkOffRoute(
  state: DetectState,
  { heading, speedKmh, accM }: MotionSample,
  distM: number | null,
  segBearing: number | null,
  { offRouteM, confirmFixes, minSpeedKmh = 0, noAngle }: OffRouteParams,
): boolean {
  const streak = state.streak;
  state.streak = 0;
  if (distM === null || speedKmh < minSpeedKmh) return false;
  const hasAngle = heading !== null && segBearing !== null && speedKmh >= HEADING_MIN_KMH;
  const angle = hasAngle ? Math.abs(relAngle(segBearing, heading)) : null;
  const aligned = angle !== null && angle <= ALIGNED_DEG;
  const isFar = distM > offRouteM * (aligned ? ALIGNED_MULT : 1);
  const isAstray = !noAngle && distM > ANGLE_CONFIRM_M && angle !== null && angle > ANGLE_DEG;
  if (!isFar && !isAstray) return false;
  if (streak + 1 >= Math.max(isFar ? 1 : confirmFixes, (accM ?? 0) > EXACT_M ? 2 : 1)) return true;
  state.streak = streak + 1;
  return false;
}
