// The terrain sampled once on a 100 m grid: what roads, villages and points ask it thousands of times.

import { PLAN } from "./plan.ts";
import { clamp } from "./plane.ts";
import type { Terrain } from "./terrain.ts";

export const CELL_KM = 0.1;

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
  const sampled = (value: (x: number, y: number) => number) => {
    const grid = new Float32Array(cols * rows);
    for (let j = 0; j < rows; j++)
      for (let i = 0; i < cols; i++) grid[j * cols + i] = value(i * CELL_KM, j * CELL_KM);
    return (x: number, y: number) => {
      const fx = clamp(x / CELL_KM, 0, cols - 1.001);
      const fy = clamp(y / CELL_KM, 0, rows - 1.001);
      const i = Math.floor(fx);
      const j = Math.floor(fy);
      const u = fx - i;
      const v = fy - j;
      const at = (a: number, b: number) => grid[b * cols + a] as number;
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
