// Draws the knob that starts and ends a trip: npx node assets/ui/make.ts
//
// A disc cut from dark paper, as the menu's pictures are. The app draws the arrow or the running trip's light on it.
import { join } from "node:path";
import { stops } from "../paper.ts";
import { saveWebp } from "../saveWebp.ts";

/** The knob is 116 points wide; the sharpest phones have four pixels to a point. */
const SIZE = 116;
const PIXELS = 4 * SIZE;

const knob = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" width="${PIXELS}" height="${PIXELS}">
  <defs><linearGradient id="face" x2="0.8" y2="1">${stops("#30333d", "#191a20")}</linearGradient></defs>
  <circle cx="58" cy="58" r="58" fill="#0c0c0e"/>
  <circle cx="57" cy="56.2" r="55.6" fill="url(#face)"/>
</svg>`;

await saveWebp({ [join(import.meta.dirname, "trip-knob.webp")]: knob }, 0.92);
