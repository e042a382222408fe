// The spots that the user saved: from the phone first, then from the server. Who saves or removes one does it here,
// so that every list and the map show it at once.
import { KEYS } from "../../core/config";
import { derive } from "../../core/derive";
import { createLoader } from "../../core/loaded";
import { caught } from "../../core/navlog/record";
import { type LatLon, metresBetween } from "../../core/position";
import { failed, isAnswer, type Refusal } from "../../core/server";
import type { Source } from "../../core/state";
import { stored } from "../../core/stored";
import { type Favorite, Favorites, favoriteDelete, favoriteSave, favorites } from "../api";

const MOST = 200;
/** Nearer than this a spot and a place are one. */
const SAME_PLACE_M = 50;
const NONE: readonly Favorite[] = [];

const cache = stored<readonly Favorite[] | undefined>(KEYS.favsCache, Favorites, undefined);

/** For screens that say whether the list came. */
export const spotList = createLoader<readonly Favorite[]>({
  async ask() {
    const reply = await favorites(MOST);
    return failed(reply) ? reply : (reply.items ?? { error: "bad_json" });
  },
  copy: {
    async read() {
      const value = await cache.read();
      return value ? { value, atMs: 0 } : null;
    },
    write: ({ value }) => cache.write(value),
  },
});
export const loadFavs = spotList.load;

/** For everybody else. */
export const savedSpots: Source<readonly Favorite[]> = derive([spotList], ({ value }) => value ?? NONE);

/** The saved spot at a place. Of a café and the bar beside it each has its own. */
export function spotAt(
  spots: readonly Favorite[],
  at: LatLon,
  withinM: number = SAME_PLACE_M,
): Favorite | null {
  let nearest: Favorite | null = null;
  let nearestM = withinM;
  for (const spot of spots) {
    const apartM = metresBetween(spot, at);
    if (apartM < nearestM) [nearest, nearestM] = [spot, apartM];
  }
  return nearest;
}

/** The reply alone may have been lost: then the list tells whether it was done. */
async function outcome(
  refusal: Refusal | null,
  isDone: (spots: readonly Favorite[]) => boolean,
): Promise<Refusal | null> {
  const loading = loadFavs();
  if (!refusal || isAnswer(refusal)) return refusal;
  await loading;
  const { isFresh, value } = spotList.read();
  return isFresh && isDone(value ?? NONE) ? null : refusal;
}

/** One that is saved at this place already keeps its name. */
export async function saveSpot(spot: { label: string } & LatLon): Promise<Refusal | null> {
  const before = savedSpots.read();
  const reply = await favoriteSave({ id: `fav-${Date.now().toString(36)}`, ...spot, dedup: true });
  const id = failed(reply) ? null : reply.favorite?.id;
  if (id)
    spotList.change((spots) => [{ id, city: undefined, ...spot }, ...spots.filter((one) => one.id !== id)]);
  const refusal = failed(reply) ? reply : reply.ok ? null : { error: "bad_json" };
  const isNew = ({ id: its }: Favorite) => before.every((one) => one.id !== its);
  return outcome(refusal, (spots) => spotAt(spots.filter(isNew), spot) !== null);
}

export async function removeSpot(id: string): Promise<Refusal | null> {
  const reply = await favoriteDelete(id);
  if (!failed(reply)) spotList.change((spots) => spots.filter((spot) => spot.id !== id));
  return outcome(failed(reply) ? reply : null, (spots) => !spots.some((spot) => spot.id === id));
}

const healed = new Set<string>();

/** Gives a spot on the server the name of its place, once. */
export function healLabel(spot: Favorite, label: string): void {
  if (healed.has(spot.id)) return;
  healed.add(spot.id);
  favoriteSave({ id: spot.id, lat: spot.lat, lon: spot.lon, label }).catch(caught("MapScreen.favHeal"));
}
