/*
 * Pins down which cards a full cache gives up and under which key a place is kept.
 */
import { expect, test } from "vitest";
import * as storage from "../../core/kept/storage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { cachedPlace } from "./placeCache";

emptyPhone();

const seen = (name: string, atMs = 5) => ({ value: { card: { place: { name } }, webcam: null }, atMs });

test("keeps the 30 newest cards, also after the clock was set back", async () => {
  const copy = (n: number) => cachedPlace({ poiId: `p${n}`, lat: n, lon: n });
  for (let n = 0; n < 30; n++) await copy(n).write(seen(`${n}`, 1000 + n));
  // Writing 0 again moves it to the end, and 30 makes one too many, so 1 is dropped. Both carry
  // the time 5, far below the others: by time they would have been the first to go.
  await Promise.all([copy(0), copy(30)].map((its) => its.write(seen("new"))));
  const kept = await Promise.all([0, 1, 2, 30].map((n) => copy(n).read()));
  expect(kept.map((its) => its?.value.card.place?.name)).toEqual(["new", undefined, "2", "new"]);
});

test("knows a place without an id by its position, and one without both not at all", async () => {
  const stored = { "ll:13.7563,100.5018": { card: { place: { name: "Pier" } }, at: 5 }, "id:x": 7 };
  await storage.set("qv_place_cache", JSON.stringify(stored));
  const at = { lat: 13.75633, lon: 100.50177 };
  expect(await cachedPlace(at).read()).toMatchObject(seen("Pier"));
  // An id rules out the position, even where a card is stored for it.
  expect(await cachedPlace({ ...at, poiId: "x" }).read()).toBeNull();
  await cachedPlace({ lat: 13 }).write(seen("Nowhere"));
  // Without a longitude there is no key, so the stored text stays as it was.
  expect(storage.peek("qv_place_cache")).toBe(JSON.stringify(stored));
});
