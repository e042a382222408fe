// How fast the driver goes, for everything that shows it.
import { derive } from "../../../core/derive";
import { useSource } from "../../../core/useSource";
import { guideState } from "../../../drive/guide/guideState";
import { routeState } from "../../../nav/routeState";

/** So much above the limit nobody minds. */
const TOLERANCE_KMH = 5;

/** Faster than the road allows. */
const speeding = derive(
  [guideState, routeState],
  ({ speedKmh }, { limit }) => limit !== null && speedKmh > limit + TOLERANCE_KMH,
);

export const useSpeeding = (): boolean => useSource(speeding);
/** A dash while the car stands: a 0 would look like a fault. */
export const useSpeedText = (): string =>
  useSource(guideState, ({ speedKmh }) => (speedKmh > 0 ? String(speedKmh) : "—"));
export const useLimit = (): number | null => useSource(routeState, ({ limit }) => limit);
