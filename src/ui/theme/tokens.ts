// The measures of the interface, in density-independent points. Screens take every spacing, radius,
// font size and face from here.

export const SP = { s1: 4, s2: 8, s3: 12, s4: 16, s5: 20, s6: 24, s8: 32 } as const;

export const R = { sm: 10, md: 14, lg: 18, pill: 999 } as const;

/** The shadow of what floats over the map: the larger it is, the higher it lies. */
export const LIFT = {
  chip: "0 1px 5px rgba(0,0,0,0.16)",
  button: "0 2px 8px rgba(0,0,0,0.2)",
  card: "0 4px 16px rgba(0,0,0,0.24)",
} as const;

export const FS = { cap: 12, sm: 13, base: 15, md: 16, lg: 19, xl: 24, xxl: 30 } as const;

/** What the driver reads at a glance. */
export const FS_HUD = {
  speed: 22,
  stripSpeed: 38,
  tripKm: 26,
  navEta: 36,
  navSub: 19,
  navStraight: 26,
  turnDist: 48,
  hudMeta: 17,
} as const;

/** The least size of anything that a finger must hit. */
export const TAP = 44;

/**
 * What lies above what, as `zIndex` and `elevation` of the layers of one view. Each sheet of the stack adds
 * its place there to its own; popups and questions have a window to themselves, above all of these.
 */
export const LAYER = { sheet: 100, toast: 1000, drawerBackdrop: 1100, drawer: 1101 } as const;

export const FONT = {
  "400": "Manrope_400Regular",
  "500": "Manrope_500Medium",
  "600": "Manrope_600SemiBold",
  "700": "Manrope_700Bold",
  "800": "Manrope_800ExtraBold",
} as const;

type Weight = keyof typeof FONT;

const isWeight = (text: string): text is Weight => Object.hasOwn(FONT, text);

/** The text style that shows a weight, through its own face and never through synthetic bold. */
export function font(weight = "400"): { fontFamily: string } {
  return { fontFamily: FONT[isWeight(weight) ? weight : "400"] };
}

/** A font size that grows with the width: `percent` of it, within its bounds. Nothing calls it yet. */
export function clampFs(least: number, percent: number, largest: number, width: number): number {
  return Math.round(Math.min(largest, Math.max(least, (percent / 100) * width)));
}
