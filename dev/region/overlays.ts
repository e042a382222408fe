// The picture tiles of the map: the land from above, as a hiking map, and how the traffic flows.

import { type Look, paintGround, paintRoads, type Sheet } from "./paint.ts";
import * as region from "./region.ts";
import { newTile, roads, TILE_PX, type TileNumbers } from "./tile.ts";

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
  font: "Manrope",
  halo: "#000000",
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
  font: "Manrope",
  halo: "#fffdf5",
};

/** Roofs and their shadows, close up. */
function paintRoofs({ out, box, pxPerM, path }: Sheet, roof: string, shadow: string): void {
  if (pxPerM < 0.25) return;
  const houses = region
    .buildingsIn(box)
    .map(({ ring }) => path(ring, true))
    .join("");
  if (!houses) return;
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
  const [x, y] = [(column % 32) * TILE_PX, (row % 32) * TILE_PX];
  out.unshift(
    `<filter id="grain" filterUnits="userSpaceOnUse" x="${x}" y="${y}" width="${TILE_PX + 2}" height="${TILE_PX + 2}"><feTurbulence type="fractalNoise" baseFrequency="0.035" numOctaves="4"/><feColorMatrix values="0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0.9 0 0 0 -0.3"/></filter>`,
  );
  out.push(
    `<g transform="translate(${-x} ${-y})"><rect x="${x}" y="${y}" width="${TILE_PX + 2}" height="${TILE_PX + 2}" filter="url(#grain)" opacity="0.55"/></g>`,
  );
}

export function satelliteTile(numbers: TileNumbers): string {
  const sheet = newTile(SATELLITE, numbers);
  paintGround(sheet, SATELLITE);
  paintGrain(sheet, numbers);
  paintRoads(sheet, SATELLITE);
  paintRoofs(sheet, "#c4b9a8", "#4a4a3c");
  return sheet.svg();
}

export function topoTile(numbers: TileNumbers): string {
  const sheet = newTile(TOPO, numbers);
  paintGround(sheet, TOPO);
  for (const { kind, rings, heightM } of region.surfacesIn(sheet.box)) {
    if (kind !== "contour" || numbers.zoom < 10) continue;
    const isThick = (heightM ?? 0) % 200 === 0;
    sheet.out.push(
      `<path d="${rings.map((ring) => sheet.path(ring, true)).join("")}" fill="none" stroke="#a9703c" stroke-opacity="0.6" stroke-width="${isThick ? 1.2 : 0.6}"/>`,
    );
  }
  paintRoads(sheet, TOPO);
  paintRoofs(sheet, "#b9aa9a", "#b9aa9a");
  return sheet.svg();
}

const BUSY: readonly region.RoadClass[] = ["motorway", "trunk", "primary", "secondary", "tertiary"];
/** Free, slow and standing. */
const FLOW = { light: ["#3fb65b", "#f0a81c", "#d8382c"], dark: ["#2f8748", "#b98217", "#a93027"] } as const;

/** Towns are full, their middles most of all. */
function jamOn({ line, cls }: region.Road): 0 | 1 | 2 {
  const middle = Math.floor(line.length / 4) * 2;
  const [lon = 0, lat = 0] = line.slice(middle, middle + 2);
  const [town] = region.placesNear(lat, lon, 3000).filter(({ kind }) => kind !== "village");
  if (!town || cls === "motorway") return 0;
  const share = town.distanceM / town.radiusM;
  return share < 0.28 ? 2 : share < 0.7 ? 1 : 0;
}

/** Lies over a map: there is nothing but the roads. */
export function trafficTile(isDark: boolean, numbers: TileNumbers): string {
  const sheet = newTile(TOPO, numbers);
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
