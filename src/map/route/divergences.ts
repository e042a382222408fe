// Where the other ways to the destination leave the one that is driven.
import type { LatLon } from "../../core/here/position";
import type { LinePoint } from "../../nav/api";
import type { RouteLine, RouteTag } from "../../nav/routeState";
import { nearestOnLine, nearTest } from "./lineGeometry";

export interface AltDivergence {
  tag: RouteTag;
  /** Where it leaves the driven line. */
  lat: number;
  lon: number;
  /** Positive when it takes longer. */
  diffMin: number;
  /** The stretch that runs elsewhere. */
  seg: readonly LinePoint[];
}

export interface Branch extends AltDivergence {
  /** How far along the driven line that is. */
  leavesKm: number;
}

const ALT_APART_M = 60;
const SAMPLES = 120;
const BEHIND_KM = 0.05;
const SHOWN = 2;

/** The first place where a variant leaves the line. */
function branchOf(line: RouteLine, variant: RouteLine, isNear: ReturnType<typeof nearTest>): Branch | null {
  const { points } = variant;
  if (points.length < 2) return null;
  const step = Math.max(1, Math.floor(points.length / SAMPLES));
  const isApart = (at: number): boolean => {
    const point = points[at];
    return point !== undefined && !isNear(point[0], point[1]);
  };
  let start = 0;
  while (start < points.length && !isApart(start)) start += step;
  const from = points[start];
  if (!from) return null;
  let end = start;
  while (isApart(end + step)) end += step;
  if (end === start) end = Math.min(start + step, points.length - 1);
  const [lat, lon] = from;
  return {
    tag: variant.tag,
    lat,
    lon,
    diffMin: Math.round(variant.min - line.min),
    seg: points.slice(Math.max(0, start - step), Math.min(end + step, points.length - 1) + 1),
    leavesKm: nearestOnLine(line.points, lat, lon)?.alongKm ?? 0,
  };
}

/** Looked for once per line: the search goes over all of it. */
export function branchesOf(line: RouteLine | null, variants: readonly RouteLine[]): readonly Branch[] {
  if (!line || line.points.length < 2 || variants.length < 2) return [];
  const isNear = nearTest(line.points, ALT_APART_M);
  return variants
    .filter(({ tag }) => tag !== line.tag)
    .flatMap((variant) => branchOf(line, variant, isNear) ?? []);
}

/** Those that the driver has not reached yet. One may have turned off behind the car from the start. */
export function branchesAhead(
  branches: readonly Branch[],
  line: RouteLine | null,
  fix: LatLon | null,
): readonly Branch[] {
  if (branches.length === 0) return branches;
  const drivenKm = (fix && line && nearestOnLine(line.points, fix.lat, fix.lon)?.alongKm) ?? 0;
  return branches.filter(({ leavesKm }) => leavesKm >= drivenKm + BEHIND_KM).slice(0, SHOWN);
}
