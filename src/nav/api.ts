// What the guidance asks of the server: places by text or link, roads to them, and what drivers tell each
// other of the road.
import * as v from "valibot";
import { ask, failed } from "../core/asking/server";
import {
  AnyReply,
  flag,
  listOf,
  number,
  onEarth,
  oneOf,
  record,
  rowsIfAny,
  text,
  textOrEmpty,
  textOrNumber,
} from "../core/checked";
import { isSomewhere, type LatLon } from "../core/here/position";
import type { Person } from "../core/who/identity";

/** How the server reads a position in a query. */
const latLonText = ({ lat, lon }: LatLon): string => `${lat},${lon}`;

/** What else the server says of a place goes along with it to the destination. */
const FoundPlace = v.looseObject({ ...onEarth, name: textOrEmpty, cat: text });
export type FoundPlace = v.InferOutput<typeof FoundPlace>;

const GeocodeReply = v.object({ results: rowsIfAny(FoundPlace) });

/** No place has a longer name; somebody may have pasted a whole letter, and it goes into an address. */
const NAME_CHARS = 200;

/** `autocomplete`: the text is still being typed. */
export const geocode = (q: string, lang: string, near?: LatLon | null, autocomplete = false) =>
  ask(GeocodeReply, {
    path: "/geocode",
    query: { q: q.slice(0, NAME_CHARS), lang, near: near && latLonText(near), ac: autocomplete ? 1 : null },
  });

const ResolveReply = v.object({ resolved: v.fallback(v.optional(FoundPlace), undefined) });

/** No link to a place is longer. */
export const LINK_CHARS = 2000;

/** The place that a link leads to. */
export const resolveLink = (u: string) =>
  ask(ResolveReply, { path: "/resolve", query: { u: u.slice(0, LINK_CHARS) } });

const MapsLink = v.object({
  dest: record({ lat: number, lon: number, name: text }),
  near: v.fallback(v.optional(v.object(onEarth)), undefined),
});

/** "net": nobody answered; "none": there is no such place. */
export type PlaceSought = { hit: FoundPlace; err?: undefined } | { hit?: undefined; err: "net" | "none" };

/** The first part of an address, with the second when the first is too short to say anything. */
function shortPlaceName(name: string): string {
  const [first, second] = name
    .split(",")
    .map((part) => part.trim())
    .filter(Boolean);
  if (!first) return name;
  return first.length < 4 && second ? `${first}, ${second}` : first;
}

/** The place behind a link that another map app shared. */
export async function mapsLinkTarget(url: string, lang: string): Promise<PlaceSought> {
  const link = await ask(MapsLink, { path: "/maps-link", query: { u: url.slice(0, LINK_CHARS) } });
  if (failed(link)) return { err: "net" };
  const { lat, lon, name } = link.dest ?? {};
  const shortName = shortPlaceName(name ?? "");
  if (lat !== undefined && lon !== undefined && isSomewhere(lat, lon))
    return { hit: { lat, lon, name: shortName } };
  if (!name) return { err: "none" };
  const found = await geocode(name, lang, link.near);
  if (failed(found)) return { err: "net" };
  const best = found.results?.[0];
  return best ? { hit: { ...best, name: shortName || best.name } } : { err: "none" };
}

/** A point of a line: latitude and longitude. */
export type LinePoint = readonly [lat: number, lon: number];

// Lines have thousands of points: one plain loop, and whole or not at all, because the limits run
// parallel to the points.
const isWithin = (value: unknown, most: number): boolean =>
  typeof value === "number" && Math.abs(value) <= most;
const isPoint = (value: unknown): boolean =>
  Array.isArray(value) && isWithin(value[0], 90) && isWithin(value[1], 180);
const isLimit = (value: unknown): boolean => value === null || typeof value === "number";
const listOfAll = <T>(is: (value: unknown) => boolean) =>
  v.fallback(
    v.optional(v.custom<readonly T[]>((value) => Array.isArray(value) && value.every(is))),
    undefined,
  );

const Maneuver = v.looseObject({
  type: textOrEmpty,
  mod: text,
  /** Of a roundabout. */
  exit: textOrNumber,
  /** The number and the name of the road. */
  ref: text,
  name: text,
  ...onEarth,
  text,
});
export type Maneuver = v.InferOutput<typeof Maneuver>;

const Line = {
  points: listOfAll<LinePoint>(isPoint),
  /** In km/h at each point; null where none is known. */
  limits: listOfAll<number | null>(isLimit),
};
const Steps = { maneuvers: listOf(Maneuver), ...Line };

/** How a way was chosen: the fastest, without motorways, without tolls. */
const RouteTag = v.picklist(["fast", "nohwy", "notoll"]);
export type RouteTag = v.InferOutput<typeof RouteTag>;

export interface RouteLine {
  readonly km: number;
  readonly min: number;
  readonly points: readonly LinePoint[];
  /** The speed limit in km/h at each point. */
  readonly limits: readonly (number | null)[] | null;
  readonly tag: RouteTag;
  readonly maneuvers: readonly Maneuver[];
}

/** Makes a way of what the server said of it; limits that do not match the points are none. */
export const lineOf = ({
  km = 0,
  min = 0,
  points = [],
  limits = [],
  tag = "fast",
  maneuvers = [],
}: Partial<RouteVariant>): RouteLine => ({
  km,
  min,
  points,
  limits: limits?.length === points.length ? limits : null,
  tag,
  maneuvers,
});

const RouteVariant = v.object({
  km: number,
  min: number,
  ...Steps,
  tag: v.fallback(v.optional(RouteTag), undefined),
  /** The line of another variant once more. */
  same: flag,
});
export type RouteVariant = v.InferOutput<typeof RouteVariant>;

/** A way from the store. */
export const StoredLine = v.pipe(RouteVariant, v.transform(lineOf));

export interface RouteQuery {
  from: LatLon;
  to: LatLon;
  lang?: string;
  /** The device id. */
  u: string | null;
  /** A stop on the way, and what to avoid on the way there. */
  via?: LatLon | null;
  ex?: "motorway" | "toll" | null;
  mode: string;
  /** The heading in whole degrees. */
  hd?: number | null;
}

const routeRequest = (path: string, { from, to, via, ...rest }: RouteQuery) => ({
  path,
  query: { from: latLonText(from), to: latLonText(to), via: via && latLonText(via), ...rest },
});

/** `capped`: the day's routes are used up. */
const RouteReply = v.object({ km: number, min: number, ...Line, capped: flag });
export const route = (query: RouteQuery) => ask(RouteReply, routeRequest("/route", query));

const RouteStepsReply = v.object(Steps);
export const routeSteps = (query: RouteQuery) => ask(RouteStepsReply, routeRequest("/route-steps", query));

const RoutesReply = v.object({ routes: listOf(RouteVariant), capped: flag });
export const routeVariants = (query: RouteQuery) => ask(RoutesReply, routeRequest("/routes", query));

const RoadReport = v.object({
  id: textOrNumber,
  kind: v.string(),
  ...onEarth,
  confirms: number,
  myVote: oneOf("yes", "no"),
  /** "osm": from open map data, "gov": an official notice; otherwise a driver's. */
  src: text,
  /** The stretch of road that an official notice is about. */
  line: listOf(v.tuple([onEarth.lat, onEarth.lon])),
  org: text,
  org_local: text,
  street: text,
  descr: text,
  ends_at: textOrNumber,
});
export type RoadReport = v.InferOutput<typeof RoadReport>;

const ReportsReply = v.object({ items: rowsIfAny(RoadReport) });

/** Those at most `r` metres away. */
export const reports = (around: LatLon & { r: number }) =>
  ask(ReportsReply, { path: "/svc/reports", fields: around });

const ReportReply = v.pipe(AnyReply, v.object({ report: record({ id: textOrNumber, confirms: number }) }));
export type ReportReply = v.InferOutput<typeof ReportReply>;

export interface NewReport extends LatLon {
  kind: string;
  tripId?: string | null | undefined;
}

/** With the same `client_id` it is the same report, however often it comes. */
export const reportSend = (report: NewReport & { client_id: string }, who: Person) =>
  ask(ReportReply, { path: "/svc/report", fields: report, as: who });

/** `alive` false: the report is gone. */
export const reportVote = (id: string | number, vote: "yes" | "no", who: Person) =>
  ask(v.pipe(AnyReply, v.object({ alive: flag })), {
    path: "/svc/report-vote",
    fields: { id, vote },
    as: who,
  });
