// Positions, directions and speeds while driving. Angles are in degrees, distances in metres, speeds
// in metres per second and times in milliseconds.

/** The shortest and the longest way between two fixes that counts towards a trip's kilometres. */
export const MIN_SEGMENT_M = 5;
export const MAX_SEGMENT_M = 5000;
/** Half the width of the corridor ahead in which places are worth telling. */
export const CORRIDOR_HALF = 80;
/** Nobody drives as fast as this (288 km/h). */
export const SPD_MAX_MS = 80;
/** How far ahead a place is told: so many seconds of driving, within these two distances. */
export const NARR_LEAD_SEC = 26;
export const NARR_LEAD_MIN = 350;
export const NARR_RANGE = 1000;
/** A route point this near is near enough to stop looking for a nearer one. */
export const LIMIT_HIT_M = 60;
/** Farther than this from the route no speed limit is known. */
export const LIMIT_OFF_M = 150;

const EARTH_DIAMETER_M = 12_742_000;
const AHEAD_DEG = 25;
const BEHIND_DEG = 155;

const radians = (degrees: number): number => (degrees * Math.PI) / 180;

export function haversine(lat1: number, lon1: number, lat2: number, lon2: number): number {
  const halfLat = Math.sin(radians(lat2 - lat1) / 2);
  const halfLon = Math.sin(radians(lon2 - lon1) / 2);
  const a = halfLat ** 2 + Math.cos(radians(lat1)) * Math.cos(radians(lat2)) * halfLon ** 2;
  // Rounding can lift the value for opposite points above 1, where asin has no answer.
  return EARTH_DIAMETER_M * Math.asin(Math.min(1, Math.sqrt(a)));
}

/** The direction in which the second point lies from the first, in [0, 360). */
export function bearingTo(lat1: number, lon1: number, lat2: number, lon2: number): number {
  const [from, to, lon] = [radians(lat1), radians(lat2), radians(lon2 - lon1)];
  const y = Math.sin(lon) * Math.cos(to);
  const x = Math.cos(from) * Math.sin(to) - Math.sin(from) * Math.cos(to) * Math.cos(lon);
  return ((Math.atan2(y, x) * 180) / Math.PI + 360) % 360;
}

/** A bearing seen from the driver: in [-180, 180), positive to the right. */
export const relAngle = (bearing: number, heading: number): number => ((bearing - heading + 540) % 360) - 180;

type Degrees = number | null | undefined;
const known = (degrees: Degrees): degrees is number => typeof degrees === "number" && !Number.isNaN(degrees);

export type RelKey = "rel_ahead" | "rel_behind" | "rel_right" | "rel_left";

/** The text key of the side on which a place lies; null without a heading. */
export function relKey(bearing: Degrees, heading: Degrees): RelKey | null {
  if (!known(bearing) || !known(heading)) return null;
  const angle = relAngle(bearing, heading);
  if (Math.abs(angle) <= AHEAD_DEG) return "rel_ahead";
  if (Math.abs(angle) >= BEHIND_DEG) return "rel_behind";
  return angle > 0 ? "rel_right" : "rel_left";
}

export const isBehind = (bearing: Degrees, heading: Degrees): boolean =>
  relKey(bearing, heading) === "rel_behind";

/** The way to a place, split along the heading (negative behind) and across it. */
export function alongCross(
  distM: number,
  bearing: number,
  heading: number,
): { along: number; cross: number } {
  const angle = radians(relAngle(bearing, heading));
  return { along: distM * Math.cos(angle), cross: Math.abs(distM * Math.sin(angle)) };
}

export const leadDist = (speedMs: number | null | undefined): number =>
  Math.min(NARR_RANGE, Math.max(NARR_LEAD_MIN, Math.max(speedMs || 0, 0) * NARR_LEAD_SEC));

/** Without a heading the distance alone decides. */
export function inCorridor(distM: number, bearing: number, heading: Degrees, lead: number): boolean {
  if (!known(heading)) return distM <= lead;
  const { along, cross } = alongCross(distM, bearing, heading);
  return along > 0 && along <= lead && cross <= CORRIDOR_HALF;
}

export interface AnnounceQuery {
  alreadySaid: boolean;
  speedMs?: number | null;
  heading?: number | null;
  /** From the driver to the place. */
  bearing: number;
  distM: number;
}

/** Whether a place is due to be told now. */
export const shouldAnnounce = ({ alreadySaid, speedMs, heading, bearing, distM }: AnnounceQuery): boolean =>
  !alreadySaid && inCorridor(distM, bearing, heading, leadDist(speedMs));

/**
 * The speed limit at a position, from the route's points and the limit at each of them. Who knows where on the
 * route the position is names the first and the last point worth a look.
 */
export function pickLimitAt(
  points: readonly (readonly [lat: number, lon: number])[],
  limits: readonly (number | null | undefined)[],
  lat: number,
  lon: number,
  first = 0,
  last = points.length - 1,
): number | null {
  if (limits.length !== points.length) return null;
  // Thousands of points: plane distances tell the nearest as well as true ones, at a fraction of their cost.
  const lonScale = Math.cos(radians(lat));
  const hit = (LIMIT_HIT_M * 360) / (EARTH_DIAMETER_M * Math.PI);
  let leastSquare = Number.POSITIVE_INFINITY;
  let nearest = -1;
  for (let i = first; i <= last && leastSquare >= hit * hit; i++) {
    const point = points[i];
    if (!point) break;
    const dLat = point[0] - lat;
    const dLon = (point[1] - lon) * lonScale;
    const square = dLat * dLat + dLon * dLon;
    if (square >= leastSquare) continue;
    leastSquare = square;
    nearest = i;
  }
  const point = points[nearest];
  if (!point || haversine(lat, lon, point[0], point[1]) > LIMIT_OFF_M) return null;
  const limit = limits[nearest];
  return limit && Number.isFinite(limit) && limit > 0 ? limit : null;
}
