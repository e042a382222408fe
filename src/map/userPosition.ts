// Where the map shows the user: every position that the phone finds while the app is in front, and before the
// first one the place where the user was last known to be.
import { setHere as lookForAds } from "../ads/data/demoAds";
import { lastPlace, sighting } from "../core/here/here";
import { caught } from "../core/navlog/record";
import { derive } from "../core/state/derive";
import type { Source } from "../core/state/state";
import { isOnTrip } from "../drive/trip/running";
import { watchHere } from "../drive/trip/sources";
import { appState } from "../platform/appState";
import { location } from "../platform/location";
import type { UserPosition } from "../platform/MapView.types";

const EVERY_MS = 1000;

export const userPosition: Source<UserPosition | null> = derive([sighting, lastPlace], (now, before) => {
  if (now) return { lat: now.lat, lon: now.lon, speedMs: now.speed, headingDeg: now.heading, atMs: now.ts };
  return before && { ...before, speedMs: null, headingDeg: null, atMs: 0 };
});

/** Watches as soon as that is allowed, which `asks` asks for; gives the function that ends it. */
export function start(asks = true): () => void {
  let isWanted = true;
  let endWatch: (() => void) | null = null;
  let isStarting = false;
  const watch = async (asks: boolean): Promise<void> => {
    if (endWatch || isStarting) return;
    isStarting = true;
    try {
      const { granted } = await (asks ? location.foreground.request() : location.foreground.get());
      if (granted && isWanted) endWatch = await watchHere({ accuracy: "high", intervalMs: EVERY_MS });
      if (!isWanted) endWatch?.();
    } catch (error) {
      caught("MapScreen.watch")(error);
    }
    isStarting = false;
  };
  // The user may have allowed it elsewhere meanwhile.
  const again = () => void watch(false);
  const ends = [
    appState.onChange(again),
    isOnTrip.onChange(again),
    sighting.onChange((now) => now && lookForAds(now)),
  ];
  void watch(asks);
  return () => {
    isWanted = false;
    for (const end of ends) end();
    endWatch?.();
  };
}
