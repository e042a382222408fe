// The region as square pictures beside each other, in the app's colours by day and by night. They are
// numbered as web maps number theirs.

import type { Box } from "./geo.ts";
import { type Look, newSheet, paintGround, paintRoads } from "./paint.ts";
import * as region from "./region.ts";

/**
 * All pixel sums here start from this edge: the whole world is TILE_PX wide at zoom 0 and twice as
 * wide with each zoom level.
 */
export const TILE_PX = 256;
/** So far a tile reaches under the next: beside each other their edges would show while they move. */
const OVERLAP_PX = 1;

type RoadColours = Record<"main" | "street" | "track" | "ferry", string>;

/**
 * Day and night give only the colours. The two numbers of each class stand here once, so a class
 * cannot differ between the looks in anything but its colour.
 */
export const roads = ({ main, street, track, ferry }: RoadColours): Look["roads"] => ({
  motorway: [main, 26, 4],
  trunk: [main, 24, 3.5],
  primary: [main, 22, 3],
  secondary: [street, 19, 2.5],
  tertiary: [street, 16, 1.8],
  residential: [street, 12, 1],
  service: [street, 8, 0.7],
  track: [track, 5, 0.7],
  path: [track, 3, 0.7],
  ferry: [ferry, 2, 1],
});

/**
 * The key of a colour in a look, not the colour itself. A chosen name can therefore be kept once
 * and drawn by day and by night.
 */
type Ink = "ink" | "natureInk" | "waterInk" | "sightInk";

/**
 * "satisfies" checks that no look lacks a colour, yet keeps the exact keys, from which LookName is
 * taken. A look added here is accepted by isLookName without further change.
 */
const LOOKS = {
  day: {
    sea: "#c9def2",
    water: "#c9def2",
    ground: {
      land: "#eef0f1",
      field: "#eaeee6",
      orchard: "#e0ecdb",
      forest: "#d0e6d0",
      mangrove: "#cbe4d4",
      park: "#d6ecd9",
      beach: "#f6ecd2",
      built: "#e4e6ea",
    },
    roads: roads({ main: "#ffe3ae", street: "#ffffff", track: "#d8d3c8", ferry: "#8fb4d6" }),
    roadEdge: "#cdd3d9",
    bridgeEdge: "#aab3bc",
    font: "Manrope",
    halo: "#ffffff",
    ink: "#3e4d5a",
    natureInk: "#5f8a72",
    waterInk: "#5b86ad",
    sightInk: "#8a6d9c",
  },
  night: {
    sea: "#131c28",
    water: "#131c28",
    ground: {
      land: "#212b38",
      field: "#232e39",
      orchard: "#213037",
      forest: "#1f352d",
      mangrove: "#1e3431",
      park: "#1f352d",
      beach: "#3a3a38",
      built: "#2a3544",
    },
    roads: roads({ main: "#5d6c84", street: "#46556c", track: "#303c4a", ferry: "#33475c" }),
    roadEdge: "#19212c",
    bridgeEdge: "#10161e",
    font: "Manrope",
    halo: "#1a222d",
    ink: "#b4becd",
    natureInk: "#7fa58c",
    waterInk: "#6d8fb0",
    sightInk: "#a992bd",
  },
} satisfies Record<string, Look & Record<Ink, string>>;
export type LookName = keyof typeof LOOKS;
/**
 * Looks at own keys only: with "in", a word such as "toString" would pass as a look.
 */
export const isLookName = (name: string): name is LookName => Object.hasOwn(LOOKS, name);

/**
 * Web Mercator: columns count eastward from 180° west, rows southward from the top, so the
 * southern edge is that of row + 1. Zoom 1, column 1, row 0 gives w 0, e 180, s 0 and n about
 * 85.05.
 */
function tileBox(zoom: number, column: number, row: number): Box {
  const count = 2 ** zoom;
  const lon = (n: number) => (n / count) * 360 - 180;
  const lat = (n: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * n) / count))) * 180) / Math.PI;
  return { w: lon(column), e: lon(column + 1), n: lat(row), s: lat(row + 1) };
}

interface Name {
  lat: number;
  lon: number;
  text: string;
  sizePx: number;
  ink: Ink;
}

const PLACE_PX = { city: 18, town: 15, village: 12 } as const;
const WATERS: readonly region.Landform["kind"][] = ["bay", "lake", "river", "sea"];

/**
 * The order is the rank, as namesAt gives room to whoever comes first: cities, towns, villages,
 * then landforms, then notable points. toSorted makes a copy, so the region's own list keeps its
 * order.
 */
function* allNames(lang: region.Lang): Generator<Name> {
  const places = region.places().toSorted((a, b) => PLACE_PX[b.kind] - PLACE_PX[a.kind]);
  for (const { kind, name, lat, lon } of places)
    yield { lat, lon, text: name[lang], sizePx: PLACE_PX[kind], ink: "ink" };
  for (const { kind, name, lat, lon } of region.landforms())
    yield { lat, lon, text: name[lang], sizePx: 11, ink: WATERS.includes(kind) ? "waterInk" : "natureInk" };
  for (const { notable, name, lat, lon } of region.points())
    if (notable) yield { lat, lon, text: name[lang], sizePx: 11, ink: "sightInk" };
}

/**
 * Filled on first use for each zoom and language and kept from then on. The look is not part of
 * the key, because a Name holds only the key of its colour.
 */
const chosen = new Map<string, readonly Name[]>();

/**
 * The names that have room beside each other, the important ones first. They are chosen for the whole
 * region at once, or a name that reaches into the next tile could be cut off there.
 */
function namesAt(zoom: number, lang: region.Lang): readonly Name[] {
  const key = `${zoom} ${lang}`;
  const known = chosen.get(key);
  if (known) return known;
  const pxPerDeg = (TILE_PX * 2 ** zoom) / 360;
  const names: Name[] = [];
  for (const name of allNames(lang)) {
    // A name fits if it is clear of each one already taken, either by height or by width. Ten
    // letters at 18 px have a half width of 59.4, ten at 12 px 39.6, so on one line their middles
    // must be more than 99 px apart. A refused name is not kept and blocks nobody after it.
    const isFree = names.every(
      (other) =>
        Math.abs(other.lat - name.lat) * pxPerDeg > 30 ||
        Math.abs(other.lon - name.lon) * pxPerDeg > halfWidthPx(name) + halfWidthPx(other),
    );
    if (isFree) names.push(name);
  }
  chosen.set(key, names);
  return names;
}

/** Rather too wide than too narrow. */
const halfWidthPx = ({ text, sizePx }: Name): number => text.length * sizePx * 0.33;

export interface TileNumbers {
  zoom: number;
  column: number;
  row: number;
}

export const newTile = (look: Look, { zoom, column, row }: TileNumbers) =>
  newSheet(tileBox(zoom, column, row), TILE_PX, look);

export function groundTile(look: LookName, numbers: TileNumbers): string {
  const sheet = newTile(LOOKS[look], numbers);
  // Ground before roads, since SVG lays later shapes over earlier ones.
  paintGround(sheet, LOOKS[look]);
  paintRoads(sheet, LOOKS[look]);
  return sheet.svg(OVERLAP_PX);
}

/** The names alone, to be laid over what the page itself draws on the ground. */
export function nameTile(look: LookName, lang: region.Lang, numbers: TileNumbers): string {
  const its = LOOKS[look];
  const sheet = newTile(its, numbers);
  for (const name of namesAt(numbers.zoom, lang)) {
    const x = Number(sheet.x(name.lon));
    const y = Number(sheet.y(name.lat));
    // Names just outside are drawn too, because the part that reaches in must show here. By height
    // that means y from -20 to 276; by width it depends on the text: ten letters at 11 px pass
    // from x -40.3 to 296.3.
    if (Math.abs(y - TILE_PX / 2) > TILE_PX / 2 + 20) continue;
    if (Math.abs(x - TILE_PX / 2) > TILE_PX / 2 + halfWidthPx(name) + 4) continue;
    const isSight = name.ink === "sightInk";
    if (isSight)
      sheet.out.push(
        `<circle cx="${x}" cy="${y}" r="3.5" fill="${its.sightInk}" stroke="${its.halo}" stroke-width="1.5"/>`,
      );
    sheet.text(name.lat, name.lon, name.sizePx, name.text, its[name.ink], isSight ? 16 : 0);
  }
  return sheet.svg(OVERLAP_PX);
}
