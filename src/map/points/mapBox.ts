// The boxes for which the map asks the server. They are wider than the screen and lie on a grid, so that a
// small move of the map needs no new one.

import type { Box } from "../../places/events/api";
import type { Bounds } from "../../platform/MapView.types";

export type { Box };

const GRID_DEG = 0.005;
const down = (degrees: number): number => Math.floor(degrees / GRID_DEG) * GRID_DEG;
const up = (degrees: number): number => Math.ceil(degrees / GRID_DEG) * GRID_DEG;

/** `margin`: a share of the screen on every side. */
export function widened([west, south, east, north]: Bounds, margin: number): Box {
  const lat = margin * (north - south);
  const lon = margin * (east - west);
  return { s: down(south - lat), w: down(west - lon), n: up(north + lat), e: up(east + lon) };
}

export const boxCovers = (box: Box | null, [west, south, east, north]: Bounds): boolean =>
  box !== null && south >= box.s && north <= box.n && west >= box.w && east <= box.e;

/** The south-western part of a box, as much as the server gives at a time. */
export const boxText = ({ s, w, n, e }: Box, mostDeg: number): string =>
  [s, w, Math.min(n, s + mostDeg), Math.min(e, w + mostDeg)].map((edge) => edge.toFixed(4)).join(",");
