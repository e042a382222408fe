// The map of the region as vector tiles.
import { GeoJSONVT, type GeoJSONVTTile } from "@maplibre/geojson-vt";
import { fromGeojsonVt } from "@maplibre/vt-pbf";
import { HOUSES_FROM_ZOOM, houseSheets, mapSheets, type Sheet } from "./layers.ts";

/** Closer views enlarge the tiles of this zoom. */
export const TILE_MAX_ZOOM = 14;
const EXTENT = 4096;

interface Index {
  layer: string;
  fromZoom: number;
  tiles: GeoJSONVT;
}

const indexed = (sheets: readonly Sheet[]) =>
  sheets.map(({ layer, fromZoom, features }): Index => {
    // Squares down to zoom 5 are cut at once, deeper ones when `getTile` asks for them.
    const options = { maxZoom: TILE_MAX_ZOOM, indexMaxZoom: 5, extent: EXTENT, buffer: 64, tolerance: 3 };
    return { layer, fromZoom, tiles: new GeoJSONVT({ type: "FeatureCollection", features }, options) };
  });

let ground: readonly Index[] | undefined;
let houses: readonly Index[] | undefined;

/**
 * Both sets of indexes are built at the first tile that needs them and then kept; the houses wait
 * until a view is near enough to show them.
 */
function indexesFor(zoom: number): readonly Index[] {
  ground ??= indexed(mapSheets());
  if (zoom < HOUSES_FROM_ZOOM) return ground;
  houses ??= indexed(houseSheets());
  return [...ground, ...houses];
}

export function vectorTile(zoom: number, column: number, row: number): Uint8Array {
  const layers: Record<string, GeoJSONVTTile> = {};
  for (const { layer, fromZoom, tiles } of indexesFor(zoom)) {
    const tile = zoom < fromZoom ? null : tiles.getTile(zoom, column, row);
    if (!tile?.features.length) continue;
    // Sheets may share a layer name, but `layers` holds each name once, so their features are
    // joined, those of the later sheet behind those of the earlier.
    const { features } = layers[layer] ?? { features: [] };
    layers[layer] = { ...tile, features: [...features, ...tile.features] };
  }
  return fromGeojsonVt(layers, { version: 2, extent: EXTENT });
}
