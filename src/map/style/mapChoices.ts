// How the user wants the map to look, as it is stored.
import { KEYS } from "../../core/config";
import { derive } from "../../core/derive";
import { chosenLang, lang } from "../../core/language";
import { peek } from "../../core/storage";
import { sourceOf } from "../../core/stored";
import { isScheme, isStyleId, type Scheme, type StyleId } from "./styleTable";

/** What older versions stored as a style of its own. */
const LEGACY_STYLES = {
  night: { type: "street", scheme: "night" },
  light: { type: "street", scheme: "day" },
} as const;

export const legacyStyle = (id: unknown): (typeof LEGACY_STYLES)[keyof typeof LEGACY_STYLES] | null =>
  id === "night" || id === "light" ? LEGACY_STYLES[id] : null;

const styleIn = (stored: string | null): StyleId => (isStyleId(stored) ? stored : "street");
export const schemeIn = (stored: string | null, style: string | null): Scheme =>
  isScheme(stored) ? stored : (legacyStyle(style)?.scheme ?? "auto");

/** In whose letters the map's names are written. */
export type Names = "own" | "en" | "th";
export function namesIn(stored: string | null): Names {
  if (stored === "en") return "en";
  if (stored === "1") return "own";
  return stored === "0" || lang() === "th" ? "th" : "own";
}

const text = (key: string) => sourceOf(key, () => peek(key));

/** For screens: at once what was chosen, while the map may still be loading it. */
export const mapChoices = derive(
  [
    // Who has chosen no letters reads those of his language.
    chosenLang,
    ...[KEYS.mapStyle, KEYS.mapScheme, KEYS.latin, KEYS.traffic, KEYS.pitch3d, KEYS.autozoom].map(text),
  ],
  (_, style = null, scheme = null, latin = null, traffic, pitch, zoom = null) => ({
    style: styleIn(style),
    scheme: schemeIn(scheme, style),
    names: namesIn(latin),
    hasTraffic: traffic === "1",
    is3d: pitch === "1",
    autoZoom: zoom === null || zoom === "1",
  }),
);
