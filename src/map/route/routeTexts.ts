/*
 * Turns route variants and minute differences into translated texts, looking at the other variants
 * where a tag alone does not decide.
 */
import { t } from "../../i18n/engine";
import type { RouteLine } from "../../nav/routeState";

/** The server's "fast" variant is not always the fastest. */
export function variantLabel({ tag, min }: RouteLine, variants: readonly RouteLine[]): string {
  const key = tag === "fast" && variants.some((other) => other.min < min) ? "alt1" : tag;
  const text = t(`route_${key}`);
  // A key that comes back as it went in counts as untranslated: then the bare tag is shown.
  return text === `route_${key}` ? tag : text;
}

export const hasTolls = ({ tag }: RouteLine, variants: readonly RouteLine[]): boolean =>
  tag !== "notoll" && variants.some((other) => other.tag === "notoll");

export function differenceText(diffMin: number): string {
  // One minute either way is "similar"; beyond that n is a positive number in both texts.
  if (Math.abs(diffMin) < 2) return t("route_alt_similar");
  return diffMin > 0 ? t("route_alt_slower", { n: diffMin }) : t("route_alt_faster", { n: -diffMin });
}
