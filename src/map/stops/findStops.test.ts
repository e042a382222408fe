/*
 * Runs findStops along a straight road on the equator with a point at every kilometre. The fake
 * server gives the same places whatever box it is asked for, so what is left over shows the limits
 * of findStops itself.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import type { LinePoint } from "../../nav/api";
import { findStops } from "./findStops";

const KM_DEG = 1 / 111.32;
/** A road along the equator; `at` gives a place so many km along it and metres beside it. */
const road = (km: number): LinePoint[] => Array.from({ length: km + 1 }, (_, i) => [0, i * KM_DEG]);
const at = (alongKm: number, asideM: number, id = `${alongKm}/${asideM}`) => ({
  id,
  cat: "fuel",
  name: id,
  lat: (asideM / 1000) * KM_DEG,
  lon: alongKm * KM_DEG,
});

async function search(lengthKm: number, fromKm: number, places: readonly object[], down = -1) {
  const asked = fakeServer(() => (asked.length === down ? "down" : { json: { items: places } }));
  const from = { lat: 0, lon: fromKm * KM_DEG };
  const found = await findStops(road(lengthKm), from, { cats: ["fuel"], lang: "en" }, () => true);
  return { asked, found: found?.map(({ id, addMin }) => `${id}: ${addMin} min`) };
}

test("stops are near the route, ahead of the driver and no farther than 40 km, each once", async () => {
  // From km 10 the search ends at km 50: 9 is behind, 51 beyond, and 1502 m too far aside. There
  // and back for 750 m at 30 km/h is 3 minutes; 100 m rounds to 0 and is raised to 1.
  const places = [at(49, 100), at(9, 100), at(51, 0), at(30, 1499), at(31, 1502), at(20, 750), at(10, 20)];
  const { asked, found } = await search(100, 10, places);
  expect(asked).toHaveLength(4);
  expect(found).toEqual(["10/20: 1 min", "20/750: 3 min", "30/1499: 6 min", "49/100: 1 min"]);
});

test("the end of the way, a failed request and many stops", async () => {
  expect((await search(25, 0, [at(24, 0)])).asked).toHaveLength(3);
  // Only 0.15 km are left, less than the 0.2 km that a search needs.
  expect((await search(25, 24.85, [at(25, 0)])).asked).toHaveLength(0);
  const many = Array.from({ length: 30 }, (_, i) => at(39 - i, 0));
  const { found } = await search(40, 0, many, 1);
  expect(found).toHaveLength(20);
  expect(found?.[0]).toBe("10/0: 1 min");
  // A failure with nothing found is null, not an empty list.
  expect((await search(40, 0, [], 1)).found).toBeUndefined();
  expect((await search(40, 0, [])).found).toEqual([]);
});
