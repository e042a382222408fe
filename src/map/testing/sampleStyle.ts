/*
 * Gives tests a vector style small enough to check by hand. Two helpers fill in what its layers
 * share, the source and the plain name field. The order of the layers counts: `highway_name` comes
 * before the other symbols, and added house numbers go right below it.
 */
import type { StyleDocument } from "../../platform/MapView.types";

/**
 * The source layer can matter more than the id: `shops` counts as a point of interest only through
 * `big_poi`.
 */
const from = (layer: string) => ({ source: "openmaptiles", "source-layer": layer });
/**
 * The tuple type is written out because a bare `["get", "name"]` would widen to `string[]`.
 */
const name: { "text-field": ["get", string] } = { "text-field": ["get", "name"] };

/** A style as a map server sends it, with one layer of each kind that the app changes. */
export const sampleStyle: StyleDocument = {
  version: 8,
  glyphs: "http://maps.test/ofont/{fontstack}/{range}.pbf",
  sources: { openmaptiles: { type: "vector", tiles: ["http://maps.test/tiles/{z}/{x}/{y}.pbf"] } },
  layers: [
    { id: "background", type: "background", paint: { "background-color": "#f1f2f0" } },
    { id: "water", type: "fill", ...from("water"), paint: { "fill-color": "#b7d6ee" } },
    { id: "highway_minor", type: "line", ...from("transportation"), paint: { "line-color": "#ffffff" } },
    { id: "highway_name", type: "symbol", ...from("transportation_name"), layout: name },
    {
      id: "highway_shield",
      type: "symbol",
      ...from("transportation_name"),
      layout: { "text-field": ["get", "ref"] },
    },
    { id: "place_town", type: "symbol", ...from("place"), layout: name },
    { id: "shops", type: "symbol", ...from("big_poi"), layout: name },
  ],
};
