// What the guidance asks of features that come after it. `app/wiring.ts` hands their functions in, for they know
// the guidance themselves.
import { caught } from "../core/navlog/record";
import type { LinePoint } from "./api";

export interface Partners {
  /** Counts what comes of a highlighted point; others are ignored. */
  markHighlight?(poiId: string, what: "route" | "arrive"): void;
  /** Offers an ad to somebody who has just arrived. */
  offerAd?(trigger: "arrive"): void;
  /** Keeps the map along a new line for when there is no network. */
  keepMapAlong?(points: readonly LinePoint[]): void;
}

let partners: Partners = {};

/** Those of an earlier call stay, unless they are named again. */
export function setPartners(next: Partners): void {
  partners = { ...partners, ...next };
}

/**
 * Whatever goes wrong with a partner costs no turn.
 * @package
 */
export function tellPartners(tell: (all: Readonly<Partners>) => void): void {
  try {
    tell(partners);
  } catch (error) {
    caught("route.partners")(error);
  }
}
