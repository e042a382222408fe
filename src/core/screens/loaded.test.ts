/*
 * Checks how loaders and paged lists settle what to show when answers come late, out of order, or
 * not at all. The tests hold every answer of slowServer back until they give it by the number of
 * its question, counted from 0, so they choose the order of arrival; one test uses a plain list
 * instead. Loads are started with void because they stay pending until then. Account and language
 * are shared by the whole app, and two tests change them.
 */
import { expect, test, vi } from "vitest";
import type { Refusal } from "../asking/server";

import { setLang } from "../language";
import * as account from "../who/account";
import { createLoader, refusalUnless, type Seen } from "./loaded";
import { createPages, type Page } from "./pages";

/** A server that answers when the test says so. */
function slowServer<Answer extends object>() {
  const waiting: ((answer: Answer | Refusal) => void)[] = [];
  return {
    ask: vi.fn((..._how: unknown[]) => new Promise<Answer | Refusal>((resolve) => waiting.push(resolve))),
    /** To the question of that number. */
    async answer(nth: number, answer: Answer | Refusal) {
      // The promise resolves once, and a number that was not asked yet is passed over in silence.
      waiting[nth]?.(answer);
      // Waits for a real timer, so that the loader's promise steps have run before the test looks
      // at its state.
      await new Promise((resolve) => setTimeout(resolve));
    },
  };
}
const NET = { error: "net" };

test("only the newest answer counts, and a failure leaves what was there", async () => {
  const { ask, answer } = slowServer<{ name: string }>();
  const place = createLoader({ ask });
  void place.load();
  void place.load();
  await answer(1, { name: "new" });
  // The second load made the first outdated, so this answer is dropped although it arrives last.
  await answer(0, { name: "old" });
  expect(place.read()).toMatchObject({ value: { name: "new" }, isFresh: true, isLoading: false });
  void place.load();
  await answer(2, NET);
  expect(place.read()).toMatchObject({ value: { name: "new" }, isFresh: false, error: NET });
});

test("the copy shows with its age until the server answers, and never in place of its answer", async () => {
  const { ask, answer } = slowServer<{ name: string }>();
  const seen: Seen<{ name: string }> = { value: { name: "copy" }, atMs: 5 };
  const copy = { read: async () => seen, write: vi.fn(async () => {}) };
  const place = createLoader({ ask, copy });
  void place.load();
  // The copy fills the empty place and the failure leaves it there, with its own atMs of 5 and not
  // the time of the load.
  await answer(0, NET);
  expect(place.read()).toMatchObject({ ...seen, isFresh: false, error: NET });
  void place.load();
  await answer(1, { name: "new" });
  expect(place.read().value).toEqual({ name: "new" });
  expect(copy.write).toHaveBeenCalledWith({ value: { name: "new" }, atMs: expect.any(Number) });
});

test("where no answer came, what the server has tells whether something was done", async () => {
  let rows: string[] | Refusal = ["new"];
  const list = createLoader({ ask: async () => rows });
  const why = (reply: { error?: string }) => refusalUnless(reply, list, (all) => all.includes("new"));
  // A reply without an error is done, and "quota" is the server's own answer, so neither loads the
  // list. After NET the list is loaded, and "new" in it proves that it was done.
  expect([await why({}), await why({ error: "quota" }), await why(NET)]).toEqual([
    null,
    { error: "quota" },
    null,
  ]);
  // The loader still holds the old rows with "new" in them. They prove nothing, since the failed
  // load left isFresh false.
  rows = NET;
  expect(await why(NET)).toEqual(NET);
  rows = [];
  expect(await why(NET)).toEqual(NET);
});

test("another account finds nothing, not even an answer that comes late", async () => {
  const { ask, answer } = slowServer<{ name: string }>();
  const place = createLoader({ ask });
  void place.load();
  await answer(0, { name: "A's" });
  void place.load();
  // A guest who signs in is no other person.
  account.changed();
  expect(place.read()).toMatchObject({ value: { name: "A's" }, isFresh: false, isLoading: false });
  await account.replaced();
  // Asked before the account was replaced, so it must not fill the emptied place.
  await answer(1, { name: "A's, late" });
  expect(place.read()).toMatchObject({ value: null, isFresh: false, isLoading: false });
});

test("in another language what the server said is due again", async () => {
  const { ask, answer } = slowServer<{ name: string }>();
  const place = createLoader({ ask });
  void place.load();
  await answer(0, { name: "Пляж" });
  expect(place.read()).toMatchObject({ value: { name: "Пляж" }, isFresh: true });
  // The answer carries the language it was asked in. Once that differs from the chosen one it
  // counts as stale, but stays visible and nothing is loaded by itself.
  await setLang("th");
  expect(place.read()).toMatchObject({ value: { name: "Пляж" }, isFresh: false });
});

test("what the user changed while an answer was under way is asked for anew", async () => {
  const { ask, answer } = slowServer<{ rows: string[] }>();
  const list = createLoader({ ask });
  void list.load();
  await answer(0, { rows: ["a", "b"] });
  void list.load();
  // Because a load is under way, change starts another, question 2. Answer 1 still has "a" and
  // would bring the deleted row back, so it is dropped.
  list.change(({ rows }) => ({ rows: rows.filter((row) => row !== "a") }));
  await answer(1, { rows: ["a", "b"] });
  expect(list.read().value).toEqual({ rows: ["b"] });
  await answer(2, { rows: ["b"] });
  expect(list.read()).toMatchObject({ value: { rows: ["b"] }, isLoading: false });
});

function pagesOf(search?: () => string) {
  const server = slowServer<Page<string, number>>();
  const pages = createPages<string, number, string | undefined>({
    keyOf: (row) => row,
    ask: server.ask,
    search,
  });
  // A string stands for a page with one row per letter, each its own key. Without next the list
  // ends.
  const page = (rows: string, next?: number) => ({ items: [...rows], next });
  return { ...server, pages, page, rows: () => pages.read().items?.join("") };
}

test("pages overlap without a row twice, and one that failed is asked for again", async () => {
  const { pages, page, answer, ask, rows } = pagesOf();
  void pages.load();
  await answer(0, page("aab", 2));
  void pages.more();
  // The first call marks the page as loading before it asks, so this one does nothing: two
  // questions in all, with the first page.
  void pages.more();
  expect(ask).toHaveBeenCalledTimes(2);
  // The failure goes to moreError, not error, and next stays 2, so the third call asks for the
  // same page.
  await answer(1, NET);
  expect(pages.read()).toMatchObject({ moreError: NET, isLoadingMore: false, hasMore: true, error: null });
  void pages.more();
  await answer(2, page("bc"));
  expect([rows(), pages.read().hasMore, ask.mock.lastCall?.[0]]).toEqual(["abc", false, 2]);
});

test("a next page keeps the search of its first, and is dropped once another list stands there", async () => {
  let word = "x";
  const { pages, page, answer, ask, rows } = pagesOf(() => word);
  void pages.load();
  await answer(0, page("ab", 2));
  word = "y";
  void pages.more();
  expect(ask.mock.lastCall).toEqual([2, "x"]);
  void pages.load();
  await answer(2, page("pq", 2));
  // This page belongs to the list "ab", which "pq" has replaced. The lists' symbols differ, so it
  // is dropped instead of giving "pqcd".
  await answer(1, page("cd", 3));
  expect(rows()).toBe("pq");
});

test("a first page that comes anew leaves those who scrolled down where they are", async () => {
  const { pages, page, answer, rows } = pagesOf();
  void pages.load();
  await answer(0, page("cd", 2));
  void pages.more();
  await answer(1, page("ef", 3));
  void pages.load();
  // The last row, "c", is found in "cdef", so "def" is kept behind "bc" and the next page stays 3.
  // Below, "y" is not found in "bcdef", so the list begins anew.
  await answer(2, page("bc", 2));
  expect([rows(), pages.read().hasMore]).toEqual(["bcdef", true]);
  void pages.load();
  await answer(3, page("xy", 2));
  expect(rows()).toBe("xy");
});
