/*
 * Tests the place cache through its two functions and, for entries that they would not write
 * themselves, through the raw storage below them.
 */
import { expect, test, vi } from "vitest";
import * as storage from "../core/storage";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { getPlaceCache, setPlaceCache } from "./placeCache";

emptyPhone();

test("keeps the 30 newest cards, also after the clock was set back", async () => {
  const ref = (n: number) => ({ poiId: `p${n}`, lat: n, lon: n, lang: "ru" });
  for (let n = 0; n < 30; n++) await setPlaceCache(ref(n), { n });
  // From here on newer cards bear earlier times than older ones, so dropping by time would drop
  // the wrong ones.
  vi.setSystemTime(Date.now() - 60_000);
  // Neither call waits for the other, and both changes must last. Card 0 moves to the end and card
  // 30 joins it, so card 1 is the one pushed out.
  await Promise.all([setPlaceCache(ref(0), { n: "again" }), setPlaceCache(ref(30), { n: 30 })]);
  const kept = await Promise.all([0, 1, 2, 30].map((n) => getPlaceCache(ref(n))));
  expect(kept.map((entry) => entry?.card["n"])).toEqual(["again", undefined, 2, 30]);
});

test("knows a place without an id by its position, and one without both not at all", async () => {
  await storage.set("qv_place_cache", '{"ll:13.7563,100.5018": {"card": {"a": 1}, "at": 5}, "id:x": 7}');
  // Rounded to four decimals this gives 13.7563,100.5018, the stored key.
  const at = { lat: 13.75633, lon: 100.50177, lang: "ru" };
  expect(await getPlaceCache(at)).toEqual({ card: { a: 1 }, at: 5 });
  expect(await getPlaceCache({ ...at, poiId: "x" })).toBeNull();
  await setPlaceCache({ lat: 13, lang: "ru" }, {});
  // Still the two stored keys: without a longitude there is no key to write under.
  expect(Object.keys(JSON.parse(storage.peek("qv_place_cache") ?? ""))).toHaveLength(2);
});
