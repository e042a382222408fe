// Where the map shows the user: every position that the phone finds while the app is in front, and before the
// first one the place where the user was last known to be.
import { setHere as lookForAds } from "../ads/data/demoAds";
import { caught } from "../core/navlog/record";
import { createState, type Source } from "../core/state";
import { knownFix, setFix } from "../drive/knownPosition";
import { appState } from "../platform/appState";
import { location } from "../platform/location";
import type { UserPosition } from "../platform/MapView.types";
import { isDriving } from "./driving";

const EVERY_MS = 1000;

const state = createState<UserPosition | null>(null);
export const userPosition: Source<UserPosition | null> = state;

function hear(position: UserPosition): void {
  if (!Number.isFinite(position.lat) || !Number.isFinite(position.lon)) return;
  state.set(position);
  setFix(position.lat, position.lon);
  lookForAds(position);
}

/** Watches as soon as that is allowed, which `asks` asks for; gives the function that ends it. */
export function start(asks = true): () => void {
  const known = knownFix();
  if (known && !state.read()) state.set({ ...known, speedMs: null, headingDeg: null, atMs: 0 });

  let isWanted = true;
  let endWatch: (() => void) | null = null;
  let isStarting = false;
  const watch = async (asks: boolean): Promise<void> => {
    if (endWatch || isStarting) return;
    isStarting = true;
    try {
      const { granted } = await (asks ? location.foreground.request() : location.foreground.get());
      if (granted && isWanted)
        endWatch = await location.watch({ accuracy: "high", intervalMs: EVERY_MS }, hear);
      if (!isWanted) endWatch?.();
    } catch (error) {
      caught("MapScreen.watch")(error);
    }
    isStarting = false;
  };
  // The user may have allowed it elsewhere meanwhile.
  const again = () => void watch(false);
  const ends = [appState.onChange(again), isDriving.onChange(again)];
  void watch(asks);
  return () => {
    isWanted = false;
    for (const end of ends) end();
    endWatch?.();
  };
}
