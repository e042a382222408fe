// What keeps the app from knowing where the phone is.
import { location } from "../../platform/location";

export interface GeoState {
  /** "denied" by the user, or "off": the phone finds itself for no app. */
  trouble: "denied" | "off" | null;
  /** The system may still show its question. */
  canAskAgain: boolean;
}

export const GEO_FINE: GeoState = { trouble: null, canAskAgain: true };

/** Asks the user nothing. A phone that cannot tell is left in peace. */
export async function findTrouble(): Promise<GeoState> {
  try {
    const { granted, canAskAgain } = await location.foreground.get();
    if (!granted) return { trouble: "denied", canAskAgain };
    return (await location.servicesOn()) ? GEO_FINE : { trouble: "off", canAskAgain: true };
  } catch {
    return GEO_FINE;
  }
}
