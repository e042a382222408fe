// The areas whose map can be downloaded.
import * as v from "valibot";
import { flag, listOf, number, text } from "../core/checked";
import { ask } from "../core/server";

const OfflineArea = v.object({
  code: v.string(),
  name: text,
  /** West, south, east and north. */
  bounds: v.strictTuple([v.number(), v.number(), v.number(), v.number()]),
  zmin: number,
  zmax: number,
  bytes: number,
  ver: text,
});
export type OfflineArea = v.InferOutput<typeof OfflineArea>;

export const offlineAreas = (lang: string, c = "TH") =>
  ask(v.object({ ok: flag, areas: listOf(OfflineArea), ver: text }), {
    path: "/svc/offline-areas",
    query: { lang, c },
  });
