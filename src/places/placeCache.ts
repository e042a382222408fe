// The last place cards that the server sent, for when there is no network.
import * as v from "valibot";
import { AnyRecord, type Fields, recordOf } from "../core/checked";
import { KEYS } from "../core/config";
import { caught } from "../core/navlog/record";
import { stored } from "../core/stored";
import type { PlaceRef } from "./api";

const CacheEntry = v.object({ card: AnyRecord, at: v.number() });
export type PlaceCacheEntry = v.InferOutput<typeof CacheEntry>;

const CACHED_CARDS = 30;
const cache = stored(KEYS.placeCache, recordOf(CacheEntry), {}, caught("placeApi.readPlaceCache"));

function keyOf({ poiId, lat, lon }: PlaceRef): string | null {
  if (poiId) return `id:${poiId}`;
  return typeof lat === "number" && typeof lon === "number" ? `ll:${lat.toFixed(4)},${lon.toFixed(4)}` : null;
}

/** The card as it was when the server last sent it. */
export async function getPlaceCache(ref: PlaceRef): Promise<PlaceCacheEntry | null> {
  const key = keyOf(ref);
  return (key && (await cache.read())[key]) || null;
}

export async function setPlaceCache(ref: PlaceRef, card: Fields): Promise<void> {
  const key = keyOf(ref);
  if (!key) return;
  const at = Date.now();
  const add = ({ [key]: _older, ...others }: Readonly<Record<string, PlaceCacheEntry>>) =>
    // In the order they came, whatever the clock said.
    Object.fromEntries(Object.entries({ ...others, [key]: { card, at } }).slice(-CACHED_CARDS));
  await cache.change(add).catch(caught("placeApi.setPlaceCache"));
}
