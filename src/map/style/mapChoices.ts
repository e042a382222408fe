// How the user wants the map to look, as it is stored.
import { KEYS } from "../../core/config";
import { peek } from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";
import { switches } from "../../core/kept/switches";
import { chosenLang, lang } from "../../core/language";
import { derive } from "../../core/state/derive";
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
    text(KEYS.mapStyle),
    text(KEYS.mapScheme),
    text(KEYS.latin),
    switches.traffic.source,
    switches.pitch3d.source,
    switches.autoZoom.source,
  ],
  (_, style, scheme, latin, hasTraffic, is3d, autoZoom) => ({
    style: styleIn(style),
    scheme: schemeIn(scheme, style),
    names: namesIn(latin),
    hasTraffic,
    is3d,
    autoZoom,
  }),
);
