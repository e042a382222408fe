// How fast and whither the phone moves, worked out from where it has been: many phones tell neither, and some tell
// a speed of 0 throughout.

import type { Fix } from "./fix";
import { SPD_MAX_MS } from "./geo";
import { type LatLon, metresBetween, scatterM } from "./position";

/** The way so far (a Kalman filter): each position corrects it by as much as its accuracy is worth. */
interface Way extends LatLon {
  readonly northMs: number;
  readonly eastMs: number;
  /** How unsure place and speed are: their variances, and their covariance. */
  readonly placeVar: number;
  readonly jointVar: number;
  readonly speedVar: number;
  readonly ts: number;
}

export interface Motion {
  readonly way: Way | null;
  /** Where the phone stands, its positions wandering about that place; null while it is on the way. */
  readonly standsAt: Fix | null;
  /** It has told a speed, so that one of 0 means that it stands. Some tell 0 while they move: that ends it. */
  readonly tellsSpeeds: boolean;
}
export const UNMOVED: Motion = { way: null, standsAt: null, tellsSpeeds: false };

const METRES_PER_DEGREE = 111_195;
const eastMetresPerDegree = (lat: number): number => METRES_PER_DEGREE * Math.cos((lat * Math.PI) / 180);

const ACC_LEAST_M = 3;
const UNKNOWN_ACC_M = 20;
/** After so long without positions the way begins anew. */
const LOST_S = 60;
/** At first it may be anything up to a motorway's speed. */
const ANY_SPEED_VAR = 400;
/** How much the speed changes by itself in a second while somebody just goes on, and while a car brakes or turns. */
const STEADY_VAR = 0.03;
const UNSTEADY_VAR = 5;
/** So many times farther off than usual, and somebody must have braked, started or turned. */
const SURPRISE = 1.5;
/** A speed counts from so many times its own error on. */
const SURE = 2;

function wayTo(before: Way | null, { lat, lon, acc, ts }: Fix): Way {
  const errorVar = Math.max(ACC_LEAST_M, acc ?? UNKNOWN_ACC_M) ** 2 / 2;
  const s = before ? (ts - before.ts) / 1000 : LOST_S;
  if (!before || s < 0 || s >= LOST_S)
    return { lat, lon, northMs: 0, eastMs: 0, placeVar: errorVar, jointVar: 0, speedVar: ANY_SPEED_VAR, ts };
  const eastM = eastMetresPerDegree(lat);
  const offNorthM = (lat - before.lat) * METRES_PER_DEGREE - before.northMs * s;
  const offEastM = (lon - before.lon) * eastM - before.eastMs * s;
  const placeVarAfter = (changeVar: number): number =>
    before.placeVar + 2 * s * before.jointVar + s ** 2 * before.speedVar + (changeVar * s ** 3) / 3;
  const expectedVar = placeVarAfter(STEADY_VAR) + errorVar;
  const isSurprise = offNorthM ** 2 + offEastM ** 2 > SURPRISE ** 2 * expectedVar;
  const changeVar = isSurprise ? UNSTEADY_VAR : STEADY_VAR;
  const placeVar = placeVarAfter(changeVar);
  const jointVar = before.jointVar + s * before.speedVar + (changeVar * s ** 2) / 2;
  const placeShare = placeVar / (placeVar + errorVar);
  const speedShare = jointVar / (placeVar + errorVar);
  return {
    lat: lat - ((1 - placeShare) * offNorthM) / METRES_PER_DEGREE,
    lon: lon - ((1 - placeShare) * offEastM) / eastM,
    northMs: before.northMs + speedShare * offNorthM,
    eastMs: before.eastMs + speedShare * offEastM,
    placeVar: (1 - placeShare) * placeVar,
    jointVar: (1 - placeShare) * jointVar,
    speedVar: before.speedVar + changeVar * s - speedShare * jointVar,
    ts,
  };
}

const speedOf = ({ northMs, eastMs }: Way): number => Math.hypot(northMs, eastMs);
/** The speed may be wrong by so much. */
const errorOf = ({ speedVar }: Way): number => SURE * Math.sqrt(speedVar);
const isSure = (way: Way): boolean => speedOf(way) >= errorOf(way);

/** How far a position lies from where the way led; 0 when nobody can tell. */
export function offM({ way }: Motion, fix: Fix): number {
  const s = way ? (fix.ts - way.ts) / 1000 : 0;
  if (!way || s <= 0 || s >= LOST_S) return 0;
  const lat = way.lat + (way.northMs * s) / METRES_PER_DEGREE;
  const lon = way.lon + (way.eastMs * s) / eastMetresPerDegree(way.lat);
  return metresBetween({ lat, lon }, fix);
}

/** So hard a car brakes or turns at most, in metres per square second. */
const HARDEST = 8;

/** Whether nobody could have come there since: now and then the phone finds itself far away for a moment. */
export function isLeap(motion: Motion, fix: Fix): boolean {
  const { way } = motion;
  const itsOffM = offM(motion, fix);
  if (!way || itsOffM === 0) return false;
  const s = (fix.ts - way.ts) / 1000;
  const changeMs = Math.min((HARDEST / 2) * s + errorOf(way), SPD_MAX_MS);
  return itsOffM > scatterM(Math.sqrt(2 * way.placeVar), fix.acc) + changeMs * s;
}

/** A phone that stands may tell a speed, too, but none like this. */
const STILL_MS = 0.5;
const tellsMotion = ({ speed }: Fix): boolean => speed !== null && speed > STILL_MS;

/** Positions that wander about one place seem to move, but surely not as fast as this. */
const SLOW_MS = 5;
const isFast = (way: Way): boolean => speedOf(way) - errorOf(way) > SLOW_MS;
const isAtRest = (way: Way): boolean => !isSure(way) && errorOf(way) <= SLOW_MS;
/** Hardly anybody walks faster. */
const WALK_MS = 2;
const isWalk = (way: Way): boolean => isSure(way) && speedOf(way) <= WALK_MS;
/** Indoors a phone finds itself so far away for a while. */
const ELSEWHERE_M = 70;

/** How far from where it stands a phone may find itself: the slower it seems to go, the farther. */
function strayM(standsAt: Fix, way: Way, fix: Fix, saysItStands: boolean): number {
  const usualM = scatterM(standsAt.acc, fix.acc);
  if (saysItStands) return 2 * usualM + (isFast(way) ? 0 : ELSEWHERE_M);
  return isFast(way) ? usualM : 2 * usualM;
}

export function moved(before: Motion, fix: Fix): Motion {
  if (before.way?.ts === fix.ts) return before;
  const way = wayTo(before.way, fix);
  if (tellsMotion(fix)) return { way, standsAt: null, tellsSpeeds: true };
  const { standsAt, tellsSpeeds } = before;
  const saysItStands = tellsSpeeds && fix.speed !== null;
  // After a leap it stands elsewhere.
  if (!standsAt || !before.way) {
    const stands = saysItStands ? !isWalk(way) : isAtRest(way);
    return { way, standsAt: stands ? fix : null, tellsSpeeds };
  }
  // One position may be wrong: only the second shows that the phone has left, or is on the way.
  const limitM = strayM(standsAt, way, fix, saysItStands);
  const isOnWay = isSure(before.way) && isSure(way);
  const hasLeft =
    metresBetween(standsAt, way) > limitM && (isOnWay || metresBetween(standsAt, before.way) > limitM);
  return hasLeft ? { way, standsAt: null, tellsSpeeds: false } : { way, standsAt, tellsSpeeds };
}

/** A position with speed and direction as far as anybody knows them. */
export interface Moving extends Fix {
  /** Told by the phone, or worked out from its way. */
  readonly headingSrc: "gps" | "move";
  /** How unsure the speed is, in metres a second; 0 for one that the phone told. */
  readonly speedErr: number;
}

/** For the position that `motion` ends with. */
export function withMotion(fix: Fix, { way, standsAt }: Motion): Moving {
  const told: Moving = { ...fix, headingSrc: "gps", speedErr: 0 };
  if (!way || (tellsMotion(fix) && fix.heading !== null)) return told;
  if (standsAt) return { ...told, speed: 0 };
  const speed = isSure(way) ? speedOf(way) : 0;
  const known = tellsMotion(fix) ? told : { ...told, speed, speedErr: errorOf(way) };
  if (fix.heading !== null || !isSure(way)) return known;
  const heading = ((Math.atan2(way.eastMs, way.northMs) * 180) / Math.PI + 360) % 360;
  return { ...known, heading, headingSrc: "move" };
}

/** The same with no speed but what the phone itself knows: 0 when it stands, null when it cannot tell. */
export const withToldSpeed = (fix: Fix, { standsAt, tellsSpeeds }: Motion): Fix =>
  tellsMotion(fix) ? fix : { ...fix, speed: standsAt && tellsSpeeds ? 0 : null };
