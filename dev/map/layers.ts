// The region as layers of map features, named and filled as the map styles expect.
import type { Feature, Geometry, Position } from "geojson";
import { FAR_PLACES, farThings } from "../region/far.ts";
import { type Line, roundRing } from "../region/geo.ts";
import * as region from "../region/region.ts";
import { joinRoads } from "./joinRoads.ts";

/** Features of one layer that show from the same zoom on. */
export interface Sheet {
  layer: string;
  fromZoom: number;
  features: Feature[];
}

/**
 * Lines are flat lists of lon, lat, lon, lat; GeoJSON wants pairs. A leftover single number at the
 * end is dropped.
 */
const positions = (line: Line): Position[] => {
  const out: Position[] = [];
  for (let i = 0; i + 1 < line.length; i += 2) out.push([line[i] as number, line[i + 1] as number]);
  return out;
};

/**
 * Compares exactly, without tolerance. An empty line counts as closed, since undefined equals
 * undefined.
 */
const isClosed = (line: Line) => line[0] === line[line.length - 2] && line[1] === line[line.length - 1];

/**
 * GeoJSON rings must end on their first position. It is added only where missing, so the four
 * corners of the world in addSea become five positions, while a closed ring stays as it is.
 */
const closed = (line: Line): Position[] => {
  const ring = positions(line);
  const first = ring[0];
  return first && !isClosed(line) ? [...ring, first] : ring;
};

const feature = (geometry: Geometry, properties: Feature["properties"]): Feature => ({
  type: "Feature",
  geometry,
  properties,
});
const lineString = (line: Line): Geometry => ({ type: "LineString", coordinates: positions(line) });
const polygon = (rings: readonly Line[]): Geometry => ({ type: "Polygon", coordinates: rings.map(closed) });
const point = ({ lat, lon }: { lat: number; lon: number }): Geometry => ({
  type: "Point",
  coordinates: [lon, lat],
});

/** A thing without a name has none of these fields. */
const nameFields = (names: region.Names | null): Record<string, string> =>
  names?.en
    ? {
        name: names.th,
        "name:th": names.th,
        "name:nonlatin": names.th,
        "name:en": names.en,
        "name:latin": names.en,
        "name:ru": names.ru,
      }
    : {};

/**
 * Names start at a later zoom than the road itself in every row: a motorway is drawn from 4 and
 * named from 9. The keys are the region's classes and class is what the style reads, so
 * residential turns into minor.
 */
const ROADS: Record<region.RoadClass, { class: string; fromZoom: number; namesFromZoom: number }> = {
  motorway: { class: "motorway", fromZoom: 4, namesFromZoom: 9 },
  trunk: { class: "trunk", fromZoom: 5, namesFromZoom: 9 },
  primary: { class: "primary", fromZoom: 7, namesFromZoom: 10 },
  secondary: { class: "secondary", fromZoom: 8, namesFromZoom: 11 },
  tertiary: { class: "tertiary", fromZoom: 10, namesFromZoom: 12 },
  residential: { class: "minor", fromZoom: 12, namesFromZoom: 14 },
  service: { class: "service", fromZoom: 13, namesFromZoom: 14 },
  track: { class: "track", fromZoom: 12, namesFromZoom: 14 },
  path: { class: "path", fromZoom: 13, namesFromZoom: 14 },
  ferry: { class: "ferry", fromZoom: 8, namesFromZoom: 11 },
};

const PLACES = {
  city: { rank: 4, fromZoom: 5 },
  town: { rank: 8, fromZoom: 8 },
  village: { rank: 12, fromZoom: 10 },
} as const;

/**
 * Kinds that are absent here get no landcover: addSurfaces tests for an entry before it adds one.
 * The original kind is still passed on as subclass.
 */
const LANDCOVER: Partial<Record<region.SurfaceKind, string>> = {
  forest: "wood",
  mangrove: "wood",
  beach: "sand",
  field: "farmland",
  orchard: "farmland",
};

type Add = (layer: string, fromZoom: number, geometry: Geometry, fields: Record<string, unknown>) => void;

/** Close up, water has no corners. */
const shore = (ring: Line): Line => (isClosed(ring) ? roundRing(ring) : ring);

/** The sea is what no land covers: one surface with a hole for each. */
function addSea(add: Add): void {
  // The outer ring reaches just past the latitude where Web Mercator ends, about 85.05, so no
  // strip without sea is left at the top or bottom.
  const world = [-180, -85.06, 180, -85.06, 180, 85.06, -180, 85.06];
  const far = farThings().filter(({ kind }) => kind === "land");
  // The mainland is drawn with all the others, and the shore that the region has.
  const [, ...islands] = region
    .surfaces()
    .filter(({ kind }) => kind === "land")
    .map(({ rings }) => rings[0] ?? [])
    .sort((a, b) => b.length - a.length);
  // The first ring is the outside and each later one a hole. The ring left out above is the one
  // with the most coordinates, not the largest area, so a very detailed island could take the
  // mainland's place.
  add("water", 0, polygon([world, ...[...far.map(({ rings }) => rings[0] ?? []), ...islands].map(shore)]), {
    class: "ocean",
  });
  // Further rings of far land are holes in it. The sea uses just the first ring, so these have to
  // be added as water of their own.
  for (const lake of far.flatMap(({ rings }) => rings.slice(1)))
    add("water", 3, polygon([lake]), { class: "lake" });
}

/**
 * The order of the branches matters: once borders, landcover and land are ruled out, the kind that
 * remains is a key of ROADS. Land is passed over because addSea has already cut it out of the sea.
 */
function addFar(add: Add): void {
  for (const { kind, ref, rings } of farThings()) {
    const [line = []] = rings;
    if (kind === "border") add("boundary", 0, lineString(line), { admin_level: 2 });
    else if (kind === "forest" || kind === "field")
      add("landcover", 5, polygon(rings), { class: LANDCOVER[kind], subclass: kind });
    else if (kind !== "land") {
      const its = ROADS[kind];
      add("transportation", its.fromZoom, lineString(line), { class: its.class });
      if (ref) add("transportation_name", its.namesFromZoom, lineString(line), { class: its.class, ref });
    }
  }
  for (const place of FAR_PLACES) {
    const { kind, rank } = place;
    const names = nameFields(place.name);
    // Rank doubles as the first zoom. With rank 3, a sea or a country shows from zoom 3, any other
    // place from zoom 4.
    if (kind === "sea") add("water_name", rank, point(place), { class: kind, rank, ...names });
    else add("place", kind === "country" ? rank : rank + 1, point(place), { class: kind, rank, ...names });
  }
}

/**
 * A river comes in two shapes: a closed outline is filled as water, an open one becomes a waterway
 * line that carries the name. Land matches no branch, as addSea deals with it.
 */
function addSurfaces(add: Add): void {
  addSea(add);
  for (const { kind, name, rings } of region.surfaces()) {
    const [outline = []] = rings;
    if (kind === "lake") add("water", 6, polygon(rings.map(shore)), { class: "lake" });
    else if (kind === "river" && isClosed(outline))
      add("water", 8, polygon(rings.map(shore)), { class: "river" });
    else if (kind === "river")
      add("waterway", 10, lineString(outline), { class: "stream", ...nameFields(name) });
    else if (kind === "built") add("landuse", 7, polygon(rings), { class: "residential" });
    else if (kind === "park" || kind === "national_park")
      add("landuse", 7, polygon(rings), { class: "park" });
    else if (LANDCOVER[kind]) add("landcover", 5, polygon(rings), { class: LANDCOVER[kind], subclass: kind });
  }
}

/**
 * Goes over the roads twice. Single stretches are drawn, since ramp and structure belong to a
 * stretch; names go on the joined lines, which have room for them.
 */
function addRoads(add: Add): void {
  for (const road of region.roads()) {
    const its = ROADS[road.cls];
    add("transportation", its.fromZoom, lineString(road.line), {
      class: its.class,
      ...(road.ramp && { ramp: 1 }),
      ...(road.structure && { brunnel: road.structure }),
    });
  }
  for (const { line, name, ref, cls } of joinRoads(region.roads())) {
    const its = ROADS[cls];
    add("transportation_name", its.namesFromZoom, lineString(line), {
      class: its.class,
      ...(ref && { ref }),
      ...nameFields(name),
    });
  }
}

/**
 * River landforms are skipped here; river names are put on the waterway lines in addSurfaces.
 */
function addNames(add: Add): void {
  for (const place of region.places()) {
    const { rank, fromZoom } = PLACES[place.kind];
    add("place", fromZoom, point(place), { class: place.kind, rank, ...nameFields(place.name) });
  }
  for (const land of region.landforms()) {
    const names = nameFields(land.name);
    if (land.kind === "peak")
      add("mountain_peak", 10, point(land), { class: "peak", rank: 1, ele: land.heightM, ...names });
    else if (land.kind === "island" || land.kind === "cape")
      add("place", 10, point(land), { class: "island", rank: 10, ...names });
    else if (land.kind === "sea") add("water_name", 9, point(land), { class: "sea", rank: 3, ...names });
    else if (land.kind !== "river")
      add("water_name", 10, point(land), { class: land.kind, rank: 9, ...names });
  }
}

/** Where two areas meet on land. Their other edges lie out at sea, or are those of the region. */
function addBorders(add: Add): void {
  // Holds the points met so far, by level, so a province is not matched with areas of another
  // level. The first area along a shared edge draws nothing and the second draws it: after P1 P2
  // P3, a ring P2 P3 P4 yields the line P2 P3. Neighbours must have exactly equal coordinates
  // there.
  const seen = new Set<string>();
  for (const { level, shapes } of region.adminAreas()) {
    const isProvince = level === "province";
    for (const ring of shapes.flat()) {
      let part: Line = [];
      const end = () => {
        // A single point makes no line. That also discards the repeated last point of a closed
        // ring, which is already in seen from its own start.
        if (part.length > 2)
          add("boundary", isProvince ? 6 : 10, lineString(part), { admin_level: isProvince ? 4 : 6 });
        part = [];
      };
      for (let i = 0; i + 1 < ring.length; i += 2) {
        const [lon, lat] = [ring[i] as number, ring[i + 1] as number];
        const key = `${level} ${lon} ${lat}`;
        if (seen.has(key)) part.push(lon, lat);
        else end();
        // Comes after the test, or every point would match itself and whole outlines would be
        // drawn.
        seen.add(key);
      }
      // A shared run may last to the end of the ring, where no unshared point closes it.
      end();
    }
  }
}

function addHouses(add: Add): void {
  for (const house of region.buildings()) {
    add("building", HOUSES_FROM_ZOOM, polygon([house.ring]), {
      render_height: house.heightM,
      render_min_height: 0,
    });
    add("housenumber", HOUSES_FROM_ZOOM, point(house), { housenumber: house.number });
  }
}

/**
 * Groups features by layer and first zoom, so water from zoom 0 and water from zoom 6 become two
 * sheets. Sheets come out in the order in which their first feature was added.
 */
function sheetsOf(fill: (add: Add) => void): Sheet[] {
  const sheets = new Map<string, Sheet>();
  fill((layer, fromZoom, geometry, fields) => {
    const key = `${layer} ${fromZoom}`;
    const sheet = sheets.get(key) ?? { layer, fromZoom, features: [] };
    sheet.features.push(feature(geometry, fields));
    sheets.set(key, sheet);
  });
  return [...sheets.values()];
}

/** All but the houses, which take longer than the rest together. */
export const mapSheets = (): Sheet[] =>
  sheetsOf((add) => {
    // These calls set the order of the sheets. Everything is built anew each time, so callers
    // should keep the result, as labels.ts does.
    addSurfaces(add);
    addFar(add);
    addBorders(add);
    addRoads(add);
    addNames(add);
  });

/**
 * addHouses stands above this constant but reads it only when houseSheets is called. Calling it
 * while the module loads, before this line, would throw.
 */
export const HOUSES_FROM_ZOOM = 14;
export const houseSheets = (): Sheet[] => sheetsOf(addHouses);
