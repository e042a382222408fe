// The map styles of the region. Their layers have the names by which the app colours them anew at night.
import { TILE_MAX_ZOOM } from "./vectorTiles.ts";

/**
 * One palette feeds the layer builders below, so the styles for day, night and outdoors share ids,
 * filters and widths and differ in colour alone.
 */
interface Colours {
  land: string;
  water: string;
  wood: string;
  farmland: string;
  sand: string;
  park: string;
  residential: string;
  building: string;
  border: string;
  path: string;
  minor: string;
  minorCasing: string;
  /** Between the two: also the lanes from village to village. */
  street: string;
  major: string;
  majorCasing: string;
  motorway: string;
  motorwayCasing: string;
  ferry: string;
  ink: string;
  softInk: string;
  waterInk: string;
  natureInk: string;
  halo: string;
  shield: string;
  shieldInk: string;
}

const DAY: Colours = {
  land: "#f1f2f0",
  water: "#b7d6ee",
  wood: "#cfe5cf",
  farmland: "#e9eee0",
  sand: "#f5ebcd",
  park: "#cde8cd",
  residential: "#e6e7ea",
  building: "#d8dade",
  border: "#b3aebd",
  path: "#cfc8b8",
  minor: "#ffffff",
  minorCasing: "#d2d6db",
  street: "#fffdf6",
  major: "#ffe6b3",
  majorCasing: "#dcc495",
  motorway: "#fcc979",
  motorwayCasing: "#d39a46",
  ferry: "#7fa9cf",
  ink: "#2f3b47",
  softInk: "#55616d",
  waterInk: "#41719c",
  natureInk: "#4d7a5c",
  halo: "#ffffff",
  shield: "#4a6fa5",
  shieldInk: "#ffffff",
};

/**
 * Light inks on dark halos. Motorways and major roads have casings lighter than their fill here,
 * while by day the casings are the darker ones.
 */
const NIGHT: Colours = {
  land: "#1e2734",
  water: "#16202c",
  wood: "#1d3026",
  farmland: "#202b35",
  sand: "#33342f",
  park: "#1d3026",
  residential: "#222c3a",
  building: "#27313f",
  border: "#46515f",
  path: "#2a3543",
  minor: "#2e3a4a",
  minorCasing: "#1a222d",
  street: "#2e3a4a",
  major: "#374456",
  majorCasing: "#3e4b5e",
  motorway: "#3f4d63",
  motorwayCasing: "#49576d",
  ferry: "#33475c",
  ink: "#c3ccd8",
  softInk: "#98a4b3",
  waterInk: "#6d93b8",
  natureInk: "#7fa58c",
  halo: "#18202b",
  shield: "#3c557c",
  shieldInk: "#dfe6ef",
};

const OUTDOOR_DAY: Colours = {
  ...DAY,
  land: "#f3f1e7",
  wood: "#b9d9b4",
  farmland: "#e6ecd2",
  path: "#a8835c",
};
const OUTDOOR_NIGHT: Colours = { ...NIGHT, wood: "#1c3a2a", farmland: "#212f31", path: "#5b4c3c" };
/**
 * Only labels are drawn in these, light on a dark halo over the satellite pictures; the rest of
 * DAY just completes the type.
 */
const HYBRID: Colours = {
  ...DAY,
  ink: "#ffffff",
  softInk: "#f1f4f7",
  waterInk: "#cfe6fa",
  natureInk: "#dff2df",
  halo: "#1b2530",
};

type Expression = readonly unknown[];

/**
 * Stops are pairs of a zoom and a value, zooms rising; beyond the first and the last the value
 * stays put. Between them growth speeds up: byZoom(10, 0.7, 14, 2.5) is at zoom 12 only (1.5^2 -
 * 1) / (1.5^4 - 1) = 0.31 of the way, so about 1.25 and not 1.6.
 */
const byZoom = (...stops: number[]): Expression => ["interpolate", ["exponential", 1.5], ["zoom"], ...stops];
/**
 * The last two values answer for a class in the list and for anything else, so a feature without a
 * class fails too.
 */
const classIs = (...classes: string[]): Expression => ["match", ["get", "class"], classes, true, false];
const all = (...parts: Expression[]): Expression => ["all", ...parts];
const isTunnel: Expression = ["==", ["get", "brunnel"], "tunnel"];
/**
 * Holds too for a feature without `brunnel`, so ordinary roads pass.
 */
const isOpen: Expression = ["!=", ["get", "brunnel"], "tunnel"];
const isCountryBorder: Expression = ["==", ["get", "admin_level"], 2];
const isRamp: Expression = ["==", ["get", "ramp"], 1];
const ROUND = { "line-cap": "round", "line-join": "round" };

const from = (layer: string) => ({ source: "openmaptiles", "source-layer": layer });
/**
 * What `more` holds replaces the defaults whole: a `paint` in it must name the fill colour again.
 */
const fill = (id: string, layer: string, colour: string, more: object = {}) => ({
  id,
  type: "fill",
  ...from(layer),
  paint: { "fill-color": colour },
  ...more,
});
/**
 * `paint` adds to the colour and width, but a `layout` in `more` replaces ROUND. Dashed lines pass
 * an empty one, since round caps would reach into the gaps between the dashes.
 */
const line = (id: string, layer: string, colour: string, width: unknown, more: object = {}, paint = {}) => ({
  id,
  type: "line",
  ...from(layer),
  layout: ROUND,
  paint: { "line-color": colour, "line-width": width, ...paint },
  ...more,
});

function groundLayers(c: Colours): object[] {
  // Later layers cover earlier ones: water lies over land and sand, and the borders over the
  // water. The two layers of country borders meet at zoom 5 without overlap, because `maxzoom`
  // shuts a layer out at its own value and `minzoom` lets it in.
  return [
    { id: "background", type: "background", paint: { "background-color": c.land } },
    fill("landcover_farmland", "landcover", c.farmland, { filter: classIs("farmland") }),
    fill("landcover_wood", "landcover", c.wood, { filter: classIs("wood") }),
    fill("landuse_residential", "landuse", c.residential, { filter: classIs("residential") }),
    fill("landuse_park", "landuse", c.park, { filter: classIs("park") }),
    fill("landcover_sand", "landcover", c.sand, { filter: classIs("sand") }),
    fill("water", "water", c.water),
    line("waterway", "waterway", c.water, byZoom(10, 0.7, 14, 2.5, 18, 14)),
    line(
      "boundary_state",
      "boundary",
      c.border,
      byZoom(6, 0.8, 14, 1.6),
      { filter: ["==", ["get", "admin_level"], 4], layout: {} },
      { "line-dasharray": [5, 3] },
    ),
    line("boundary_country_z0-4", "boundary", c.border, 0.8, { maxzoom: 5, filter: isCountryBorder }),
    line("boundary_country_z5-", "boundary", c.border, byZoom(5, 1.1, 12, 2.6), {
      minzoom: 5,
      filter: isCountryBorder,
    }),
  ];
}

function roadLayers(c: Colours): object[] {
  const minor = classIs("minor", "service");
  const street = classIs("tertiary");
  // A ramp is no wider than the road it leads to.
  const major: Expression = ["any", classIs("trunk", "primary", "secondary"), isRamp];
  // Ramps are left out because `major` takes them already; one of class motorway is thus drawn in
  // the narrower width only.
  const motorway = all(classIs("motorway"), ["!", isRamp]);
  const majorWidth = byZoom(5, 0.6, 9, 1.4, 13, 3.6, 16, 13, 18, 30);
  // The same zooms as majorWidth, with values at least as wide; half the difference shows on
  // either side. At zoom 13 that is (5 - 3.6) / 2 = 0.7 pixels, at 5 nothing, so far out the road
  // has no rim.
  const majorCasing = byZoom(5, 0.6, 9, 2, 13, 5, 16, 15.5, 18, 33);
  const motorwayWidth = byZoom(5, 1, 9, 2.2, 13, 4.6, 16, 15, 18, 34);
  const motorwayCasing = byZoom(5, 1, 9, 3.2, 13, 6.4, 16, 17.5, 18, 37);
  // The casings come before the fills, so where roads meet, the fills run into each other and no
  // casing cuts across. Within both groups the order goes from minor to motorway, which leaves the
  // greater road on top. Tunnels of any class share the first layer, faint and dashed; `isOpen`
  // keeps them out of the casings and fills.
  return [
    line(
      "tunnel",
      "transportation",
      c.motorwayCasing,
      majorWidth,
      { filter: isTunnel, layout: {} },
      { "line-dasharray": [0.6, 0.6], "line-opacity": 0.5 },
    ),
    line(
      "ferry",
      "transportation",
      c.ferry,
      1.2,
      { filter: classIs("ferry"), layout: {} },
      { "line-dasharray": [5, 4] },
    ),
    line(
      "highway_path",
      "transportation",
      c.path,
      byZoom(12, 0.7, 15, 1.6, 18, 5),
      { filter: classIs("path", "track"), layout: {} },
      { "line-dasharray": [4, 1.5] },
    ),
    line("highway_minor_casing", "transportation", c.minorCasing, byZoom(12, 0.8, 14, 2.8, 16, 9.5, 18, 24), {
      filter: all(minor, isOpen),
      minzoom: 13,
    }),
    line("highway_street_casing", "transportation", c.minorCasing, byZoom(10, 0.6, 13, 3.2, 16, 13, 18, 29), {
      filter: all(street, isOpen),
      minzoom: 12,
    }),
    line("highway_major_casing", "transportation", c.majorCasing, majorCasing, {
      filter: all(major, isOpen),
    }),
    line("highway_motorway_casing", "transportation", c.motorwayCasing, motorwayCasing, {
      filter: all(motorway, isOpen),
    }),
    line("highway_minor", "transportation", c.minor, byZoom(12, 0.8, 14, 1.8, 16, 7.5, 18, 21), {
      filter: all(minor, isOpen),
    }),
    line("highway_major_subtle", "transportation", c.street, byZoom(10, 0.7, 13, 2.2, 16, 11, 18, 26), {
      filter: all(street, isOpen),
    }),
    line("highway_major_inner", "transportation", c.major, majorWidth, { filter: all(major, isOpen) }),
    line("highway_motorway_inner", "transportation", c.motorway, motorwayWidth, {
      filter: all(motorway, isOpen),
    }),
  ];
}

function houseLayers(c: Colours): object[] {
  // The flat houses fade in from zoom 14, with opacity 0.6 at 14.5, and are full at 15, where the
  // raised ones begin. Those start at `render_min_height`, so a part of a building can hang above
  // the ground.
  return [
    // Farther out whole rows would run together.
    fill("building", "building", c.building, {
      minzoom: 14,
      paint: {
        "fill-color": c.building,
        "fill-opacity": ["interpolate", ["linear"], ["zoom"], 14, 0.2, 15, 1],
      },
    }),
    {
      id: "building-3d",
      type: "fill-extrusion",
      ...from("building"),
      minzoom: 15,
      paint: {
        "fill-extrusion-color": c.building,
        "fill-extrusion-height": ["get", "render_height"],
        "fill-extrusion-base": ["get", "render_min_height"],
        "fill-extrusion-opacity": 0.7,
        "fill-extrusion-vertical-gradient": false,
      },
    },
  ];
}

/**
 * `more.layout` is laid over the defaults, so a caller can swap the text or set it along a line
 * and keep font and size. `paint` stands last and cannot be changed through `more`. Lower sort
 * keys are placed first; a feature without `rank` counts as 9.
 */
const label = (
  id: string,
  layer: string,
  look: { colour: string; halo: string; size: unknown; bold?: boolean },
  more: { layout?: object; [key: string]: unknown } = {},
) => ({
  id,
  type: "symbol",
  ...from(layer),
  ...more,
  layout: {
    "text-field": ["get", "name"],
    "text-font": [look.bold ? "Noto Sans Bold" : "Noto Sans Regular"],
    "text-size": look.size,
    "text-max-width": 8,
    "symbol-sort-key": ["coalesce", ["get", "rank"], 9],
    ...more.layout,
  },
  paint: { "text-color": look.colour, "text-halo-color": look.halo, "text-halo-width": 1.4 },
});

function labelLayers(c: Colours): object[] {
  const { halo } = c;
  const alongLine = { "symbol-placement": "line", "text-max-angle": 30, "symbol-spacing": 320 };
  // Where labels collide, the map gives room to the later layers first, so cities stand at the end
  // and win over towns, villages and street names. The shield gets its paint from outside `label`,
  // with a halo wide enough to serve as a plate behind the number; its viewport alignment keeps
  // the number upright on a slanting road.
  return [
    label(
      "waterway_name",
      "waterway",
      { colour: c.waterInk, halo, size: 11 },
      { minzoom: 12, layout: alongLine },
    ),
    label(
      "highway_name",
      "transportation_name",
      { colour: c.softInk, halo, size: byZoom(12, 10, 17, 13) },
      { minzoom: 12, filter: ["!=", ["get", "class"], "ferry"], layout: alongLine },
    ),
    {
      ...label(
        "highway_shield",
        "transportation_name",
        { colour: c.shieldInk, halo: c.shield, size: 10, bold: true },
        {
          minzoom: 9,
          filter: ["has", "ref"],
          layout: {
            ...alongLine,
            "text-field": ["get", "ref"],
            "text-rotation-alignment": "viewport",
            "text-padding": 12,
          },
        },
      ),
      paint: { "text-color": c.shieldInk, "text-halo-color": c.shield, "text-halo-width": 2.6 },
    },
    label("mountain_peak", "mountain_peak", { colour: c.natureInk, halo, size: 11 }, { minzoom: 11 }),
    label(
      "water_name",
      "water_name",
      { colour: c.waterInk, halo: "rgba(0, 0, 0, 0)", size: byZoom(6, 12, 12, 15) },
      { layout: { "text-letter-spacing": 0.08 } },
    ),
    label(
      "place_island",
      "place",
      { colour: c.natureInk, halo, size: 11.5 },
      { minzoom: 10, filter: classIs("island") },
    ),
    label(
      "place_village",
      "place",
      { colour: c.softInk, halo, size: byZoom(10, 10.5, 15, 14) },
      { minzoom: 11, filter: classIs("village") },
    ),
    label(
      "place_town",
      "place",
      { colour: c.ink, halo, size: byZoom(8, 11.5, 14, 18), bold: true },
      { minzoom: 8, filter: classIs("town") },
    ),
    label(
      "place_country",
      "place",
      { colour: c.softInk, halo, size: byZoom(1, 10, 6, 17), bold: true },
      { maxzoom: 7, filter: classIs("country"), layout: { "text-letter-spacing": 0.06 } },
    ),
    label(
      "place_city",
      "place",
      { colour: c.ink, halo, size: byZoom(5, 12, 14, 23), bold: true },
      { minzoom: 5, filter: classIs("city") },
    ),
  ];
}

/**
 * The order is that of painting, from the ground up; labels come last so that no road or house
 * hides them.
 */
const drawn = (c: Colours) => [...groundLayers(c), ...roadLayers(c), ...houseLayers(c), ...labelLayers(c)];

const STYLES: Readonly<Record<string, () => object[]>> = {
  liberty: () => drawn(DAY),
  dark: () => drawn(NIGHT),
  "streets-v2": () => drawn(DAY),
  "streets-v2-dark": () => drawn(NIGHT),
  "outdoor-v2": () => drawn(OUTDOOR_DAY),
  "outdoor-v2-dark": () => drawn(OUTDOOR_NIGHT),
  // Photographs replace ground, roads and houses. The key must stay the name that mapStyle tests,
  // since it adds the satellite source for that name alone.
  hybrid: () => [{ id: "satellite", type: "raster", source: "satellite" }, ...labelLayers(HYBRID)],
};

/** Null for a style that there is not. `base` is the server's address, for maps want whole ones; `tiles` lie below it. */
export function mapStyle(name: string, base: string, tiles: string): object | null {
  // Looks at own keys only: a name such as "toString" would otherwise find a function of
  // Object.prototype and pass for a style.
  const layers = Object.hasOwn(STYLES, name) ? STYLES[name]?.() : null;
  if (!layers) return null;
  // The map itself fills in the braces of the addresses. The keys of `sources` must match what the
  // layers name as their source: `openmaptiles` in `from`, `satellite` in the hybrid list.
  return {
    version: 8,
    name,
    glyphs: `${base}/ofont/{fontstack}/{range}.pbf`,
    sources: {
      openmaptiles: {
        type: "vector",
        tiles: [`${base}${tiles}/{z}/{x}/{y}.pbf`],
        minzoom: 0,
        maxzoom: TILE_MAX_ZOOM,
      },
      ...(name === "hybrid" && {
        satellite: {
          type: "raster",
          tiles: [`${base}/mtile/tiles/satellite-v2/{z}/{x}/{y}.jpg`],
          tileSize: 256,
          maxzoom: 20,
        },
      }),
    },
    // Seen from straight above, houses must not throw dark edges across the streets.
    light: { anchor: "map", position: [1.5, 210, 30], intensity: 0.18 },
    layers,
  };
}
