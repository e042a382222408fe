import * as v from "valibot";
import { AnyRecord } from "../../core/checked";
import type { StyleDocument } from "../../platform/MapView.types";

const Style = v.object({
  version: v.literal(8),
  sources: AnyRecord,
  layers: v.pipe(v.array(v.object({ id: v.string(), type: v.string() })), v.minLength(1)),
});

/** Whether something may be handed to the map: what it makes of the details is its own affair. */
export const isStyle = (value: unknown): value is StyleDocument => v.is(Style, value);
