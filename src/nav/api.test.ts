/*
 * Puts a fake server behind the place search, the route variants and the shared map links, and
 * looks at both ends: the path that was asked for, and what is left of a reply once it was
 * checked. The list that fakeServer returns fills up as requests are made, so it is read after the
 * call.
 */
import { expect, test } from "vitest";
import { type Answer, type Asked, fakeServer } from "../core/testing/fakeServer";
import { geocode, mapsLinkTarget, routeVariants } from "./api";

test("a search says where it looks, and that the text is still being typed", async () => {
  const places = { results: [{ lat: 1, lon: 2, name: "Pump", cat: "fuel" }] };
  // Latitude ends at 90, so this row is dropped while the one beside it stays.
  const nowhere = { lat: 91, lon: 2, name: "No map shows it" };
  const asked = fakeServer(() => ({ json: { results: [nowhere, ...places.results] } }));
  expect(await geocode("a", "ru", { lat: 1, lon: 2 }, true)).toEqual(places);
  expect(asked.map(({ path }) => path)).toEqual(["/geocode?q=a&lang=ru&near=1%2C2&ac=1"]);
});

test("a line comes whole or not at all", async () => {
  const line = {
    km: 1,
    points: [
      [1, 2],
      [3, 4],
    ],
    limits: [50, null],
  };
  // One wrong point, a null or a latitude of 999, costs the line all its points. The limits are
  // checked apart and stay; lineOf would later turn them into null, two limits against no points.
  const others = [null, [999, 4]].map((wrong) => ({ ...line, points: [[1, 2], wrong] }));
  fakeServer(() => ({ json: { routes: [line, ...others], capped: 1 } }));
  const routes = await routeVariants({
    from: { lat: 1, lon: 2 },
    to: { lat: 3, lon: 4 },
    u: "d",
    mode: "car",
  });
  const without = { points: undefined, limits: [50, null] };
  expect(routes).toMatchObject({ routes: [line, without, without], capped: true });
});

/**
 * Answers the link request with `reply` and any other with `places`, so a row can let the look-up
 * alone fail.
 */
const link =
  (reply: unknown, places: Answer = { json: { results: [] } }) =>
  (asked: Asked): Answer =>
    asked.path.startsWith("/maps-link") ? { json: reply } : places;
const found: Answer = { json: { results: [{ lat: 5, lon: 6, name: "Long name" }] } };

// "Big" has under four characters and takes the next part along, while "Kata" stands alone.
// Latitude 0 is a real position unless the longitude is 0 too. A name of commas has no parts and
// stays whole.
test.each<[string, (asked: Asked) => Answer, unknown, string?]>([
  ["nobody answers", () => "down", { err: "net" }],
  ["no place", link({}), { err: "none" }],
  [
    "a position",
    link({ dest: { lat: 0, lon: 2, name: " Kata , Phuket" } }),
    { hit: { lat: 0, lon: 2, name: "Kata" } },
  ],
  ["a position without a name", link({ dest: { lat: 1, lon: 2 } }), { hit: { lat: 1, lon: 2, name: "" } }],
  ["neither", link({ dest: { lat: 1 } }), { err: "none" }],
  ["the sea where no place is known", link({ dest: { lat: 0, lon: 0 } }), { err: "none" }],
  [
    "a name, looked up whole near the given position",
    link({ dest: { name: "Big, C, Patong" }, near: { lat: 7, lon: 98 } }, found),
    { hit: { lat: 5, lon: 6, name: "Big, C" } },
    "/geocode?q=Big%2C+C%2C+Patong&lang=ru&near=7%2C98",
  ],
  ["a name of commas", link({ dest: { name: ",," } }, found), { hit: { lat: 5, lon: 6, name: ",," } }],
  ["an unknown name", link({ dest: { name: "Xyz" } }), { err: "none" }],
  ["a name that nobody looks up", link({ dest: { name: "Xyz" } }, "down"), { err: "net" }],
])("a shared map link with %s", async (_, answer, expected, lookUp) => {
  const asked = fakeServer(answer);
  expect(await mapsLinkTarget("x".repeat(3000), "ru")).toEqual(expected);
  // The link of 3000 characters is cut to LINK_CHARS before it goes into the address.
  expect(asked[0]?.path).toBe(`/maps-link?u=${"x".repeat(2000)}`);
  if (lookUp) expect(asked[1]?.path).toBe(lookUp);
});
