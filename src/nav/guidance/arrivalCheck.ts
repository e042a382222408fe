// Decides whether the driver has arrived, or is about to.
import { isWithin } from "../../core/elapsed";
import type { GuideParams } from "./guideParams";

/** Slower than this the driver stands; up to the other speed a standstill still goes on. */
const STANDS_KMH = 5;
const CRAWLS_KMH = 8;

export interface DestProgressInput {
  /** The straight distance to the destination, and the one left along the road. */
  dm: number;
  roadM: number;
  /** Whether there is a road at all; without one `roadM` says nothing. */
  hasRoad: boolean;
  speedKmh: number;
  guide: GuideParams;
  /** When the standstill near the destination began; 0 without one. */
  stopAt: number;
  now: number;
  /** So long a standstill must last. */
  stopMs: number;
  alreadyAlmost: boolean;
}

export interface DestProgress {
  arrived: boolean;
  /** Due to be told that the destination is close. */
  almost: boolean;
  newStopAt: number;
}

export function evalDestProgress(input: DestProgressInput): DestProgress {
  const { dm, roadM, hasRoad, speedKmh, guide, stopAt, now, stopMs, alreadyAlmost } = input;
  const within = (straightM: number, alongM = straightM): boolean =>
    dm <= straightM && (!hasRoad || roadM <= alongM);
  const there =
    speedKmh <= guide.DEST_ARRIVE_MAX_KMH && within(guide.DEST_ARRIVE_M, 1.5 * guide.DEST_ARRIVE_M);
  if (there) return { arrived: true, almost: false, newStopAt: 0 };

  let newStopAt = 0;
  if (within(guide.DEST_STOP_M) && speedKmh <= CRAWLS_KMH) {
    newStopAt = stopAt || (speedKmh < STANDS_KMH ? now : 0);
    const stoodLongEnough = stopAt > 0 && speedKmh < STANDS_KMH && !isWithin(stopMs, stopAt, now);
    if (stoodLongEnough) return { arrived: true, almost: false, newStopAt };
  }
  return { arrived: false, almost: !alreadyAlmost && within(guide.DEST_ALMOST_M), newStopAt };
}
