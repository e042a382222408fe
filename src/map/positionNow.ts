import { caught } from "../core/navlog/record";
import type { LatLon } from "../core/position";
import { location } from "../platform/location";

const FRESH_MS = 30_000;

/** Where the user is, for something asked of the map; null when the phone cannot tell. `where` names the asker. */
export async function positionNow(where: string): Promise<LatLon | null> {
  try {
    const { lat, lon } = (await location.lastKnown(FRESH_MS)) ?? (await location.current("high"));
    return { lat, lon };
  } catch (error) {
    caught(where)(error);
    return null;
  }
}
