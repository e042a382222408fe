// What the user can do when the app does not know where the phone is, and when to say so.
import { findTrouble, GEO_FINE, type GeoState } from "../../core/here/geoTrouble";
import { findHere } from "../../core/here/here";
import { createState, setFields } from "../../core/state/state";
import { watchHere } from "../../drive/trip/sources";
import { links } from "../../platform/links";
import { location } from "../../platform/location";

const state = createState(GEO_FINE);
export const { read, onChange } = state;

/** Looks again what is in the way; the top of the map says it, with the button that mends it. */
export async function refresh(): Promise<GeoState> {
  setFields(state, await findTrouble());
  return read();
}

/** Opens the system's question or its settings. Whether it helped, `findTrouble` tells. */
export async function mend({ trouble, canAskAgain }: GeoState): Promise<void> {
  try {
    if (trouble === "off") await location.askServicesOn();
    else if (canAskAgain) await location.foreground.request();
    else await links.openAppSettings();
  } catch {
    // The user declined.
  }
}

const KNOWN_MAX_MS = 120_000;
const PATIENCE_MS = 4000;
const WATCH_MS = 1000;

/** Tells when the search for the first position has become long, and when it is over. Gives the function that ends it. */
export function followSearch(tell: (isLong: boolean) => void): () => void {
  let isOver = false;
  let stopWatch: (() => void) | null = null;
  const timer = setTimeout(() => tell(true), PATIENCE_MS);
  const end = () => {
    isOver = true;
    clearTimeout(timer);
    stopWatch?.();
    stopWatch = null;
  };
  const settle = () => {
    if (isOver) return;
    end();
    tell(false);
  };
  const search = async () => {
    if (await findHere("root.followSearch", KNOWN_MAX_MS)) return settle();
    if (isOver) return;
    const stop = await watchHere({ accuracy: "balanced", intervalMs: WATCH_MS }, settle);
    if (isOver) stop();
    else stopWatch = stop;
  };
  void search().catch(settle);
  return end;
}
