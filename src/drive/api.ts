// The server's list of point categories.
import * as v from "valibot";
import { entriesOf, textOrEmpty } from "../core/checked";
import { ask } from "../core/server";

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
