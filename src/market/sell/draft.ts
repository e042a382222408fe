// A listing as its seller types it, what is wrong with it, and what the server is sent.

import type { Refusal } from "../../core/asking/server";
import type { LatLon } from "../../core/here/position";
import { typedNumber } from "../../core/screens/typedNumber";
import { type Listing, type ListingBody, type MarketAttr, type MarketCategory, photoUrl } from "../api";
import { isYes } from "../card/details";

export const PHOTOS_MAX = 8;

export interface DraftPhoto {
  /** By which it is known here, also before the server has it. */
  key: string;
  /** Where it lies on the phone, or the server's address of it. */
  uri: string;
  id: string | null;
  /** In pixels; 0 when unknown. */
  w: number;
  h: number;
  /** "up" is on its way. */
  state: "up" | "ok" | "err";
  /** Why it did not get there. */
  problem?: Refusal | null;
}

export interface DraftPlace extends LatLon {
  /** What the map called it. */
  text: string;
  isPicked: boolean;
}

export type AttrValue = string | boolean;
type AttrName = `a_${string}`;

/** The values of the category's fields stand beside the others, so that each is changed for itself. */
export interface ListingDraft {
  /** Empty for none, like the texts. */
  cat: string;
  title: string;
  descr: string;
  price: string;
  cur: string;
  price_type: string;
  cond: string | null;
  /** The cover first. */
  photos: readonly DraftPhoto[];
  at: DraftPlace | null;
  [attr: AttrName]: AttrValue;
}

export const EMPTY: ListingDraft = {
  cat: "",
  title: "",
  descr: "",
  price: "",
  cur: "THB",
  price_type: "fixed",
  cond: null,
  photos: [],
  at: null,
};

export const attrName = (key: string): AttrName => `a_${key}`;
export const isAttrName = (name: string): name is AttrName => name.startsWith("a_");

export function draftFromItem(item: Listing): ListingDraft {
  const { cat, title, descr, price, cur = EMPTY.cur, price_type = EMPTY.price_type, cond = null } = item;
  const { attrs = {}, photos, lat, lon } = item;
  return {
    ...Object.fromEntries(
      Object.entries(attrs).map(([key, value]) => [attrName(key), String(value ?? "")] as const),
    ),
    cat,
    title,
    descr,
    price: price === undefined || price_type === "free" ? "" : String(price),
    cur,
    price_type,
    cond,
    photos: photos.map(({ id, w = 0, h = 0 }) => ({ key: id, uri: photoUrl(id), id, w, h, state: "ok" })),
    at: lat === undefined || lon === undefined ? null : { lat, lon, text: "", isPicked: false },
  };
}

const valueIn = (draft: ListingDraft, { key }: MarketAttr): AttrValue => {
  const value = draft[attrName(key)] ?? "";
  return typeof value === "string" ? value.trim() : value;
};

/** As many as a person sees: an emoji made of several signs is one. */
const lengthOf = (text: string): number =>
  [
    ...text
      .trim()
      .replace(/\u200D./gu, "")
      .replace(/[\uFE0F\p{Emoji_Modifier}]/gu, ""),
  ].length;
const TITLE_MIN = 3;

type Problem = Refusal<{ field: string }>;

/** What is wrong with one field of the category. */
function problemIn(draft: ListingDraft, attr: MarketAttr): Problem | null {
  const { key: field, type, req } = attr;
  const value = valueIn(draft, attr);
  if (value === "") return req && type !== "bool" ? { error: "attr_required", field } : null;
  if (type !== "num" || typedNumber(String(value)) !== null) return null;
  return { error: "attr_invalid", field };
}

/** Why it cannot be sent as it is: the first reason, from the top of the form down. */
export function check(draft: ListingDraft, category: MarketCategory | null): Problem | null {
  const { photos, title, price, price_type, cond, at } = draft;
  if (photos.length === 0) return { error: "photo_required" };
  if (photos.some(({ state }) => state === "up")) return { error: "photos_wait" };
  if (photos.some(({ state }) => state === "err")) return { error: "photos_failed" };
  if (!category) return { error: "bad_category" };
  if (lengthOf(title) < TITLE_MIN) return { error: "bad_title" };
  if (price_type !== "free" && typedNumber(price) === null) return { error: "bad_price" };
  if (category.cond && !cond) return { error: "bad_cond" };
  for (const attr of category.attrs) {
    const problem = problemIn(draft, attr);
    if (problem) return problem;
  }
  return at ? null : { error: "bad_location" };
}

/** Of a draft that was checked. */
export function bodyOf(draft: ListingDraft, category: MarketCategory): ListingBody {
  const { title, descr, price, cur, price_type, cond, photos, at } = draft;
  const attrs: Record<string, string | number | boolean> = {};
  for (const attr of category.attrs) {
    const value = valueIn(draft, attr);
    if (value === "") continue;
    if (attr.type === "num") attrs[attr.key] = typedNumber(String(value)) ?? "";
    else attrs[attr.key] = attr.type === "bool" ? isYes(value) : value;
  }
  return {
    title: title.trim(),
    descr: descr.trim(),
    price: price_type === "free" ? 0 : (typedNumber(price) ?? 0),
    cur,
    price_type,
    cond: category.cond ? cond : null,
    lat: at?.lat ?? 0,
    lon: at?.lon ?? 0,
    attrs,
    photos: photos.flatMap(({ id }) => id ?? []),
  };
}
