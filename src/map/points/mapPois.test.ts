import { expect, test } from "vitest";
import { toGeoJson } from "./mapPois";

test.each([
  ["cafe", true, "coffee-grey"],
  ["checkpoint", false, "other"],
  // What every object has is no picture: the map would show no points at all.
  ["constructor", false, "other"],
])("a point of the kind %s (faded: %s) has the picture %s", (cat, dim, icon) => {
  const [point] = toGeoJson([{ id: "1", cat, name: "", lat: 12.5, lon: 101.9, dim }] as never).features;
  expect(point?.properties.icon).toBe(icon);
});
