// How fast the driver goes, for everything that shows it.

import { heardWithin } from "../../../core/screens/heardWithin";
import { useSource } from "../../../core/screens/useSource";
import { derive } from "../../../core/state/derive";
import { guideState } from "../../../guide/guideState";
import { userPosition } from "../../../map/userPosition";
import { routeState } from "../../../nav/routeState";

const KNOWN_MS = 10_000;

/** Whole km/h. In a tunnel, or with the location switched off, nobody knows it: that counts as 0. */
const speedNow = derive([guideState, heardWithin(KNOWN_MS, userPosition)], ({ speedKmh }, isKnown) =>
  isKnown ? speedKmh : 0,
);

/** So much above the limit nobody minds. */
const TOLERANCE_KMH = 5;

/** Faster than the road allows. */
const speeding = derive(
  [speedNow, routeState],
  (speedKmh, { limit }) => limit !== null && speedKmh > limit + TOLERANCE_KMH,
);

export const useSpeeding = (): boolean => useSource(speeding);
/** A dash while the car stands: a 0 would look like a fault. */
export const useSpeedText = (): string =>
  useSource(speedNow, (speedKmh) => (speedKmh > 0 ? String(speedKmh) : "—"));
export const useLimit = (): number | null => useSource(routeState, ({ limit }) => limit);
