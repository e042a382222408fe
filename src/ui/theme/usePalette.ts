import { createContext, use } from "react";
import type { Palette } from "./palette";

/**
 * The colours of a part of the screen. Whatever opens one hands them down: sheets, popups and the ground
 * beneath sheets, each from its own `c`. It is a context because day and night may share the screen: what
 * lies on the map follows the map.
 */
export const PaletteContext = createContext<Palette | null>(null);

/** The colours to draw with: those of its place on the screen, unless its caller gives it others. */
export function usePalette(own?: Palette): Palette {
  const c = own ?? use(PaletteContext);
  if (!c) throw new Error("Nothing here hands down a palette: give one as `c`");
  return c;
}
