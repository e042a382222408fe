// What a set of settings says of the categories, in one line.
import { parsed } from "../../core/checked";
import { KEYS } from "../../core/config";
import type { PoiCategory } from "../../drive/categories";
import { CategoryPrefs } from "../../drive/categoryPrefs";
import { gram, t } from "../../i18n/engine";

import type { BuiltinPreset } from "../api";
import type { Preset } from "./presetStore";

/**
 * Seven keys give four names and "and 3 more"; four keys give just the names.
 */
const NAMED = 4;

type Categories = readonly Pick<PoiCategory, "key" | "label">[];

function sumCats(keys: readonly string[], cats: Categories): string {
  if (keys.length === 0) return t("preset_sum_none");
  // A key that is not among the categories, or whose label is empty, is shown as itself.
  const labels = keys
    .slice(0, NAMED)
    .map((key) => cats.find((category) => category.key === key)?.label || key)
    .join(", ");
  return keys.length > NAMED ? `${labels} ${t("preset_sum_more", { n: keys.length - NAMED })}` : labels;
}

const counted = (n: number): string => t("preset_sum_cats", { n, w: gram().cats(n) }).trim();

export function summarizeDef(
  { voice, near, map }: Pick<BuiltinPreset, "voice" | "near" | "map">,
  cats: Categories,
): string {
  // The voice part stays even for an empty list and then says so. An empty near or map gives
  // false, which the filter drops before a separator can be put beside it.
  return [
    `${t("preset_sum_voice")}: ${sumCats(voice, cats)}`,
    near.length > 0 && `${t("preset_sum_near")}: ${counted(near.length)}`,
    map.length > 0 && `${t("preset_sum_map")}: ${counted(map.length)}`,
  ]
    .filter(Boolean)
    .join(" · ");
}

/** Empty when the set holds no switches. */
export function summarize({ v: snapshot }: Preset, cats: Categories): string {
  // Missing text and text that cannot be read both end in the empty line.
  const prefs = parsed(CategoryPrefs, snapshot[KEYS.cats] ?? null);
  if (!prefs) return "";
  // Keeps the order of the stored object, not that of the category list: "b" stored before "a" is
  // named first.
  const keysWith = (which: "v" | "n" | "m") =>
    Object.entries(prefs).flatMap(([key, switches]) => (switches[which] ? [key] : []));
  return summarizeDef({ voice: keysWith("v"), near: keysWith("n"), map: keysWith("m") }, cats);
}
