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

/** How high a list may stand on a map of this height. */
const LEAST_LIST = 140;
const mostOfList = (height: number): number => Math.max(LEAST_LIST, Math.round(0.42 * height));
/** Between what stands above each other on the map. */
const GAP = SP.s2;
/** A list of places shows its title and one of them at least. */
const LEAST_PLACES = 108;
/** Around places that are shown together, for their pictures and names. */
const AROUND = 28;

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

export interface Free {
  /** Under the chips; a driver has none. */
  top: number;
  /** From there down to the foot's overlays. */
  room: number;
  /** How high a list may stand there. */
  list: number;
  /** And one of places that the map shows, too: half of the room stays the map's. */
  placesList: number;
}

/** What the overlays leave of the map, for a panel or a list. */
export function freeOf(
  its: { hasChipsRow: boolean; height: number } & Pick<MapLayout, "padT" | "stackH">,
): Free {
  const { hasChipsRow, height, padT, stackH } = its;
  const top = padT + (hasChipsRow ? CHIPS_ROOM : SP.s2);
  if (height === 0) return { top, room: LEAST_LIST, list: LEAST_LIST, placesList: LEAST_LIST };
  const room = height - top - stackH - GAP;
  const list = Math.min(room, mostOfList(height));
  return { top, room, list, placesList: Math.min(list, Math.max(LEAST_PLACES, Math.round(room / 2))) };
}

/** The margins within which the map shows places above their list, which is so high. */
export const aboveList = (
  { top, room }: Free,
  height: number,
  list: number,
): { top: number; bottom: number } => ({
  top: top + AROUND,
  bottom: height - top - room + list + AROUND,
});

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
