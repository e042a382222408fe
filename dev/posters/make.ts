// Draws the pictures that greet somebody new: npx node dev/posters/make.ts
import { join } from "node:path";
import { fill, line, star, stops } from "../../assets/paper.ts";
import { saveWebp } from "../../assets/saveWebp.ts";
import {
  at,
  disc,
  driving,
  palm,
  pin,
  SCENE_DEFS,
  sheet,
  stretch,
  type Way,
  winding,
} from "../../assets/scenery.ts";

/** The scenes are drawn on a tall phone's screen. The app writes on the lower third, which lies in the dark. */
const [WIDTH, HEIGHT] = [412, 915];
/** What is kept of them fits shorter phones whole; on tall ones black remains above and below. */
const [TOP, KEPT] = [36, 848];
/**
 * Pixels for each unit of the drawing: the 412 by 848 units that are kept become 1030 by 2120.
 */
const SHARPNESS = 2.5;

/**
 * The view box cuts the drawing at y = 36 and y = 884, so scenes may be drawn down to 915 without
 * a gap at the edge. `dusk` comes after the content and darkens it from y = 600. Its last stop
 * names no colour and is therefore plain black, reached at 600 + 0.88 * 315 = 877, just above the
 * cut. That is how the picture runs into the black below it on tall phones. Content may use `glow`
 * by its id.
 */
const poster = (sky: readonly string[], content: string): string => `
  <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 ${TOP} ${WIDTH} ${KEPT}" width="${WIDTH * SHARPNESS}" height="${KEPT * SHARPNESS}">
    <defs>${SCENE_DEFS}
      <linearGradient id="sky" x2="0" y2="0.5">${stops(...sky)}</linearGradient>
      <linearGradient id="dusk" x2="0" y2="1"><stop stop-color="#141a45" stop-opacity="0"/><stop offset="0.5" stop-color="#141a45" stop-opacity="0.82"/><stop offset="0.88"/></linearGradient>
      <radialGradient id="glow"><stop stop-color="#fff6df" stop-opacity="0.9"/><stop offset="1" stop-color="#fff6df" stop-opacity="0"/></radialGradient>
    </defs>
    <rect width="${WIDTH}" height="${HEIGHT}" fill="url(#sky)"/>
    ${content}
    <rect y="600" width="${WIDTH}" height="315" fill="url(#dusk)"/>
  </svg>`;

/**
 * The opacity is written into the first group tag of what `at` returns. Were that tag spelt
 * otherwise, the replacement would find nothing and the cloud would be opaque.
 */
const cloud = (x: number, y: number, scale: number, colour = "#ffffff", opacity = 0.75): string =>
  at(
    x,
    y,
    scale,
    fill("M-40 0A13 13 0 0 1-36-25A20 20 0 0 1 0-34A17 17 0 0 1 30-22A12 12 0 0 1 38 0Z", colour),
  ).replace("<g ", `<g opacity="${opacity}" `);

/** Scattered, yet the same ones each time. */
const STARS = Array.from({ length: 46 }, (_, i) =>
  disc(
    (i * 151.3) % WIDTH,
    20 + ((i * 61.8) % 290),
    0.8 + (i % 4) * 0.4,
    "#ffffff",
    `opacity="${0.35 + (i % 5) * 0.13}"`,
  ),
).join("");

/**
 * The pictograms are drawn around 0,0 and reach some 12 units each way, so that one scale in `at`
 * suits a pin with any of them.
 */
const TEMPLE = fill("M-9 9V3H9V9Z M-11 3L0-4L11 3Z M-7-1L0-7L7-1Z M-1-7L0-12L1-7Z", "#ff9f2e");
const CUP =
  line("M-7-4H5V3C5 6 3 8 0 8H-2C-5 8-7 6-7 3Z M5-2H8C10-2 10 3 5 3", "#c96d12", 2.2) +
  line("M-3-11V-8M1-11V-8", "#c96d12", 2);
const WAVES = line("M-9-4C-6-8-3-8 0-4S6 0 9-4M-9 3C-6-1-3-1 0 3S6 7 9 3", "#3a8fe0", 2.6);

const shore: Way = {
  far: 470,
  near: HEIGHT,
  // The root of t crowds the bends near t = 0 and draws them out towards t = 1. The last factor
  // calms the swing until the road ends in the middle: x is about 271 at t = 0 and 206 at t = 1.
  // Beyond 1 the power of a negative number would give NaN.
  x: (t) => 206 + 96 * Math.sin(2.4 + 4.6 * Math.sqrt(t)) * (1 - t) ** 0.8,
  // From 8 units at t = 0 to 348 at t = 1, most of it gained late, as a road widens towards the
  // eye.
  width: (t) => 8 + 340 * t ** 1.2,
};
/**
 * Later shapes cover earlier ones, so the order runs from the sky to the rider. The sand lies
 * under the mint and shows as a rim, 18 units high on the left and 24 on the right. Palms and pins
 * have coordinates of their own and do not follow when `shore` changes.
 */
const coast = poster(
  ["#ff8566", "#ffab7a", "#ffd39a", "#ffe9c4"],
  `${disc(262, 316, 190, "url(#glow)")}${disc(262, 316, 58, "#fffaf0")}
  ${cloud(84, 176, 1.1, "#fff0e0", 0.7)}${cloud(336, 128, 0.8, "#fff0e0", 0.6)}
  ${sheet("indigo", "M0 372C30 330 70 318 108 348C140 322 176 326 206 356C236 372 260 376 290 380H0Z")}
  ${sheet("sea", `M0 372H${WIDTH}V640H0Z`)}
  ${line("M210 392H318M232 404H296M246 416H282", "#fff0d2", 3, 'opacity="0.85"')}
  ${sheet("mint", "M330 384C348 366 372 360 412 366V384Z")}
  ${sheet("sand", `M0 430C60 412 110 420 150 446C210 480 300 470 ${WIDTH} 452V${HEIGHT}H0Z`)}
  ${sheet("mint", `M0 448C50 432 104 438 140 462C200 500 310 496 ${WIDTH} 476V${HEIGHT}H0Z`)}
  ${winding(shore)}
  ${at(48, 560, 1.5, palm())}${at(92, 520, 1, palm())}${at(378, 590, 1.7, palm())}
  ${at(92, 346, 1.1, pin("sun", TEMPLE))}${at(372, 372, 0.85, pin("sea", WAVES))}${at(318, 478, 1.15, pin("coral", CUP))}
  ${driving(shore, 0.36)}`,
);

const TURN = line("M-8 9V0C-8-5-5-7 0-7H7M2-12L8-7L2-2", "#4353e6", 3.6);
/**
 * The smaller disc has the colour of the body and leaves a white ring as the lens.
 */
const CAMERA =
  fill("M-11-5H-5L-3-9H5L7-5H11V8H-11Z", "#4353e6") + disc(0, 1, 4.6, "#ffffff") + disc(0, 1, 2.2, "#4353e6");
const BUMP = fill("M0-11L12 9H-12Z", "#ff9f2e") + line("M-6 5C-4 1 4 1 6 5", "#ffffff", 2.6);

const pass: Way = {
  far: 430,
  near: HEIGHT,
  // Starts at about 138, left of the middle, and ends at 206 like the shore road.
  x: (t) => 206 + 120 * Math.sin(5.2 * Math.sqrt(t) - 0.6) * (1 - t) ** 0.9,
  width: (t) => 8 + 340 * t ** 1.2,
};
/** What the headlights show of the road. */
const LIGHT = `<path d="${stretch(pass, 0.2, 0.41, -0.46, 0.12)}" fill="#fff1c4" opacity="0.4" filter="url(#soft)"/>`;
/**
 * The crescent is a bright disc with a smaller one in the colour of the sky laid over its right
 * side. `LIGHT` needs the filter `soft`, which is defined here, and comes after the road but
 * before the rider, so that it brightens the one and not the other.
 */
const night = poster(
  ["#171c52", "#343b96", "#7a62c4", "#f08f9c", "#ffc59a"],
  `<defs><filter id="soft"><feGaussianBlur stdDeviation="5"/></filter></defs>
  ${STARS}${disc(96, 148, 74, "url(#glow)", 'opacity="0.5"')}${disc(96, 148, 30, "#fff6df")}${disc(108, 140, 26, "#2c3386")}
  ${sheet("night", `M0 400C50 330 96 300 140 344C176 296 226 280 270 336C310 300 366 310 ${WIDTH} 362V640H0Z`)}
  ${sheet("forest", `M0 436C70 392 120 396 170 424C240 384 330 392 ${WIDTH} 430V${HEIGHT}H0Z`)}
  ${winding(pass)}
  ${at(52, 590, 1.5, palm())}${at(372, 540, 1.2, palm())}
  ${at(126, 420, 0.9, pin("white", CAMERA))}${at(300, 500, 1.15, pin("white", BUMP))}${at(104, 560, 1.35, pin("white", TURN))}
  ${LIGHT}${driving(pass, 0.44)}`,
);

const rise: Way = {
  far: 372,
  near: HEIGHT,
  // The widest swing of the three roads: it starts at about 347 and ends at 226, a little right of
  // the middle.
  x: (t) => 226 + 130 * Math.sin(7.4 * Math.sqrt(t) + 1.2) * (1 - t) ** 0.8,
  width: (t) => 5 + 340 * t ** 1.25,
};
/**
 * The darker circle sits 3 units lower, and the part that looks out from under the upper one gives
 * the coin its thickness.
 */
const coin = (x: number, y: number, scale: number): string =>
  at(
    x,
    y,
    scale,
    `<circle r="24" fill="#c96d12" cy="3"/><circle r="24" fill="url(#sun)"/>${disc(0, 0, 18.5, "#ffb547")}${fill(star(0, 0, 13), "#ffffff")}`,
  );
/**
 * The snow repeats the curves of the two summits in the indigo sheet, so a summit and its cap must
 * be moved together. The coins grow from 0.55 to 1.4 as they come lower, which makes them seem to
 * approach along the road.
 */
const hills = poster(
  ["#5aa7ee", "#9fd3f5", "#dff1f7", "#fff0d2"],
  `${disc(316, 170, 150, "url(#glow)")}${disc(316, 170, 40, "#fffaf0")}
  ${cloud(96, 150, 1.2)}${cloud(238, 96, 0.7)}${cloud(370, 262, 0.9)}
  ${sheet("indigo", `M0 420L86 286C94 274 108 274 116 286L168 356L232 238C240 224 256 224 264 238L${WIDTH} 420V640H0Z`)}
  ${fill("M232 238C240 224 256 224 264 238L288 268L268 282L250 266L232 284L214 270Z", "#ffffff")}
  ${fill("M86 286C94 274 108 274 116 286L128 302L112 310L100 300L84 312L74 304Z", "#ffffff")}
  ${sheet("forest", `M0 440C80 372 150 366 226 372C300 366 360 388 ${WIDTH} 410V${HEIGHT}H0Z`)}
  ${sheet("mint", `M0 520C90 450 180 470 240 474C320 470 370 450 ${WIDTH} 470V${HEIGHT}H0Z`)}
  ${winding(rise)}
  ${at(40, 640, 1.5, palm())}${at(380, 600, 1.3, palm())}
  ${coin(232, 344, 0.55)}${coin(122, 400, 0.8)}${coin(300, 470, 1.05)}${coin(96, 560, 1.4)}
  ${driving(rise, 0.43)}`,
);

const pictures = { coast, night, hills };
// The keys of `pictures` become the file names. The files land beside this script, wherever it is
// started from.
await saveWebp(
  Object.fromEntries(
    Object.entries(pictures).map(([name, svg]) => [join(import.meta.dirname, `${name}.webp`), svg]),
  ),
  0.86,
);
