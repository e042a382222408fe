import * as v from "valibot";
import { AnyRecord } from "../../core/checked";
import type { StyleDocument } from "../../platform/MapView.types";

const Layer = v.object({
  id: v.string(),
  type: v.picklist([
    "background",
    "circle",
    "color-relief",
    "fill",
    "fill-extrusion",
    "heatmap",
    "hillshade",
    "line",
    "raster",
    "symbol",
  ]),
  source: v.optional(v.string()),
});

const Style = v.pipe(
  v.object({
    version: v.literal(8),
    sources: AnyRecord,
    layers: v.pipe(v.array(Layer), v.minLength(1)),
  }),
  v.check(({ sources, layers }) =>
    layers.every(({ type, source = "" }) => type === "background" || Object.hasOwn(sources, source)),
  ),
);

/** Whether something may be handed to the map. It tells by itself when it can make nothing of the details. */
export const isStyle = (value: unknown): value is StyleDocument => v.is(Style, value);
