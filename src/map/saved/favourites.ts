// The user's saved spots on the map: listed from memory first, then from the server.
import { onChange as onAccount } from "../../core/account";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { mark } from "../../core/featureMarks";
import { caught } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state";
import { stored } from "../../core/stored";
import { t } from "../../i18n/engine";
import { type Favorite, Favorites, favoriteSave, favorites, nearestName } from "../../places/api";
import { say } from "../sayLine";
import { closePointPanel, tappedPoint } from "../tappedPoint";

const MOST = 200;
const DROP_AGAIN_MS = 1500;
const NAME_WITHIN_M = 60;

const cache = stored<readonly Favorite[] | undefined>(KEYS.favsCache, Favorites, undefined);
const state = createState<readonly Favorite[]>([]);
export const savedSpots: Source<readonly Favorite[]> = state;

/** A reply to a question of the account before must not bring its spots back. */
let asked = 0;

export async function loadFavs(): Promise<void> {
  const mine = ++asked;
  const known = await cache.read();
  if (mine === asked && known?.length && state.read().length === 0) state.set(known);
  const reply = await favorites(MOST);
  if (mine !== asked || !reply.items) return;
  state.set(reply.items);
  await cache.write(reply.items);
}

async function forget(): Promise<void> {
  asked += 1;
  state.set([]);
  if (tappedPoint.read()?.favId) closePointPanel();
  await cache.remove();
  await loadFavs();
}

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  void loadFavs();
  return onAccount(() => void forget());
}

let droppedMs = 0;

/** Saves a spot; without a name it gets that of the nearest place. */
export async function dropFavorite(lat: number, lon: number, name: string): Promise<void> {
  if (isWithin(DROP_AGAIN_MS, droppedMs)) return;
  droppedMs = Date.now();
  say(t("fav_dropping"));
  const label = name || ((await nearestName(lat, lon, NAME_WITHIN_M)).name ?? "");
  const id = `fav-${Date.now().toString(36)}`;
  const saved = await favoriteSave({ id, lat, lon, label: label || t("fav_default_label"), dedup: true });
  if (!saved.ok) return say(t("fav_drop_failed"));
  mark("favorite_map");
  say(label ? t("fav_dropped_named", { name: label }) : t("fav_dropped_generic"));
  await loadFavs();
}

const healed = new Set<string>();

/** Gives a spot on the server the name of its place, once. */
export function healLabel(spot: Favorite, label: string): void {
  if (healed.has(spot.id)) return;
  healed.add(spot.id);
  favoriteSave({ id: spot.id, lat: spot.lat, lon: spot.lon, label }).catch(caught("MapScreen.favHeal"));
}
