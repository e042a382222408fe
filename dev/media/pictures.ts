// Pictures: those that people upload, and drawn ones for what exists from the start. All are served by the same
// operation, whatever its path: `"GET /ph/": showPicture`.
import { Resvg } from "@resvg/resvg-js";
import { type Call, Reply } from "../operation.ts";
import type { Account } from "../people/accounts.ts";
import { chance } from "../region/make/chance.ts";
import { people } from "../region/region.ts";
import { inWorld } from "../world.ts";
import { type Thing, thing } from "./thingPictures.ts";

export interface Picture {
  id: string;
  /** An account's id. */
  by: string;
  /** As the phone says; 0 when it does not. */
  w: number;
  h: number;
  jpeg: Buffer;
}

const BYTES_MAX = 8_000_000;
export const picturesOf = inWorld(() => new Map<string, Picture>());

/** Keeps the JPEG that a request brings, with `w` and `h` from its address. */
export function keepPicture(
  call: Call,
  { id: by }: Account,
  maxBytes = BYTES_MAX,
): Picture | { error: string } {
  const { bytes: jpeg, query, world } = call;
  if (jpeg.length > maxBytes) return { error: "too_big" };
  // The first three bytes of a JPEG; what follows is not looked at. An empty or shorter body fails
  // here too, as its hex is shorter.
  if (jpeg.subarray(0, 3).toString("hex") !== "ffd8ff") return { error: "bad_photo" };
  const id = crypto.randomUUID();
  // A missing `w` or `h` is null, which Number turns into 0.
  const picture = { id, by, w: Number(query.get("w")), h: Number(query.get("h")), jpeg };
  picturesOf(world).set(id, picture);
  return picture;
}

/** A file of a form with several parts; null when it has none of that name. */
export async function fileIn({ bytes, headers }: Call, field: string): Promise<Buffer | null> {
  const type = headers["content-type"] ?? "";
  // Response serves as the form parser. It needs the sender's content type, for that names the
  // boundary between the parts; without it, or with a broken form, `formData` rejects and the
  // answer is null.
  const sent = new Response(new Uint8Array(bytes), { headers: { "content-type": type } });
  const parts = await sent.formData().then(
    (form) => new Map(form as unknown as Iterable<[string, unknown]>),
    () => null,
  );
  const file = parts?.get(field);
  // A plain text field comes as a string and counts as no file. Of several parts with one name,
  // the Map has kept the last.
  return file instanceof Blob ? Buffer.from(await file.arrayBuffer()) : null;
}

/** `faceOf("nok")` and `view(3)` are ids of drawn pictures; there is one for every word and number. */
export const faceOf = (handle: string): string => `face-${handle}`;
/**
 * The size is part of the id, so `draw` can read it back: view(3) is "view-3_480x480".
 */
export const view = (n: number, w = SIDE, h = SIDE): string => `view-${n}_${w}x${h}`;

/** `thingOf("sofa", 3)` shows a sofa. */
export const thingOf = (what: Thing, n: number, w = SIDE, h = SIDE): string => `thing-${what}${n}_${w}x${h}`;

/** The address of somebody's drawn face. */
export const faceAt = ({ headers }: Pick<Call, "headers">, handle: string): string =>
  `http://${headers.host}/faces/${faceOf(handle)}`;

/**
 * Side of the square in which the shapes are written. They hold 480 as plain numbers, so changing
 * this alone would crop or shrink them.
 */
const SIDE = 480;

function face(word: string): string {
  const draw = chance(word);
  const person = people().find(({ handle }) => handle === word);
  const skin = draw.pick(["#f2c9a1", "#e0a878", "#c98b5e", "#a66f45"]);
  const dark = ["#2b211d", "#3a2a22"];
  // Somebody known whose first language is Thai gets one of the dark colours; for others the
  // choice is among all five.
  const hair = draw.pick(person?.langs[0] === "th" ? dark : [...dark, "#7b4f2c", "#c79a4b", "#9b9b9b"]);
  const hue = Math.floor(draw.between(0, 360));
  const isLong = person ? person.gender === "f" : draw.next() < 0.5;
  return `<rect width="480" height="480" fill="hsl(${hue},45%,78%)"/>
    ${isLong ? `<rect x="130" y="150" width="220" height="250" rx="90" fill="${hair}"/>` : ""}
    <path d="M60 480c0-100 80-140 180-140s180 40 180 140z" fill="hsl(${(hue + 150) % 360},40%,45%)"/>
    <rect x="205" y="290" width="70" height="80" rx="35" fill="${skin}"/>
    <ellipse cx="240" cy="220" rx="85" ry="105" fill="${skin}"/>
    <path d="M145 220c-10-160 200-160 190 0c-20-60-50-80-95-80s-75 20-95 80z" fill="${hair}"/>
    <circle cx="208" cy="225" r="9" fill="#2b211d"/><circle cx="272" cy="225" r="9" fill="#2b211d"/>
    <path d="M210 268q30 26 60 0" fill="none" stroke="#8a4636" stroke-width="7" stroke-linecap="round"/>`;
}

function landscape(word: string): string {
  const draw = chance(word);
  const [sky, sea, hill] = draw.pick([
    ["#ffd9a0", "#e58f6b", "#6b4a63"],
    ["#bfe4f2", "#3f9ab3", "#3f7d52"],
    ["#dfe9ee", "#8fb2bd", "#5d7a6b"],
  ] as const);
  // The hill spans 600 units around `x`, so it may run past the edges. Its foot is at 300, and the
  // sea, painted later from 290 down, covers it.
  const [x, sunX, top] = [draw.between(60, 420), draw.between(80, 400), draw.between(120, 200)];
  return `<rect width="480" height="480" fill="${sky}"/><circle cx="${sunX}" cy="110" r="42" fill="#fff6d8"/>
    <path d="M${x - 300} 300L${x} ${top}L${x + 300} 300z" fill="${hill}"/>
    <rect y="290" width="480" height="100" fill="${sea}"/>
    <path d="M0 380q240-50 480 10v90H0z" fill="#ecd5a3"/>`;
}

/**
 * Rendered pictures by id, so that a known id is not turned into a PNG again.
 */
const drawn = new Map<string, Buffer>();

function draw(id: string): Buffer | null {
  // An id with anything but letters, digits and underscores after the dash gives null.
  // "view-7_360x640" splits into the kind "view" and the word "7_360x640", size included.
  const [, kind, word = ""] = /^(face|view|thing)-(\w+)$/.exec(id) ?? [];
  if (!kind) return null;
  const shapes = { face, view: landscape, thing }[kind as "face" | "view" | "thing"](word);
  // A word without a size, as in a face, becomes 480 square. For 360 by 640, "slice" scales the
  // square by 640 / 480 to a width of 640 and cuts 140 from the left and the right.
  const [, w = SIDE, h = SIDE] = /_(\d{1,4})x(\d{1,4})$/.exec(word) ?? [];
  const size = `width="${w}" height="${h}" viewBox="0 0 ${SIDE} ${SIDE}"`;
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" ${size} preserveAspectRatio="xMidYMid slice">${shapes}</svg>`;
  const png = drawn.get(id) ?? Buffer.from(new Resvg(svg).render().asPng());
  drawn.set(id, png);
  return png;
}

export function showPicture({ world, rest }: Call): Reply {
  // Ids from keepPicture are UUIDs, which the pattern in `draw` does not match, so they cannot
  // clash with drawn pictures.
  const uploaded = picturesOf(world).get(rest);
  if (uploaded) return new Reply(200, uploaded.jpeg, "image/jpeg");
  const png = draw(rest);
  return png ? new Reply(200, png, "image/png") : new Reply(404, { error: "not_found" });
}
