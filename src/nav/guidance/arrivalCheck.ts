// Decides whether the driver has arrived, or is about to.
import { isWithin } from "../../core/elapsed";
import type { GuideParams } from "./guideParams";

/** Slower than this the driver stands. At the place it still goes on up to the other speed; farther off a queue moves. */
const STANDS_KMH = 5;
const CRAWLS_KMH = 8;
/** Who stands so long at the place has arrived. Farther off it may be a red light. */
const PARKED_MS = 12_000;
const RED_LIGHT_MS = 2 * 60_000;

export interface DestProgressInput {
  /** The straight distance to the destination. */
  dm: number;
  /** The same to where a car can stop for it: a beach may lie far from the end of its road. */
  parkM: number;
  /** What is left along the road. */
  roadM: number;
  /** Whether there is a road at all; without one `roadM` says nothing. */
  hasRoad: boolean;
  speedKmh: number;
  guide: GuideParams;
  /** When the standstill near the destination began; 0 without one. */
  stopAt: number;
  now: number;
  alreadyAlmost: boolean;
}

export interface DestProgress {
  arrived: boolean;
  /** Due to be told that the destination is close. */
  almost: boolean;
  newStopAt: number;
}

export function evalDestProgress(input: DestProgressInput): DestProgress {
  const { dm, parkM, roadM, hasRoad, speedKmh, guide, stopAt, now, alreadyAlmost } = input;
  const isRoadWithin = (metres: number): boolean => !hasRoad || roadM <= metres;
  const isThere = dm <= guide.DEST_ARRIVE_M && isRoadWithin(1.5 * guide.DEST_ARRIVE_M);
  if (isThere && speedKmh <= guide.DEST_ARRIVE_MAX_KMH) return { arrived: true, almost: false, newStopAt: 0 };

  const isWithinReach = (metres: number): boolean => parkM <= metres && isRoadWithin(metres);
  const isClose = parkM <= guide.DEST_ARRIVE_M;
  const stands = speedKmh < STANDS_KMH;
  let newStopAt = 0;
  if (isWithinReach(guide.DEST_STOP_M) && (stands || (isClose && speedKmh <= CRAWLS_KMH))) {
    newStopAt = stopAt || (stands ? now : 0);
    const stoodLongEnough =
      stopAt > 0 && stands && !isWithin(isClose ? PARKED_MS : RED_LIGHT_MS, stopAt, now);
    if (stoodLongEnough) return { arrived: true, almost: false, newStopAt };
  }
  return { arrived: false, almost: !alreadyAlmost && isWithinReach(guide.DEST_ALMOST_M), newStopAt };
}
