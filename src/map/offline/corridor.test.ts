import { expect, test } from "vitest";
import { routeBox } from "./corridor";

test("the box keeps its distance on every side, also far from the equator", () => {
  const margin = 5 / 111;
  expect(routeBox([])).toBeNull();
  expect(routeBox([{ lat: 0, lon: 10 }])).toEqual([10 - margin, -margin, 10 + margin, margin]);
  const [west = 0, , east = 0] = routeBox([{ lat: 80, lon: 0 }]) ?? [];
  expect(east - west).toBeCloseTo((2 * margin) / 0.2);
});
