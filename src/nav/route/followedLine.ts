// The line that is being followed, measured, with the car's place on it. Each new line begins a new record, so
// that nothing learnt on the old one clings to it.
import { isWithin } from "../../core/elapsed";
import { haversine } from "../../core/here/geo";
import { type LatLon, metresBetween } from "../../core/here/position";
import { weakFix } from "../guidance/offRouteDetector";
import { angleTo, locate, type Place } from "../line/locate";
import { placeTurns } from "../line/placeTurns";
import { type MeasuredLine, measure, placeAt, pointAt } from "../line/routeGeometry";
import { beginProgress, changeProgress, NO_PROMPTS } from "../progress";
import { type Destination, emit, type Maneuver, type RouteLine } from "../routeState";
import { forgetManDist } from "./maneuverDistance";

/** The car as a position shows it. */
export interface Sight extends LatLon {
  speedKmh: number;
  /** The direction of travel; null when it says nothing. */
  heading: number | null;
  accM: number | null;
  atMs: number;
}

export interface Following {
  readonly line: MeasuredLine;
  readonly maneuvers: readonly Maneuver[];
  /** Metres from the start of the line to each maneuver. */
  readonly turnsAtM: readonly number[];
  /** The direction of travel that the line was planned for, in whole degrees. */
  readonly heading: number | null;
  readonly sinceMs: number;
  /** Where the car is; null before the first position. */
  readonly place: Place | null;
  /** Whether it is there. Farther beside the line it drives on another road, of which the line says nothing. */
  readonly isOnLine: boolean;
  /** The furthest place it reached; null until it first comes near the line. */
  readonly furthest: Place | null;
}

/** A maneuver this near when a line is taken up is already under way. */
const UNDER_WAY_M = 25;
/** Roads are longer than the straight way between two positions, and cars speed up. */
const DETOUR = 1.5;
const SLACK_M = 50;

let following: Following | null = null;
let last: Sight | null = null;
/** The last direction that said something, for who stands at a light. */
let kept: { heading: number; atMs: number } | null = null;

const HEADING_FRESH_MS = 10_000;
/** An older position is one of an earlier trip. */
const SEEN_MS = 60_000;
/** Who has never been this near the line has done nothing of it, wherever on it the nearest place lies. */
const NEAR_M = 300;
const ON_LINE_M = 60;

/** The direction of travel a moment ago. */
export const freshHeading = (): number | null =>
  kept && isWithin(HEADING_FRESH_MS, kept.atMs) ? kept.heading : null;
/** For the journal: how old the last known direction is. */
export const headingNote = () => ({
  heading_age_ms: kept && Date.now() - kept.atMs,
  heading_src: kept && "gps",
});

/** Null without a line of two points at least. */
export const readFollowing = (): Following | null => following;

/** Who drives at such an angle to the line has not turned round yet. */
const AGAINST_DEG = 120;
export function isAgainst(): boolean {
  if (!following?.place) return false;
  const { line, place } = following;
  return angleTo(line, place.idx, freshHeading()) > AGAINST_DEG;
}

/** Somebody new to the line is looked for from its start, or from the last maneuver known to be done. */
function firstPlace({ line, turnsAtM }: Following, manIdx: number, sight: Sight): Place {
  const atM = turnsAtM[manIdx - 1] ?? 0;
  const before = { ...placeAt(line, atM), atM, offM: 0 };
  const [lat, lon] = pointAt(line, before);
  const drivenM = haversine(lat, lon, sight.lat, sight.lon);
  return locate(line, before, { ...sight, drivenM, reachM: drivenM * DETOUR + SLACK_M });
}

function nextPlace({ line }: Following, before: Place, seen: Sight, sight: Sight): Place {
  const seconds = Math.max(0, sight.atMs - seen.atMs) / 1000;
  const reckonedM = ((seen.speedKmh + sight.speedKmh) / 2 / 3.6) * seconds;
  const apartM = metresBetween(seen, sight);
  const reachM = Math.max(apartM, reckonedM) * DETOUR + SLACK_M;
  return locate(line, before, { ...sight, drivenM: reckonedM || apartM, reachM });
}

/** The place on the line of a position that is no news of the drive. */
export function placeOnLine(at: LatLon): Place | null {
  const sight = { ...at, speedKmh: 0, heading: null, accM: null, atMs: 0 };
  if (!following) return null;
  const { place } = following;
  return place && last
    ? nextPlace(following, place, { ...last, speedKmh: 0 }, sight)
    : firstPlace(following, 0, sight);
}

/** What a place tells of the car on its way. */
const seenAt = (place: Place, { accM }: Sight) => ({
  place,
  isOnLine: place.offM <= Math.max(ON_LINE_M, accM ?? 0),
});

function furthestOf({ furthest }: Following, now: Place, { accM }: Sight): Place | null {
  if (furthest) return furthest.atM > now.atM ? furthest : now;
  return now.offM + (accM ?? 0) <= NEAR_M ? now : null;
}

/** Takes the next position in; `manIdx` is the maneuver that was to come next. */
export function see(sight: Sight, manIdx: number): void {
  if (following) {
    const { place } = following;
    const now =
      place && last ? nextPlace(following, place, last, sight) : firstPlace(following, manIdx, sight);
    following = { ...following, ...seenAt(now, sight), furthest: furthestOf(following, now, sight) };
  }
  last = sight;
  if (sight.heading !== null && !weakFix(sight)) kept = { heading: sight.heading, atMs: sight.atMs };
}

/** The maneuver that comes next for somebody who takes the line up where the car is. */
function findNextManeuverIdx({ maneuvers, turnsAtM, place, isOnLine }: Following): number {
  const next = maneuvers.findIndex((maneuver, idx) => {
    if (maneuver.type === "depart") return false;
    if (!place || !last || !isOnLine) return true;
    const aheadM = (turnsAtM[idx] ?? 0) - place.atM;
    return aheadM >= 0 && Math.max(aheadM, metresBetween(last, maneuver)) > UNDER_WAY_M;
  });
  if (next >= 0) return next;
  return place ? Math.max(0, maneuvers.length - 1) : 0;
}

function begin(route: RouteLine | null, heading: number | null, madeAt: number): Following | null {
  if (!route || route.points.length < 2) return null;
  const line = measure(route.points);
  const { maneuvers } = route;
  const turnsAtM = placeTurns(line, maneuvers);
  const its: Following = {
    line,
    maneuvers,
    turnsAtM,
    heading,
    sinceMs: madeAt || Date.now(),
    place: null,
    isOnLine: false,
    furthest: null,
  };
  if (!last || !isWithin(SEEN_MS, last.atMs) || last.atMs < madeAt) return its;
  return { ...its, ...seenAt(firstPlace(its, 0, last), last) };
}

/**
 * Follows a line from now on, or none. Gives what becomes of the state. `madeAt`: when the other script context took
 * the line up. What this one saw of the car before that may lie far behind the line's start.
 */
export function follow(line: RouteLine | null, heading: number | null = null, madeAt = 0) {
  following = begin(line, heading, madeAt);
  forgetManDist();
  changeProgress(NO_PROMPTS);
  return {
    line,
    maneuvers: line?.maneuvers ?? [],
    manIdx: following ? findNextManeuverIdx(following) : 0,
    manDist: null,
    prog: null,
  };
}

/** Makes for another destination, or none: whatever was known of the way to the one before is gone. */
export function headFor(dest: Destination | null): void {
  beginProgress();
  emit({
    ...follow(null),
    dest,
    variants: [],
    remainKm: null,
    remainRoad: false,
    planning: false,
    limit: null,
    stop: null,
  });
}
