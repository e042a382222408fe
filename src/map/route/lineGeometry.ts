// How far points lie from a line, and how far along it. Lines have thousands of points, so all of it is plane
// geometry around the line's first point, in one counted loop.
import type { LinePoint } from "../../nav/api";

export const METRES_PER_DEGREE = 111_320;

/** Metres east of a degree of longitude, the same for the whole line. */
export const eastScale = (lat: number): number => METRES_PER_DEGREE * Math.cos((lat * Math.PI) / 180) || 1;

export interface Nearest {
  /** From the point to the line. */
  crossM: number;
  /** From the line's start to the nearest place on it. */
  alongKm: number;
}

/** Null for a line without length. Of two places equally near the first counts. */
export function nearestOnLine(points: readonly LinePoint[], lat: number, lon: number): Nearest | null {
  const first = points[0];
  if (!first) return null;
  const scale = eastScale(first[0]);
  let [ax, ay] = [(first[1] - lon) * scale, (first[0] - lat) * METRES_PER_DEGREE];
  let bestSquared = Number.POSITIVE_INFINITY;
  let bestM = 0;
  let walkedM = 0;
  for (let i = 1; i < points.length; i++) {
    const point = points[i] as LinePoint;
    const bx = (point[1] - lon) * scale;
    const by = (point[0] - lat) * METRES_PER_DEGREE;
    const [dx, dy] = [bx - ax, by - ay];
    const squared = dx * dx + dy * dy;
    if (squared > 0) {
      const t = Math.min(1, Math.max(0, -(ax * dx + ay * dy) / squared));
      const [x, y] = [ax + t * dx, ay + t * dy];
      const length = Math.sqrt(squared);
      if (x * x + y * y < bestSquared) {
        bestSquared = x * x + y * y;
        bestM = walkedM + t * length;
      }
      walkedM += length;
    }
    ax = bx;
    ay = by;
  }
  return bestSquared === Number.POSITIVE_INFINITY
    ? null
    : { crossM: Math.sqrt(bestSquared), alongKm: bestM / 1000 };
}

export interface AlongTable {
  /** From the line's start to each of its points. */
  km: number[];
  total: number;
}

export function alongTable(points: readonly LinePoint[]): AlongTable {
  const scale = eastScale(points[0]?.[0] ?? 0);
  const km: number[] = [];
  let total = 0;
  for (let i = 0; i < points.length; i++) {
    const [from, to] = [points[Math.max(0, i - 1)], points[i]] as [LinePoint, LinePoint];
    total += Math.hypot((to[1] - from[1]) * scale, (to[0] - from[0]) * METRES_PER_DEGREE) / 1000;
    km.push(total);
  }
  return { km, total };
}

const PART = 64;

/**
 * Tells whether places lie within so many metres of a line. It is asked hundreds of times for one line: the
 * line's parts are known by the boxes around them, and only a part whose box holds the place is looked at.
 */
export function nearTest(
  points: readonly LinePoint[],
  metres: number,
): (lat: number, lon: number) => boolean {
  const latM = metres / METRES_PER_DEGREE;
  const lonM = metres / eastScale(points[0]?.[0] ?? 0);
  const parts: { s: number; w: number; n: number; e: number; points: readonly LinePoint[] }[] = [];
  for (let start = 0; start + 1 < points.length; start += PART) {
    const part = points.slice(start, start + PART + 1);
    const box = { s: 90, w: 180, n: -90, e: -180, points: part };
    for (const [lat, lon] of part) {
      box.s = Math.min(box.s, lat - latM);
      box.n = Math.max(box.n, lat + latM);
      box.w = Math.min(box.w, lon - lonM);
      box.e = Math.max(box.e, lon + lonM);
    }
    parts.push(box);
  }
  return (lat, lon) =>
    parts.some(
      (part) =>
        lat >= part.s &&
        lat <= part.n &&
        lon >= part.w &&
        lon <= part.e &&
        (nearestOnLine(part.points, lat, lon)?.crossM ?? Number.POSITIVE_INFINITY) <= metres,
    );
}
