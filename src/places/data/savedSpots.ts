// The spots that the user saved: from the phone first, then from the server. Who saves or removes one does it here,
// so that every list and the map show it at once.

import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { type LatLon, metresBetween } from "../../core/here/position";
import { stored } from "../../core/kept/stored";
import { createLoader } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import type { Source } from "../../core/state/state";
import { type Favorite, Favorites, favoriteDelete, favoriteSave, favorites } from "../api";

/** The map and a place card need no more; the list of them all asks without a limit. */
const MOST = 200;
/** Nearer than this a spot and a place are one. */
const SAME_PLACE_M = 50;
const NONE: readonly Favorite[] = [];

const cache = stored<readonly Favorite[] | undefined>(KEYS.favsCache, Favorites, undefined);

/** All were asked for, and did not come yet. */
let isAllDue = false;

/** The latest spots, with those behind them that are known from before. */
function withOlder(latest: readonly Favorite[], known: readonly Favorite[]): readonly Favorite[] {
  const last = latest.length < MOST ? -1 : known.findIndex(({ id }) => id === latest.at(-1)?.id);
  return last < 0 ? latest : [...latest, ...known.slice(last + 1)];
}

const loader = createLoader<readonly Favorite[]>({
  async ask() {
    const isAll = isAllDue;
    const reply = await favorites(isAll ? undefined : MOST);
    if (failed(reply)) return reply;
    if (!reply.items) return { error: "bad_json" };
    if (!isAll) return withOlder(reply.items, savedSpots.read());
    isAllDue = false;
    return reply.items;
  },
  copy: {
    async read() {
      const value = await cache.read();
      return value ? { value, atMs: 0 } : null;
    },
    write: ({ value }) => cache.write(value),
  },
});
/** For screens that say whether the list came. */
export const spotList: typeof loader = {
  ...loader,
  load() {
    isAllDue = true;
    return loader.load();
  },
};

/** For everybody else. */
export const savedSpots: Source<readonly Favorite[]> = derive([loader], ({ value }) => value ?? NONE);
export const loadFavs = loader.load;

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
  const loading = spotList.load();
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

const renamed = new Set<string>();

/** Gives spots on the server the names of their places, each once. */
export async function rename(named: readonly { spot: Favorite; label: string }[]): Promise<void> {
  const due = named.filter(({ spot }) => !renamed.has(spot.id));
  if (due.length === 0) return;
  for (const { spot } of due) renamed.add(spot.id);
  // The server would save anew what was deleted on another phone meanwhile.
  await spotList.load();
  const { isFresh, isLoading, value } = spotList.read();
  for (const { spot, label } of due) {
    const { id, lat, lon } = spot;
    if (!isFresh || isLoading) renamed.delete(id);
    else if (value?.some((one) => one.id === id)) void favoriteSave({ id, lat, lon, label });
  }
}
