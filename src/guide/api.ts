// What the guide asks the server about the surroundings.
import * as v from "valibot";
import { ask } from "../core/asking/server";
import { idText, listOf, number, onEarth, record, text, textOrNumber } from "../core/checked";

/** Distances `m` are in metres and bearings in degrees, both from the position asked about. */
export const NearbyPoint = v.object({
  id: idText,
  ...onEarth,
  cat: text,
  name: text,
  /** Stands in for a missing name. */
  label: text,
  /** The kind of place in a word. */
  what: text,
  m: number,
  bearing: number,
  dir: textOrNumber,
  emoji: text,
  dist: text,
});
export type NearbyPoint = v.InferOutput<typeof NearbyPoint>;

const NearbyPlace = v.object({
  id: idText,
  name: text,
  /** Such as "village". */
  kind: text,
  m: number,
  bearing: number,
  pop: number,
  dist: text,
});
export type NearbyPlace = v.InferOutput<typeof NearbyPlace>;

const NearbyStory = { title: text, text, m: number, bearing: number, dist: text };

export const NearbyReply = v.object({
  items: listOf(NearbyPoint),
  where: text,
  road: text,
  admin: record({ locality: text, district: text, province: text, pop: number }),
  places: listOf(NearbyPlace),
  story: record(NearbyStory),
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

const ServicesReply = v.object({ items: listOf(NearbyPoint) });

export const services = ({ lat, lon, lang, cats }: Omit<NearbyQuery, "tier" | "route">) =>
  ask(ServicesReply, { path: "/services", query: { lat, lon, lang, cats } });
