// The last place cards that the server sent, for when there is no network, and to be there at once.
import * as v from "valibot";
import { AnyRecord, as, recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import type { Copy } from "../../core/loaded";
import { caught } from "../../core/navlog/record";
import { stored } from "../../core/stored";
import { PlaceCard, type PlaceRef } from "../api";
import type { WebcamRecord } from "./offlineWebcams";
import { Webcam } from "./webcams";

/** What is known of a place. */
export interface Known {
  card: PlaceCard;
  /** The live camera there. */
  webcam: WebcamRecord | null;
}

const CacheEntry = v.object({ card: AnyRecord, webcam: v.optional(v.unknown()), at: v.number() });
type CacheEntry = v.InferOutput<typeof CacheEntry>;

const CACHED_CARDS = 30;
const cache = stored(KEYS.placeCache, recordOf(CacheEntry), {}, caught("placeApi.readPlaceCache"));

function keyOf({ poiId, lat, lon }: Pick<PlaceRef, "poiId" | "lat" | "lon">): string | null {
  if (poiId) return `id:${poiId}`;
  return typeof lat === "number" && typeof lon === "number" ? `ll:${lat.toFixed(4)},${lon.toFixed(4)}` : null;
}

/** One place as it was when the server last told of it. */
export function cachedPlace(place: Pick<PlaceRef, "poiId" | "lat" | "lon">): Copy<Known> {
  const key = keyOf(place);
  return {
    async read() {
      // Only this one is looked at closely.
      const entry = key ? (await cache.read())[key] : undefined;
      const card = entry && as(PlaceCard)(entry.card);
      return card ? { value: { card, webcam: as(Webcam)(entry.webcam) }, atMs: entry.at } : null;
    },
    async write({ value: { card, webcam }, atMs }) {
      if (!key) return;
      const add = ({ [key]: _older, ...others }: Readonly<Record<string, CacheEntry>>) =>
        // In the order they came, whatever the clock said.
        Object.fromEntries(
          Object.entries({ ...others, [key]: { card, webcam, at: atMs } }).slice(-CACHED_CARDS),
        );
      await cache.change(add).catch(caught("placeApi.setPlaceCache"));
    },
  };
}
