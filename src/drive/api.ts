// The server's list of point categories.
import * as v from "valibot";
import { ask } from "../core/asking/server";
import { entriesOf, textOrEmpty } from "../core/checked";

const PoiCategory = v.looseObject({
  key: v.string(),
  label: textOrEmpty,
  emoji: textOrEmpty,
  /** "stream": told along the way; "service": looked for nearby. */
  group: textOrEmpty,
  sect: textOrEmpty,
});
export type PoiCategory = v.InferOutput<typeof PoiCategory>;
export const PoiCategories = entriesOf(PoiCategory, "key");

export const cats = (lang: string) => ask(PoiCategories, { path: "/cats", query: { lang } });
