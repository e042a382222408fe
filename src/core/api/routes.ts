// Finding places by text or link, and roads to them.
import * as v from "valibot";
import { as, flag, listOf, number, record, text, textOrEmpty, textOrNumber } from "../checked";
import type { LatLon } from "../position";
import { get, type Query } from "./transport";

/** How the server reads a position in a query. */
export const latLonText = ({ lat, lon }: LatLon): string => `${lat},${lon}`;

const FoundPlace = v.object({ lat: v.number(), lon: v.number(), name: textOrEmpty, cat: text });
export type FoundPlace = v.InferOutput<typeof FoundPlace>;

/** `autocomplete`: the text is still being typed. */
export const geocode = (q: string, lang: string, near?: LatLon | null, autocomplete = false) =>
  get("/geocode", { q, lang, near: near && latLonText(near), ac: autocomplete ? 1 : null }).then(
    as(v.object({ results: listOf(FoundPlace) })),
  );

/** The place that a link leads to. */
export const resolveLink = (u: string) =>
  get("/resolve", { u }).then(as(v.object({ resolved: v.fallback(v.optional(FoundPlace), undefined) })));

const MapsLink = v.object({
  dest: record({ lat: number, lon: number, name: text }),
  near: v.fallback(v.optional(v.object({ lat: v.number(), lon: v.number() })), undefined),
});
const LINK_CHARS = 2000;

/** "net": nobody answered; "none": the link leads to no place. */
export type MapsLinkResult = { hit: FoundPlace; err?: undefined } | { hit?: undefined; err: "net" | "none" };

/** The first part of an address, with the second when the first is too short to say anything. */
export function shortPlaceName(name: string): string {
  const [first, second] = name
    .split(",")
    .map((part) => part.trim())
    .filter(Boolean);
  if (!first) return name;
  return first.length < 4 && second ? `${first}, ${second}` : first;
}

/** The place behind a link that another map app shared. */
export async function mapsLinkTarget(url: string, lang: string): Promise<MapsLinkResult> {
  const link = as(MapsLink)(await get("/maps-link", { u: url.slice(0, LINK_CHARS) }));
  if (!link) return { err: "net" };
  const { lat, lon, name } = link.dest ?? {};
  const shortName = shortPlaceName(name ?? "");
  if (lat !== undefined && lon !== undefined) return { hit: { lat, lon, name: shortName } };
  if (!name) return { err: "none" };
  const found = await geocode(name, lang, link.near);
  if (!found) return { err: "net" };
  const best = found.results?.[0];
  return best ? { hit: { ...best, name: shortName || best.name } } : { err: "none" };
}

/** A point of a line: latitude and longitude. */
export type LinePoint = readonly [lat: number, lon: number];

// Lines have thousands of points: one plain loop, and whole or not at all, because the limits run
// parallel to the points.
const isPoint = (value: unknown): boolean =>
  Array.isArray(value) && typeof value[0] === "number" && typeof value[1] === "number";
const isLimit = (value: unknown): boolean => value === null || typeof value === "number";
const listOfAll = <T>(is: (value: unknown) => boolean) =>
  v.fallback(
    v.optional(v.custom<readonly T[]>((value) => Array.isArray(value) && value.every(is))),
    undefined,
  );

const Line = {
  points: listOfAll<LinePoint>(isPoint),
  /** In km/h at each point; null where none is known. */
  limits: listOfAll<number | null>(isLimit),
};

const Maneuver = v.looseObject({
  type: v.string(),
  mod: text,
  /** Of a roundabout. */
  exit: textOrNumber,
  /** The number and the name of the road. */
  ref: text,
  name: text,
  lat: v.number(),
  lon: v.number(),
  text,
});
export type Maneuver = v.InferOutput<typeof Maneuver>;

const RouteReply = v.object({
  km: number,
  min: number,
  ...Line,
  /** The day's routes are used up. */
  capped: flag,
  error: text,
});

const Variant = v.object({
  km: number,
  min: number,
  ...Line,
  tag: text,
  maneuvers: listOf(Maneuver),
  /** The line of another variant once more. */
  same: flag,
});
export type RouteVariant = v.InferOutput<typeof Variant>;

export interface RouteQuery extends Query {
  /** Positions as `latLonText` writes them. */
  from: string;
  to: string;
  lang?: string;
  /** The device id. */
  u: string;
  via?: string | null;
  /** What to avoid. */
  ex?: string | null;
  mode: string;
  /** The heading in whole degrees. */
  hd?: number | null;
}

export const route = (query: RouteQuery) => get("/route", query).then(as(RouteReply));

export const routeSteps = (query: RouteQuery) =>
  get("/route-steps", query).then(as(v.object({ maneuvers: listOf(Maneuver), ...Line })));

export const routeVariants = (query: RouteQuery) =>
  get("/routes", query).then(as(v.object({ routes: listOf(Variant), capped: flag })));
