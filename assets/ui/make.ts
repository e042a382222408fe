// Draws the knob that starts and ends a trip: npx node assets/ui/make.ts
//
// A machined ring around a dark dish, lit from above, with a thin line of red light between them that says
// where to press. The middle stays dark: the app draws the arrow or the running trip's light there.
import { join } from "node:path";
import { saveWebp } from "../saveWebp.ts";

/** The knob is 116 points wide; the sharpest phones have four pixels to a point. */
const SIZE = 116;
const PIXELS = 4 * SIZE;
const RED = "#ff3b30";

const middle = SIZE / 2;
const disc = (r: number, more: string) => `<circle cx="${middle}" cy="${middle}" r="${r}" ${more}/>`;
const ring = (r: number, width: number, stroke: string, more = "") =>
  disc(r, `fill="none" stroke="${stroke}" stroke-width="${width}" ${more}`);
const stops = (...colours: readonly (readonly [at: number, colour: string, opacity?: number])[]) =>
  colours
    .map(
      ([at, colour, opacity = 1]) =>
        `<stop offset="${at}" stop-color="${colour}" stop-opacity="${opacity}"/>`,
    )
    .join("");

/** Notches for the fingers, brighter where the light falls on them. */
const NOTCHES = 72;
const notches = Array.from({ length: NOTCHES }, (_, index) => {
  const angle = (index / NOTCHES) * 2 * Math.PI;
  const light = 0.1 + 0.3 * Math.max(0, -Math.sin(angle)) ** 2;
  const at = (r: number) =>
    `${(middle + r * Math.cos(angle)).toFixed(2)} ${(middle + r * Math.sin(angle)).toFixed(2)}`;
  return `<path d="M${at(52.6)}L${at(56.2)}" stroke="#fff" stroke-opacity="${light.toFixed(2)}"/>`;
}).join("");

const knob = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${SIZE} ${SIZE}" width="${PIXELS}" height="${PIXELS}">
  <defs>
    <linearGradient id="metal" x2="0" y2="1">${stops([0, "#5d626b"], [0.35, "#2b2e34"], [1, "#101114"])}</linearGradient>
    <linearGradient id="edge" x2="0" y2="1">${stops([0, "#fff", 0.75], [0.4, "#fff", 0.12], [1, "#fff", 0.22])}</linearGradient>
    <linearGradient id="lip" x2="0" y2="1">${stops([0, "#000", 0.9], [0.6, "#000", 0.4], [1, "#fff", 0.25])}</linearGradient>
    <radialGradient id="dish" cx="0.5" cy="0.62" r="0.62">${stops([0, "#1b1c20"], [0.62, "#101114"], [1, "#060607"])}</radialGradient>
    <linearGradient id="shine" x2="0" y2="1">${stops([0, "#fff", 0.17], [0.25, "#fff", 0.07], [0.7, "#fff", 0])}</linearGradient>
    <filter id="glow" x="-20%" y="-20%" width="140%" height="140%"><feGaussianBlur stdDeviation="1.6"/></filter>
  </defs>
  ${disc(58, 'fill="url(#metal)"')}
  <g stroke-width="0.9" stroke-linecap="round">${notches}</g>
  ${ring(57.4, 1, "url(#edge)")}
  ${ring(49.4, 3, "url(#lip)")}
  ${disc(48, 'fill="url(#dish)"')}
  ${ring(45.6, 2.6, RED, 'stroke-opacity="0.7" filter="url(#glow)"')}
  ${ring(45.6, 1, "#ff5a4f")}
  ${disc(43.4, 'fill="url(#shine)"')}
</svg>`;

await saveWebp({ [join(import.meta.dirname, "trip-knob.webp")]: knob }, 0.92);
