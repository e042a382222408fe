// Draws the pictures by which one chooses a vehicle: npx node assets/ui/vehicles.ts
import { join } from "node:path";
import { line, stops } from "../paper.ts";
import { saveWebp } from "../saveWebp.ts";
import { at, CAR, disc, MOTO, palm, SCENE_DEFS, sheet } from "../scenery.ts";

/** Much wider than it is shown on a phone: the sides are for tablets. */
const [WIDTH, HEIGHT] = [380, 108];
/**
 * Gives 1140 pixels across; the height follows in the svg as 1140 * 108 / 380 = 324.
 */
const PIXELS = 3 * WIDTH;

/**
 * The vehicle goes in last, so it covers the road and its dashed line. Its markup is inserted as
 * it is and must already be placed in the viewBox's units.
 */
const scene = (vehicle: string): string => `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${WIDTH} ${HEIGHT}" width="${PIXELS}" height="${(PIXELS * HEIGHT) / WIDTH}">
    <defs>${SCENE_DEFS}<linearGradient id="sky" x2="0" y2="1">${stops("#ffb88a", "#ffd9a8", "#fff0d2")}</linearGradient></defs>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>
    ${disc(238, 34, 17, "#fff6df")}
    ${sheet("indigo", "M0 62C40 40 66 38 96 56C124 40 150 44 176 60C214 46 250 50 290 64C330 48 356 50 380 58V108H0Z")}
    ${sheet("sea", "M0 66H380V108H0Z")}
    ${line("M210 72H262M224 77H250M232 82H242", "#fff0d2", 1.6, 'opacity="0.8"')}
    ${sheet("mint", "M0 70C30 62 60 66 92 78C130 84 300 86 340 74C356 68 370 68 380 70V108H0Z")}
    ${at(72, 80, 0.62, palm())}${at(90, 82, 0.45, palm())}${at(316, 82, 0.58, palm())}
    ${sheet("road", "M0 88H380V108H0Z")}
    ${line("M6 103H374", "#ffffff", 1.8, 'stroke-dasharray="16 14" opacity="0.75"')}
    ${vehicle}
  </svg>`;

// Both vehicles are placed at 190, half of WIDTH, and at 97, between the road's upper edge at 88
// and the picture's foot at 108. They share one scene, so the background stays the same when one
// picture takes the other's place.
await saveWebp({
  [join(import.meta.dirname, "veh-car.webp")]: scene(at(190, 97, 0.98, CAR)),
  [join(import.meta.dirname, "veh-moto.webp")]: scene(at(190, 97, 0.92, MOTO)),
});
