// Places on the map: their cards, lists by category, the user's saved spots, areas to download.
import * as v from "valibot";
import { AnyRecord, as, flag, listOf, number, record, text, textOrNumber } from "../checked";
import { API_BASE } from "../config";
import type { LatLon } from "../position";
import { ask, identBody } from "./identity";
import { get, postAnyStatus } from "./transport";

export interface PlaceQuery {
  poiId?: string | null;
  lat?: number | null;
  lon?: number | null;
  name?: string | null;
  cat?: string | null;
  lang: string;
}

/** The place card as the server sends it. */
export const place = (query: PlaceQuery) => ask("/svc/place", query).then(as(AnyRecord));

/** Whether a place is still there. */
export const fsqMark = (poiId: string, answer: "yes" | "no") =>
  ask("/svc/fsq-mark", { poiId, v: answer }).then(
    as(v.object({ ok: flag, state: record({ batch: number, dim: flag }) })),
  );

/** `lat` and `lon` go along only together. */
export const placesCat = (
  cat: string,
  lang: string,
  offset: number,
  limit: number,
  lat?: number | null,
  lon?: number | null,
) =>
  get("/places-cat", {
    cat,
    lang,
    offset,
    limit,
    ...(Number.isFinite(lat) && Number.isFinite(lon) && { lat, lon }),
  }).then(as(v.object({ items: listOf(AnyRecord), total: number })));

export interface NearCatQuery extends LatLon {
  cat: string;
  /** How far to look, in minutes of driving. */
  mins: number;
  kmh: number;
  /** The trip's average speed. */
  cruise?: number | false | null;
  lang: string;
  limit?: number;
  /** A quick first answer. */
  fast?: boolean;
}

const NearCatItem = v.looseObject({
  id: textOrNumber,
  name: text,
  label: text,
  cat: text,
  emoji: text,
  lat: v.number(),
  lon: v.number(),
  mins: number,
  dist: text,
});
export type NearCatItem = v.InferOutput<typeof NearCatItem>;

export const nearCat = ({ lat, lon, cat, mins, kmh, cruise, lang, limit, fast }: NearCatQuery) =>
  get("/near-cat", {
    lat,
    lon,
    cat,
    mins,
    kmh,
    cruise: cruise || null,
    lang,
    limit: limit || 12,
    fast: fast ? 1 : null,
  }).then(
    as(v.object({ items: listOf(NearCatItem), mins: number, radius: number, more: v.optional(v.unknown()) })),
  );

/** The named place nearest to a position, at most `r` metres away. */
export const nearestName = (lat: number, lon: number, r: number) =>
  get("/nearest-name", { lat, lon, r }).then(
    as(v.object({ id: text, name: text, cat: text, lat: number, lon: number })),
  );

/** "quota" comes with `max`. */
export const poiAdd = (point: { cat: string } & LatLon) =>
  postAnyStatus("/poi/add", identBody(point)).then(
    as(v.object({ ok: flag, id: textOrNumber, dup: flag, error: text, max: number })),
  );

const Favorite = v.object({ id: v.string(), label: text, city: text, lat: v.number(), lon: v.number() });
/** A spot that the user saved. */
export type Favorite = v.InferOutput<typeof Favorite>;
export const Favorites = listOf(Favorite);

export const favorites = (limit?: number) =>
  ask("/svc/favorites", { limit }).then(as(v.object({ items: Favorites })));

/** With the id of a saved spot and without `dedup` it gives that spot the new label. */
export const favoriteSave = (spot: { id?: string; label: string; dedup?: boolean } & LatLon) =>
  ask("/svc/favorite", spot).then(as(v.object({ ok: flag, favorite: record({ id: text }) })));

/** Done when there is a reply without `error`. */
export const favoriteDelete = (id: string) =>
  ask("/svc/favorite-delete", { id }).then(as(v.object({ error: text })));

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
  get("/svc/offline-areas", { lang, c }).then(
    as(v.object({ ok: flag, areas: listOf(OfflineArea), ver: text })),
  );

/** Where a picture view fetches a stored photo. */
export const photoUrl = (id: string): string => `${API_BASE}/ph/${encodeURIComponent(id)}`;
