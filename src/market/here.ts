import { derive } from "../core/derive";
import { type LatLon, lastFix } from "../core/position";
import type { Source } from "../core/state";
import { userPosition } from "../map/userPosition";

/** Where the user is, on a trip or not. What the map remembers from another day does not count. */
export function here(): LatLon | null {
  const at = userPosition.read();
  return at && at.atMs > 0 ? { lat: at.lat, lon: at.lon } : lastFix();
}

export const isHereKnown: Source<boolean> = derive([userPosition], () => here() !== null);
