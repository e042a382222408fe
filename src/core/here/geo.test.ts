/*
 * Checks the geometry that decides which places are told to a driver, the choice of a speed limit
 * along a route, and the remembered current place. Many cases lie on the equator or a meridian, so
 * the expected numbers can be worked out by hand. The last test works on one place that is kept
 * between calls, so its steps depend on their order.
 */
import { expect, test } from "vitest";
import {
  alongCross,
  bearingTo,
  haversine,
  isBehind,
  leadDist,
  pickLimitAt,
  relKey,
  shouldAnnounce,
} from "./geo";
import { currentPlace, placeStale, resetPlace, setPlace } from "./position";

/**
 * One metre as degrees of latitude, on a globe with a radius of 6,371 km.
 */
const METRE = 1 / 111_194.9266;

test("distances and bearings", () => {
  expect(haversine(13.7, 100.5, 13.7, 100.5)).toBe(0);
  expect(haversine(0, 0, 1, 0)).toBeCloseTo(111_194.93, 1);
  expect(haversine(0, 0, 0, 180)).toBeCloseTo(20_015_086.8, 0);
  const bearings = [
    [0, 1],
    [0, -1],
    [1, 0],
    [-1, 0],
  ].map(([lat = 0, lon = 0]) => bearingTo(0, 0, lat, lon));
  expect(bearings).toEqual([90, 270, 0, 180]);
  // The directions are 60° apart: 100 × cos 60° = 50 along and 100 × sin 60° = 86.6 across.
  expect(alongCross(100, 350, 290)).toEqual({ along: expect.closeTo(50), cross: expect.closeTo(86.6, 1) });
});

// The edges between the sectors lie between the neighbouring rows, such as 25 and 30. A bearing of
// 10 with heading 350 is 20° apart across north, not 340°.
test.each([
  [25, 0, "rel_ahead"],
  [335, 0, "rel_ahead"],
  [30, 0, "rel_right"],
  [330, 0, "rel_left"],
  [10, 350, "rel_ahead"],
  [155, 0, "rel_behind"],
  [180, 0, "rel_behind"],
  [0, null, null],
  [0, Number.NaN, null],
  [undefined, 0, null],
])("a place at %s with heading %s is %s", (bearing, heading, key) => {
  expect(relKey(bearing, heading)).toBe(key);
  expect(isBehind(bearing, heading)).toBe(key === "rel_behind");
});

// Without a speed the lead is 350 m, at 20 m/s it is 520 m. At 20° and 300 m a place lies about
// 103 m to the side, too far off the road.
test.each([
  ["too far ahead", { bearing: 0, distM: 400, heading: 0 }, false],
  ["near ahead", { bearing: 0, distM: 300, heading: 0 }, true],
  ["farther ahead when fast", { bearing: 0, distM: 500, heading: 0, speedMs: 20 }, true],
  ["straight to the side", { bearing: 90, distM: 100, heading: 0 }, false],
  ["behind", { bearing: 180, distM: 100, heading: 0 }, false],
  ["ahead but off the road", { bearing: 20, distM: 300, heading: 0 }, false],
  ["near, heading unknown", { bearing: 180, distM: 350, heading: null }, true],
  ["told before", { bearing: 0, distM: 300, heading: 0, alreadySaid: true }, false],
])("tells a place %s: %j", (_, query, due) =>
  expect(shouldAnnounce({ alreadySaid: false, ...query })).toBe(due),
);

test("the lead distance grows with the speed, within its bounds", () =>
  expect([undefined, -1, 0, 20, 50].map(leadDist)).toEqual([350, 350, 350, 520, 1000]));

test("the speed limit is that of the nearest route point close enough", () => {
  const points = [0, 500, 1000].map((m) => [m * METRE, 0] as const);
  const limitAt = (m: number, limits: (number | null)[]) => pickLimitAt(points, limits, m * METRE, 0);
  expect(limitAt(490, [50, 80, 90])).toBe(80);
  // The last point is at 1000 m, so these two lie 149.9 m and 150.1 m from it, on either side of
  // the 150 m reach.
  expect(limitAt(1149.9, [50, 80, 90])).toBe(90);
  expect(limitAt(1150.1, [50, 80, 90])).toBeNull();
  expect(limitAt(0, [0, 80, 90])).toBeNull();
  expect(limitAt(0, [null, 80, 90])).toBeNull();
  // Limits that do not match the points in number give nothing, even where the nearest point has
  // one.
  expect(limitAt(0, [50, 80])).toBeNull();
  expect(pickLimitAt([], [], 0, 0)).toBeNull();
});

test("the current place lasts for 40 km", () => {
  expect(placeStale(0, 0)).toBe(true);
  setPlace("TH", "Kata", 0, 0);
  expect([placeStale(39_999 * METRE, 0), placeStale(40_001 * METRE, 0)]).toEqual([false, true]);
  // Missing names leave the old ones standing, but the place itself moves one degree, some 111 km,
  // so the old spot is now stale.
  setPlace("", null, 1, 0);
  expect(currentPlace()).toEqual({ country: "TH", city: "Kata" });
  expect([placeStale(0, 0), placeStale(1, 0)]).toEqual([true, false]);
  // Without coordinates there is nothing to measure from, so even the spot that was fresh a moment
  // ago is stale.
  setPlace("TH", "Kata", null, undefined);
  expect(placeStale(1, 0)).toBe(true);
  resetPlace();
  expect(currentPlace()).toEqual({ country: null, city: null });
});
