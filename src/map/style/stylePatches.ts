// Makes a downloaded style the app's own: names in the user's script, house numbers, night colours, and none
// of the points of interest, which the app draws itself.
import type { StyleDocument } from "../../platform/MapView.types";

type Layer = StyleDocument["layers"][number];
type SymbolLayer = Extract<Layer, { type: "symbol" }>;
/**
 * A symbol layer may come without a layout, so `NonNullable` is needed before the field's type can
 * be taken.
 */
type TextField = NonNullable<SymbolLayer["layout"]>["text-field"];

/** What the app draws itself once it has its own names for an area. */
const GEO_LABEL_LAYERS: readonly string[] = [
  "transportation_name",
  "water_name",
  "waterway",
  "place",
  "mountain_peak",
];

/**
 * Shared by `dimmed`, which lays it over a raster layer's own paint and wins where both set a
 * value, and by `pictureStyle`, where it is the whole paint.
 */
const DIM_PAINT = { "raster-brightness-max": 0.55, "raster-saturation": -0.15, "raster-contrast": 0.05 };

export const NIGHT_BG = "#1e2734";
/**
 * Used only where a fill already has an outline colour, see `atNight`.
 */
const NIGHT_OUTLINE = "#33404f";
/**
 * Keyed by layer id, not by source layer. A layer whose id is missing here keeps the colours it
 * came with, so a renamed layer in the downloaded style silently drops out of the night.
 */
const NIGHT_COLORS: Readonly<Record<string, string>> = {
  background: NIGHT_BG,
  water: "#16202c",
  waterway: "#16202c",
  landcover_ice_shelf: "#243040",
  landcover_glacier: "#243040",
  landuse_residential: "#222c3a",
  landcover_wood: "#1d3026",
  landuse_park: "#1d3026",
  building: "#27313f",
  "aeroway-taxiway": "#2c3746",
  "aeroway-runway-casing": "#3c4859",
  "aeroway-area": "#2c3746",
  "aeroway-runway": "#33404f",
  road_area_pier: "#1e2734",
  road_pier: "#1e2734",
  highway_path: "#2a3543",
  highway_minor: "#2e3a4a",
  highway_major_casing: "#3e4b5e",
  highway_major_inner: "#374456",
  highway_major_subtle: "#2e3a4a",
  highway_motorway_casing: "#49576d",
  highway_motorway_inner: "#3f4d63",
  highway_motorway_subtle: "#333f52",
  railway_transit: "#2b3542",
  railway_transit_dashline: "#1e2734",
  railway_minor: "#2b3542",
  railway_minor_dashline: "#1e2734",
  railway: "#2b3542",
  railway_dashline: "#1e2734",
  boundary_state: "#46515f",
  "boundary_country_z0-4": "#4c5765",
  "boundary_country_z5-": "#4c5765",
};

/**
 * Builds an expression that the map evaluates for each feature: `firstOf("name:th", "name")` gives
 * `["coalesce", ["get", "name:th"], ["get", "name"]]`, which yields the first property that is not
 * null.
 */
const firstOf = (...properties: string[]) => ["coalesce", ...properties.map((property) => ["get", property])];

/** The name to write, by the script that the user reads. */
export const NAMES = {
  th: firstOf("name:th", "name:nonlatin", "name"),
  en: firstOf("name:en", "name:latin", "name_int", "name"),
  latin: firstOf("name:latin", "name_int", "name:en", "name"),
  // Where no Russian name is known, Latin letters are easier to read than Thai or Armenian ones.
  ru: [
    "case",
    ["any", ["has", "name:th"], ["has", "name:hy"]],
    firstOf("name:ru", "name:latin", "name_int", "name:en", "name"),
    firstOf("name:ru", "name", "name:latin", "name_int", "name:en"),
  ],
} as const;

export interface Patch {
  names: keyof typeof NAMES;
  /** The app draws the names of `GEO_LABEL_LAYERS` itself. */
  geoCover: boolean;
  /**
   * Alone it changes just the colours of added house numbers, for a style that is dark already.
   */
  isNight: boolean;
  /**
   * Repaints the layers listed in `NIGHT_COLORS`, and makes added house numbers light on dark even
   * when `isNight` is false.
   */
  recolor?: boolean | undefined;
  /**
   * Touches raster layers only; a style without any stays as it is.
   */
  dim?: boolean | undefined;
}

/**
 * A background layer has no source layer. The result is a string even then, so callers can search
 * it without a check.
 */
const sourceLayer = (layer: Layer): string => ("source-layer" in layer && layer["source-layer"]) || "";

/**
 * Decides in this order: points of interest are hidden, layers that write no name are returned
 * untouched, and the rest get a new text field. Hiding keeps the layer in the list, so the number
 * and order of layers do not change here.
 */
function withNames(layer: Layer, { names, geoCover }: Patch): Layer {
  const from = sourceLayer(layer);
  // The source layer matches anywhere in its name, as `big_poi` does, but the id only at its
  // start, as in `poi_r1` or `poi-r1`.
  if (from.includes("poi") || /^poi[_-]/.test(layer.id))
    return { ...layer, layout: { ...layer.layout, visibility: "none" } } as Layer;
  const text = layer.type === "symbol" ? layer.layout?.["text-field"] : undefined;
  // A field without a name, such as a road's number, stays.
  if (!text || !JSON.stringify(text).includes("name")) return layer;
  // The road shields share `transportation_name` with the street names, but their `["get", "ref"]`
  // mentions no name and has left above, so they keep their text even with `geoCover`. Only the
  // text is replaced; icons and the rest of the layout stay.
  const field = geoCover && GEO_LABEL_LAYERS.includes(from) ? "" : NAMES[names];
  return { ...layer, layout: { ...layer.layout, "text-field": field as TextField } } as Layer;
}

/**
 * The source id has to be the one that `withHouseNumbers` checks for, or the layer would point to
 * a source that the style lacks. The size grows evenly between the two zooms: 9 at 16, 10 at 17,
 * 11 at 18.
 */
const houseNumbers = (isDark: boolean): SymbolLayer => ({
  id: "housenumber",
  type: "symbol",
  source: "openmaptiles",
  "source-layer": "housenumber",
  minzoom: 16,
  layout: {
    "text-field": ["get", "housenumber"],
    "text-font": ["Noto Sans Regular"],
    "text-size": ["interpolate", ["linear"], ["zoom"], 16, 9, 18, 11],
    "text-justify": "center",
  },
  paint: {
    "text-color": isDark ? "rgba(180, 190, 205, 0.9)" : "#666666",
    "text-halo-color": isDark ? "rgba(20, 26, 35, 0.9)" : "rgba(255, 255, 255, 0.9)",
    "text-halo-width": 1,
    "text-halo-blur": 0.5,
  },
});

function withHouseNumbers({ layers, sources }: StyleDocument, isDark: boolean): readonly Layer[] {
  // Either sign counts, so a style that draws the numbers under another id gets no second set, and
  // neither does a style that was patched before.
  const hasThem = layers.some((each) => each.id === "housenumber" || sourceLayer(each) === "housenumber");
  if (hasThem || !sources["openmaptiles"]) return layers;
  // Later layers are drawn over earlier ones, so the place just before the first street names puts
  // the numbers beneath all of them.
  const streetNames = layers.findIndex(
    (each) => /^highway[-_]name/.test(each.id) || sourceLayer(each) === "transportation_name",
  );
  // With no street names the numbers go on top. The -1 must not reach `slice`, which would count
  // from the end and put them below the last layer.
  const at = streetNames === -1 ? layers.length : streetNames;
  return [...layers.slice(0, at), houseNumbers(isDark), ...layers.slice(at)];
}

/**
 * The paint property that takes the colour depends on the layer's type, so an id from the table on
 * a layer of another type, such as a symbol, changes nothing.
 */
function atNight(layer: Layer): Layer {
  const colour = NIGHT_COLORS[layer.id];
  if (!colour) return layer;
  if (layer.type === "background") return { ...layer, paint: { ...layer.paint, "background-color": colour } };
  if (layer.type === "line") return { ...layer, paint: { ...layer.paint, "line-color": colour } };
  if (layer.type !== "fill") return layer;
  // Where the fill has no outline colour this is undefined and spreads to nothing; setting one
  // anyway would draw borders that the style did not have.
  const outline = layer.paint?.["fill-outline-color"] && { "fill-outline-color": NIGHT_OUTLINE };
  return { ...layer, paint: { ...layer.paint, "fill-color": colour, ...outline } };
}

const dimmed = (layer: Layer): Layer =>
  layer.type === "raster" ? { ...layer, paint: { ...layer.paint, ...DIM_PAINT } } : layer;

/**
 * Each step makes new layers and leaves `style` alone, so one downloaded document can be patched
 * again for another language or time of day.
 */
export function patched(style: StyleDocument, patch: Patch): StyleDocument {
  const named = { ...style, layers: style.layers.map((layer) => withNames(layer, patch)) };
  // The numbers get their final colours here, because `NIGHT_COLORS` has no entry for them and
  // `atNight` passes them by.
  let layers = withHouseNumbers(named, patch.isNight || patch.recolor === true);
  if (patch.dim) layers = layers.map(dimmed);
  if (patch.recolor) layers = layers.map(atNight);
  // The copy gives the result an array of its own, whichever of the steps ran.
  return { ...named, layers: [...layers] };
}

/** Only the ground, for what the app itself lays on it. */
export const bareStyle = ({
  glyphs,
  background,
}: Pick<Pictures, "glyphs" | "background">): StyleDocument => ({
  version: 8,
  glyphs,
  sources: {},
  layers: [{ id: "bg", type: "background", paint: { "background-color": background } }],
});

/**
 * `bareStyle` takes just the glyphs and the ground colour of these, while `pictureStyle` uses them
 * all. An undefined `maxzoom` is left out of the source altogether, not passed on as a key without
 * a value.
 */
export interface Pictures {
  tiles: readonly string[];
  glyphs: string;
  background: string;
  attribution: string;
  maxzoom?: number | undefined;
  dim?: boolean | undefined;
}

/** A style made of picture tiles alone. */
export const pictureStyle = (its: Pictures): StyleDocument => ({
  ...bareStyle(its),
  sources: {
    base: {
      type: "raster",
      tiles: [...its.tiles],
      tileSize: 256,
      attribution: its.attribution,
      ...(its.maxzoom !== undefined && { maxzoom: its.maxzoom }),
    },
  },
  layers: [
    ...bareStyle(its).layers,
    { id: "base", type: "raster", source: "base", ...(its.dim && { paint: DIM_PAINT }) },
  ],
});

/** Shows the street map wherever there are no pictures. */
export const laidOn = (street: StyleDocument, pictures: StyleDocument): StyleDocument => ({
  ...street,
  sources: { ...street.sources, ...pictures.sources },
  layers: [...street.layers, ...pictures.layers.filter(({ type }) => type !== "background")],
});
