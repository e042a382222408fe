// Now and then the phone finds itself kilometres away for a moment. Whoever followed it there would count the way
// there and back, and hear of a route that was never left.
import { SPD_MAX_MS } from "../../core/geo";
import { metresBetween } from "../../core/position";
import type { Fix } from "./fix";

const LEAP_M = 500;

/** The last position that counts. */
let sure: Fix | null = null;
/** A later one that nobody could have reached since: the next position shows what it was worth. */
let doubtful: Fix | null = null;

function isLeap(from: Fix, to: Fix): boolean {
  const seconds = Math.max(0, to.ts - from.ts) / 1000;
  return metresBetween(from, to) > LEAP_M + SPD_MAX_MS * seconds;
}

/** Holds such a position back until the next one: that leads away from it, or brings it along. */
export function withoutOutliers(batch: readonly Fix[]): readonly Fix[] {
  const fixes: Fix[] = [];
  for (const fix of batch) {
    if (!fix.mock) {
      if (sure && isLeap(sure, fix)) {
        const isToldAgain = fix.ts > 0 && fix.ts === doubtful?.ts;
        if (!doubtful || isToldAgain) {
          doubtful = fix;
          continue;
        }
        fixes.push(doubtful);
      }
      sure = fix;
      doubtful = null;
    }
    fixes.push(fix);
  }
  return fixes;
}
