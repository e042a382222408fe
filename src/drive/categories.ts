// The categories of points of interest: the server's list in the content language, kept for the next
// start, and the user's switches for each of them.

import { onChange as onNetChange } from "../core/asking/netState";
import { failed } from "../core/asking/server";
import { entryOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";
import { switches as kept } from "../core/kept/switches";
import { isExtra, type Lang, lang, onLangChange, type UiLang, uiLang } from "../core/language";
import { caught } from "../core/navlog/record";
import { derive } from "../core/state/derive";
import { createListeners } from "../core/state/listeners";
import type { Source } from "../core/state/state";
import { ownText, type TextKey, t, textIn } from "../i18n/engine";
import { cats, PoiCategories, type PoiCategory } from "./api";
import { type CategoryPrefs, catPrefs } from "./categoryPrefs";

export type { CategoryPrefs, PoiCategory };

/** One and the same each time, or a screen that reads it would be drawn without end. */
const NONE: readonly PoiCategory[] = [];

/** What the phone keeps of the server's list. */
const keptList = (language: Lang) =>
  stored(KEYS.catListPrefix + language, PoiCategories, NONE, caught("cats.load.parseCache"));

/** Categories of the catalog and the map that the server's list does not hold. */
const FIXED: Readonly<Record<string, { textKey: TextKey; emoji: string }>> = {
  business: { textKey: "cat_tab_business", emoji: "💼" },
  coworking: { textKey: "places_cat_coworking", emoji: "💻" },
  business_center: { textKey: "places_cat_business_center", emoji: "🏢" },
  office: { textKey: "places_cat_office", emoji: "🏬" },
  conference_hall: { textKey: "places_cat_conference_hall", emoji: "👥" },
  all: { textKey: "places_all_tab", emoji: "🌟" },
  webcams: { textKey: "places_cat_webcams", emoji: "📹" },
};

/** Services that the guide speaks of by itself. */
const SPOKEN_SERVICES = ["money", "fuel", "police"];

interface Lists {
  language: Lang;
  /** As the server gave it. */
  own: readonly PoiCategory[];
  /** With the labels of the interface language. */
  shown: readonly PoiCategory[];
  ui: UiLang;
}

let lists: Lists | null = null;
const listeners = createListeners(caught("cats.emit"));
/** Called after a change of the list or of a switch, whoever stored it. */
export function onChange(listener: () => void): () => void {
  const ends = [
    listeners.add(listener),
    catPrefs.source.onChange(listener),
    kept.readable.source.onChange(listener),
  ];
  return () => {
    for (const end of ends) end();
  };
}

/** The server knows only the content languages; an extra one has words of its own for its lists. */
function inLanguage(ui: UiLang, own: readonly PoiCategory[]): readonly PoiCategory[] {
  if (!isExtra(ui)) return own;
  return own.map((category) => ({
    ...category,
    label: ownText(ui, `srv_cat_${category.key}`) ?? category.label,
    sect: ownText(ui, `srv_sect_${category.sect}`) ?? category.sect,
  }));
}

function adopt(language: Lang, own: readonly PoiCategory[]): void {
  // The user may have changed the language while the list was on its way.
  if (language !== lang()) return;
  const ui = uiLang();
  lists = { language, own, shown: inLanguage(ui, own), ui };
  listeners.tell();
}

async function takeKept(language: Lang): Promise<void> {
  const kept = await keptList(language).read();
  if (kept.length > 0 && lists?.language !== language) adopt(language, kept);
}

async function fetchList(language: Lang): Promise<void> {
  const fresh = await cats(language);
  if (failed(fresh) || !fresh.length) return;
  adopt(language, fresh);
  await keptList(language).write(fresh);
}

/** Requests under way, so that many readers at the start ask the server once. */
const coming = new Map<Lang, Promise<void>>();

/** The list at hand; empty before the first `load`. Nobody may change it. */
export const list = (): readonly PoiCategory[] => lists?.shown ?? NONE;

/** Makes sure that the list of the content language is there, as far as the phone or the server has one. */
export async function load(): Promise<readonly PoiCategory[]> {
  const language = lang();
  if (lists?.language === language) {
    if (lists.ui !== uiLang()) adopt(language, lists.own);
    return list();
  }
  await takeKept(language);
  const known = coming.get(language);
  const request = known ?? fetchList(language).finally(() => coming.delete(language));
  if (!known) coming.set(language, request);
  await request;
  return list();
}

/** Follows the user's language from now on, as soon as there is a network for it. */
export function start(): void {
  onLangChange(() => void load());
  onNetChange((state) => {
    if (state === "online") void load();
  });
}

/** Of the commonest ones also before the server's list is there; of an unknown one the key. */
export function labelOf(key: string): string {
  const fixed = entryOf(FIXED, key);
  if (fixed) return t(fixed.textKey);
  const label = list().find((category) => category.key === key)?.label;
  return label || (textIn(uiLang(), `places_cat_${key}`) ?? key);
}

export const emojiOf = (key: string): string =>
  entryOf(FIXED, key)?.emoji ?? list().find((category) => category.key === key)?.emoji ?? "";

/** Their sections, in the order in which their first categories are listed. */
export function bySection(categories: readonly PoiCategory[]): ReadonlyMap<string, readonly PoiCategory[]> {
  const sections = new Map<string, PoiCategory[]>();
  for (const category of categories) {
    const its = sections.get(category.sect);
    if (its) its.push(category);
    else sections.set(category.sect, [category]);
  }
  return sections;
}

/** Whether the guide speaks of a category by itself, lists it nearby, and the map draws it. */
export type CategorySwitches = Record<"v" | "n" | "m", boolean>;

/** The switches as long as the user has set none. */
export function defPref({ key, group }: Pick<PoiCategory, "key" | "group">): CategorySwitches {
  const isService = group === "service";
  const isSpoken = group === "stream" || (isService && SPOKEN_SERVICES.includes(key));
  return { v: isSpoken, n: isService, m: true };
}

/** By the keys of the listed categories, in their order. */
export type Switches = Readonly<Record<string, CategorySwitches>>;

const switchesOf = (categories: readonly PoiCategory[], stored: CategoryPrefs): Switches =>
  Object.fromEntries(
    categories.map((category) => {
      const own = stored[category.key];
      const standard = defPref(category);
      const switches = own && { v: own.v ?? false, n: own.n ?? false, m: own.m ?? standard.m };
      return [category.key, switches ?? standard];
    }),
  );

/** For screens. Listening has the list loaded. */
export const categoryList: Source<readonly PoiCategory[]> = {
  read: list,
  onChange(listener) {
    const end = listeners.add(() => listener(list()));
    void load();
    return end;
  },
};
/** For screens: the switches as they are now, whoever changes them. */
export const switches = derive([categoryList, catPrefs.source], switchesOf);

/** Whether the guide may speak of a category by itself; of one that is not listed it may. */
export const isSpokenOf = (key = ""): boolean => switches.read()[key]?.v ?? true;

/** The switches of every listed category. */
export async function prefsFor(): Promise<Switches> {
  const categories = await load();
  return switchesOf(categories, await catPrefs.read());
}

export const save = (prefs: CategoryPrefs): Promise<void> => catPrefs.write(prefs);

/** Changes the switches as they are by then: of two changes at the same instant both count. */
export async function changeSwitches(how: (now: Switches) => Switches): Promise<void> {
  const categories = await load();
  if (categories.length === 0) return;
  await catPrefs.change((stored) => how(switchesOf(categories, stored)));
}

const switchedOn = (which: keyof CategorySwitches) => async (): Promise<readonly string[]> =>
  Object.entries(await prefsFor())
    .filter(([, switches]) => switches[which])
    .map(([key]) => key);

/** The keys of the categories that the guide speaks of by itself. */
export const voiceCats = switchedOn("v");
/** Those listed when the user asks what is nearby. */
export const nearCats = switchedOn("n");
/** Those that the map draws. */
export const mapCats = switchedOn("m");

/** Whether the map hides places whose name is written in Thai alone. Who reads Thai sees them all. */
export const readableOnly = async (): Promise<boolean> => lang() !== "th" && kept.readable.read();
