// The made-up region behind one door: everything that serves, draws, drives or demonstrates it asks
// here and nowhere else. The files are read at the first question; each answer after that takes well
// under a millisecond, a route a few.

import { placeBuildings } from "./buildings.ts";
import {
  type Box,
  bearingDeg,
  boxAround,
  boxesMeet,
  distanceM,
  insideRings,
  type Line,
  lineBox,
  lineLengthM,
  nearestOnLine,
} from "./geo.ts";
import { Grid } from "./grid.ts";
import { COARSE, FINE, readRows, unpackLine } from "./pack.ts";
import { createRouter, type Router } from "./route.ts";
import type {
  AdminArea,
  Building,
  Business,
  Landform,
  Lang,
  Names,
  Person,
  Place,
  Point,
  Road,
  RoadFeature,
  Route,
  RouteWish,
  Story,
  Surface,
  Webcam,
} from "./types.ts";

export type { Box, Line } from "./geo.ts";
export type * from "./types.ts";

export const COUNTRY: { code: string; name: Names } = {
  code: "TH",
  name: { ru: "Таиланд", en: "Thailand", th: "ประเทศไทย" },
};

/** A thing with where it lies as seen from the position that was asked about. */
export type Near<T> = T & { distanceM: number; bearingDeg: number };

function once<T>(make: () => T): () => T {
  let made: { value: T } | null = null;
  return () => {
    made ??= { value: make() };
    return made.value;
  };
}

function indexed<T extends { lat: number; lon: number }>(items: readonly T[]): Grid<T> {
  const grid = new Grid<T>();
  for (const item of items) grid.add(item, { s: item.lat, n: item.lat, w: item.lon, e: item.lon });
  return grid;
}

function near<T extends { lat: number; lon: number }>(
  grid: Grid<T>,
  lat: number,
  lon: number,
  radiusM: number,
  fits: (item: T) => boolean = () => true,
): Near<T>[] {
  const out: Near<T>[] = [];
  for (const item of grid.in(boxAround(lat, lon, radiusM))) {
    const awayM = distanceM(lat, lon, item.lat, item.lon);
    if (awayM <= radiusM && fits(item))
      out.push({ ...item, distanceM: awayM, bearingDeg: bearingDeg(lat, lon, item.lat, item.lon) });
  }
  return out.sort((a, b) => a.distanceM - b.distanceM);
}

function within<T extends { lat: number; lon: number }>(grid: Grid<T>, box: Box): T[] {
  return grid.in(box).filter((i) => i.lat >= box.s && i.lat <= box.n && i.lon >= box.w && i.lon <= box.e);
}

// ---- points of interest

export const points = once(() => readRows<Point>("points"));
const pointGrid = once(() => indexed(points()));
const pointsById = once(() => new Map(points().map((p) => [p.id, p])));

export const pointById = (id: string): Point | null => pointsById().get(id) ?? null;

/** Nearest first; all categories when none are named. */
export function pointsNear(
  lat: number,
  lon: number,
  radiusM: number,
  categories?: readonly string[],
): Near<Point>[] {
  const wanted = categories && new Set(categories);
  return near(pointGrid(), lat, lon, radiusM, (p) => !wanted || wanted.has(p.cat));
}

export function pointsIn(box: Box, categories?: readonly string[]): Point[] {
  const wanted = categories && new Set(categories);
  const found = within(pointGrid(), box);
  return wanted ? found.filter((p) => wanted.has(p.cat)) : found;
}

// ---- settlements, districts, provinces

export const places = once(() => readRows<Place>("places"));
const placeGrid = once(() => indexed(places()));
const placesById = once(() => new Map(places().map((p) => [p.id, p])));

export const placeById = (id: string): Place | null => placesById().get(id) ?? null;
export const placesNear = (lat: number, lon: number, radiusM: number): Near<Place>[] =>
  near(placeGrid(), lat, lon, radiusM);
export const placesIn = (box: Box): Place[] => within(placeGrid(), box);

type Packed<T, K extends keyof T> = Omit<T, K> & { [P in K]: number[][][] };

export const adminAreas = once(() =>
  readRows<Packed<AdminArea, "shapes">>("admin").map(
    (row): AdminArea => ({
      ...row,
      shapes: row.shapes.map((shape) => shape.map((ring) => unpackLine(ring, COARSE))),
    }),
  ),
);

const adminShapes = once(() => {
  const grid = new Grid<{ area: AdminArea; rings: Line[] }>();
  for (const area of adminAreas())
    for (const rings of area.shapes) grid.add({ area, rings }, lineBox(rings[0] ?? []));
  return grid;
});

export type AdminAt = { province: AdminArea | null; district: AdminArea | null; locality: Place | null };

/** What a position belongs to. The locality is the settlement whose built-up area it lies in. */
export function adminAt(lat: number, lon: number): AdminAt {
  const found: AdminAt = { province: null, district: null, locality: null };
  for (const { area, rings } of adminShapes().in({ s: lat, n: lat, w: lon, e: lon })) {
    if (insideRings(rings, lat, lon)) found[area.level] = area;
  }
  for (const place of placesNear(lat, lon, 4000)) {
    if (place.distanceM > place.radiusM) continue;
    if (!found.locality || place.population > found.locality.population) found.locality = place;
  }
  return found;
}

// ---- roads

type RoadRow = [
  from: number,
  to: number,
  name: number,
  cls: Road["cls"],
  flags: number,
  limitKmh: number,
  lanes: number,
  firstHouse: number,
  line: number[],
];

export const roads = once((): Road[] => {
  const [names, ...rows] = readRows<unknown>("roads") as [[Names, string][], ...RoadRow[]];
  return rows.map(([from, to, name, cls, flags, limitKmh, lanes, firstHouse, packed], index) => {
    const line = unpackLine(packed, FINE);
    const is = (bit: number) => (flags & bit) !== 0;
    const known = names[name];
    if (!known) throw new Error(`road ${index} has the unknown name ${name}`);
    return {
      index,
      from,
      to,
      line,
      lengthM: lineLengthM(line),
      cls,
      name: known[0],
      ref: known[1],
      limitKmh,
      lanes,
      oneway: is(1),
      roundabout: is(2),
      ramp: is(4),
      median: is(8),
      toll: is(16),
      paved: !is(32),
      structure: is(64) ? "bridge" : is(128) ? "tunnel" : null,
      firstHouse,
    };
  });
});

const roadGrid = once(() => {
  const grid = new Grid<Road>();
  for (const road of roads()) grid.add(road, lineBox(road.line));
  return grid;
});

export const roadsIn = (box: Box): Road[] =>
  roadGrid()
    .in(box)
    .filter((r) => boxesMeet(lineBox(r.line), box));

export type RoadAt = { road: Road; offM: number; lat: number; lon: number };

/** The road nearest to a position, or null when none lies within withinM. */
export function roadAt(
  lat: number,
  lon: number,
  withinM = 60,
  fits: (road: Road) => boolean = () => true,
): RoadAt | null {
  let best: RoadAt | null = null;
  for (const road of roadGrid().in(boxAround(lat, lon, withinM))) {
    if (!fits(road)) continue;
    const hit = nearestOnLine(road.line, lat, lon);
    if (hit.offM <= withinM && hit.offM < (best?.offM ?? Number.POSITIVE_INFINITY))
      best = { road, offM: hit.offM, lat: hit.lat, lon: hit.lon };
  }
  return best;
}

const router = once(
  (): Router =>
    createRouter(roads(), (lat, lon, fits) => {
      for (const withinM of [150, 1000, 6000, 40000]) {
        const hit = roadAt(lat, lon, withinM, fits);
        if (hit) return hit.road;
      }
      return null;
    }),
);

/** The quickest way, or null when there is none (an empty sea, a mode without roads). */
export const route = (wish: RouteWish): Route | null => router().find(wish);

export type RouteVariant = Route & { tag: "fast" | "nohwy" | "notoll" };

/**
 * The quickest way and up to two that really differ from it: one without motorways and with little
 * highway, one without toll.
 */
export function routeVariants(wish: RouteWish): RouteVariant[] {
  const fast = route(wish);
  if (!fast) return [];
  const out: RouteVariant[] = [{ ...fast, tag: "fast" }];
  const offer = (tag: RouteVariant["tag"], found: Route | null) => {
    if (
      found &&
      out.every((known) => sharedPart(found, known) < 0.85) &&
      found.durationS < fast.durationS * 2.2
    )
      out.push({ ...found, tag });
  };
  offer("notoll", fast.toll ? router().find({ ...wish, avoid: [...(wish.avoid ?? []), "toll"] }) : null);
  offer(
    "nohwy",
    router().find({ ...wish, avoid: [...(wish.avoid ?? []), "motorway"] }, (road) =>
      road.cls === "trunk" ? 1.9 : 1,
    ),
  );
  return out;
}

/** How much of a route runs over the roads of another, 0 to 1. */
function sharedPart(route: Route, other: Route): number {
  const theirs = new Set(other.roads);
  let sharedM = 0;
  for (const index of new Set(route.roads)) if (theirs.has(index)) sharedM += roads()[index]?.lengthM ?? 0;
  return route.lengthM === 0 ? 1 : sharedM / route.lengthM;
}

// ---- the ground, for the map

export const surfaces = once(() =>
  readRows<Omit<Surface, "rings"> & { rings: number[][] }>("surfaces").map(
    (row): Surface => ({ ...row, rings: row.rings.map((ring) => unpackLine(ring, COARSE)) }),
  ),
);
const surfaceGrid = once(() => {
  const grid = new Grid<{ surface: Surface; box: Box }>();
  for (const surface of surfaces()) {
    const box = lineBox(surface.rings[0] ?? []);
    grid.add({ surface, box }, box);
  }
  return grid;
});
export const surfacesIn = (box: Box): Surface[] =>
  surfaceGrid()
    .in(box)
    .filter((s) => boxesMeet(s.box, box))
    .map((s) => s.surface);

/** Houses of the towns and villages, for close views of the map. */
export const buildings = once(() => {
  const wet = new Set<Surface["kind"]>(["lake", "river"]);
  const dry = (lat: number, lon: number) => {
    const here = surfacesIn({ s: lat, n: lat, w: lon, e: lon });
    return (
      !here.some((s) => wet.has(s.kind) && insideRings(s.rings, lat, lon)) &&
      here.some((s) => s.kind === "land" && insideRings(s.rings, lat, lon))
    );
  };
  return placeBuildings(roads(), (box) => roadGrid().in(box), places(), dry);
});
const buildingGrid = once(() => {
  const grid = new Grid<Building>();
  for (const building of buildings()) grid.add(building, building.box);
  return grid;
});
export const buildingsIn = (box: Box): Building[] =>
  buildingGrid()
    .in(box)
    .filter((b) => boxesMeet(b.box, box));

export const landforms = once(() => readRows<Landform>("landforms"));

export const roadFeatures = once(() => readRows<RoadFeature>("roadFeatures"));
const roadFeatureGrid = once(() => indexed(roadFeatures()));
export const roadFeaturesNear = (lat: number, lon: number, radiusM: number): Near<RoadFeature>[] =>
  near(roadFeatureGrid(), lat, lon, radiusM);

// ---- what is told, and who lives here

export const stories = once(() => readRows<Story>("stories"));
const storyGrid = once(() => indexed(stories()));
export const storiesNear = (lat: number, lon: number, radiusM: number): Near<Story>[] =>
  near(storyGrid(), lat, lon, radiusM);
export const storyOf = (pointId: string): Story | null =>
  stories().find((s) => s.pointId === pointId) ?? null;

export const webcams = once(() => readRows<Webcam>("webcams"));
export const people = once(() => readRows<Person>("people"));
export const businesses = once(() => readRows<Business>("businesses"));

// ---- finding by name

export type Found = {
  kind: "place" | "point" | "road" | "landform";
  id: string;
  name: string;
  detail: string;
  cat: string | null;
  lat: number;
  lon: number;
};

const plain = (text: string) =>
  text
    .toLowerCase()
    .normalize("NFC")
    .replaceAll("ё", "е")
    .replace(/[^\p{L}\p{M}\p{N}]+/gu, " ")
    .trim();

type Entry = {
  texts: string[];
  what?: string[];
  weight: number;
  found: (lang: Lang) => Found;
  lat: number;
  lon: number;
};

const gazetteer = once((): Entry[] => {
  const texts = (name: Names) => [name.ru, name.en, name.th].map(plain);
  const out: Entry[] = [];
  for (const p of places()) {
    const district = adminAreas().find((a) => a.id === p.districtId);
    out.push({
      texts: texts(p.name),
      weight: p.kind === "village" ? 3 : 5,
      lat: p.lat,
      lon: p.lon,
      found: (lang) => ({
        kind: "place",
        id: p.id,
        name: p.name[lang],
        detail: district?.name[lang] ?? "",
        cat: null,
        lat: p.lat,
        lon: p.lon,
      }),
    });
  }
  for (const p of points()) {
    out.push({
      texts: texts(p.name),
      what: texts(p.what),
      weight: p.notable ? 2 : 0,
      lat: p.lat,
      lon: p.lon,
      found: (lang) => ({
        kind: "point",
        id: p.id,
        name: p.name[lang],
        detail: placeById(p.placeId)?.name[lang] ?? "",
        cat: p.cat,
        lat: p.lat,
        lon: p.lon,
      }),
    });
  }
  for (const l of landforms()) {
    out.push({
      texts: texts(l.name),
      weight: 2,
      lat: l.lat,
      lon: l.lon,
      found: (lang) => ({
        kind: "landform",
        id: l.id,
        name: l.name[lang],
        detail: adminAt(l.lat, l.lon).district?.name[lang] ?? "",
        cat: null,
        lat: l.lat,
        lon: l.lon,
      }),
    });
  }
  const named = new Map<string, Road>();
  for (const r of roads()) {
    const key = `${r.ref}|${r.name.en}`;
    const longest = named.get(key);
    if (r.name.en !== "" && r.lengthM > (longest?.lengthM ?? 0)) named.set(key, r);
  }
  for (const r of named.values()) {
    const mid = Math.floor(r.line.length / 4) * 2;
    const lon = r.line[mid] as number;
    const lat = r.line[mid + 1] as number;
    out.push({
      texts: [...texts(r.name), plain(r.ref)],
      weight: 1,
      lat,
      lon,
      found: (lang) => ({
        kind: "road",
        id: `road:${r.index}`,
        name: r.name[lang],
        detail: adminAt(lat, lon).district?.name[lang] ?? "",
        cat: null,
        lat,
        lon,
      }),
    });
  }
  return out;
});

/** Best matches first: whole names, then beginnings, then words inside; the nearer of equals wins. */
export function geocode(
  query: string,
  lang: Lang,
  around: { lat: number; lon: number } | null = null,
  limit = 8,
): Found[] {
  const wanted = plain(query);
  if (wanted === "") return [];
  const words = wanted.split(" ");
  const hits: { entry: Entry; score: number }[] = [];
  for (const entry of gazetteer()) {
    let score = 0;
    for (const text of entry.texts) {
      if (text === "") continue;
      if (text === wanted) score = Math.max(score, 100);
      else if (text.startsWith(wanted)) score = Math.max(score, 70);
      else if (words.every((w) => text.includes(w)))
        score = Math.max(score, text.includes(` ${wanted}`) ? 55 : 40);
    }
    if (score === 0 && entry.what?.some((text) => text.startsWith(wanted) || wanted.startsWith(`${text} `)))
      score = 30;
    if (score === 0) continue;
    const awayKm = around ? distanceM(around.lat, around.lon, entry.lat, entry.lon) / 1000 : 0;
    hits.push({ entry, score: score + entry.weight * 2 - Math.min(20, awayKm / 2) });
  }
  return hits
    .sort((a, b) => b.score - a.score)
    .slice(0, limit)
    .map((hit) => hit.entry.found(lang));
}
