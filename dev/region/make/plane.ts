// The flat map on which the region is drawn: kilometres east (x) and north (y) of its south-west
// corner. Everything in make/ works in these; only the files written out are in degrees.

import { METRES_PER_DEGREE } from "../geo.ts";
import { PLAN } from "./plan.ts";

export type Pt = [xKm: number, yKm: number];

const KM_PER_LAT = METRES_PER_DEGREE / 1000;
const KM_PER_LON = KM_PER_LAT * Math.cos((PLAN.midLat * Math.PI) / 180);

export const toLon = (x: number) => PLAN.west + x / KM_PER_LON;
export const toLat = (y: number) => PLAN.south + y / KM_PER_LAT;

export const dist = (a: Pt, b: Pt) => Math.hypot(a[0] - b[0], a[1] - b[1]);
export const mix = (a: Pt, b: Pt, t: number): Pt => [a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t];
export const clamp = (v: number, lo: number, hi: number) => Math.min(hi, Math.max(lo, v));
export const smoothstep = (lo: number, hi: number, v: number) => {
  const t = clamp((v - lo) / (hi - lo), 0, 1);
  return t * t * (3 - 2 * t);
};

export function lengthKm(line: readonly Pt[]): number {
  let sum = 0;
  for (let i = 1; i < line.length; i++) sum += dist(line[i - 1] as Pt, line[i] as Pt);
  return sum;
}

/** The line with a point every stepKm (about), its ends kept. */
export function resample(line: readonly Pt[], stepKm: number): Pt[] {
  const total = lengthKm(line);
  const n = Math.max(1, Math.round(total / stepKm));
  const out: Pt[] = [line[0] as Pt];
  let i = 1;
  let done = 0;
  for (let k = 1; k < n; k++) {
    const at = (total * k) / n;
    while (i < line.length - 1 && done + dist(line[i - 1] as Pt, line[i] as Pt) < at) {
      done += dist(line[i - 1] as Pt, line[i] as Pt);
      i++;
    }
    const seg = dist(line[i - 1] as Pt, line[i] as Pt);
    out.push(mix(line[i - 1] as Pt, line[i] as Pt, seg === 0 ? 0 : (at - done) / seg));
  }
  out.push(line[line.length - 1] as Pt);
  return out;
}

/** A curve through all the given points (centripetal enough for evenly drawn ones). */
export function spline(points: readonly Pt[], perSegment = 12): Pt[] {
  const at = (i: number) => points[clamp(i, 0, points.length - 1)] as Pt;
  const out: Pt[] = [];
  for (let i = 0; i < points.length - 1; i++) {
    const [p0, p1, p2, p3] = [at(i - 1), at(i), at(i + 1), at(i + 2)];
    for (let k = 0; k < perSegment; k++) {
      const t = k / perSegment;
      const f = (a: number, b: number, c: number, d: number) =>
        0.5 *
        (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
      out.push([f(p0[0], p1[0], p2[0], p3[0]), f(p0[1], p1[1], p2[1], p3[1])]);
    }
  }
  out.push(at(points.length - 1));
  return out;
}

/** Takes the corners out of a line: each point becomes the weighted mean of its neighbours, ends stay. */
export function soften(line: readonly Pt[], rounds: number): Pt[] {
  let cur = line.slice();
  for (let r = 0; r < rounds; r++) {
    const next = cur.slice();
    for (let i = 1; i < cur.length - 1; i++) {
      const [a, b, c] = [cur[i - 1] as Pt, cur[i] as Pt, cur[i + 1] as Pt];
      next[i] = [(a[0] + 2 * b[0] + c[0]) / 4, (a[1] + 2 * b[1] + c[1]) / 4];
    }
    cur = next;
  }
  return cur;
}

/** Fewest points that stay within toleranceKm of the line. */
export function simplify(line: readonly Pt[], toleranceKm: number): Pt[] {
  if (line.length < 3) return line.slice();
  const keep = new Uint8Array(line.length);
  keep[0] = 1;
  keep[line.length - 1] = 1;
  const stack: [number, number][] = [[0, line.length - 1]];
  for (let job = stack.pop(); job; job = stack.pop()) {
    const [from, to] = job;
    let worst = toleranceKm;
    let at = -1;
    for (let i = from + 1; i < to; i++) {
      const d = offSegment(line[i] as Pt, line[from] as Pt, line[to] as Pt);
      if (d > worst) {
        worst = d;
        at = i;
      }
    }
    if (at >= 0) {
      keep[at] = 1;
      stack.push([from, at], [at, to]);
    }
  }
  return line.filter((_, i) => keep[i]);
}

export function offSegment(p: Pt, a: Pt, b: Pt): number {
  const dx = b[0] - a[0];
  const dy = b[1] - a[1];
  const len2 = dx * dx + dy * dy;
  const t = len2 === 0 ? 0 : clamp(((p[0] - a[0]) * dx + (p[1] - a[1]) * dy) / len2, 0, 1);
  return Math.hypot(p[0] - a[0] - t * dx, p[1] - a[1] - t * dy);
}
