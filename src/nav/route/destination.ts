// Choosing where to go, and dropping it again.
import { KEYS } from "../../core/config";
import { record } from "../../core/navlog/record";
import type { LatLon } from "../../core/position";
import { remove, set } from "../../core/storage";
import { type Destination, emit, getState } from "../routeState";

/** Who chose the destination. */
export type DestSource = "search" | "map_pick" | "chip" | "favorites" | "place_screen" | "ad" | "other";

const NO_ROUTE = {
  line: null,
  variants: [],
  maneuvers: [],
  manIdx: 0,
  manDist: null,
  remainKm: null,
  remainRoad: false,
  limit: null,
  stop: null,
  prog: null,
};

/** Guides to a place from now on, by road when it is known where the driver starts `from`. */
export async function setDest(
  dest: Destination,
  _from?: LatLon | null,
  source: DestSource = "other",
): Promise<void> {
  const { lat, lon, name } = dest;
  emit({ ...NO_ROUTE, dest });
  record("target_set", { name: name ?? "" }, dest);
  record("target_source", { source, name: name ?? "" }, dest);
  await set(KEYS.trip, JSON.stringify({ lat, lon, name: name ?? "", ts: Date.now() }));
}

export async function clearDest(): Promise<void> {
  const { dest } = getState();
  if (dest) record("target_cleared", { name: dest.name ?? "" });
  emit({ ...NO_ROUTE, dest: null });
  await remove(KEYS.trip);
}
