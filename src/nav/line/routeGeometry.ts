// How a position relates to a route line. All of it is plane geometry around the position: exact enough
// for the few hundred metres that matter, and cheap.
import { haversine } from "../../core/here/geo";
import type { LinePoint } from "../api";

/** A place on a line: the segment from point `idx` to the next, and how far along it, from 0 to 1. */
export interface LinePos {
  readonly idx: number;
  readonly t: number;
}

const M_PER_DEGREE_LON = 111_320;
const M_PER_DEGREE_LAT = 110_540;

/** Metres to a degree of longitude. */
export const lonScaleAt = (lat: number): number => M_PER_DEGREE_LON * Math.cos((lat * Math.PI) / 180);

/** The distance in metres from a position to the segment between two points, and how far along it the nearest place lies. */
export function segProj(
  lat: number,
  lon: number,
  a: LinePoint,
  b: LinePoint,
  lonScale = lonScaleAt(lat),
): { d: number; t: number } {
  const px = (lon - a[1]) * lonScale;
  const py = (lat - a[0]) * M_PER_DEGREE_LAT;
  const sx = (b[1] - a[1]) * lonScale;
  const sy = (b[0] - a[0]) * M_PER_DEGREE_LAT;
  const squared = sx * sx + sy * sy;
  const t = squared > 0 ? Math.min(1, Math.max(0, (px * sx + py * sy) / squared)) : 0;
  const dx = px - t * sx;
  const dy = py - t * sy;
  return { d: Math.sqrt(dx * dx + dy * dy), t };
}

/** A line whose points know how far from its start they lie, so that no way along it is ever summed up again. */
export interface MeasuredLine {
  readonly points: readonly LinePoint[];
  readonly atM: readonly number[];
  readonly lengthM: number;
}

export function measure(points: readonly LinePoint[]): MeasuredLine {
  const atM: number[] = [];
  let lengthM = 0;
  let before: LinePoint | undefined;
  for (const point of points) {
    if (before) lengthM += haversine(before[0], before[1], point[0], point[1]);
    atM.push(lengthM);
    before = point;
  }
  return { points, atM, lengthM };
}

/** The segment on which a distance from the start lies. */
export function segmentAt({ atM }: MeasuredLine, metres: number): number {
  let low = 0;
  let high = Math.max(0, atM.length - 2);
  while (low < high) {
    const middle = (low + high + 1) >> 1;
    if ((atM[middle] as number) <= metres) low = middle;
    else high = middle - 1;
  }
  return low;
}

export function placeAt(line: MeasuredLine, metres: number): LinePos {
  const idx = segmentAt(line, metres);
  const from = line.atM[idx] ?? 0;
  const length = (line.atM[idx + 1] ?? from) - from;
  return { idx, t: length > 0 ? Math.min(1, Math.max(0, (metres - from) / length)) : 0 };
}

export function metresAt({ atM }: MeasuredLine, { idx, t }: LinePos): number {
  const from = atM[idx] ?? 0;
  return from + t * ((atM[idx + 1] ?? from) - from);
}

export function pointAt({ points }: MeasuredLine, { idx, t }: LinePos): LinePoint {
  const a = points[idx] ?? [0, 0];
  const b = points[idx + 1] ?? a;
  return [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t];
}

/** The nearest place between two distances from the start. */
export function nearestOnLine(
  line: MeasuredLine,
  fromM: number,
  toM: number,
  lat: number,
  lon: number,
): { atM: number; offM: number } {
  const lonScale = lonScaleAt(lat);
  const last = segmentAt(line, toM);
  let nearest = { atM: fromM, offM: Number.POSITIVE_INFINITY };
  for (let idx = segmentAt(line, fromM); idx <= last; idx++) {
    const [a, b] = [line.points[idx], line.points[idx + 1]] as [LinePoint, LinePoint];
    const { d, t } = segProj(lat, lon, a, b, lonScale);
    if (d < nearest.offM) nearest = { atM: metresAt(line, { idx, t }), offM: d };
  }
  return nearest;
}
