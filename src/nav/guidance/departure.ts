// Finds out whether the driver has left the line at a position, from what was seen since the line was taken up.
import { isWithin } from "../../core/elapsed";
import { bearingTo, relAngle } from "../../core/here/geo";
import { type LatLon, metresBetween } from "../../core/here/position";
import type { Place } from "../line/locate";
import type { MeasuredLine } from "../line/routeGeometry";
import type { Following, Sight } from "../route/followedLine";
import type { GuideParams } from "./guideParams";
import {
  checkOffRoute,
  initDetectState,
  type OffRouteParams,
  resetDetectState,
  settleParams,
  weakFix,
} from "./offRouteDetector";

export interface Departure {
  /** How far the car is beside the line, and the line's direction there. */
  offM: number;
  segBearing: number | null;
  params: OffRouteParams;
  /** Whether the car had reached the line before. */
  wasOnLine: boolean;
}

interface Settling {
  line: MeasuredLine | null;
  at: LatLon;
  /** The way driven since the line was taken up, and whether the car has been on it. */
  pathM: number;
  onLine: boolean;
  /** Since when every position was far from it; 0 when one was not. */
  farSinceMs: number;
}

/** Weak positions tell nothing of the line unless, for so long, all lie beside it by many times their error. */
const SURE_ERRORS = 3;
const SURE_MS = 10_000;
const AGAINST_DEG = 120;

const detector = initDetectState();
let settling: Settling = { line: null, at: { lat: 0, lon: 0 }, pathM: 0, onLine: false, farSinceMs: 0 };

function settle({ line }: Following, offM: number, sight: Sight, guide: GuideParams): Settling {
  if (settling.line !== line) settling = { line, at: sight, pathM: 0, onLine: false, farSinceMs: 0 };
  const onLine = settling.onLine || offM <= guide.OFF_ROUTE_M / 2;
  const drivenM = weakFix(sight) ? 0 : metresBetween(settling.at, sight);
  const at = weakFix(sight) ? settling.at : sight;
  settling = { ...settling, at, pathM: settling.pathM + drivenM, onLine };
  return settling;
}

/** At a corner the line goes on as the next stretch does: who drives straight on there leaves it. */
function bearingAt({ points }: MeasuredLine, { idx, t }: Place): number | null {
  const isAtCorner = t === 1 && idx + 2 < points.length;
  const [a, b] = isAtCorner ? [points[idx + 1], points[idx + 2]] : [points[idx], points[idx + 1]];
  return a && b ? bearingTo(a[0], a[1], b[0], b[1]) : null;
}

/** Whether the driver has turned round and drives along the line backwards. */
function goesBack(
  { place, furthest }: Following,
  sight: Sight,
  segBearing: number | null,
  guide: GuideParams,
) {
  if (!place || !furthest || sight.heading === null || segBearing === null) return false;
  const isAgainst = Math.abs(relAngle(segBearing, sight.heading)) > AGAINST_DEG;
  const backM = furthest.atM - place.atM;
  return isAgainst && sight.speedKmh >= guide.OFF_ROUTE_MIN_KMH && backM > 2 * guide.OFF_ROUTE_M;
}

/** Null while the driver is on the line, or so near the destination that the line does not matter any more. */
export function findDeparture(
  following: Following,
  dest: LatLon,
  sight: Sight,
  guide: GuideParams,
): Departure | null {
  const { line, place, heading, sinceMs } = following;
  if (!place) return null;
  const { offM } = place;
  const { pathM, onLine } = settle(following, offM, sight, guide);
  if (metresBetween(sight, dest) <= guide.OFF_ROUTE_FINISH_M) {
    resetDetectState(detector);
    return null;
  }
  const params = settleParams(
    {
      offRouteM: guide.OFF_ROUTE_M,
      confirmFixes: guide.OFF_ROUTE_CONFIRM_FIXES,
      minSpeedKmh: guide.OFF_ROUTE_MIN_KMH,
    },
    { sinceMs: sight.atMs - sinceMs, pathM, onLine, lineHasHeading: heading !== null },
  );
  const segBearing = bearingAt(line, place);
  const isFar = offM > params.offRouteM + SURE_ERRORS * (sight.accM ?? 0);
  settling.farSinceMs = isFar ? settling.farSinceMs || sight.atMs : 0;
  const isOff = weakFix(sight)
    ? isFar &&
      sight.speedKmh >= guide.OFF_ROUTE_MIN_KMH &&
      !isWithin(SURE_MS, settling.farSinceMs, sight.atMs)
    : checkOffRoute(detector, sight, offM, segBearing, params) ||
      goesBack(following, sight, segBearing, guide);
  return isOff ? { offM, segBearing, params, wasOnLine: onLine } : null;
}
