// The looks that the user can choose for the map, and where each comes from.
import { API_BASE, OWN_MAP } from "../../core/config";
import { build } from "../../platform/build";

/** A document to download, or the addresses of picture tiles. */
export type Variant = ({ url: string } | { tiles: readonly string[] }) & {
  /** Colours the document anew for the night. */
  recolor?: boolean;
  /** Darkens pictures. */
  dim?: boolean;
};

export interface MapStyle {
  label: Readonly<{ ru: string; en: string; th: string }>;
  /**
   * In the table below "vector" goes with a document's `url` and "raster" with `tiles`. The type
   * does not tie the two together, so a new look has to keep them in step.
   */
  kind: "vector" | "raster";
  /** "maptiler": its tiles count against the operator's quota. */
  tier: "free" | "maptiler";
  pitch?: number;
  /**
   * Given below for the two looks made of bare tiles, together with `maxzoom`; the looks made from
   * a document go without both.
   */
  attr?: string;
  maxzoom?: number;
  day: Variant;
  night: Variant;
}

/**
 * Ends in a slash, so paths are appended without one.
 */
const METERED = `${API_BASE}/mtile/`;
/**
 * Both branches give one document for the day and one for the night, so the table need not know
 * which server is in use.
 */
const own = OWN_MAP
  ? { day: `${API_BASE}/ostyle/liberty.json?v=3`, night: `${API_BASE}/ostyle/dark.json?v=3` }
  : { day: `${build.freeMaps}/styles/liberty`, night: `${build.freeMaps}/styles/dark` };
/**
 * The night document is repainted as well; the metered nights below come without `recolor` and
 * keep their own colours.
 */
const OWN = { day: { url: own.day }, night: { url: own.night, recolor: true } };
/** Where map letters come from. */
export const GLYPHS = `${OWN_MAP ? `${API_BASE}/ofont` : `${build.freeMaps}/fonts`}/{fontstack}/{range}.pbf`;

/**
 * Day and night show the same tiles, and only `dim` tells them apart.
 */
const pictures = (tiles: readonly string[]) => ({ day: { tiles }, night: { tiles, dim: true } });
/**
 * Takes the names of two maps: `metered("outdoor-v2", "outdoor-v2-dark")` gives a day address that
 * ends in `/mtile/maps/outdoor-v2/style.json`.
 */
const metered = (day: string, night: string) => ({
  day: { url: `${METERED}maps/${day}/style.json` },
  night: { url: `${METERED}maps/${night}/style.json` },
});
/**
 * One document serves both times, so its address stands twice in `ADDRESSES`; the table adds `dim`
 * to the night.
 */
const hybrid = metered("hybrid", "hybrid");

/**
 * `satisfies` checks each entry against `MapStyle` but keeps the exact keys, from which `StyleId`
 * is made. Annotating the constant as a `Record` would widen that type to any string.
 */
export const STYLES = {
  street: { label: { ru: "Улица", en: "Street", th: "ถนน" }, kind: "vector", tier: "free", ...OWN },
  city3d: {
    label: { ru: "3D-город", en: "3D city", th: "เมือง 3 มิติ" },
    kind: "vector",
    tier: "free",
    pitch: 55,
    ...OWN,
  },
  topo: {
    label: { ru: "Рельеф", en: "Topo", th: "ภูมิประเทศ" },
    kind: "raster",
    tier: "free",
    attr: "© OpenTopoMap © OpenStreetMap",
    maxzoom: 17,
    ...pictures(build.topoTiles),
  },
  mt_streets: {
    label: { ru: "Улицы+", en: "Streets+", th: "ถนน+" },
    kind: "vector",
    tier: "maptiler",
    ...metered("streets-v2", "streets-v2-dark"),
  },
  mt_outdoor: {
    label: { ru: "Природа", en: "Outdoor", th: "ธรรมชาติ" },
    kind: "vector",
    tier: "maptiler",
    ...metered("outdoor-v2", "outdoor-v2-dark"),
  },
  sat: {
    label: { ru: "Спутник", en: "Satellite", th: "ดาวเทียม" },
    kind: "raster",
    tier: "maptiler",
    attr: "© MapTiler © OpenStreetMap",
    maxzoom: 20,
    ...pictures([`${METERED}tiles/satellite-v2/{z}/{x}/{y}.jpg`]),
  },
  mt_hybrid: {
    label: { ru: "Спутник+подписи", en: "Hybrid", th: "ดาวเทียม+ชื่อ" },
    kind: "vector",
    tier: "maptiler",
    day: hybrid.day,
    night: { ...hybrid.night, dim: true },
  },
} as const satisfies Record<string, MapStyle>;

/**
 * Grows by itself with a new entry in the table. `ORDER` does not: a look missing there still
 * compiles, so it has to be added by hand.
 */
export type StyleId = keyof typeof STYLES;

/** Of all documents that a look may be made of. */
export const ADDRESSES: readonly string[] = Object.values<MapStyle>(STYLES).flatMap(({ day, night }) =>
  [day, night].flatMap((variant) => ("url" in variant ? variant.url : [])),
);

/** As screens list them. */
export const ORDER: readonly StyleId[] = [
  "street",
  "city3d",
  "topo",
  "mt_streets",
  "mt_outdoor",
  "sat",
  "mt_hybrid",
];

export const SCHEMES = ["auto", "day", "night"] as const;
export type Scheme = (typeof SCHEMES)[number];
export const SCHEME_LABELS = {
  auto: { ru: "Авто", en: "Auto", th: "อัตโนมัติ" },
  day: { ru: "День", en: "Day", th: "กลางวัน" },
  night: { ru: "Ночь", en: "Night", th: "กลางคืน" },
} as const;

/**
 * `Object.hasOwn` rather than `in`, which would also accept inherited names such as "toString".
 */
export const isStyleId = (id: unknown): id is StyleId => typeof id === "string" && Object.hasOwn(STYLES, id);
/**
 * `includes` on this list would accept only a `Scheme` as its argument, so the unknown value is
 * compared one by one.
 */
export const isScheme = (scheme: unknown): scheme is Scheme => SCHEMES.some((each) => each === scheme);
/**
 * An unknown id gives the street map, so the caller gets a look for whatever string it holds.
 */
export const styleOf = (id: string): MapStyle => STYLES[isStyleId(id) ? id : "street"];

export const TRAFFIC_TILES = `${API_BASE}/ttile/traffic/map/4/tile/flow/`;
