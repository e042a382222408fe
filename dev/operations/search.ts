// Finding places by what people type, and by links from other map apps.
import type { FoundPlace, geocode, resolveLink } from "../../src/nav/api.ts";
import { type Operations, Reply, type ReplyOf } from "../operation.ts";
import { pointsOf } from "../places/points.ts";
import { langOf, latLonOf } from "../query.ts";
import type { LatLon } from "../region/geo.ts";
import * as region from "../region/region.ts";
import type { World } from "../world.ts";

const RESULTS = 8;

/** Of a chain's branches each says which one it is. */
function withTown(found: readonly region.Found[], lang: region.Lang): FoundPlace[] {
  // Names are counted over the whole result first, because only a repeated one gets its address.
  // Two results called "Cafe" become "Cafe, Main Road" and "Cafe, Hill Road", while a single
  // "Cafe" stays as it is.
  const count = new Map<string, number>();
  for (const { name } of found) count.set(name, (count.get(name) ?? 0) + 1);
  return found.map(({ id, name, detail, lat, lon, cat }) => {
    const where = region.pointById(id)?.address[lang] ?? detail;
    const isUnclear = (count.get(name) ?? 0) > 1 && where && where !== name;
    return { lat, lon, name: isUnclear ? `${name}, ${where}` : name, ...(cat && { cat }) };
  });
}

/** With what people added, and without what they took off the map. */
function find(world: World, wanted: string, lang: region.Lang, near: LatLon | null, most: number) {
  const points = pointsOf(world);
  // Points that the region knows by id are left out here, as `region.geocode` gets this list on
  // top of its own data. Those without an English name are left out too.
  const added = points.where(({ id, name }) => name.en !== "" && !region.pointById(id));
  // The region may still find a point that this world no longer has, so such points are dropped
  // afterwards. That happens after `most` was applied: the result can be shorter than `most`.
  const found = region.geocode(wanted, lang, near, most, added.map(region.entryOf));
  return withTown(
    found.filter(({ kind, id }) => kind !== "point" || points.get(id)),
    lang,
  );
}

/**
 * With `at` the place is settled. Without it, `name` is what has to be searched for, best around
 * `near`.
 */
interface Linked {
  at: LatLon | null;
  name: string;
  /** The part of the map that the link shows. */
  near: LatLon | null;
}

const AT_IN_TEXT = /(-?\d{1,2}\.\d+)\s*,\s*(-?\d{1,3}\.\d+)/;
const atIn = (text: string): LatLon | null => {
  const [, lat, lon] = AT_IN_TEXT.exec(text) ?? [];
  return latLonOf(`${lat},${lon}`);
};

/**
 * What a link says of a place: "?q=12.57,101.9", "/place/Two+Moons+Bay/@12.5,102.0,15z", "!3d12.57!4d101.9".
 * A short link leads to the point or settlement whose id it ends with, such as "/two-moons-bay".
 */
export function readLink(link: string): Linked | null {
  let url: URL;
  let path: string;
  // Both calls throw on malformed input: `new URL` on text that is no full address,
  // `decodeURIComponent` on a stray percent sign.
  try {
    url = new URL(link);
    path = decodeURIComponent(url.pathname);
  } catch {
    return null;
  }
  // The order of the names is their priority: `q` wins over `destination` when a link has both.
  const wanted = ["q", "query", "destination", "daddr", "ll"].flatMap(
    (key) => url.searchParams.get(key) ?? [],
  );
  const place = /\/place\/([^/]+)/.exec(path)?.[1]?.replaceAll("+", " ") ?? "";
  const text = wanted[0] ?? place;
  const [, lat, lon] = /!3d(-?[\d.]+)!4d(-?[\d.]+)/.exec(path) ?? [];
  // The part after "@" is only the view of the map, so it helps a search but does not count as the
  // place yet.
  const near = atIn(/@[^/]+/.exec(path)?.[0] ?? "");
  // The pair after "!3d" and "!4d" goes before coordinates in the text.
  const at = latLonOf(`${lat},${lon}`) ?? atIn(text);
  // Text that is itself a position makes no name: "?q=12.57,101.9" gives `at` and, without a
  // "/place/" part, an empty name.
  if (at || text) return { at, name: atIn(text) ? place : text, near };
  // Reached only when the link has neither a position nor text, so its last path segment is tried
  // as an id.
  const id = path.slice(path.lastIndexOf("/") + 1);
  const known = region.pointById(id) ?? region.placeById(`place:${id}`);
  if (known) return { at: { lat: known.lat, lon: known.lon }, name: known.name.en, near: null };
  // As a last resort the view itself serves as the place. Without a view the result is null.
  return near && { at: near, name: "", near };
}

export const search = {
  "GET /geocode": ({ world, query }): ReplyOf<typeof geocode> => {
    const lang = langOf(query.get("lang"));
    const near = latLonOf(query.get("near"));
    const wanted = query.get("q") ?? "";
    const at = latLonOf(wanted);
    // A typed position needs no search and comes back under the text that was typed.
    if (at) return { results: [{ ...at, name: wanted.trim() }] };
    return { results: find(world, wanted, lang, near, RESULTS) };
  },
  "GET /resolve": ({ world, query }): ReplyOf<typeof resolveLink> => {
    const link = readLink(query.get("u") ?? "");
    if (!link) return {};
    if (link.at) return { resolved: { ...link.at, name: link.name } };
    // Only a name is known here, so the best match for it stands in for the place.
    const [found] = find(world, link.name, "en", link.near, 1);
    return found ? { resolved: found } : {};
  },
  "GET /maps-link": ({ query }) => {
    const link = readLink(query.get("u") ?? "");
    if (!link) return new Reply(200, {});
    const { at, name, near } = link;
    // Nothing is searched here: when `at` is null, its spread adds no fields and `dest` holds just
    // the name.
    return { dest: { ...at, ...(name && { name }) }, ...(near && { near }) };
  },
} satisfies Operations;
