// A server inside the page, which misbehaves at a touch, and what the screens of the gallery ask of it.

import type { Refusal } from "../../../core/asking/server";
import { createForm } from "../../../core/screens/form";
import { createPages } from "../../../core/screens/pages";
import { createState } from "../../../core/state/state";

export const FAULTS = ["answers", "slow", "no network", "refuses", "reply lost"] as const;
/**
 * Shared by the whole module and read when a request starts, so a change made during the wait
 * doesn't alter that request.
 */
export const fault = createState<(typeof FAULTS)[number]>("answers");

const wait = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

/**
 * Gives the reply of work or a refusal as a value, without throwing one. The first two failures
 * return before work runs, so the data stays as it was. With "reply lost" the work is done and the
 * caller is still told "net".
 */
async function served<T extends object>(work: () => T): Promise<T | Refusal> {
  const how = fault.read();
  await wait(how === "slow" ? 4000 : 300);
  if (how === "no network") return { error: "net" };
  if (how === "refuses") return { error: "rate_limited" };
  const reply = work();
  return how === "reply lost" ? { error: "net" } : reply;
}

const PAGE = 12;
const PAGES = 5;
/**
 * Sixty numbers from 60 down to 1, newest first.
 */
let rows = Array.from({ length: PAGE * PAGES }, (_, index) => PAGE * PAGES - index);

/** Somebody else wrote something: every later page begins a row earlier. */
export function addRow(): void {
  rows = [Math.max(...rows) + 1, ...rows];
}

export const madeUpList = createPages<number, number>({
  keyOf: String,
  ask: (from) =>
    served(() => {
      // The cursor is an offset, null or undefined for the first page. That page is slice(0, 12)
      // with next 12; the fifth ends at 60, which is not below the length, so next is null.
      const end = (from ?? 0) + PAGE;
      return { items: rows.slice(end - PAGE, end), next: end < rows.length ? end : null };
    }),
});

export async function deleteRow(row: number): Promise<Refusal | null> {
  const reply = await served(() => {
    rows = rows.filter((one) => one !== row);
    return {};
  });
  if ("error" in reply) return reply;
  // The loaded list is trimmed only after a confirmed deletion. After a lost reply the row is gone
  // here but stays on screen until a reload.
  madeUpList.change((all) => all.filter((one) => one !== row));
  return null;
}

interface Shop {
  name: string;
  about: string;
  price: string;
  isPublic: boolean;
}

let shop: Shop = { name: "Noi's kitchen", about: "By the pier", price: "1,200", isPublic: false };

/** The same owner, on another phone. */
export function changeElsewhere(): void {
  shop = { ...shop, about: `${shop.about}, and upstairs`, isPublic: !shop.isPublic };
}

export const madeUpForm = createForm<Shop>({
  empty: { name: "", about: "", price: "", isPublic: true },
  // A copy, so the form never holds the server's own object.
  load: () => served(() => ({ ...shop })),
  save: (changed) =>
    served((): Partial<Shop> => {
      shop = { ...shop, ...changed };
      return shop;
    }),
});
