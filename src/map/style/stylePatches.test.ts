/*
 * Runs `patched` over one small sample style and looks up the resulting layers by id: what text
 * they write, where the house numbers land and which paint the night gives them. Each test starts
 * from the plain patch and switches on just what it is about. The tests share `sampleStyle`, so
 * they rely on `patched` building new layers and leaving its input as it was.
 */
import { expect, test } from "vitest";
import type { StyleDocument } from "../../platform/MapView.types";
import { sampleStyle } from "../testing/sampleStyle";
import { NAMES, type Patch, patched } from "./stylePatches";

const PLAIN: Patch = { names: "ru", geoCover: false, isNight: false };
const layerOf = (style: StyleDocument, id: string) => style.layers.find((layer) => layer.id === id);

test("names follow the reader, and give way to the map's own", () => {
  const own = patched(sampleStyle, PLAIN);
  expect(layerOf(own, "place_town")).toMatchObject({ layout: { "text-field": NAMES.ru } });
  expect(layerOf(own, "highway_shield")).toMatchObject({ layout: { "text-field": ["get", "ref"] } });
  expect(layerOf(own, "shops")).toMatchObject({ layout: { visibility: "none" } });
  const covered = patched(sampleStyle, { ...PLAIN, geoCover: true });
  expect(layerOf(covered, "place_town")).toMatchObject({ layout: { "text-field": "" } });
});

test("house numbers lie below street names, and only where the style has none", () => {
  const once = patched(sampleStyle, PLAIN);
  const ids = once.layers.map(({ id }) => id);
  expect(ids.indexOf("housenumber")).toBe(ids.indexOf("highway_name") - 1);
  // The second pass finds the `housenumber` layer of the first and adds none, so the count stays
  // the same.
  expect(patched(once, PLAIN).layers).toHaveLength(once.layers.length);
  // Without an `openmaptiles` source there is nothing to read numbers from, so no layer comes in.
  expect(patched({ ...sampleStyle, sources: {} }, PLAIN).layers).toHaveLength(sampleStyle.layers.length);
});

test("the night colours every kind of layer, and darkens pictures", () => {
  // Its own opacity is there to show that darkening adds to a layer's paint and does not replace
  // it.
  const satellite = { id: "satellite", type: "raster", source: "s", paint: { "raster-opacity": 1 } } as const;
  const style = { ...sampleStyle, layers: [...sampleStyle.layers, satellite] };
  const night = patched(style, { ...PLAIN, isNight: true, recolor: true, dim: true });
  expect(layerOf(night, "background")).toMatchObject({ paint: { "background-color": "#1e2734" } });
  expect(layerOf(night, "water")).toMatchObject({ paint: { "fill-color": "#16202c" } });
  expect(layerOf(night, "highway_minor")).toMatchObject({ paint: { "line-color": "#2e3a4a" } });
  expect(layerOf(night, "satellite")).toMatchObject({
    paint: { "raster-opacity": 1, "raster-brightness-max": 0.55 },
  });
});
