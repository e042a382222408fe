// Everything that lies on the map's ground, from the lowest to the top. The map keeps this order whatever
// comes, goes or changes.
import type { FeatureCollection } from "geojson";
import type { DataLayer, Feed, MapData } from "../../platform/MapView.types";
import type { Palette } from "../../ui/theme";
import { trafficTiles } from "../style/mapStyles";
import * as features from "./features";

type Expression = readonly unknown[];

/**
 * The stops are pairs of zoom and value. `zoomed(10, 4, 16, 9)` gives 4 up to zoom 10, 6.5 at zoom
 * 13 and 9 from zoom 16 on.
 */
const zoomed = (...stops: unknown[]): Expression => ["interpolate", ["linear"], ["zoom"], ...stops];
/**
 * The map works this out for each feature, so `yes` and `no` may be expressions themselves. A
 * feature without the property gets `no`.
 */
const is = (property: string, value: unknown, yes: unknown, no: unknown): Expression => [
  "case",
  ["==", ["get", property], value],
  yes,
  no,
];

/** A longer name would cover the map. */
const MOST_LETTERS = 60;
/**
 * `to-string` comes first because `slice` needs a string; a missing property becomes an empty text
 * instead of an error.
 */
const written = (property: string): Expression => [
  "slice",
  ["to-string", ["get", property]],
  0,
  MOST_LETTERS,
];

const REGULAR = ["Noto Sans Regular"];
/**
 * Inside an expression these arrays need `literal` around them, as in the layer of the points of
 * interest. Otherwise the map would take the font's name for an operator.
 */
const BOLD = ["Noto Sans Bold"];
const ROUND = { "line-cap": "round", "line-join": "round" };

// The layers are data of the style format; the map checks them in development.
const layer = (id: string, type: DataLayer["type"], its: object): DataLayer =>
  ({ id, type, ...its }) as unknown as DataLayer;

/**
 * The width is that of the whole line, so an edge is made by drawing a wider line under it: 14
 * below 9 leaves 2.5 on each side.
 */
const line = (
  id: string,
  color: unknown,
  width: Expression | number,
  opacity: unknown,
  layout: object = ROUND,
) =>
  layer(id, "line", {
    layout,
    paint: { "line-color": color, "line-width": width, "line-opacity": opacity },
  });

/**
 * A ring of 0 spreads nothing, so no stroke is set. `more` comes last and belongs to the paint,
 * which lets a caller add a stroke of its own, as the core of the user's place does.
 */
const dot = (id: string, color: unknown, radius: unknown, ring: number, more: object = {}) =>
  layer(id, "circle", {
    paint: {
      "circle-color": color,
      "circle-radius": radius,
      ...(ring && { "circle-stroke-width": ring, "circle-stroke-color": "#ffffff" }),
      ...more,
    },
  });

interface Label {
  /**
   * The property that holds the text; `label` when left out.
   */
  text?: string;
  size: unknown;
  /**
   * In ems, so the distance grows with the text. When it is 0 or left out, neither anchor nor
   * offset is set.
   */
  below?: number;
  /**
   * Also in ems; longer texts break into several lines.
   */
  width?: number;
  color?: string;
  halo?: unknown;
  /**
   * Spread after the defaults, so its keys win. The saved spots replace `text-field` in this way,
   * to show their names only from zoom 12 on.
   */
  layout?: object;
  paint?: object;
}

/**
 * The sources carry feeds and not their present content, so features may change without this being
 * called again. Only the palette, the dark mode and the traffic switch are baked into the result.
 */
export function mapData(c: Palette, isDark: boolean, hasTraffic: boolean): readonly MapData[] {
  /** Its text hangs below its point unless `below` is 0. */
  const label = (id: string, its: Label, more: object = {}) =>
    layer(id, "symbol", {
      ...more,
      layout: {
        "text-field": written(its.text ?? "label"),
        "text-font": REGULAR,
        "text-size": its.size,
        ...(its.below && { "text-anchor": "top", "text-offset": [0, its.below] }),
        ...(its.width && { "text-max-width": its.width }),
        ...its.layout,
      },
      paint: {
        "text-color": its.color ?? c.ink,
        "text-halo-color": c.bg,
        "text-halo-width": its.halo ?? 1.6,
        ...its.paint,
      },
    });
  // `more` goes into the layout here, whereas the `more` of `label` goes onto the layer itself,
  // where a filter belongs. Mixing them up would put a key where the style format does not look
  // for it.
  const mark = (id: string, size: number, below = 1.1, width = 9, more: object = {}) =>
    label(id, { size, below, width, layout: { "text-optional": true, ...more } });
  /** The map's own name of the place would stand under the mark, and say the same. */
  const ALONE = { "text-padding": 24 };

  // Lies under both the route and the official lines, each time in the wider layer that is drawn
  // first.
  const casing = isDark ? c.casingDark : c.casingLight;
  // Two layers for one way: the lower is 2 wider at both stops, which leaves an edge of 1 on each
  // side. Both ids grow from `name`, since a style accepts each layer id only once; the ways
  // before and during a trip therefore pass different names.
  const otherWay = (name: string, opacity: number) => [
    line(`${name}-under`, "#4b5563", zoomed(10, 6, 16, 11), 0.55),
    line(name, "#9aa4b0", zoomed(10, 4, 16, 9), opacity),
  ];
  // The layers are drawn in the order in which they are passed, so an under-line or a halo has to
  // come before what lies on it.
  const source = (id: string, data: Feed<FeatureCollection>, ...layers: DataLayer[]): MapData => ({
    id,
    data,
    layers,
  });

  // Traffic comes first, and so lies under all the rest; without it the list simply starts with
  // the other ways. Properties such as `driven`, `osm`, `hl`, `dim` and `kind` are read from the
  // features, so a renamed property has to change on both sides. A `kind` that is neither start
  // nor finish takes the last colour of the `match`, which is how the stops get theirs.
  return [
    ...(hasTraffic
      ? [
          {
            id: "traffic",
            tiles: trafficTiles(isDark),
            tileSize: 256,
            layers: [layer("traffic-raster", "raster", { paint: { "raster-opacity": 0.9 } })],
          },
        ]
      : []),
    source("route-alt", features.otherRoutes, ...otherWay("route-alt-line", 0.65)),
    source("route-alt-run", features.turnOffLines, ...otherWay("route-alt-run-line", 0.75)),
    source(
      "route",
      features.routeLine,
      line("route-line-under", casing, zoomed(10, 8, 16, 14), is("driven", true, isDark ? 0.6 : 0.55, 0.98)),
      line(
        "route-line",
        is("driven", true, c.muted, c.route),
        zoomed(10, 4.5, 16, 9),
        is("driven", true, 0.75, 1),
      ),
    ),
    source(
      "gov",
      features.officialLines,
      line("gov-line-under", casing, zoomed(10, 7, 16, 13), 0.55),
      layer("gov-line", "line", {
        layout: { "line-cap": "butt", "line-join": "round" },
        paint: {
          "line-color": ["get", "color"],
          "line-width": zoomed(10, 4, 16, 9),
          "line-opacity": 0.95,
          "line-dasharray": [1.6, 1.2],
        },
      }),
    ),
    source(
      "reports",
      features.reportPoints,
      label("rep-icon", {
        size: is("osm", 1, 11, 13),
        below: 1.2,
        width: 9,
        layout: {
          "icon-image": ["get", "icon"],
          "icon-size": zoomed(10, 0.48, 16, 0.68, 19, 0.84),
          "icon-allow-overlap": true,
          "text-optional": true,
        },
        paint: { "icon-opacity": is("osm", 1, 0.85, 1) },
      }),
    ),
    source(
      "geolabels",
      features.geoLabels,
      label(
        "geolabels-line",
        {
          text: "name",
          size: 11,
          width: 12,
          layout: {
            "symbol-placement": "line",
            "symbol-spacing": 260,
            "symbol-sort-key": ["get", "rnk"],
            "text-max-angle": 35,
            "text-padding": 2,
          },
          paint: { "text-halo-blur": 0.2 },
        },
        { filter: ["==", ["geometry-type"], "LineString"] },
      ),
      label(
        "geolabels-point",
        {
          text: "name",
          size: 12.5,
          width: 10,
          halo: 1.8,
          layout: {
            "symbol-sort-key": ["get", "rnk"],
            "text-transform": "uppercase",
            "text-letter-spacing": 0.06,
            "text-padding": 3,
          },
          paint: { "text-halo-blur": 0.2 },
        },
        { filter: ["==", ["geometry-type"], "Point"] },
      ),
    ),
    source(
      "pois",
      features.poiPoints,
      label("poi-icon", {
        text: "name",
        size: is("hl", 1, 12.5, 11),
        below: 1.1,
        width: 9,
        halo: is("hl", 1, 2, 1.4),
        layout: {
          "icon-image": ["get", "icon"],
          "icon-size": zoomed(7, 0.48, 11, 0.6, 14, 0.72, 17, 0.84),
          "symbol-sort-key": ["get", "sort"],
          "text-font": is("hl", 1, ["literal", BOLD], ["literal", REGULAR]),
          "text-optional": true,
        },
        paint: { "icon-opacity": is("dim", 1, 0.4, 1), "text-opacity": is("dim", 1, 0.55, 1) },
      }),
    ),
    source("place-events", features.eventPoints, {
      ...dot("place-event-dot", "#ff8a00", zoomed(12, 4, 16, 6), 2, { "circle-translate": [11, -11] }),
      minzoom: 12,
    }),
    source(
      "passdots",
      features.passDotPoints,
      dot("passdot-halo", "#ff2d2d", 20, 0, { "circle-opacity": ["get", "halo"] }),
      dot("passdot-core", "#ff2d2d", 7, 2),
      label("passdot-label", {
        text: "name",
        size: 13,
        below: 1.1,
        width: 9,
        layout: { "text-optional": true },
      }),
    ),
    source("pasttrip", features.tripLine, line("pasttrip-line", c.accent, 5, 0.85)),
    source(
      "pasttrip-dots",
      features.tripDots,
      dot(
        "pasttrip-dot",
        ["match", ["get", "kind"], "start", "#22b89b", "finish", "#e02424", "#f0c040"],
        7,
        2,
      ),
      mark("pasttrip-dot-label", 12, 1.1, 10, { "symbol-sort-key": ["get", "sort"] }),
    ),
    source(
      "favs",
      features.favPoints,
      label("fav-dot", {
        size: zoomed(12, 10.5, 16, 12),
        below: 0.3,
        width: 9,
        color: isDark ? c.danger : "#c5221f",
        halo: 1.8,
        layout: {
          "icon-image": "fav-pin",
          "icon-anchor": "bottom",
          "icon-size": zoomed(5, 0.36, 10, 0.48, 14, 0.66, 17, 0.84, 19, 0.96),
          "icon-allow-overlap": true,
          "icon-ignore-placement": true,
          "text-field": ["step", ["zoom"], "", 12, written("label")],
          "text-optional": true,
        },
      }),
    ),
    source(
      "destmark",
      features.destMark,
      dot("dest-ring", c.route, 10, 2.5),
      dot("dest-core", "#ffffff", 3.5, 0),
      mark("dest-label", 12, 1.2, 9, ALONE),
    ),
    source(
      "stopmark",
      features.stopMark,
      dot("stop-dot", ["get", "color"], 9, 2),
      mark("stop-label", 12, 1.1, 9, ALONE),
    ),
    source("tapmark", features.tapMark, dot("tapmark-dot", c.accent, 9, 2)),
  ];
}

/** The user's own place, above all of it: flat on the map, with an arrow that shows the way it goes. */
export function userLayers(c: Palette): readonly DataLayer[] {
  // Aligned with the map, the circle tilts with it and does not keep facing the viewer. The ring
  // of 0 keeps the white stroke of `dot` away.
  const disc = (id: string, color: string, radius: Expression, more: object = {}) =>
    dot(id, color, radius, 0, { "circle-pitch-alignment": "map", ...more });
  // Drawn from the widest to the smallest, the arrow on top. At zoom 16 the radii are 26, 15 and
  // 11, so the white ring shows 4 wide around the core. The arrow turns with the map by `heading`,
  // which fits a picture that points north. Its overlap settings keep it visible among labels and
  // keep it from pushing them out.
  return [
    disc("qv-me-halo", c.mapAccent, zoomed(10, 16, 16, 26, 20, 34), { "circle-opacity": 0.18 }),
    disc("qv-me-ring", "#ffffff", zoomed(10, 10, 16, 15, 20, 19)),
    disc("qv-me-core", c.mapAccent, zoomed(10, 7, 16, 11, 20, 14), {
      "circle-stroke-width": 1,
      "circle-stroke-color": "rgba(0, 0, 0, 0.25)",
    }),
    layer("qv-me-heading", "symbol", {
      layout: {
        "icon-image": "qv-heading",
        "icon-size": zoomed(10, 0.44, 16, 0.68, 20, 0.84),
        "icon-rotate": ["get", "heading"],
        "icon-rotation-alignment": "map",
        "icon-pitch-alignment": "map",
        "icon-allow-overlap": true,
        "icon-ignore-placement": true,
      },
    }),
  ];
}
