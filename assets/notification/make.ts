// Draws icon.png from icon.svg, white on nothing: Android gives a notification's icon its colour.
// Run it with `npx node assets/notification/make.ts` after a change.
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg } from "@resvg/resvg-js";

const svg = readFileSync(join(import.meta.dirname, "icon.svg"), "utf8");
const picture = new Resvg(svg, { fitTo: { mode: "width", value: 96 } }).render();
writeFileSync(join(import.meta.dirname, "icon.png"), picture.asPng());
