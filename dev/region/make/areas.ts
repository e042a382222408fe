// Outlines of everything that is a surface: land, lake, river, beach, forest, orchard, field.

import { contours } from "d3-contour";
import { PLAN } from "./plan.ts";
import { type Pt, simplify } from "./plane.ts";

/** An outline and its holes. */
export type Shape = Pt[][];

/** The surfaces where the function is above 0, seen on a grid of the given step. */
export function outline(
  value: (x: number, y: number) => number,
  stepKm: number,
  options: { toleranceKm?: number; leastKm2?: number; marginKm?: number } = {},
): Shape[] {
  const margin = options.marginKm ?? 0;
  const cols = Math.ceil((PLAN.widthKm + 2 * margin) / stepKm) + 1;
  const rows = Math.ceil((PLAN.heightKm + 2 * margin) / stepKm) + 1;
  const grid = new Float64Array(cols * rows);
  for (let j = 0; j < rows; j++) {
    for (let i = 0; i < cols; i++) grid[j * cols + i] = value(i * stepKm - margin, j * stepKm - margin);
  }
  return outlineOfGrid(grid, cols, rows, stepKm, margin, options);
}

function outlineOfGrid(
  grid: ArrayLike<number>,
  cols: number,
  rows: number,
  stepKm: number,
  marginKm: number,
  options: { toleranceKm?: number; leastKm2?: number } = {},
): Shape[] {
  const found = contours().size([cols, rows]).contour(Array.from(grid), 0);
  const out: Shape[] = [];
  for (const polygon of found.coordinates) {
    const rings = polygon
      .map((ring) =>
        ring.map(
          (p): Pt => [
            ((p[0] as number) - 0.5) * stepKm - marginKm,
            ((p[1] as number) - 0.5) * stepKm - marginKm,
          ],
        ),
      )
      .filter((ring, k) => areaKm2(ring) >= (options.leastKm2 ?? 0) / (k === 0 ? 1 : 2))
      .map((ring) => simplifyRing(ring, options.toleranceKm ?? stepKm / 6));
    if (rings[0] && rings[0].length >= 4 && areaKm2(rings[0]) >= (options.leastKm2 ?? 0))
      out.push(rings.filter((r) => r.length >= 4));
  }
  return out;
}

function areaKm2(ring: readonly Pt[]): number {
  let sum = 0;
  for (let i = 0, j = ring.length - 1; i < ring.length; j = i++) {
    const a = ring[i] as Pt;
    const b = ring[j] as Pt;
    sum += b[0] * a[1] - a[0] * b[1];
  }
  return Math.abs(sum / 2);
}

/** Rings are closed; cutting them at two far points keeps the simplification from collapsing them. */
function simplifyRing(ring: readonly Pt[], toleranceKm: number): Pt[] {
  const half = Math.floor(ring.length / 2);
  return [
    ...simplify(ring.slice(0, half + 1), toleranceKm),
    ...simplify(ring.slice(half), toleranceKm).slice(1),
  ];
}

/** The band that a river covers: its course widened towards the mouth. */
export function riverBand(river: { line: readonly Pt[]; halfKm: readonly number[] }): Shape {
  const { line, halfKm } = river;
  const left: Pt[] = [];
  const right: Pt[] = [];
  line.forEach((p, i) => {
    const a = line[Math.max(0, i - 2)] as Pt;
    const b = line[Math.min(line.length - 1, i + 2)] as Pt;
    const len = Math.hypot(b[0] - a[0], b[1] - a[1]) || 1;
    const half = halfKm[i] as number;
    const nx = (-(b[1] - a[1]) / len) * half;
    const ny = ((b[0] - a[0]) / len) * half;
    left.push([p[0] + nx, p[1] + ny]);
    right.push([p[0] - nx, p[1] - ny]);
  });
  const ring = [...left, ...right.reverse()];
  ring.push(ring[0] as Pt);
  return [simplifyRing(ring, 0.0015)];
}
