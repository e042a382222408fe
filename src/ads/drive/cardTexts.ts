/*
 * Puts into words what a button of an ad does and why the ad is shown, by matching the action or
 * the trigger with a translated text.
 */
import { entryOf } from "../../core/checked";
import { labelOf } from "../../drive/categories";
import { type TextKey, t } from "../../i18n/engine";
import type { CallToAction, DriveAd } from "../api";
import { categoriesOf } from "./rules";

const ACTIONS: Readonly<Record<string, TextKey>> = {
  via: "ad_go_via",
  save: "ad_save",
  more: "ad_more",
  call: "ad_call",
  url: "ad_site",
  promo: "ad_promo",
  route: "ad_route",
  accept: "ad_cta_accept",
};

/** A longer label of an advertiser's would make the card cover the way. */
const LABEL_CHARS = 40;

export function ctaLabel({ a, l = "" }: CallToAction): string {
  const key = entryOf(ACTIONS, a);
  // A label of 41 characters gives way to the action's text; an action that ACTIONS lacks shows
  // its bare name.
  if (l && l.length <= LABEL_CHARS) return l;
  return key ? t(key) : a;
}

function occasionText(ad: DriveAd): string {
  if (ad.trig === "place") return t("ad_why_place");
  if (ad.trig === "start") return t("ad_why_start");
  if (ad.trig !== "poi") return t("ad_why_timer");
  const cat = categoriesOf(ad).map(labelOf).filter(Boolean).join(", ");
  return cat ? t("ad_why_poi", { cat }) : t("ad_why_generic");
}

/** Why the driver sees it. */
export function whyThis(ad: DriveAd): string {
  const reachKm = (ad.r ?? 0) / 1000;
  // One decimal below 10 km, none from there on: 1250 m gives 1.3, 12400 m gives 12.
  const km = reachKm < 10 ? Math.round(reachKm * 10) / 10 : Math.round(reachKm);
  return [occasionText(ad), reachKm > 0 && t("ad_why_radius", { km })].filter(Boolean).join(" ");
}
