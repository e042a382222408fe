// What the voice guide asks about the surroundings, and the clips, stories and presets that the
// server offers in the content language.
import * as v from "valibot";
import { AnyRecord, entriesOf, listOf, number, record, text, textOrEmpty, textOrNumber } from "../checked";
import { API_BASE } from "../config";
import { ask } from "../server";
import { queryOf } from "../transport";

/** Distances `m` are in metres and bearings in degrees, both from the position asked about. */
const Point = v.object({
  id: v.string(),
  lat: v.number(),
  lon: v.number(),
  cat: text,
  name: text,
  label: text,
  /** The kind of place in a word. */
  what: text,
  m: number,
  bearing: number,
  dir: textOrNumber,
  emoji: text,
  dist: text,
});
export type NearbyPoint = v.InferOutput<typeof Point>;

const NearbyReply = v.object({
  items: listOf(Point),
  where: text,
  road: text,
  admin: record({ locality: text, district: text, province: text, pop: number }),
  places: listOf(
    v.object({ id: v.string(), name: text, kind: text, m: number, bearing: number, pop: number, dist: text }),
  ),
  story: record({ title: text, text, m: number, bearing: number, dist: text }),
});
export type NearbyReply = v.InferOutput<typeof NearbyReply>;

export interface NearbyQuery {
  lat: number;
  lon: number;
  lang: string;
  /** Category keys joined by commas. */
  cats?: string | null;
  tier?: string | null;
  /** Points of the route ahead. */
  route?: string | null;
}

export const nearby = ({ lat, lon, lang, cats, tier, route }: NearbyQuery) =>
  ask(NearbyReply, { path: "/nearby", query: { lat, lon, lang, cats, tier, route } });

export const services = ({ lat, lon, lang, cats }: Omit<NearbyQuery, "tier" | "route">) =>
  ask(v.object({ items: listOf(Point) }), { path: "/services", query: { lat, lon, lang, cats } });

const PoiCategory = v.looseObject({
  key: v.string(),
  label: textOrEmpty,
  emoji: textOrEmpty,
  /** "stream": told along the way; "service": looked for nearby. */
  group: textOrEmpty,
  sect: textOrEmpty,
});
export type PoiCategory = v.InferOutput<typeof PoiCategory>;
export const PoiCategories = entriesOf(PoiCategory);

export const cats = (lang: string) => ask(PoiCategories, { path: "/cats", query: { lang } });

const Stories = v.object({
  items: listOf(v.object({ id: v.string(), h: text, t: text, icon: text, img: text, ms: number })),
  splashMs: number,
});
export type Stories = v.InferOutput<typeof Stories>;

/** The story cards of day `d`; `first`: for somebody who sees the app for the first time. */
export async function stories(lang: string, first: boolean, d: string): Promise<Stories | null> {
  const query = { lang, first: first ? 1 : 0, d };
  const own = await ask(Stories, { path: "/svc/stories", fields: { lang, first, d } });
  return own?.items ? own : ask(Stories, { path: "/stories", query });
}

export const builtinPresets = (lang: string) =>
  ask(v.object({ items: listOf(AnyRecord) }), { path: "/presets", query: { lang } });

export interface SayOptions {
  text: string;
  lang: string;
  gender?: string | null;
  engine?: string | null;
  voice?: string | null;
  /** The device id. */
  u: string;
}

/** Where a player fetches a text as speech. */
export const sayUrl = ({ text, lang, gender, engine, voice, u }: SayOptions): string =>
  `${API_BASE}/say${queryOf({ text, lang, gender, engine, voice, u, fmt: "mp3" })}`;

export const storyAudioUrl = (id: string, lang: string): string =>
  `${API_BASE}/svc/story-audio?id=${encodeURIComponent(id)}&lang=${encodeURIComponent(lang)}&client=app`;
