// Draws the app's icon: the car on the road it has driven, as the map shows it, in the colours of the
// theme that a new user sees. Run it with `npx node assets/launcher/make.ts` after a change.
import { writeFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg } from "@resvg/resvg-js";

const ACCENT = "#4f5fef";

/** The launcher cuts its own shape out and may move the layers: only the middle 66 of 108 surely shows. */
const LAYER = "0 0 108 108";
const CAR = { x: 54, y: 46.5, r: 21.5 };

const road = (colour: string, width: number, end = CAR.y) =>
  `<path d="M31.5 112C31.5 86 52.5 90 ${CAR.x} ${end}" fill="none" stroke="${colour}" stroke-width="${width}"/>`;
const arrow = (colour: string) =>
  `<path transform="translate(${CAR.x} ${CAR.y}) rotate(8)" d="M0-11.4 8.4 8.5 0 4.4-8.4 8.5Z"
    fill="${colour}" stroke="${colour}" stroke-width="2.8" stroke-linejoin="round"/>`;
const disc = (colour: string, r: number) => `<circle cx="${CAR.x}" cy="${CAR.y}" r="${r}" fill="${colour}"/>`;
const r = CAR.r - 3.8;
const sign = disc(ACCENT, r) + arrow("#fff");

/** For the drawing that the system fills with a colour of its own choice. */
const outline = `<circle cx="${CAR.x}" cy="${CAR.y}" r="${CAR.r - 2}" fill="none" stroke="#fff" stroke-width="4"/>`;

function draw(name: string, widthPx: number, viewBox: string, content: string): void {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="${viewBox}">${content}</svg>`;
  const picture = new Resvg(svg, { fitTo: { mode: "width", value: widthPx } }).render();
  writeFileSync(join(import.meta.dirname, `${name}.png`), picture.asPng());
}

draw("foreground", 432, LAYER, road("#26309e", 13.6) + road("#aab5ff", 9) + disc("#fff", CAR.r) + sign);
draw(
  "background",
  432,
  LAYER,
  `<linearGradient id="sky" x2="0.6" y2="1">
    <stop offset="0.1" stop-color="#7d8dff"/><stop offset="0.9" stop-color="#3f4fdc"/>
  </linearGradient>
  <rect width="108" height="108" fill="url(#sky)"/>`,
);
draw("monochrome", 432, LAYER, road("#fff", 9, CAR.y + CAR.r) + outline + arrow("#fff"));
draw("splash", 480, [CAR.x - r, CAR.y - r, 2 * r, 2 * r].join(" "), sign);
