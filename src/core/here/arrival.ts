// What a position that has just come tells anew, and whether it tells of the present. Its own time and the phone's
// clock are two clocks, either of which may be wrong or be set: what counts is how the one goes on while the other does.
import { isWithin } from "../elapsed";
import type { Fix } from "./fix";

const AGAIN_MS = 2000;

/**
 * Several streams tell each position, or one found a moment later. Of the two, one is enough: the way between them
 * is made of their differing errors.
 */
export const isAgain = (beforeTs: number, ts: number): boolean => ts >= beforeTs && ts - beforeTs < AGAIN_MS;

const QUIET_MS = 20_000;

/** The newest time that was told, and when that was by the phone's clock. */
export interface Newest {
  ts: number;
  heardMs: number;
}

/**
 * What a delivery tells anew. The watch tells positions one by one, and the background task the same ones again,
 * several at once and sometimes minutes late. But a time may also be wrong, or come from another clock than the
 * others: when nothing newer follows, the last position counts all the same.
 */
export function newsIn(batch: readonly Fix[], newest: Newest | null, nowMs: number): readonly Fix[] {
  let newestTs = newest?.ts ?? 0;
  const news = batch.filter(({ ts, mock }) => {
    if (mock) return true;
    if (ts > 0 && ts < newestTs) return false;
    newestTs = Math.max(newestTs, ts);
    return true;
  });
  const isLate = newest !== null && isWithin(QUIET_MS, newest.heardMs, nowMs);
  return news.length > 0 || isLate ? news : batch.slice(-1);
}

export interface Arrivals {
  /** How much later than its own time a position usually comes, by the phone's clock. */
  readonly delayMs: number;
  /** The last one that came much later; null after one that did not. */
  readonly late: { readonly ts: number; readonly nowMs: number } | null;
}
/** As if the clock were right. */
export const NO_ARRIVALS: Arrivals = { delayMs: 0, late: null };

const LATE_MS = 10_000;

export function arrived({ delayMs, late }: Arrivals, ts: number, nowMs: number): Arrivals {
  const itsMs = nowMs - ts;
  if (itsMs <= delayMs + LATE_MS) return { delayMs: Math.min(delayMs, itsMs), late: null };
  if (late && isAgain(late.ts, ts)) return { delayMs, late };
  // Positions that were held back come faster than they were found. These do not: the clock was set.
  const isClockSet = late !== null && ts > late.ts && (nowMs - late.nowMs) * 2 >= ts - late.ts;
  return isClockSet ? { delayMs: itsMs, late: null } : { delayMs, late: { ts, nowMs } };
}
