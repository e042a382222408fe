// The picture tiles of the map: the land from above, as a hiking map, and how the traffic flows.
import type { Box } from "./geo.ts";
import { type Look, newSheet, paintGround, paintRoads, type Sheet } from "./paint.ts";
import * as region from "./region.ts";

const TILE_PX = 256;

/** As web maps number theirs. */
export interface TileNumbers {
  zoom: number;
  column: number;
  row: number;
}

/**
 * Turns web map numbers into degrees. Rows count from the north and are evenly spaced in the
 * Mercator projection, hence the `sinh` and `atan`. At zoom 1, column 1 starts at longitude 0 and
 * row 1 at latitude 0.
 */
function tileBox({ zoom, column, row }: TileNumbers): Box {
  const count = 2 ** zoom;
  const lon = (n: number) => (n / count) * 360 - 180;
  const lat = (n: number) => (Math.atan(Math.sinh(Math.PI * (1 - (2 * n) / count))) * 180) / Math.PI;
  return { w: lon(column), e: lon(column + 1), n: lat(row), s: lat(row + 1) };
}

const newTile = (numbers: TileNumbers): Sheet => newSheet(tileBox(numbers), TILE_PX);

type RoadColours = Record<"main" | "street" | "track" | "ferry", string>;

/**
 * Both looks share these widths, so they differ in colour only. The numbers are the width in
 * metres and the least width in pixels, which takes over when zoomed out.
 */
const roads = ({ main, street, track, ferry }: RoadColours): Look["roads"] => ({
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

const SATELLITE: Look = {
  sea: "#1f5068",
  water: "#36606a",
  ground: {
    land: "#7d8459",
    field: "#98975f",
    orchard: "#5d7741",
    forest: "#38572f",
    mangrove: "#3f5f3c",
    park: "#5c7d45",
    beach: "#e2d5ad",
    built: "#a39c8e",
  },
  roads: roads({ main: "#c9c4b8", street: "#b5afa2", track: "#a8916b", ferry: "none" }),
  roadEdge: "#8d8877",
  bridgeEdge: "#d8d4c9",
};

const TOPO: Look = {
  sea: "#a8d3e6",
  water: "#7fbcd9",
  ground: {
    land: "#f7f3e3",
    field: "#f3f0cf",
    orchard: "#dcebbd",
    forest: "#b9dca3",
    mangrove: "#aed6b4",
    park: "#c6e6b0",
    beach: "#f9e8ae",
    built: "#ddd3c9",
  },
  roads: roads({ main: "#f0a04b", street: "#fffbe8", track: "#9a6a3c", ferry: "#4d86b0" }),
  roadEdge: "#8f8371",
  bridgeEdge: "#55493c",
};

/** Roofs and their shadows, close up. */
function paintRoofs({ out, box, pxPerM, path }: Sheet, roof: string, shadow: string): void {
  // At this scale a house 10 m wide would be 2.5 pixels; below it none are drawn.
  if (pxPerM < 0.25) return;
  const houses = region
    .buildingsIn(box)
    .map(({ ring }) => path(ring, true))
    .join("");
  if (!houses) return;
  // The shadow is the same path moved 2 m right and down on the ground, and must come first to lie
  // under the roofs.
  out.push(
    `<path d="${houses}" fill="${shadow}" transform="translate(${2 * pxPerM} ${2 * pxPerM})"/>`,
    `<path d="${houses}" fill="${roof}"/>`,
  );
}

/**
 * Nothing seen from above is of one colour. The grain lies still on the ground: each tile takes its part of
 * one large picture.
 */
function paintGrain({ out }: Sheet, { column, row }: TileNumbers): void {
  // Noise depends on the position in the drawing, so each tile draws at its own place in a picture
  // of 32 by 32 tiles and is then moved back to 0. Column 33 lands at x = 256, beside column 32 at
  // 0, and the grain runs on across the seam.
  const [x, y] = [(column % 32) * TILE_PX, (row % 32) * TILE_PX];
  // The matrix makes every pixel black and takes its opacity from the red noise: 0.9 times red
  // less 0.3. Red of 0.5 gives 0.15, and below a third nothing shows.
  out.unshift(
    `<filter id="grain" filterUnits="userSpaceOnUse" x="${x}" y="${y}" width="${TILE_PX + 2}" height="${TILE_PX + 2}"><feTurbulence type="fractalNoise" baseFrequency="0.035" numOctaves="4"/><feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0.9 0 0 0 -0.3"/></filter>`,
  );
  out.push(
    `<g transform="translate(${-x} ${-y})"><rect x="${x}" y="${y}" width="${TILE_PX + 2}" height="${TILE_PX + 2}" filter="url(#grain)" opacity="0.55"/></g>`,
  );
}

/**
 * The order of the calls is the order of the layers: the grain darkens the ground but not the
 * roads and roofs painted after it.
 */
export function satelliteTile(numbers: TileNumbers): string {
  const sheet = newTile(numbers);
  paintGround(sheet, SATELLITE);
  paintGrain(sheet, numbers);
  paintRoads(sheet, SATELLITE);
  paintRoofs(sheet, "#c4b9a8", "#4a4a3c");
  return sheet.svg();
}

export function topoTile(numbers: TileNumbers): string {
  const sheet = newTile(numbers);
  paintGround(sheet, TOPO);
  for (const { kind, rings, heightM } of region.surfacesIn(sheet.box)) {
    if (kind !== "contour" || numbers.zoom < 10) continue;
    // Every contour at a multiple of 200 m is thicker. One without a height counts as 0 and is
    // thick too.
    const isThick = (heightM ?? 0) % 200 === 0;
    sheet.out.push(
      `<path d="${rings.map((ring) => sheet.path(ring, true)).join("")}" fill="none" stroke="#a9703c" stroke-opacity="0.6" stroke-width="${isThick ? 1.2 : 0.6}"/>`,
    );
  }
  paintRoads(sheet, TOPO);
  paintRoofs(sheet, "#b9aa9a", "#b9aa9a");
  return sheet.svg();
}

/**
 * Runs from the largest class to the smallest, because the position is used as well: below zoom 11
 * the traffic tile leaves out those after the third.
 */
const BUSY: readonly region.RoadClass[] = ["motorway", "trunk", "primary", "secondary", "tertiary"];
/** Free, slow and standing. */
const FLOW = { light: ["#3fb65b", "#f0a81c", "#d8382c"], dark: ["#2f8748", "#b98217", "#a93027"] } as const;

/** Towns are full, their middles most of all. */
function jamOn({ line, cls }: region.Road): 0 | 1 | 2 {
  // Picks one position to stand for the whole road. Halving before doubling keeps the index even,
  // so that it points at a longitude: a line of 10 numbers gives 4, the third of its five points.
  const middle = Math.floor(line.length / 4) * 2;
  const [lon = 0, lat = 0] = line.slice(middle, middle + 2);
  const [town] = region.placesNear(lat, lon, 3000).filter(({ kind }) => kind !== "village");
  if (!town || cls === "motorway") return 0;
  // The distance is measured against the size of the town. With a radius of 1000 m, traffic stands
  // within 280 m of the middle, is slow up to 700 m and free beyond.
  const share = town.distanceM / town.radiusM;
  return share < 0.28 ? 2 : share < 0.7 ? 1 : 0;
}

/** Lies over a map: there is nothing but the roads. */
export function trafficTile(isDark: boolean, numbers: TileNumbers): string {
  const sheet = newTile(numbers);
  // Gives 1.5 pixels up to zoom 9, 3.5 at zoom 12 and 5 from zoom 15 on.
  const widthPx = Math.max(1.5, Math.min(5, (numbers.zoom - 7) * 0.7));
  for (const road of region.roadsIn(sheet.box)) {
    if (!BUSY.includes(road.cls) || road.structure === "tunnel") continue;
    if (numbers.zoom < 11 && BUSY.indexOf(road.cls) > 2) continue;
    const colour = FLOW[isDark ? "dark" : "light"][jamOn(road)];
    sheet.out.push(
      `<path d="${sheet.path(road.line, false)}" fill="none" stroke="${colour}" stroke-width="${widthPx}" stroke-linecap="round"/>`,
    );
  }
  return sheet.svg();
}
