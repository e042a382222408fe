// The last place cards that the server sent, for when there is no network, and to be there at once.
import * as v from "valibot";
import { AnyRecord, as, flag, recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { caught } from "../../core/navlog/record";
import type { Copy } from "../../core/screens/loaded";
import { PlaceCard, type PlaceRef } from "../api";
import type { WebcamRecord } from "./offlineWebcams";
import { Webcam } from "./webcams";

/** What is known of a place. */
export interface Known {
  card: PlaceCard;
  /** The live camera there. */
  webcam: WebcamRecord | null;
  /** Somebody's card waits for a moderator: the server says of the place that it has none. */
  isWaiting?: boolean;
}

const CacheEntry = v.object({
  card: AnyRecord,
  webcam: v.optional(v.unknown()),
  isWaiting: flag,
  at: v.number(),
});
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
      if (!card) return null;
      const { webcam, isWaiting = false, at: atMs } = entry;
      return { value: { card, webcam: as(Webcam)(webcam), isWaiting }, atMs };
    },
    async write({ value, atMs }) {
      if (!key) return;
      const add = ({ [key]: _older, ...others }: Readonly<Record<string, CacheEntry>>) =>
        // In the order they came, whatever the clock said.
        Object.fromEntries(Object.entries({ ...others, [key]: { ...value, at: atMs } }).slice(-CACHED_CARDS));
      await cache.change(add).catch(caught("placeApi.setPlaceCache"));
    },
  };
}
