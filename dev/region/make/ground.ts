// The terrain sampled once on a 100 m grid: what roads, villages and points ask it thousands of times.

import { PLAN } from "./plan.ts";
import { clamp } from "./plane.ts";
import type { Terrain } from "./terrain.ts";

export const CELL_KM = 0.1;
const BEYOND = 30;
/** How far past its roads the ground is drawn. */
export const BEYOND_KM = BEYOND * CELL_KM;

export type Ground = {
  cols: number;
  rows: number;
  shoreKm(x: number, y: number): number;
  heightM(x: number, y: number): number;
  riverKm(x: number, y: number): number;
  lakeKm(x: number, y: number): number;
  /** Dry land, a few metres off any shore. */
  dry(x: number, y: number): boolean;
  terrain: Terrain;
};

export function sampleGround(terrain: Terrain): Ground {
  const cols = Math.round(PLAN.widthKm / CELL_KM) + 1;
  const rows = Math.round(PLAN.heightKm / CELL_KM) + 1;
  // Woods and hills go on a little way past the last road, or the map would end in a straight line.
  const wide = cols + 2 * BEYOND;
  const high = rows + 2 * BEYOND;
  const sampled = (value: (x: number, y: number) => number) => {
    const grid = new Float32Array(wide * high);
    for (let j = 0; j < high; j++) {
      for (let i = 0; i < wide; i++)
        grid[j * wide + i] = value((i - BEYOND) * CELL_KM, (j - BEYOND) * CELL_KM);
    }
    return (x: number, y: number) => {
      const fx = clamp(x / CELL_KM + BEYOND, 0, wide - 1.001);
      const fy = clamp(y / CELL_KM + BEYOND, 0, high - 1.001);
      const i = Math.floor(fx);
      const j = Math.floor(fy);
      const u = fx - i;
      const v = fy - j;
      const at = (a: number, b: number) => grid[b * wide + a] as number;
      return (
        (at(i, j) * (1 - u) + at(i + 1, j) * u) * (1 - v) +
        (at(i, j + 1) * (1 - u) + at(i + 1, j + 1) * u) * v
      );
    };
  };
  const shoreKm = sampled(terrain.shoreKm);
  const heightM = sampled(terrain.heightM);
  const lakeKm = sampled(terrain.lakeKm);
  return {
    cols,
    rows,
    shoreKm,
    heightM,
    lakeKm,
    riverKm: terrain.riverKm,
    dry: (x, y) => shoreKm(x, y) > 0.03 && lakeKm(x, y) > 0.03,
    terrain,
  };
}
