// What lies ahead on the route, for the map, the panel and the voice guide. Questions only.
import { bearingTo, haversine } from "../../core/here/geo";
import type { LatLon } from "../../core/here/position";
import { guide } from "../guidance/guideParams";
import { isWorthSaying } from "../guidance/prompts";
import { placeAt, pointAt } from "../line/routeGeometry";
import { readProgress } from "../progress";
import { getState, type LinePoint, type Maneuver } from "../routeState";
import { isAgainst, placeOnLine, readFollowing } from "./followedLine";

const LOOK_AHEAD_M = 120;
/** Farther than this from the line its direction says nothing to the driver. */
const OFF_LINE_M = 80;
/** So far behind its middle a driver is out of a turn. */
const TURN_M = 25;
/** A shorter way has no direction. */
const DIRECTION_M = 5;

const between = (a: LinePoint, b: LinePoint): number => haversine(a[0], a[1], b[0], b[1]);

/** The direction in which the route goes on from a position; null without a line near it. */
export function bearingAhead(at: LatLon | null = getState().lastFix, aheadM = LOOK_AHEAD_M): number | null {
  const following = readFollowing();
  const place = at && placeOnLine(at);
  if (!following || !place || place.offM > OFF_LINE_M) return null;
  const { line } = following;
  const foot = pointAt(line, place);
  const target = pointAt(line, placeAt(line, place.atM + aheadM));
  return between(foot, target) < DIRECTION_M ? null : bearingTo(foot[0], foot[1], target[0], target[1]);
}

/** Points of the line every `stepM` ahead, nearer than `limitM`, `count` at most. */
export function routeAheadPoints(stepM = 4000, limitM = 12_000, count = 3): LinePoint[] {
  const { line, prog } = getState();
  const points = line?.points ?? [];
  const ahead: LinePoint[] = [];
  let walkedM = 0;
  for (let at = prog?.idx ?? 0; at + 1 < points.length && ahead.length < count; at++) {
    const next = points[at + 1] as LinePoint;
    walkedM += between(points[at] as LinePoint, next);
    if (walkedM >= limitM) break;
    if (walkedM >= (ahead.length + 1) * stepM) ahead.push(next);
  }
  return ahead;
}

export interface NextManeuver {
  m: Maneuver;
  /** Metres. */
  dist: number;
}

const nextIdx = (): number => {
  const { maneuvers, manIdx } = getState();
  const atM = readFollowing()?.place?.atM ?? 0;
  // A way may begin with a U-turn: it is there, but not made.
  if (atM < TURN_M && maneuvers[manIdx - 1]?.mod?.includes("uturn") && isAgainst()) return manIdx - 1;
  return maneuvers.findIndex((one, at) => at >= manIdx && one.type !== "depart");
};

/** What the driver has to do next. */
export function nextManeuver(): NextManeuver | null {
  const { dest, line, maneuvers, manIdx, manDist, lastFix } = getState();
  const at = nextIdx();
  const m = maneuvers[at];
  if (!dest || !line || !m) return null;
  if (at < manIdx) return { m, dist: 0 };
  if (at === manIdx && manDist !== null) return { m, dist: manDist };
  const from = lastFix ? ([lastFix.lat, lastFix.lon] as const) : line.points[0];
  return { m, dist: from ? between(from, [m.lat, m.lon]) : 0 };
}

/** Whether the car is in a turn, or has just left it: the driver has no ear for anything else. */
export function isTurning(): boolean {
  const following = readFollowing();
  const last = getState().manIdx - 1;
  const lastAtM = following?.turnsAtM[last];
  if (!following?.place || !following.isOnLine || lastAtM === undefined) return false;
  return following.maneuvers[last]?.type !== "depart" && following.place.atM < lastAtM + TURN_M;
}

/** From the first word about a turn, or about the side on which the destination lies, until it is done. */
export function isTurnAnnounced(): boolean {
  const { near, far } = readProgress();
  return near || far || isTurning();
}

/** The maneuver after the next one, when it follows so soon that the driver should know of it. */
export function thenManeuver(): { m: Maneuver } | null {
  const { maneuvers, vehicle } = getState();
  const at = nextIdx();
  const [next, m] = [maneuvers[at], maneuvers[at + 1]];
  if (!next || !m) return null;
  const apartM = between([next.lat, next.lon], [m.lat, m.lon]);
  return apartM > guide(vehicle).THEN_MAN_M ? null : { m };
}

/** How near the destination the driver hears of it next, in metres, when only the arrival is left. */
export function arrivalWordsAtM(): number {
  const { vehicle, maneuvers, manIdx } = getState();
  const { near, far, almost } = readProgress();
  const { MAN_FAR_M, MAN_NEAR_M, DEST_ALMOST_M, DEST_ARRIVE_M } = guide(vehicle);
  const arrival = maneuvers[manIdx];
  const hasSide = arrival !== undefined && isWorthSaying(arrival);
  if (hasSide && !near && !far) return MAN_FAR_M;
  if (!almost) return DEST_ALMOST_M;
  return hasSide && !near ? MAN_NEAR_M : DEST_ARRIVE_M;
}
