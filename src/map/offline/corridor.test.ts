/*
 * Checks the box around a route and the zoom chosen for it.
 */
import { expect, test } from "vitest";
import { closestZoom, routeBox } from "./corridor";

test("the box keeps its distance on every side, also far from the equator", () => {
  const margin = 5 / 111;
  expect(routeBox([])).toBeNull();
  expect(routeBox([{ lat: 0, lon: 10 }])).toEqual([10 - margin, -margin, 10 + margin, margin]);
  // The cosine of 80° is about 0.17, so the lower bound of 0.2 applies and the margin grows
  // fivefold at most.
  const [west = 0, , east = 0] = routeBox([{ lat: 80, lon: 0 }]) ?? [];
  expect(east - west).toBeCloseTo((2 * margin) / 0.2);
});

test("a way to the next town is kept with its streets, one across the country without them", () => {
  expect(closestZoom([101.8, 12.4, 102.3, 12.8])).toBe(14);
  expect(closestZoom([98.2, 7.8, 100.6, 13.9])).toBe(12);
});
