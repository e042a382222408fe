// A list that the server gives page by page. No row stands in it twice, and a next page goes on where and with
// what the first was asked.

import { failed, type Refusal } from "../asking/server";
import { derive } from "../state/derive";
import type { Source } from "../state/state";
import { createLoader, type Loaded } from "./loaded";

export interface Page<Item, Next> {
  items: readonly Item[];
  /** What to ask the next page with: a cursor or a number. Nothing where the list ends. */
  next?: Next | null;
}

export interface Pages<Item> extends Omit<Loaded<unknown>, "value"> {
  /** Null until there is something to show: an empty list was loaded and is empty. */
  items: readonly Item[] | null;
  hasMore: boolean;
  isLoadingMore: boolean;
  /** Why the next page did not come; it can be asked for again. */
  moreError: Refusal | null;
}

export interface PagedList<Item> extends Source<Pages<Item>> {
  /** The first page. Pages behind it stay where they go on from it, and the search is the same. */
  load(): Promise<void>;
  /** The next page, if there is one and it is not under way. */
  more(): Promise<void>;
  /** Shows at once what the user did, such as a deleted row. */
  change(how: (items: readonly Item[]) => readonly Item[]): void;
}

interface Options<Item, Next, Search> {
  keyOf(item: Item): string;
  /** `next` is null for the first page. */
  ask(next: Next | null, search: Search): Promise<Page<Item, Next> | Refusal>;
  /** What the user looks for, read when a first page is asked for. The same search is the same value. */
  search?: () => Search;
}

interface Rows<Item, Next, Search> {
  /** Another one for each list that began anew. */
  list: symbol;
  search: Search;
  items: readonly Item[];
  next: Next | null;
  isLoadingMore: boolean;
  moreError: Refusal | null;
}

export function createPages<Item, Next = string, Search = undefined>({
  keyOf,
  ask,
  search = () => undefined as Search,
}: Options<Item, Next, Search>): PagedList<Item> {
  type List = Rows<Item, Next, Search>;

  const once = (items: readonly Item[]): readonly Item[] => {
    const rows = new Map<string, Item>();
    for (const item of items) if (!rows.has(keyOf(item))) rows.set(keyOf(item), item);
    return [...rows.values()];
  };

  async function askFirst(): Promise<List | Refusal> {
    const its = search();
    const page = await ask(null, its);
    if (failed(page)) return page;
    const { items, next = null } = page;
    return { list: Symbol(), search: its, items: once(items), next, isLoadingMore: false, moreError: null };
  }

  /** Who has scrolled far down stays there. */
  function join(shown: List | null, first: List): List {
    const last = first.items.at(-1);
    if (!shown || !last || first.next === null || !Object.is(shown.search, first.search)) return first;
    const joint = shown.items.findIndex((item) => keyOf(item) === keyOf(last));
    if (joint < 0 || joint === shown.items.length - 1) return first;
    return { ...shown, items: once([...first.items, ...shown.items.slice(joint + 1)]) };
  }

  const first = createLoader<List>({ ask: askFirst, join });

  async function more(): Promise<void> {
    const shown = first.read().value;
    if (!shown || shown.next === null || shown.isLoadingMore) return;
    const set = (how: (now: List) => Partial<List>) =>
      first.add((now) => (now.list === shown.list ? { ...now, ...how(now) } : now));
    set(() => ({ isLoadingMore: true }));
    const page = await ask(shown.next, shown.search).catch((): Refusal => ({ error: "bad_json" }));
    if (failed(page)) return set(() => ({ isLoadingMore: false, moreError: page }));
    const { items, next = null } = page;
    set((now) => ({
      items: once([...now.items, ...items]),
      // A server that names the same page again would be asked for ever.
      next: Object.is(next, shown.next) ? null : next,
      isLoadingMore: false,
      moreError: null,
    }));
  }

  const source = derive([first], ({ value, ...how }): Pages<Item> => {
    const { items = null, next = null, isLoadingMore = false, moreError = null } = value ?? {};
    return { ...how, items, hasMore: next !== null, isLoadingMore, moreError };
  });
  return {
    ...source,
    load: first.load,
    more,
    change: (how) => first.change((now) => ({ ...now, items: how(now.items) })),
  };
}
