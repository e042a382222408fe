// Saves spots from the map, which says how it went, and follows them there.

import { isWithin } from "../../core/elapsed";
import { mark } from "../../core/featureMarks";
import { onChange as onAccount } from "../../core/who/account";
import { t } from "../../i18n/engine";
import { nearestName } from "../../places/api";
import { loadFavs, saveSpot } from "../../places/data/savedSpots";
import { showNotice } from "../noticeLine";
import { closePointPanel, tappedPoint } from "../tappedPoint";

const DROP_AGAIN_MS = 1500;
const NAME_WITHIN_M = 60;

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  void loadFavs();
  return onAccount(() => {
    if (tappedPoint.read()?.favId) closePointPanel();
    void loadFavs();
  });
}

let droppedMs = 0;

/** Saves a spot; without a name it gets that of the nearest place. */
export async function dropFavorite(lat: number, lon: number, name: string): Promise<void> {
  if (isWithin(DROP_AGAIN_MS, droppedMs)) return;
  droppedMs = Date.now();
  showNotice(t("fav_dropping"));
  const label = name || ((await nearestName(lat, lon, NAME_WITHIN_M)).name ?? "");
  if (await saveSpot({ lat, lon, label: label || t("fav_default_label") }))
    return showNotice(t("fav_drop_failed"));
  mark("favorite_map");
  showNotice(label ? t("fav_dropped_named", { name: label }) : t("fav_dropped_generic"));
}
