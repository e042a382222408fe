// How much of the map the overlays cover, and so where on the screen the driver is shown.
import { SP } from "../ui/theme";

/** Free between the overlays at the foot and the driver. */
const CLEARANCE = SP.s2 + SP.s3 + 11;
/** So far the driver may be lifted above the middle. */
const HIGHEST = 0.15;
/** A row of the map's own: the destination's, that of the route variants. */
export const ROW = 52 + SP.s2;
/** What the row of chips takes at the top, before a trip. */
export const CHIPS_ROOM = 52;

/** How high a list of what was found may stand on a map of this height. */
export const mostOfResults = (height: number): number => Math.max(140, Math.round(0.42 * height));

export interface Covered {
  height: number;
  safeTop: number;
  safeBottom: number;
  padTop: number;
  padBottom: number;
  hasDest: boolean;
  hasVariants: boolean;
}

export interface MapLayout {
  padT: number;
  stackH: number;
  inset: { top?: number; bottom?: number };
}

export function mapLayout(its: Covered): MapLayout {
  const { height } = its;
  const rows = (its.hasDest ? ROW : 0) + (its.hasVariants ? ROW : 0);
  const stackH = its.safeBottom + SP.s2 + its.padBottom + rows;
  const shift =
    height && Math.max(-Math.round(HIGHEST * height), Math.round(height / 2 - stackH - CLEARANCE));
  return {
    padT: SP.s2 + (its.padTop > 0 ? its.padTop : its.safeTop),
    stackH,
    inset: shift >= 0 ? { top: 2 * shift } : { bottom: -2 * shift },
  };
}
