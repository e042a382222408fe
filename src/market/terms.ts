// The words in which listings are described and refusals told.

import { entryOf } from "../core/checked";
import { uiLang } from "../core/language";
import { t, textIn } from "../i18n/engine";
import { errorTexts } from "../i18n/errorTexts";
import { numberText } from "../i18n/numberTexts";
import type { MarketAttr, Priced } from "./api";

/**
 * A currency without a sign here is shown by its code.
 */
const SIGNS: Readonly<Record<string, string>> = { THB: "฿", USD: "$", EUR: "€", RUB: "₽" };

/**
 * The free type is settled before the price is looked at, so a free thing sent with price 0 does
 * not read as "0 ฿". A missing price gives an empty text. Otherwise 5 in THB becomes "5 ฿", set
 * into a phrase for "from" or followed by a word for "negotiable".
 */
export function priceText({ price, cur = "", price_type }: Priced): string {
  if (price_type === "free") return t("mk_pt_free");
  if (price === undefined) return "";
  const p = `${numberText(price)} ${entryOf(SIGNS, cur) ?? cur}`;
  if (price_type === "from") return t("mk_price_from", { p });
  return price_type === "negotiable" ? `${p} · ${t("mk_pt_negotiable")}` : p;
}

/**
 * Looks the key up in the language of the interface; without a text there, the caller's fallback
 * is shown.
 */
const textOr = (key: string, otherwise: string): string => textIn(uiLang(), key) ?? otherwise;

/** What a category's field is called; the server may know some that the app has no words for. */
export const fieldName = (key: string): string =>
  textOr(`mk_a_${key}`, key === "price" ? t("mk_price") : key);
export const unitText = (unit: string): string => textOr(`mk_u_${unit}`, unit);
/** Mileage, km */
export const attrLabel = ({ key, unit }: Pick<MarketAttr, "key" | "unit">): string =>
  fieldName(key) + (unit ? `, ${unitText(unit)}` : "");
/**
 * The field is part of the key, so one value can have different words in two fields. A text the
 * seller typed freely normally has no entry and appears as it is.
 */
export const valueLabel = (key: string, value: string): string => textOr(`mk_v_${key}_${value}`, value);
export const condLabel = (cond: string): string => textOr(`mk_cond_${cond}`, cond);
export const statusLabel = (status: string): string => textOr(`mk_st_${status}`, status);

/** What a refusal names: a field, or how many there may be. */
const nameIn = (field: unknown): string => fieldName(String(field ?? ""));
/**
 * A refusal without a number leaves the place empty instead of showing "undefined".
 */
const countIn = (max: unknown): string => String(max ?? "");

/**
 * The keys are error codes and must be spelled as the refusals spell them, including those that
 * the draft's check gives before anything is sent, such as "photos_wait". A plain string names a
 * text; a function builds one from the refusal's details.
 */
export const errText = errorTexts(
  {
    // A missing `left` becomes NaN, which is not above 0, so it gets the general text just as 0
    // does.
    no_right: ({ left }) => (Number(left) > 0 ? t("mk_err_km", { n: Number(left) }) : t("mk_err_right")),
    login_required: "mk_err_login",
    "no identity": "mk_err_login",
    // The check's `field: "year"` is looked up as "mk_a_year"; without such a text the sentence
    // names "year" itself.
    attr_required: ({ field }) => t("mk_err_attr_req", { f: nameIn(field) }),
    attr_invalid: ({ field }) => t("mk_err_attr_bad", { f: nameIn(field) }),
    too_many_photos: ({ max }) => t("mk_err_photos_max", { n: countIn(max) }),
    live_cap: ({ max }) => t("mk_err_live_cap", { n: countIn(max) }),
    renew_limit: "mk_err_renew_limit",
    bad_category: "mk_err_bad_category",
    category_blocked: "mk_err_category_blocked",
    bad_title: "mk_err_bad_title",
    bad_price: "mk_err_bad_price",
    bad_cond: "mk_err_bad_cond",
    bad_location: "mk_err_bad_location",
    photo_required: "mk_err_photo_required",
    photos_wait: "mk_err_photos_wait",
    photos_failed: "mk_err_photos_failed",
    bad_photos: "mk_err_bad_photos",
    day_cap: "mk_err_day_cap",
    photo_taken: "mk_err_photo_taken",
    quota: "mk_err_quota",
    too_big: "mk_err_too_big",
    not_found: "mk_err_not_found",
    bad_state: "mk_err_bad_state",
    hidden: "mk_err_hidden",
    own_listing: "mk_err_own_listing",
    fav_cap: "mk_err_fav_cap",
  },
  "mk_err_other",
);
