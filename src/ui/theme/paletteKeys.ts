// The stored form of the app's colours: a preset's name, or one or two colours of the user's own.

export const DEFAULT_THEME = "indigo";
export const DEFAULT_SURFACE = "white";
export type Surface = "white" | "classic";

/** Colours are "#" and six hexadecimal digits. */
export interface CustomPalette {
  a: string;
  /** The route's own colour; null when it follows the accent. */
  r: string | null;
}

/** What the user starts from who has not picked a colour yet. */
export const CUSTOM_SEED: Readonly<CustomPalette> = { a: "#6b7bff", r: null };

const SIX_DIGITS = /^[0-9a-f]{6}$/i;

/** Null when the key names no colours. */
export function parseCustom(key: string | null | undefined): CustomPalette | null {
  const [prefix, accent = "", route = ""] = key?.split(":") ?? [];
  if (prefix !== "custom" || !SIX_DIGITS.test(accent)) return null;
  return {
    a: `#${accent.toLowerCase()}`,
    r: SIX_DIGITS.test(route) ? `#${route.toLowerCase()}` : null,
  };
}

export function customKey({ a, r }: CustomPalette): string {
  const colours = r ? [a, r] : [a];
  return ["custom", ...colours.map((colour) => colour.replace("#", "").toLowerCase())].join(":");
}
