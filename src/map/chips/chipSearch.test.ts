/*
 * Plays the server by hand: each call of `nearCat` waits in `asked` until a test answers it, so
 * answers can come late, out of order or as errors. The tests share one search and one list of
 * questions.
 */
import { expect, test, vi } from "vitest";
import type { NearCatQuery } from "../../places/api";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { follow } from "../camera/following";
import { openPointPanel } from "../tappedPoint";
import { chipSearch, lookAgain, lookFarther, openChip, resetChips } from "./chipSearch";

emptyPhone();

type Reply = { items: object[] } | { error: string };
/**
 * In the order of asking, and not emptied between tests: later ones count from the length they
 * find.
 */
const asked: { query: NearCatQuery; answer: (reply: Reply) => void }[] = [];
// Vitest lifts this above the imports; it works because `asked` is read when a question comes, not
// when the mock is made.
vi.mock("../../places/api", () => ({
  nearCat: (query: NearCatQuery) => new Promise((answer) => asked.push({ query, answer })),
}));
// 10 m/s, which the query carries as 36 km/h.
vi.mock("../positionNow", () => ({ positionNow: async () => ({ lat: 12.57, lon: 101.9, speed: 10 }) }));

const place = (id: string, name = "") => ({ id, name, label: "Fuel", lat: 12.58, lon: 101.91, mins: 4 });
const names = () => chipSearch.read().found?.map(({ name, label }) => name || label) ?? null;
const settle = () => vi.advanceTimersByTimeAsync(1000);
/**
 * Waits for the question first, as the second one of a search is asked only after the first is
 * answered.
 */
async function answer(nth: number, ...items: object[]): Promise<void> {
  await vi.waitFor(() => expect(asked.length).toBeGreaterThan(nth));
  asked[nth]?.answer({ items });
  await settle();
}

test("the first answer lists the places, the second only names them, and late ones change nothing", async () => {
  openChip("fuel");
  await settle();
  openChip("food");
  await settle();
  expect(asked.map(({ query: { cat, fast, mins, kmh } }) => [cat, fast, mins, kmh])).toEqual([
    ["fuel", true, 15, 36],
    ["food", true, 15, 36],
  ]);
  // 0 is fuel, 1 the fast question for food, 2 the one for its names. Answer 0 belongs to a search
  // that was replaced.
  await answer(1, place("b"), place("a", "Anna"));
  await answer(0, place("x", "Too late"));
  expect(names()).toEqual(["Fuel", "Anna"]);
  // The second answer brings another order and a new place; the list keeps b before a and leaves
  // out c.
  await answer(2, place("a", "Анна"), place("c", "New"), place("b", "Борис"));
  expect(names()).toEqual(["Борис", "Анна"]);

  lookFarther();
  await settle();
  // Twice 15 minutes, and the old list stays until the answer.
  expect([chipSearch.read().mins, names()]).toEqual([30, ["Борис", "Анна"]]);
  resetChips();
  await answer(3, place("d", "Closed by now"));
  expect(names()).toBeNull();
});

test("places that come late move nothing under the panel that was opened meanwhile", async () => {
  const before = asked.length;
  // Set here because framing would switch it off; with the panel open it has to stay on.
  follow.set(true);
  openChip("fuel");
  await settle();
  openPointPanel({ name: "Temple", cat: "temple", lat: 12.6, lon: 101.9, poiId: "t", favId: null });
  await answer(before, place("a", "Anna"));
  expect([names(), follow.read()]).toEqual([["Anna"], true]);
});

test("without an answer nobody says that there is nothing, and it can be asked again", async () => {
  const before = asked.length;
  openChip("fuel");
  await settle();
  // A failed first question ends the search without asking for names, so the next question is the
  // one from `lookAgain`.
  asked[before]?.answer({ error: "net" });
  await settle();
  expect(chipSearch.read()).toMatchObject({ isWaiting: false, found: null, trouble: "net_err" });
  lookAgain();
  await answer(before + 1, place("a", "Anna"));
  expect([names(), chipSearch.read().trouble]).toEqual([["Anna"], null]);
});
