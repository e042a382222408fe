// Which style the map shows: what the user chose, turned into day or night by the sun, with names in the
// user's letters. `resolve` gives the finished document; whoever shows a map asks again after each change.
import { KEYS, OWN_MAP } from "../../core/config";
import { ANY_AGE_MS, findHere, lastPlace, readLastPlace } from "../../core/here/here";
import { lang } from "../../core/language";
import { createListeners } from "../../core/listeners";
import { caught } from "../../core/navlog/record";
import { publicJson } from "../../core/publicJson";
import * as storage from "../../core/storage";
import type { StyleDocument } from "../../platform/MapView.types";
import { paletteFor } from "../../ui/theme";
import { getPalette } from "../../ui/theme/look";
import { isStyle } from "./isStyle";
import { legacyStyle, mapChoices, type Names, namesIn, schemeIn } from "./mapChoices";
import { diskGet, diskPut, diskRemove } from "./styleFiles";
import { NIGHT_BG, type Patch, patched, pictureStyle } from "./stylePatches";
import {
  GLYPHS,
  isScheme,
  isStyleId,
  SCHEME_LABELS,
  type Scheme,
  type StyleId,
  styleOf,
  TRAFFIC_TILES,
  type Variant,
} from "./styleTable";
import { isDaylight } from "./sunPosition";

export { legacyStyle, type Names } from "./mapChoices";
export { ORDER, SCHEMES, type Scheme, STYLES, type StyleId } from "./styleTable";

const STYLE_REFRESH_MS = 7 * 24 * 60 * 60 * 1000;
const SUN_WATCH_MS = 60_000;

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

const memory = new Map<string, StyleDocument>();

interface Wanted {
  id: StyleId;
  scheme: Effective;
  variant: Variant & { url: string };
  patch: Omit<Patch, "geoCover">;
  /** Stands for the names in the document's key. */
  label: string;
}

const keyOf = ({ id, scheme, variant, label }: Wanted, hasCover: boolean): string =>
  `${OWN_MAP ? "own4" : "ofm2"}:${id}:${scheme}:${label}${variant.dim ? "d" : ""}${hasCover ? "g" : ""}`;

async function wantedOf(id: StyleId, scheme: Effective, variant: Variant & { url: string }): Promise<Wanted> {
  const choice = await names();
  const own = lang() === "th" ? "latin" : lang();
  const { recolor, dim } = variant;
  return {
    id,
    scheme,
    variant,
    patch: { names: choice === "own" ? own : choice, isNight: scheme === "night", recolor, dim },
    label: choice === "th" ? "t" : `l${choice === "en" ? "en" : lang()}`,
  };
}

/** One download gives the document with and without names: the map changes between them as it moves. */
async function download(wanted: Wanted): Promise<boolean> {
  try {
    const ground = await publicJson(wanted.variant.url);
    if (!isStyle(ground)) return false;
    for (const hasCover of [true, false]) {
      const style = patched(ground, { ...wanted.patch, geoCover: hasCover });
      memory.set(keyOf(wanted, hasCover), style);
      diskPut(keyOf(wanted, hasCover), style);
    }
    return true;
  } catch (error) {
    caught("mapstyle.download")(error);
    return false;
  }
}

/** From memory, else from disk, where an old one is renewed for the next time. */
function atHand(wanted: Wanted, hasCover: boolean): StyleDocument | null {
  const key = keyOf(wanted, hasCover);
  const known = memory.get(key);
  if (known) return known;
  const file = diskGet(key);
  if (!file) return null;
  memory.set(key, file.style);
  if (file.ageMs > STYLE_REFRESH_MS) void download(wanted);
  return file.style;
}

/** A document that the map can make nothing of would come back for days. */
export function forget(style: StyleDocument | string | null): void {
  for (const [key, known] of memory) {
    if (known !== style) continue;
    memory.delete(key);
    diskRemove(key);
  }
}

export interface ResolveOptions {
  /** For maps that draw no names of their own. */
  withNames?: boolean;
}

/** The style's document; its address when nothing could be loaded. */
export async function resolve(
  id: string,
  scheme?: string,
  { withNames = false }: ResolveOptions = {},
): Promise<StyleDocument | string> {
  const styleId = isStyleId(id) ? id : "street";
  const style = styleOf(styleId);
  await ensurePlace();
  const effective = effectiveScheme(scheme ?? (await currentScheme()));
  const variant = style[effective];
  if ("tiles" in variant) {
    const { bg } = paletteFor(await getPalette(), effective === "night");
    const { attr = "", maxzoom } = style;
    const { tiles, dim } = variant;
    return pictureStyle({ tiles, glyphs: GLYPHS, background: bg, attribution: attr, maxzoom, dim });
  }
  const hasCover = geoCover && !withNames;
  const wanted = await wantedOf(styleId, effective, variant);
  const known = atHand(wanted, hasCover);
  if (known) return known;
  await download(wanted);
  return memory.get(keyOf(wanted, hasCover)) ?? variant.url;
}

/** Loads what the map will show after sunset, or after sunrise, while there is a network. */
export async function fetchAhead(id: StyleId, shown: Effective): Promise<void> {
  const scheme = shown === "day" ? "night" : "day";
  const variant = styleOf(id)[scheme];
  if ("tiles" in variant) return;
  const wanted = await wantedOf(id, scheme, variant);
  if (!atHand(wanted, false) || !atHand(wanted, true)) await download(wanted);
}
