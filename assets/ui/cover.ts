// Draws the bay that heads a business without a picture of its own: npx node assets/ui/cover.ts
import { join } from "node:path";
import { line, stops } from "../paper.ts";
import { saveWebp } from "../saveWebp.ts";
import { at, disc, palm, SCENE_DEFS, sheet } from "../scenery.ts";

const [WIDTH, HEIGHT] = [400, 140];
/**
 * Three pixels to a unit of the viewBox give 1200 across, and the svg's height keeps the ratio:
 * 1200 * 140 / 400 = 420.
 */
const PIXELS = 3 * WIDTH;

/**
 * SVG paints in order, so what is far away comes first. Each sheet runs on to the bottom edge at
 * 140 and the next covers its lower part, which leaves no gap between them. The paths hold these
 * numbers themselves, so a new WIDTH or HEIGHT needs them redrawn.
 */
const bay = `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${PIXELS}" height="${(PIXELS * HEIGHT) / WIDTH}">
    <defs>${SCENE_DEFS}<linearGradient id="sky" x2="0" y2="1">${stops("#ffb88a", "#ffd9a8", "#fff0d2")}</linearGradient></defs>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>
    ${disc(262, 46, 20, "#fff6df")}
    ${sheet("indigo", "M0 84C50 50 84 46 122 74C160 56 196 62 236 80C290 58 350 60 400 78V140H0Z")}
    ${sheet("sea", "M0 88H400V140H0Z")}
    ${line("M226 96H298M240 103H282M250 110H274", "#fff0d2", 1.8, 'opacity="0.8"')}
    ${sheet("mint", "M0 116C60 104 120 108 190 122C260 134 340 126 400 112V140H0Z")}
    ${at(334, 122, 0.85, palm())}${at(362, 120, 0.66, palm())}${at(120, 114, 0.6, palm())}
  </svg>`;

await saveWebp({ [join(import.meta.dirname, "cover.webp")]: bay });
