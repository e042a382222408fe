// The lists in which listings stand: what a search found, the user's own, and those that they saved.

import { failed, type Refusal } from "../core/asking/server";
import { createLoader } from "../core/screens/loaded";
import { createPages } from "../core/screens/pages";
import { derive } from "../core/state/derive";
import { signedIn } from "../core/who/account";
import { favs, type Listing, type ListingFilter, type ListingItem, list, mine } from "./api";
import { filterFor, radius, wishes } from "./browse/search";
import * as changes from "./changes";
import { here, isHereKnown } from "./here";

type Search = ListingFilter | Refusal;

let last: { asText: string; search: Search } = { asText: "", search: {} };
function searchNow(): Search {
  const search = filterFor(wishes.read(), radius.read(), here());
  const asText = JSON.stringify(search);
  if (asText !== last.asText) last = { asText, search };
  return last.search;
}

export const found = createPages<ListingItem, string, Search>({
  keyOf: ({ id }) => id,
  search: searchNow,
  async ask(before, search) {
    if (failed(search)) return search;
    return list({ ...search, before });
  },
});

/** What is typed waits for a button; all else is looked for at once, and around the user as soon as that can be. */
export const searchChanges = derive(
  [wishes, radius, changes, isHereKnown],
  ({ cat, sort, cond }, km, count, isSomewhere) => [cat, sort, cond, km, count, isSomewhere].join(" "),
);

interface Items {
  items: readonly ListingItem[];
}

export const own = createLoader<Items>({ ask: mine });
/** Guests have none. */
export const saved = createLoader<Items>({ ask: async () => (signedIn.read() ? favs() : { items: [] }) });

const ON_SALE: readonly (string | undefined)[] = ["live", "reserved"];
export const isOnSale = ({ status }: Pick<ListingItem, "status">): boolean => ON_SALE.includes(status);

export function noteSaved({ photos, ...listing }: Listing, isSaved: boolean): void {
  const item = {
    ...listing,
    photo: photos[0]?.id,
    dist_km: undefined,
    price_at_save: listing.price,
  };
  saved.change(({ items }) => {
    const others = items.filter(({ id }) => id !== item.id);
    return { items: isSaved ? [item, ...others] : others };
  });
}

/** Shows in all of them at once what is known of one listing. The server says it again later. */
export function noteListing(id: string, its: Partial<ListingItem>): void {
  const isNews = (item: ListingItem): boolean =>
    item.id === id &&
    Object.entries(its).some(([name, value]) => !Object.is(value, item[name as keyof ListingItem]));
  const noted = (items: readonly ListingItem[]) =>
    items.map((item) => (item.id === id ? { ...item, ...its } : item));
  if (found.read().items?.some(isNews)) found.change((items) => noted(items).filter(isOnSale));
  for (const list of [own, saved])
    if (list.read().value?.items.some(isNews))
      list.change(({ items }) => ({ items: noted(items).filter(({ status }) => status !== "removed") }));
}
