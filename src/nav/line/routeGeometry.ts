// How a position relates to a route line. All of it is plane geometry around the position: exact enough
// for the few hundred metres that matter, and cheap.

import { haversine } from "../../core/geo";
import type { LatLon } from "../../core/position";
import type { LinePoint } from "../api";

/** A place on a line: the segment from point `idx` to the next, and how far along it, from 0 to 1. */
export interface LinePos {
  readonly idx: number;
  readonly t: number;
}

const M_PER_DEGREE_LON = 111_320;
const M_PER_DEGREE_LAT = 110_540;
/** A maneuver this near when a line is adopted is already under way. */
const UNDER_WAY_M = 25;

const lonScaleAt = (lat: number): number => M_PER_DEGREE_LON * Math.cos((lat * Math.PI) / 180);

/** The distance in metres from a position to the segment between two points, and how far along it the nearest place lies. */
export function segProj(lat: number, lon: number, a: LinePoint, b: LinePoint): { d: number; t: number } {
  const lonScale = lonScaleAt(lat);
  const px = (lon - a[1]) * lonScale;
  const py = (lat - a[0]) * M_PER_DEGREE_LAT;
  const sx = (b[1] - a[1]) * lonScale;
  const sy = (b[0] - a[0]) * M_PER_DEGREE_LAT;
  const squared = sx * sx + sy * sy;
  const t = squared > 0 ? Math.min(1, Math.max(0, (px * sx + py * sy) / squared)) : 0;
  return { d: Math.hypot(px - t * sx, py - t * sy), t };
}

export const distToSeg = (lat: number, lon: number, a: LinePoint, b: LinePoint): number =>
  segProj(lat, lon, a, b).d;

/** The nearest place on the whole line; the first of several equally near ones. */
export function nearestOnLine(lat: number, lon: number, points: readonly LinePoint[]): LinePos {
  let nearestM = Number.POSITIVE_INFINITY;
  let nearest: LinePos = { idx: 0, t: 0 };
  for (let idx = 0; idx + 1 < points.length; idx++) {
    const { d, t } = segProj(lat, lon, points[idx] as LinePoint, points[idx + 1] as LinePoint);
    if (d >= nearestM) continue;
    nearestM = d;
    nearest = { idx, t };
  }
  return nearest;
}

/** Whether a place lies at or ahead of another one. */
export const progAhead = (a: LinePos, b: LinePos): boolean => (a.idx === b.idx ? a.t >= b.t : a.idx > b.idx);

interface Turn extends LatLon {
  type: string;
}

/** Which maneuver comes next for somebody who takes up a line at `fix`. */
export function findNextManeuverIdx(
  maneuvers: readonly Turn[],
  points: readonly LinePoint[],
  fix: LatLon | null,
): number {
  if (!fix || points.length < 2) {
    const first = maneuvers.findIndex((one) => one.type !== "depart");
    return Math.max(0, first);
  }
  const here = nearestOnLine(fix.lat, fix.lon, points);
  const next = maneuvers.findIndex(
    (one) =>
      one.type !== "depart" &&
      progAhead(nearestOnLine(one.lat, one.lon, points), here) &&
      haversine(fix.lat, fix.lon, one.lat, one.lon) > UNDER_WAY_M,
  );
  return next < 0 ? Math.max(0, maneuvers.length - 1) : next;
}
