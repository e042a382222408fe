// The names that the tiles hold, as features of their own: the map draws them itself, above the route.
import type { LineString, Point, Position } from "geojson";
import type { GeoLabel } from "../../src/map/api.ts";
import { type Box, boxesMeet } from "../region/geo.ts";
import { Grid } from "../region/grid.ts";
import type { Lang } from "../region/types.ts";
import { mapSheets } from "./layers.ts";

const NAMED_LAYERS = ["place", "water_name", "mountain_peak", "transportation_name", "waterway"];
/** Farther away the tiles' own names serve: a request covers only a part of the screen there. */
const FROM_ZOOM = 11;

interface Label {
  geometry: Point | LineString;
  names: Record<Lang, string>;
  fromZoom: number;
  /** The lower, the more important. */
  rank: number;
  box: Box;
}

let known: Grid<Label> | undefined;

function allLabels(): Grid<Label> {
  const grid = new Grid<Label>();
  for (const { layer, fromZoom, features } of mapSheets()) {
    const place = NAMED_LAYERS.indexOf(layer);
    if (place < 0) continue;
    for (const { geometry, properties } of features) {
      if (!properties?.["name"] || (geometry.type !== "Point" && geometry.type !== "LineString")) continue;
      const names = { ru: properties["name:ru"], en: properties["name:en"], th: properties["name:th"] };
      const rank = place * 100 + (properties["rank"] ?? fromZoom);
      const box = boxOf(geometry.type === "Point" ? [geometry.coordinates] : geometry.coordinates);
      grid.add({ geometry, names, fromZoom, rank, box }, box);
    }
  }
  return grid;
}

function boxOf(positions: readonly Position[]): Box {
  const box = { s: 90, w: 180, n: -90, e: -180 };
  for (const [lon = 0, lat = 0] of positions) {
    box.s = Math.min(box.s, lat);
    box.n = Math.max(box.n, lat);
    box.w = Math.min(box.w, lon);
    box.e = Math.max(box.e, lon);
  }
  return box;
}

/** The parts of a line that may show in the box: a highway is much longer. */
function partsIn(box: Box, positions: readonly Position[]): Position[][] {
  const parts: Position[][] = [];
  let part: Position[] = [];
  positions.forEach((position, i) => {
    const next = positions[i + 1];
    const shows = next !== undefined && boxesMeet(boxOf([position, next]), box);
    if (shows || part.length) part.push(position);
    if (!shows && part.length) {
      parts.push(part);
      part = [];
    }
  });
  return parts;
}

/** Named features, the most important first. */
export function labelsIn(box: Box, lang: Lang, zoom: number, limit: number): GeoLabel[] {
  if (zoom < FROM_ZOOM) return [];
  known ??= allLabels();
  return known
    .in(box)
    .filter((label) => label.fromZoom <= zoom && boxesMeet(label.box, box))
    .sort((a, b) => a.rank - b.rank)
    .flatMap(({ geometry, names, rank }): GeoLabel[] => {
      const properties = { name: names[lang], rnk: rank };
      if (geometry.type === "Point") return [{ type: "Feature", geometry, properties }];
      return partsIn(box, geometry.coordinates).map((coordinates) => ({
        type: "Feature",
        geometry: { type: "LineString", coordinates },
        properties,
      }));
    })
    .slice(0, limit);
}
