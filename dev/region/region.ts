// The made-up region behind one door: everything that serves, draws, drives or demonstrates it asks
// here and nowhere else. The files are read at the first question; each answer after that takes well
// under a millisecond, a route a few.

import { SEARCH_WORDS } from "../places/categories.ts";
import { placeBuildings } from "./buildings.ts";
import { createGazetteer, type Entry, type Gazetteer } from "./gazetteer.ts";
import {
  type Box,
  boxAround,
  boxesMeet,
  insideRings,
  type Line,
  lineBox,
  lineLengthM,
  nearestOnLine,
  roundRing,
} from "./geo.ts";
import { Grid } from "./grid.ts";
import { COARSE, FINE, readRows, unpackLine } from "./pack.ts";
import { createRouter, type Router } from "./route.ts";
import { type Near, Spots } from "./spots.ts";
import type {
  AdminArea,
  Building,
  Business,
  Landform,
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

export type { Found } from "./gazetteer.ts";
export type { Box, Line } from "./geo.ts";
export type { Near } from "./spots.ts";
export type * from "./types.ts";

export const COUNTRY: { code: string; name: Names } = {
  code: "TH",
  name: { ru: "Таиланд", en: "Thailand", th: "ประเทศไทย" },
};

function once<T>(make: () => T): () => T {
  let made: { value: T } | null = null;
  return () => {
    made ??= { value: make() };
    return made.value;
  };
}

// ---- points of interest

export const points = once(() => readRows<Point>("points"));
const pointSpots = once(() => new Spots(points()));

export const pointById = (id: string): Point | null => pointSpots().get(id);

/** Nearest first. */
export const pointsNear = (lat: number, lon: number, radiusM: number): Near<Point>[] =>
  pointSpots().near(lat, lon, radiusM);
export const pointsIn = (box: Box): Point[] => pointSpots().in(box);

// ---- settlements, districts, provinces

export const places = once(() => readRows<Place>("places"));
const placeSpots = once(() => new Spots(places()));

export const placeById = (id: string): Place | null => placeSpots().get(id);
export const placesNear = (lat: number, lon: number, radiusM: number): Near<Place>[] =>
  placeSpots().near(lat, lon, radiusM);
export const placesIn = (box: Box): Place[] => placeSpots().in(box);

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

export type RouteVariant = Route & {
  tag: "fast" | "nohwy" | "notoll";
  /** Hardly another way than one before it. */
  same: boolean;
};

const withoutToll = (wish: RouteWish) => router().find({ ...wish, avoid: ["toll"] });
const withoutHighway = (wish: RouteWish) =>
  router().find({ ...wish, avoid: ["motorway"] }, (road) => (road.cls === "trunk" ? 1.9 : 1));

/**
 * The quickest way, then one without toll and one without motorways and with little highway. Who names
 * what to avoid gets that variant alone; who walks or cycles meets neither.
 */
export function routeVariants(wish: RouteWish): RouteVariant[] {
  const alone = (tag: RouteVariant["tag"], found: Route | null) =>
    found ? [{ ...found, tag, same: false }] : [];
  if (wish.avoid?.includes("motorway")) return alone("nohwy", withoutHighway(wish));
  if (wish.avoid?.includes("toll")) return alone("notoll", withoutToll(wish));
  const [fast] = alone("fast", route(wish));
  if (!fast || wish.mode === "walk" || wish.mode === "bike") return fast ? [fast] : [];
  const out = [fast];
  for (const [tag, find] of [
    ["notoll", withoutToll],
    ["nohwy", withoutHighway],
  ] as const) {
    const other = tag === "notoll" && !fast.toll ? fast : find(wish);
    if (!other || other.durationS > fast.durationS * 2.2) continue;
    out.push({ ...other, tag, same: out.some((known) => sharedPart(other, known) > 0.85) });
  }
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

/** What has exact edges: others were drawn on a coarse grid. */
const EXACT: readonly Surface["kind"][] = ["land", "lake", "river", "contour"];

export const surfaces = once(() =>
  readRows<Omit<Surface, "rings"> & { rings: number[][] }>("surfaces").map((row): Surface => {
    const rings = row.rings.map((ring) => unpackLine(ring, COARSE));
    return { ...row, rings: EXACT.includes(row.kind) ? rings : rings.map(roundRing) };
  }),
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
  return placeBuildings(roads(), places(), dry);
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

// ---- what is told, and who lives here

export const stories = once(() => readRows<Story>("stories"));
const storySpots = once(() => new Spots(stories()));
export const storiesNear = (lat: number, lon: number, radiusM: number): Near<Story>[] =>
  storySpots().near(lat, lon, radiusM);

export const webcams = once(() => readRows<Webcam>("webcams"));
export const people = once(() => readRows<Person>("people"));
export const businesses = once(() => readRows<Business>("businesses"));

// ---- finding by name

/** As the search knows it. */
export const entryOf = (point: Point): Entry => ({
  ...point,
  kind: "point",
  detail: placeById(point.placeId)?.name,
  also: [point.what, point.address, SEARCH_WORDS[point.cat] ?? point.what],
  weight: point.notable ? 2 : 0,
});

const gazetteer = once((): Gazetteer => {
  const districts = new Map(adminAreas().map((area) => [area.id, area.name]));
  const districtAt = (lat: number, lon: number) => adminAt(lat, lon).district?.name;
  /** The longest stretch stands for the whole road. */
  const named = new Map<string, Road>();
  for (const r of roads()) {
    const key = `${r.ref}|${r.name.en}`;
    if (r.name.en !== "" && r.lengthM > (named.get(key)?.lengthM ?? 0)) named.set(key, r);
  }
  return createGazetteer([
    ...places().map(
      (p): Entry => ({
        ...p,
        kind: "place",
        cat: null,
        detail: districts.get(p.districtId),
        also: [COUNTRY.name],
        weight: p.kind === "village" ? 3 : 5,
      }),
    ),
    ...points().map(entryOf),
    ...landforms().map(
      (l): Entry => ({
        ...l,
        kind: "landform",
        cat: null,
        detail: districtAt(l.lat, l.lon),
        also: [],
        weight: 2,
      }),
    ),
    ...[...named.values()].map((r): Entry => {
      const middle = Math.floor(r.line.length / 4) * 2;
      const lon = r.line[middle] as number;
      const lat = r.line[middle + 1] as number;
      return {
        kind: "road",
        id: `road:${r.index}`,
        name: r.name,
        cat: null,
        lat,
        lon,
        detail: districtAt(lat, lon),
        ref: r.ref,
        also: [],
        weight: 1,
      };
    }),
  ]);
});

/** Best matches first: whole names, then beginnings, then words that also tell the kind or the town. */
export const geocode: Gazetteer = (...query) => gazetteer()(...query);
