// Which style the map shows: what the user chose, turned into day or night by the sun, with names in the
// user's letters. `resolve` gives the finished document; whoever shows a map asks again after each change.

import { check as checkNetwork } from "../../core/asking/netState";
import { publicJson } from "../../core/asking/publicJson";
import { KEYS } from "../../core/config";
import { ANY_AGE_MS, findHere, lastPlace, readLastPlace } from "../../core/here/here";
import * as storage from "../../core/kept/storage";
import { lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import { createListeners } from "../../core/state/listeners";
import type { StyleDocument } from "../../platform/MapView.types";
import { paletteFor } from "../../ui/theme";
import { getPalette } from "../../ui/theme/look";
import { isKeptHere, packs } from "../offline/offlinePacks";
import { isStyle } from "./isStyle";
import { legacyStyle, mapChoices, type Names, namesIn, schemeIn } from "./mapChoices";
import { diskGet, diskPut, diskRemove } from "./styleFiles";
import { bareStyle, laidOn, NIGHT_BG, type Patch, patched, pictureStyle } from "./stylePatches";
import {
  GLYPHS,
  isScheme,
  isStyleId,
  SCHEME_LABELS,
  type Scheme,
  STYLES,
  type StyleId,
  styleOf,
  TRAFFIC_TILES,
} from "./styleTable";
import { isDaylight } from "./sunPosition";

export { legacyStyle, type Names } from "./mapChoices";
export { ORDER, SCHEMES, type Scheme, STYLES, type StyleId } from "./styleTable";

const STYLE_REFRESH_MS = 7 * 24 * 60 * 60 * 1000;
const SUN_WATCH_MS = 60_000;
/** A network that answers nothing must not keep the car from the driver for longer. */
const SOON_MS = 3_000;

const listeners = createListeners(caught("mapstyle.emit"));
/** Told of every change after which the map may look different, whoever stored it. */
export function onChange(listener: () => void): () => void {
  const ends = [listeners.add(listener), mapChoices.onChange(listener)];
  return () => {
    for (const end of ends) end();
  };
}

// The user's choices

export const tierOf = (id: string) => styleOf(id).tier;
export const isPaid = (id: string): boolean => tierOf(id) !== "free";
export const labelOf = (id: string): string => (isStyleId(id) ? styleOf(id).label[lang()] : id);
export const schemeLabel = (scheme: string): string =>
  SCHEME_LABELS[isScheme(scheme) ? scheme : "auto"][lang()];
export const pitchOf = (id: string, is3d: boolean): number => (is3d ? 55 : (styleOf(id).pitch ?? 0));
export const nightBg = (): string => NIGHT_BG;

export async function current(): Promise<StyleId> {
  const stored = await storage.get(KEYS.mapStyle);
  if (isStyleId(stored)) return stored;
  const legacy = legacyStyle(stored);
  if (legacy) {
    await storage.change(KEYS.mapScheme, (scheme) => scheme || legacy.scheme);
    await storage.set(KEYS.mapStyle, legacy.type);
  }
  return "street";
}

export const setCurrent = (id: string): Promise<void> =>
  storage.set(KEYS.mapStyle, isStyleId(id) ? id : "street");

export async function currentScheme(): Promise<Scheme> {
  return schemeIn(await storage.get(KEYS.mapScheme), await storage.get(KEYS.mapStyle));
}

export async function setScheme(scheme: string): Promise<void> {
  lastEffective = effectiveScheme(scheme);
  await storage.set(KEYS.mapScheme, scheme === "day" || scheme === "night" ? scheme : "auto");
}

export const names = async (): Promise<Names> => namesIn(await storage.get(KEYS.latin));

export const setNames = (choice: Names): Promise<void> =>
  storage.set(KEYS.latin, choice === "own" ? "1" : choice === "en" ? "en" : "0");

/** The language in which to ask the server for names to draw. */
export function namesLang(choice: Names): "ru" | "en" | "th" {
  if (choice !== "own") return choice;
  return lang() === "ru" ? "ru" : "en";
}

export const trafficTiles = (dark: boolean): string =>
  `${TRAFFIC_TILES}${dark ? "relative0-dark" : "relative0"}/{z}/{x}/{y}.png`;

// Day and night

type Effective = "day" | "night";

export function effectiveScheme(scheme: string): Effective {
  if (scheme === "day" || scheme === "night") return scheme;
  const { lat, lon } = lastPlace.read() ?? {};
  return isDaylight(lat, lon) ? "day" : "night";
}

const lookForPlace = () => findHere("mapstyle.ensureFix", ANY_AGE_MS);
const ensurePlace = async () => (await readLastPlace()) ?? (await lookForPlace());

/** For who shows it: the next change of light is told from there. */
export async function darkNow(): Promise<boolean> {
  await ensurePlace();
  lastEffective = effectiveScheme(await currentScheme());
  return lastEffective === "night";
}

export async function sunScheme(): Promise<Effective> {
  await ensurePlace();
  return effectiveScheme("auto");
}

let watch: ReturnType<typeof setInterval> | undefined;
let lastEffective: Effective | null = null;

async function lookAtSun(): Promise<void> {
  if ((await currentScheme()) !== "auto") return;
  await lookForPlace();
  const before = lastEffective;
  lastEffective = effectiveScheme("auto");
  if (before && before !== lastEffective) listeners.tell();
}

/** Tells of sunrise and sunset while the scheme is "auto"; gives the function that ends it. */
export function startSunWatch(): () => void {
  if (watch) return () => {};
  lastEffective = effectiveScheme("auto");
  watch = setInterval(() => void lookAtSun(), SUN_WATCH_MS);
  return () => {
    clearInterval(watch);
    watch = undefined;
  };
}

// The finished document

let geoCover = false;

/** Whether the map draws its own names, so that the style leaves out its. */
export function setGeoCover(on: boolean): void {
  if (on === geoCover) return;
  geoCover = on;
  listeners.tell();
}

/** Documents as their makers send them, by address: every language and both ways of naming are made of one. */
const sent = new Map<string, StyleDocument>();
/** What was made of each. The map draws nothing anew when it is given the same again. */
const finished = new WeakMap<StyleDocument, Map<string, StyleDocument>>();

async function download(address: string): Promise<StyleDocument | null> {
  try {
    const style = await publicJson(address);
    if (!isStyle(style)) return null;
    sent.set(address, style);
    diskPut(address, style);
    return style;
  } catch (error) {
    caught("mapstyle.download")(error);
    return null;
  }
}

/**
 * Null when it takes long: whoever shows a map is told once it is there. Each try asks anew, because a request from
 * before the network went may hang long after its return.
 */
function downloadSoon(address: string): Promise<StyleDocument | null> {
  return new Promise((resolve) => {
    let isLate = false;
    const timer = setTimeout(() => {
      isLate = true;
      resolve(null);
    }, SOON_MS);
    void download(address).then((style) => {
      clearTimeout(timer);
      resolve(style);
      if (isLate && style) listeners.tell();
    });
  });
}

/** From memory, else from disk, where an old one is renewed for the next time. */
function atHand(address: string): StyleDocument | null {
  const known = sent.get(address);
  if (known) return known;
  const file = diskGet(address);
  if (!file) return null;
  sent.set(address, file.style);
  if (file.ageMs > STYLE_REFRESH_MS) void download(address);
  return file.style;
}

function finish(style: StyleDocument, patch: Patch): StyleDocument {
  const all = finished.get(style) ?? new Map<string, StyleDocument>();
  finished.set(style, all);
  const key = JSON.stringify(patch);
  const its = all.get(key) ?? patched(style, patch);
  all.set(key, its);
  return its;
}

/** A document that the map can make nothing of would come back for days. */
export function forget(style: StyleDocument | null): void {
  for (const [address, its] of sent) {
    if (![...(finished.get(its)?.values() ?? [])].some((one) => one === style)) continue;
    sent.delete(address);
    diskRemove(address);
  }
}

export interface ResolveOptions {
  /** For maps that draw no names of their own. */
  withNames?: boolean;
}

export interface Resolved {
  style: StyleDocument;
  /** The look itself could not be had, or not all of it. */
  isStandIn: boolean;
}

/** The street map, as far as the phone has it. */
function streetAtHand(patch: Patch): StyleDocument | null {
  const { day, night } = STYLES.street;
  const [its, other] = patch.isNight ? [night, day] : [day, night];
  const street = atHand(its.url) ?? atHand(other.url);
  return street && finish(street, { ...patch, recolor: patch.isNight });
}

/** Without a network, in a downloaded area: those hold the street map alone. */
async function isOnlyStreetKept(): Promise<boolean> {
  if ((await checkNetwork()) !== "offline") return false;
  await packs();
  return isKeptHere.read();
}

/**
 * The document of a look. Where that cannot be had, the street map stands in, and on a phone that has never had
 * one a bare ground for all that lies on the map.
 */
export async function resolve(
  id: string,
  scheme?: string,
  { withNames = false }: ResolveOptions = {},
): Promise<Resolved> {
  const look = styleOf(id);
  await ensurePlace();
  const effective = effectiveScheme(scheme ?? (await currentScheme()));
  const isNight = effective === "night";
  const { bg } = paletteFor(await getPalette(), isNight);
  const choice = await names();
  const own = lang() === "th" ? "latin" : lang();
  const patch: Patch = { names: choice === "own" ? own : choice, geoCover: geoCover && !withNames, isNight };
  const variant = look[effective];
  if ("tiles" in variant) {
    const { attr = "", maxzoom } = look;
    const { tiles, dim } = variant;
    const pictures = pictureStyle({ tiles, glyphs: GLYPHS, background: bg, attribution: attr, maxzoom, dim });
    // Only what was seen is there then, and no downloaded area holds pictures.
    const street = (await checkNetwork()) === "offline" ? streetAtHand(patch) : null;
    return { style: street ? laidOn(street, pictures) : pictures, isStandIn: street !== null };
  }
  const kept = look.tier !== "free" && (await isOnlyStreetKept()) ? streetAtHand(patch) : null;
  if (kept) return { style: kept, isStandIn: true };
  const { url, recolor, dim } = variant;
  const wanted = atHand(url) ?? (await downloadSoon(url));
  if (wanted) return { style: finish(wanted, { ...patch, recolor, dim }), isStandIn: false };
  const bare = () => bareStyle({ glyphs: GLYPHS, background: isNight ? NIGHT_BG : bg });
  return { style: streetAtHand(patch) ?? bare(), isStandIn: true };
}

/** Loads, while there is a network, what the map will show after sunset or after sunrise, and without one. */
export async function fetchAhead(id: StyleId, shown: Effective): Promise<void> {
  for (const variant of [styleOf(id)[shown === "day" ? "night" : "day"], STYLES.street[shown]])
    if ("url" in variant && !atHand(variant.url)) await download(variant.url);
}
