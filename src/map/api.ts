// What the map asks of the server: points and names to draw over its tiles, and which areas can be downloaded.
import type { Feature, LineString, Point } from "geojson";
import * as v from "valibot";
import { ask } from "../core/asking/server";
import { flag, idText, listOf, number, onEarth, rowsIfAny, text, textOrEmpty } from "../core/checked";

const PoiItem = v.object({
  /** Of a place that users made it begins with "own:". */
  id: idText,
  cat: v.string(),
  name: textOrEmpty,
  ...onEarth,
  /** Highlighted by its owner. */
  hl: flag,
  /** Shown faded. */
  dim: flag,
  /** 2: placed after the first. */
  batch: number,
  badges: listOf(v.string()),
  avatarUrl: v.fallback(v.nullish(v.string()), null),
});
export type PoiItem = v.InferOutput<typeof PoiItem>;

const PoisReply = v.object({ items: listOf(PoiItem), more: flag });

export interface PoisQuery {
  bbox: string;
  cats: string;
  lang: string;
  limit: number;
  z?: number | undefined;
  readable?: 1 | undefined;
}
export const poisBox = (query: PoisQuery) => ask(PoisReply, { path: "/pois-box", query: { ...query } });

/** A name to draw along a line or at a point; those with a lower `rnk` come first. */
export type GeoLabel = Feature<LineString | Point, { name: string; rnk?: number }>;

// There are hundreds, drawn as they come: more than this the map does not need to know.
const isPlace = (at: unknown): boolean =>
  Array.isArray(at) && Number.isFinite(at[0]) && Number.isFinite(at[1]);
const isLabel = (value: unknown): value is GeoLabel => {
  const { geometry, properties } = (value ?? {}) as Partial<GeoLabel>;
  if (typeof properties?.name !== "string") return false;
  if (geometry?.type === "Point") return isPlace(geometry.coordinates);
  return (
    geometry?.type === "LineString" &&
    Array.isArray(geometry.coordinates) &&
    geometry.coordinates.length > 1 &&
    geometry.coordinates.every(isPlace)
  );
};
const LabelsReply = v.object({ features: listOf(v.custom<GeoLabel>(isLabel)) });

export const geoLabels = (query: { bbox: string; lang: string; z: number; limit: number }) =>
  ask(LabelsReply, { path: "/geo-labels", query });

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
  ask(v.object({ ok: flag, areas: rowsIfAny(OfflineArea, "code"), ver: text }), {
    path: "/svc/offline-areas",
    query: { lang, c },
  });
