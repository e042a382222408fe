// What somebody looks for in the market: as they chose and typed it, and as the server is asked.

import type { Refusal } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import type { LatLon } from "../../core/here/position";
import * as storage from "../../core/kept/storage";
import { sourceOf } from "../../core/kept/stored";
import { typedNumber } from "../../core/screens/typedNumber";
import { twoDecimals } from "../../core/twoDecimals";
import { createAccountState } from "../../core/who/accountState";
import type { AttrFilter, ListingFilter } from "../api";

export const SORTS = ["new", "price_asc", "price_desc", "near"] as const;
export type Sort = (typeof SORTS)[number];

export interface Wishes {
  q: string;
  /** Empty for all. */
  cat: string;
  sort: Sort;
  priceFrom: string;
  priceTo: string;
  cond: string;
  /** By the keys of the category's fields. */
  attrs: Readonly<Record<string, AttrFilter>>;
}

const NO_FILTERS = { priceFrom: "", priceTo: "", cond: "", attrs: {} } as const;

export const wishes = createAccountState<Wishes>(
  { q: "", cat: "", sort: "new", ...NO_FILTERS },
  (guests) => guests,
);

export const wish = (part: Partial<Wishes>): void => wishes.set({ ...wishes.read(), ...part });
/** Another category has other fields. */
export const chooseCategory = (cat: string): void => wish({ cat, cond: "", attrs: {} });
export const resetFilters = (): void => wish(NO_FILTERS);

export const RADII_KM = [10, 30, 100] as const;
const USUAL_KM = 30;
const EVERYWHERE = "all";

/** In km; null for the whole country. */
const radiusNow = (): number | null => {
  const stored = storage.peek(KEYS.marketRadius);
  if (stored === EVERYWHERE) return null;
  return Number(stored) > 0 ? Number(stored) : USUAL_KM;
};
export const radius = {
  ...sourceOf(KEYS.marketRadius, radiusNow),
  write: (km: number | null) => storage.set(KEYS.marketRadius, km === null ? EVERYWHERE : String(km)),
};

const isSet = (value: AttrFilter | undefined): boolean =>
  typeof value === "string" ? value !== "" : Boolean(value?.min || value?.max);

export const activeFilters = ({ priceFrom, priceTo, cond, attrs }: Wishes): number =>
  [priceFrom, priceTo, cond, ...Object.values(attrs)].filter(isSet).length;

/** A filter that cannot be read with certainty is refused: it would show the wrong things. */
export function filterFor(
  { q, cat, sort, priceFrom, priceTo, cond, attrs }: Wishes,
  radiusKm: number | null,
  at: LatLon | null,
): ListingFilter | Refusal<{ field: string }> {
  const unread = new Set<string>();
  const read = (field: string, typed = ""): string => {
    const number = typedNumber(typed);
    if (number === null && typed.trim()) unread.add(field);
    return number === null ? "" : String(number);
  };
  const filter: ListingFilter = {
    q: q.trim(),
    cat,
    cond,
    price_min: read("price", priceFrom),
    price_max: read("price", priceTo),
    sort,
    // No more exact than the server hears it: a few steps make no new search.
    ...(at &&
      (sort === "near" || radiusKm !== null) && {
        lat: twoDecimals(at.lat),
        lon: twoDecimals(at.lon),
        r_km: radiusKm,
      }),
    ...(cat && {
      attrs: Object.fromEntries(
        Object.entries(attrs).map(([key, value]) => [
          key,
          typeof value === "string" ? value.trim() : { min: read(key, value.min), max: read(key, value.max) },
        ]),
      ),
    }),
  };
  const [field] = unread;
  return field === undefined ? filter : { error: "attr_invalid", field };
}
