// Draws the map's small pictures as one family: a white sign on a disc for a place, on a shield for what
// happens on the road. Run it with `npx node assets/map-icons/make.ts` after a change, then `npm run fix`.
//
// The map draws them at a quarter to a third of their size in points: on a phone about pixel for pixel.
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { Resvg } from "@resvg/resvg-js";
import { catColor } from "../../src/map/points/categoryLooks.ts";
import { REPORT_COLORS } from "../../src/nav/reports/reportColors.ts";

/**
 * Found from the script's own folder, so the run does not depend on the directory it is started
 * in.
 */
const modules = join(import.meta.dirname, "../../node_modules");
/**
 * Read once for all signs. Each `body` is the inside of an SVG without its outer tag, so it can be
 * put into another drawing as it stands.
 */
const maki = JSON.parse(readFileSync(join(modules, "@iconify-json/maki/icons.json"), "utf8")) as {
  icons: Record<string, { body: string }>;
};

/**
 * The common measure of all signs: maki's are drawn on it already, temaki's are scaled to it, and
 * `placed` divides by it to reach the wanted size.
 */
const SIDE = 15;

/** A sign on a square of 15 by 15. A name with "temaki:" before it comes from the second set. */
function sign(name: string): string {
  // Own signs come first, so a name here would hide the same name in maki. They are functions
  // because they call `sign` themselves: as plain strings they would be built while `OWN_SIGNS` is
  // still being set up, and reading it at that moment throws.
  const own = OWN_SIGNS[name];
  if (own) return own();
  // "temaki:binoculars" splits into "" and "binoculars"; "fuel" has no second part, which sends it
  // to maki.
  const [, other] = name.split("temaki:");
  if (!other) {
    const icon = maki.icons[name];
    // A misspelt name ends the run here, before `pictures.ts` is rewritten at the very end. A
    // temaki name without a file ends it likewise, as reading the file throws.
    if (!icon) throw new Error(`No sign "${name}"`);
    return icon.body;
  }
  const svg = readFileSync(join(modules, "@ideditor/temaki/icons", `${other}.svg`), "utf8");
  // Only the width is read, and it serves both directions: the drawing has to be square with its
  // corner at 0 0. One of 40 by 40 would be scaled by 15 / 40 = 0.375.
  const drawnSide = Number(/viewBox="0 0 ([\d.]+)/.exec(svg)?.[1]);
  // The outer tag has to go, or the sign would be a nested picture with a size and viewport of its
  // own. The `s` flag lets the XML line run over several lines.
  const body = svg.replace(/<\?xml.*?\?>|<\/?svg[^>]*>/gs, "");
  return `<g transform="scale(${SIDE / drawnSide})">${body}</g>`;
}

/**
 * A smaller car for the signs below: at 0.62 it takes 9.3 of the 15 units, so two fit slantwise,
 * from 0.2 to 9.5 and from 5.5 to 14.8. "car" has to stay a maki name; an own sign called so would
 * call itself without end.
 */
const car = (x: number, y: number, scale: number) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${sign("car")}</g>`;
/** What neither set has. */
const OWN_SIGNS: Readonly<Record<string, () => string>> = {
  "cars in a row": () => car(0.2, -1.2, 0.62) + car(5.5, 6.2, 0.62),
  "car in water": () =>
    `${car(1.9, -0.9, 0.75)}<path d="M1 11.3q1.6-1.5 3.25 0t3.25 0 3.25 0 3.25 0M1 14q1.6-1.5 3.25 0t3.25 0 3.25 0 3.25 0"
      fill="none" stroke="currentColor" stroke-width="1.2" stroke-linecap="round"/>`,
};

/**
 * From a category to its sign. The key is also the file's name and what `catColor` is asked for,
 * so renaming one changes the name under which the app finds the picture. Several keys may share a
 * sign.
 */
const CATEGORIES: Readonly<Record<string, string>> = {
  fuel: "fuel",
  food: "restaurant",
  bars: "bar",
  coffee: "cafe",
  toilets: "toilet",
  hotel: "lodging",
  money: "bank",
  pharmacy: "pharmacy",
  health: "hospital",
  temple: "religious-buddhist",
  beach: "beach",
  viewpoint: "temaki:binoculars",
  market: "grocery",
  parking: "parking",
  car_service: "car-repair",
  business: "suitcase",
  coworking: "temaki:desk_lamp",
  business_center: "building-alt1",
  office: "building",
  conference_hall: "temaki:billboard",
  shop_food: "convenience",
  police: "police",
  museum: "museum",
  attraction: "attraction",
  historic: "castle",
  park: "park",
  waterfall: "waterfall",
  cave: "tunnel",
  church: "religious-christian",
  mosque: "religious-muslim",
  clothes: "clothing-store",
  beauty: "hairdresser",
  car_wash: "temaki:car_wash",
  education: "college",
  government: "town-hall",
  charging: "charging-station",
  sport: "fitness-centre",
  pet: "temaki:pet_store",
  mall: "temaki:shopping_mall",
  shop: "shop",
  transport: "bus",
  national_park: "mountain",
  laundry: "laundry",
  post: "post",
  residence: "home",
  community: "temaki:social_facility",
  industry: "industry",
  other: "marker",
};

/**
 * From a kind of report to its sign. Each kind needs an entry in `REPORT_COLORS` as well, or the
 * run stops.
 */
const REPORTS: Readonly<Record<string, string>> = {
  camera: "temaki:security_camera",
  water: "car in water",
  animal: "slaughterhouse",
  roadwork: "construction",
  jam: "cars in a row",
  pit: "temaki:speed_dip",
  accident: "road-accident",
  closed: "roadblock",
  railway: "rail",
  bump: "temaki:speed_bump",
  toll: "toll",
  border: "temaki:passport_checkpoint",
  gate: "lift-gate",
  police: "police",
  hazard: "caution",
};

/**
 * Put into every drawing by `draw`, and used by the white shapes through `url(#s)`. The filter's
 * area reaches a fifth beyond the shape on each side, which leaves the blurred edge room.
 */
const SHADOW = `<filter id="s" x="-20%" y="-20%" width="140%" height="140%">
  <feDropShadow dx="0" dy="1.5" stdDeviation="2" flood-color="#000" flood-opacity="0.3"/></filter>`;

/**
 * Filled by `draw` in the order of drawing and read once at the end, so every call of `draw` has
 * to come before `pictures.ts` is written.
 */
const names: string[] = [];

/**
 * Draws one PNG beside this script and remembers its name. Names must differ: a second one would
 * overwrite the first file and be imported twice under one variable.
 */
function draw(name: string, width: number, height: number, content: string): void {
  names.push(name);
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${SHADOW}${content}</svg>`;
  // As wide in pixels as the viewBox is in units, so that one unit is one pixel; the height
  // follows from the proportions.
  const picture = new Resvg(svg, { fitTo: { mode: "width", value: width } }).render();
  writeFileSync(join(import.meta.dirname, `${name}.png`), picture.asPng());
}

/** The sign with its middle at the place's middle. */
const placed = (name: string, middle: number, size: number) =>
  `<g fill="#fff" color="#fff" transform="translate(${middle - size / 2} ${middle - size / 2}) scale(${size / SIDE})">
    ${sign(name)}</g>`;

/**
 * The radii 49 and 43 leave a white rim of 6 and 5 units around it for the shadow. The sign of 56
 * starts at 54 - 28 = 26, enlarged 56 / 15, about 3.7 times.
 */
const disc = (name: string, colour: string) =>
  `<circle cx="54" cy="54" r="49" fill="#fff" filter="url(#s)"/><circle cx="54" cy="54" r="43" fill="${colour}"/>
  ${placed(name, 54, 56)}`;
/**
 * The inner corners have 27 - 6 = 21 as their radius, so the white rim stays 6 wide around the
 * bends too. Both squares have their middle at 52, half of the 104 that the picture measures.
 */
const shield = (name: string, colour: string) =>
  `<rect x="6" y="6" width="92" height="92" rx="27" fill="#fff" filter="url(#s)"/>
  <rect x="12" y="12" width="80" height="80" rx="21" fill="${colour}"/>${placed(name, 52, 58)}`;

const GREY = "#a3acb7";
// Two pictures for each category, alike but for the colour of the disc: "fuel" and "fuel-grey".
for (const [key, name] of Object.entries(CATEGORIES)) {
  draw(key, 108, 108, disc(name, catColor(key)));
  draw(`${key}-grey`, 108, 108, disc(name, GREY));
}
for (const [kind, name] of Object.entries(REPORTS)) {
  const colour = REPORT_COLORS[kind];
  // Without this check the word "undefined" would end up as the fill colour, and the shield would
  // be drawn wrong without a message.
  if (!colour) throw new Error(`No colour for "${kind}"`);
  // The prefix keeps the tables apart: "police" is in both, and without it the shield would
  // overwrite the disc.
  draw(`rep-${kind}`, 104, 104, shield(name, colour));
}
// The white stroke on the white shape only rounds its corners and makes it 2 units larger all
// round. It points straight up, with its axis at 26, the middle of the picture.
draw(
  "heading-arrow",
  52,
  52,
  `<path d="M26 5 43 43 26 35.5 9 43Z" fill="#fff" stroke="#fff" stroke-width="4" stroke-linejoin="round"/>`,
);
// Both outlines have a round head about 60, 58, with the radii 48 and 41: a white rim of 7. The
// tip is at the bottom, at 60, 148, and not in the picture's middle. `placed` takes one number for
// both directions, so the heart lies at 60, 60, a little below the head's middle.
draw(
  "fav-pin",
  120,
  152,
  `<path d="M60 148C56 134 12 104 12 58a48 48 0 0 1 96 0c0 46-44 76-48 90Z" fill="#fff" filter="url(#s)"/>
  <path d="M60 139C55 124 19 99 19 58a41 41 0 0 1 82 0c0 41-36 66-41 81Z" fill="#e5382d"/>${placed("heart", 60, 50)}`,
);

/**
 * A hyphen cannot stand in a variable's name: "business_center-grey" becomes
 * `business_centerGrey`, while the underscore stays. The key in `PICTURES` keeps the hyphen.
 */
const variable = (name: string) => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());
// Comes last, when `names` is complete. The file is replaced as a whole, so a picture taken out of
// the tables leaves the list too, though its PNG stays in the folder.
writeFileSync(
  join(import.meta.dirname, "pictures.ts"),
  `// Written by make.ts: the bundler wants each picture named.
${names.map((name) => `import ${variable(name)} from "./${name}.png";`).join("\n")}

export const PICTURES = {${names.map((name) => `"${name}": ${variable(name)},`).join("\n")}} as const;
`,
);
