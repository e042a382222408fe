// The app's colours: five themes, those made from the user's own colours, and the surface on which
// the day palettes are shown.

import { BLACK, contrast, fitted, mix, WHITE, withLightness } from "./colour";
import {
  type CustomPalette,
  customKey,
  DEFAULT_SURFACE,
  DEFAULT_THEME,
  parseCustom,
  type Surface,
} from "./paletteKeys";

/** Each is "#" and six lower-case hexadecimal digits; some may be "transparent". */
export interface Palette {
  bg: string;
  card: string;
  /** Second-level surfaces: chips, fields, pressed rows. */
  card2: string;
  ink: string;
  /** Secondary text, and the part of the route already driven. */
  muted: string;
  hint: string;
  line: string;
  accent: string;
  accentInk: string;
  /** A chosen item that belongs to the paid tier. */
  accentPaid: string;
  good: string;
  danger: string;
  route: string;
  /** The edge of the route line, on a dark and on a light map. */
  casingDark: string;
  casingLight: string;
  /** The user's own position. */
  mapAccent: string;
  soft: string;
  softInk: string;
  softLine: string;
  /** While it is not "transparent", ghost and danger buttons have no border. */
  ghostBg: string;
  dangerBg: string;
}

export interface Theme {
  key: string;
  title: Readonly<{ ru: string; en: string; th: string }>;
  night: Readonly<Palette>;
  day: Readonly<Palette>;
}

export const DARK: Readonly<Palette> = {
  bg: "#16181c",
  card: "#20242a",
  card2: "#2b3038",
  ink: "#f2f5f8",
  muted: "#8c96a2",
  hint: "#b0b9c4",
  line: "#2a313b",
  accent: "#d98200",
  accentInk: "#fff2e0",
  accentPaid: "#a05f00",
  good: "#5bd48a",
  danger: "#ff6b5e",
  route: "#d98200",
  casingDark: "#241304",
  casingLight: "#3d2200",
  mapAccent: "#d98200",
  soft: "#20242a",
  softInk: "#f2f5f8",
  softLine: "#2a313b",
  ghostBg: "transparent",
  dangerBg: "transparent",
};

export const LIGHT: Readonly<Palette> = {
  bg: "#eef2f6",
  card: "#ffffff",
  card2: "#eef1f5",
  ink: "#14202b",
  muted: "#5b6b78",
  hint: "#3e4d5a",
  line: "#d7e0e8",
  accent: "#c47700",
  accentInk: "#ffffff",
  accentPaid: "#a05f00",
  good: "#1a9e6a",
  danger: "#d64535",
  route: "#c47700",
  casingDark: "#241304",
  casingLight: "#3d2200",
  mapAccent: "#d98200",
  soft: "#ffffff",
  softInk: "#14202b",
  softLine: "#d7e0e8",
  ghostBg: "transparent",
  dangerBg: "transparent",
};

type OwnColours = Pick<Palette, "accent" | "accentInk" | "route">;
type MapColours = Pick<Palette, "casingDark" | "casingLight" | "mapAccent">;

const paidShade = (accent: string): string => mix(accent, BLACK, 0.74);

function theme(
  key: string,
  title: Theme["title"],
  night: OwnColours,
  day: OwnColours,
  onMap: MapColours,
): Theme {
  return {
    key,
    title,
    night: { ...DARK, ...night, ...onMap, accentPaid: paidShade(night.accent) },
    day: { ...LIGHT, ...day, ...onMap, accentPaid: paidShade(day.accent) },
  };
}

export const THEMES: readonly Theme[] = [
  { key: "amber", title: { ru: "Янтарь", en: "Amber", th: "อำพัน" }, night: DARK, day: LIGHT },
  theme(
    "indigo",
    { ru: "Индиго", en: "Indigo", th: "คราม" },
    { accent: "#6b7bff", accentInk: "#ffffff", route: "#7d8dff" },
    { accent: "#4f5fef", accentInk: "#ffffff", route: "#5566f2" },
    { casingDark: "#1b2070", casingLight: "#26309e", mapAccent: "#6b7bff" },
  ),
  theme(
    "blue",
    { ru: "Синяя трасса", en: "Blue route", th: "เส้นทางสีน้ำเงิน" },
    { accent: "#3b82f6", accentInk: "#ffffff", route: "#4c9bff" },
    { accent: "#1f66e5", accentInk: "#ffffff", route: "#2b74f0" },
    { casingDark: "#0b2a66", casingLight: "#0f3f99", mapAccent: "#3b82f6" },
  ),
  theme(
    "teal",
    { ru: "Бирюза", en: "Turquoise", th: "เขียวน้ำทะเล" },
    { accent: "#19c7b0", accentInk: "#032520", route: "#2fdcc3" },
    { accent: "#0a9c8a", accentInk: "#ffffff", route: "#0fae99" },
    { casingDark: "#053d36", casingLight: "#07665a", mapAccent: "#19c7b0" },
  ),
  theme(
    "coral",
    { ru: "Коралл", en: "Coral", th: "ปะการัง" },
    { accent: "#ff6b4a", accentInk: "#ffffff", route: "#4c9bff" },
    { accent: "#ee5533", accentInk: "#ffffff", route: "#2b74f0" },
    { casingDark: "#0b2a66", casingLight: "#0f3f99", mapAccent: "#ff6b4a" },
  ),
];

/** The choice of own colours, beside the keys of the themes. */
export const CUSTOM = "custom";
export const CUSTOM_TITLE = { ru: "Свой цвет", en: "My colour", th: "สีของฉัน" } as const;
/** The route colour to start from when the user first wants two colours. */
export const ROUTE_SEED = "#4c9bff";

/** The least contrast of an accent with what it lies on. */
export const MIN_BTN_CONTRAST = 3;
/** A route must be seen at a glance, at night, in motion. */
const MIN_ROUTE_CONTRAST = 5.5;
const MIN_TEXT_CONTRAST = 4.5;

/** Colours to pick from, in the order of the rainbow. */
export const SWATCHES: readonly string[] = [
  "#e53935",
  "#ff5252",
  "#ff6b4a",
  "#ff7a1a",
  "#ff9800",
  "#d98200",
  "#f5b400",
  "#fdd835",
  "#c0ca33",
  "#7cb342",
  "#43a047",
  "#00c853",
  "#00bfa5",
  "#19c7b0",
  "#26a69a",
  "#00acc1",
  "#00e5ff",
  "#29b6f6",
  "#4c9bff",
  "#3b82f6",
  "#1f66e5",
  "#5c6bc0",
  "#6b7bff",
  "#7e57c2",
  "#b388ff",
  "#ab47bc",
  "#9c27b0",
  "#e91e63",
  "#ec407a",
  "#f06292",
];

/** A small picture of the map, for previews and for fitting route colours to its ground. */
export const PREVIEW_MAP = {
  dark: { ground: "#1b1f25", road: "#2c323b", water: "#17283a", park: "#1d2a22" },
  light: { ground: "#e9edf1", road: "#ffffff", water: "#c9def2", park: "#d6ecd9" },
} as const;

/** The theme with that key; the default one for an unknown key. Own colours are no such theme. */
export function themeByKey(key: string | null): Theme {
  const known = THEMES.find((each) => each.key === key) ?? THEMES.find((each) => each.key === DEFAULT_THEME);
  if (!known) throw new Error(`No theme "${DEFAULT_THEME}"`);
  return known;
}

interface FittedAccent {
  night: string;
  day: string;
  nightShifted: boolean;
  dayShifted: boolean;
}

/** The accent as the night and the day palette can show it, and whether that changed it. */
export function fitCustom(accent: string): FittedAccent {
  const night = fitted(accent, WHITE, [DARK.bg, DARK.card], MIN_BTN_CONTRAST);
  const day = fitted(accent, BLACK, [LIGHT.bg, LIGHT.card], MIN_BTN_CONTRAST);
  return { night, day, nightShifted: night !== accent, dayShifted: day !== accent };
}

function inkOn(accent: string): string {
  const withWhite = contrast(WHITE, accent);
  if (withWhite >= MIN_BTN_CONTRAST) return WHITE;
  const dark = mix(accent, BLACK, 0.2);
  return contrast(dark, accent) > withWhite ? dark : WHITE;
}

function customTheme(own: CustomPalette): Theme {
  const accent = fitCustom(own.a);
  const nightRoute = fitted(own.r ?? accent.night, WHITE, [PREVIEW_MAP.dark.ground], MIN_ROUTE_CONTRAST);
  const dayRoute = own.r ?? accent.day;
  return theme(
    customKey(own),
    CUSTOM_TITLE,
    { accent: accent.night, accentInk: inkOn(accent.night), route: nightRoute },
    { accent: accent.day, accentInk: inkOn(accent.day), route: dayRoute },
    {
      casingDark: withLightness(nightRoute, 0.15),
      casingLight: withLightness(dayRoute, 0.24),
      mapAccent: accent.night,
    },
  );
}

function onWhite(day: Readonly<Palette>): Palette {
  const soft = mix(day.accent, WHITE, 0.12);
  return {
    ...day,
    bg: WHITE,
    card: WHITE,
    card2: "#f0f2f5",
    line: "#dfe3e8",
    soft,
    softInk: fitted(day.accent, BLACK, [soft], MIN_TEXT_CONTRAST),
    softLine: "transparent",
    ghostBg: "#f0f2f5",
    dangerBg: mix(day.danger, WHITE, 0.1),
  };
}

/** What tells a button or a chip from the card that it lies on, where both have one colour. */
const MIN_EDGE_CONTRAST = 1.5;
const edges = new Map<string, string>();

/** The line around something to press. By night those between rows are too faint for that. */
export function edgeOf({ card, ink, line: usual }: Palette, line = usual): string {
  if (line === "transparent") return line;
  return kept(edges, line + card + ink, () => fitted(line, ink, [card], MIN_EDGE_CONTRAST));
}

let surface: Surface = DEFAULT_SURFACE;

export const getSurface = (): Surface => surface;

export function setSurface(next: string): void {
  surface = next === "classic" ? "classic" : "white";
}

// Made once and kept: screens are drawn anew for other colours, and a new object is other colours to them.
const customThemes = new Map<string, Theme>();
const whitePalettes = new Map<Readonly<Palette>, Readonly<Palette>>();

/** The colours to draw with: `key` is a theme's or that of own colours. The same ones are the same object. */
export function paletteFor(key: string | null, dark: boolean): Readonly<Palette> {
  const own = parseCustom(key);
  const { night, day } = own ? kept(customThemes, customKey(own), () => customTheme(own)) : themeByKey(key);
  if (dark) return night;
  return surface === "classic" ? day : kept(whitePalettes, day, () => onWhite(day));
}

function kept<Key, Value>(values: Map<Key, Value>, key: Key, make: () => Value): Value {
  const value = values.get(key) ?? make();
  values.set(key, value);
  return value;
}
