/*
 * Loads the market's categories in the current language and keeps good replies in memory, so that
 * screens which load at each opening need no new request for a language already there.
 */
import { failed } from "../core/asking/server";
import { type Lang, lang } from "../core/language";
import { createLoader } from "../core/screens/loaded";
import { useLoaded } from "../ui/kit";
import { cats, type MarketCategory } from "./api";

interface Categories {
  items: readonly MarketCategory[];
}

/** Of each content language, for as long as the app runs. */
const known = new Map<Lang, Categories>();

export const categories = createLoader<Categories>({
  async ask() {
    // Read once, before the wait: the language may change while cats is under way, and the reply
    // belongs to the one it was asked in.
    const its = lang();
    const reply = known.get(its) ?? (await cats(its));
    // A refusal is passed on but not kept, so the next load asks again.
    if (!failed(reply)) known.set(its, reply);
    return reply;
  },
});

const TIMES = { eachOpening: true };

/** Null until they are there. */
export const useCategories = (): readonly MarketCategory[] | null =>
  useLoaded(categories, TIMES).value?.items ?? null;

export const catOf = (
  categories: readonly MarketCategory[] | null,
  key: string | null | undefined,
): MarketCategory | null => categories?.find((category) => category.key === key) ?? null;
