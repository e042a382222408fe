// What a position that has just come tells anew, and whether it tells of the present. Its own time and the phone's
// clock are two clocks, either of which may be wrong or be set: what counts is how the one goes on while the other does.
import type { Fix } from "./fix";

const AGAIN_MS = 2000;

/**
 * Several streams tell each position, or one found a moment later. Of the two, one is enough: the way between them
 * is made of their differing errors.
 */
export const isAgain = (beforeTs: number, ts: number): boolean => ts >= beforeTs && ts - beforeTs < AGAIN_MS;

const QUIET_MS = 20_000;
/** How much later than its own time a position comes differs by so much. */
const DELAYS_MS = 5000;

/** The phone stops the one clock while it sleeps, and anybody may set the other. */
export const clocks = () => ({ nowMs: Date.now(), upMs: performance.now() });
export type Clocks = ReturnType<typeof clocks>;

interface Newest {
  ts: number;
  heard: Clocks;
}

/** Whether a time is one of now although a newer one was told: that one was wrong, or came from a clock set back since. */
function isOfNow(ts: number, { ts: newestTs, heard }: Newest, { nowMs, upMs }: Clocks): boolean {
  const wentMs = nowMs - heard.nowMs;
  return upMs - heard.upMs >= QUIET_MS || (wentMs < 0 && Math.abs(ts - newestTs - wentMs) < DELAYS_MS);
}

/**
 * Gives a function that leaves of each delivery what it tells anew. The watch tells positions one by one, and the
 * background task the same ones again, several at once and sometimes minutes late. But a time may also be wrong: when
 * nothing newer follows, the last position counts all the same. `newestTs` is named by who shares a record with the
 * other script context, which may know newer ones.
 */
export function createNews(): (batch: readonly Fix[], newestTs?: number) => readonly Fix[] {
  let newest: Newest | null = null;
  return (batch, knownTs) => {
    const heard = clocks();
    if (knownTs !== undefined && knownTs !== newest?.ts) newest = { ts: knownTs, heard };
    let newestTs = newest?.ts ?? 0;
    const inOrder = batch.filter(({ ts, mock }) => {
      if (mock) return true;
      if (ts > 0 && ts < newestTs) return false;
      newestTs = Math.max(newestTs, ts);
      return true;
    });
    const last = batch.at(-1);
    const news = inOrder.length === 0 && last && newest && isOfNow(last.ts, newest, heard) ? [last] : inOrder;
    const ts = news.findLast(({ mock }) => !mock)?.ts;
    if (ts) newest = { ts, heard };
    return news;
  };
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
