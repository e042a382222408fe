import { here as hereNow, sighting } from "../core/here/here";
import type { LatLon } from "../core/here/position";
import type { Source } from "../core/state/state";

/** Who sits at home has not gone far. */
export const HERE_MS = 10 * 60_000;

/** Where the user is, on a trip or not. */
export function here(): LatLon | null {
  const at = hereNow(HERE_MS);
  return at && { lat: at.lat, lon: at.lon };
}

const isKnown = (): boolean => here() !== null;
export const isHereKnown: Source<boolean> = {
  read: isKnown,
  onChange: (listener) => sighting.onChange(() => listener(isKnown())),
};
