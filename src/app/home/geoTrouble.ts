// What keeps the app from knowing where the phone is, and what the user can do about it.
import { links } from "../../platform/links";
import { location } from "../../platform/location";

export type GeoTrouble = "denied" | "off";

interface GeoState {
  trouble: GeoTrouble | null;
  /** The system may still show its question. */
  canAskAgain: boolean;
}

const FINE: GeoState = { trouble: null, canAskAgain: true };

/** A phone that cannot tell is left in peace. */
export async function findTrouble(): Promise<GeoState> {
  try {
    const { granted, canAskAgain } = await location.foreground.get();
    if (!granted) return { trouble: "denied", canAskAgain };
    return (await location.servicesOn()) ? FINE : { trouble: "off", canAskAgain: true };
  } catch {
    return FINE;
  }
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
    if (await location.lastKnown(KNOWN_MAX_MS)) return settle();
    if (isOver) return;
    const stop = await location.watch({ accuracy: "balanced", intervalMs: WATCH_MS }, settle);
    if (isOver) stop();
    else stopWatch = stop;
  };
  void search().catch(settle);
  return end;
}
