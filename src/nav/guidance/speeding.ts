// Notices that somebody drives too fast, and for how long.
import { isWithin } from "../../core/elapsed";

const RESET_KMH = 5;
const TRIGGER_KMH = 10;
const LASTS_MS = 5000;
const REPEAT_MS = 60_000;

export interface Speeding {
  /** Since when; 0 while nobody speeds. */
  readonly sinceMs: number;
  readonly isDue: boolean;
}

/** `warnedAt`: when the driver was last warned. */
export function watchSpeed(
  sinceMs: number,
  {
    speedKmh,
    limitKmh,
    warnedAt,
    nowMs,
  }: { speedKmh: number; limitKmh: number | null; warnedAt: number; nowMs: number },
): Speeding {
  if (limitKmh === null || speedKmh <= limitKmh + RESET_KMH) return { sinceMs: 0, isDue: false };
  if (speedKmh <= limitKmh + TRIGGER_KMH) return { sinceMs, isDue: false };
  if (!sinceMs) return { sinceMs: nowMs, isDue: false };
  return { sinceMs, isDue: !isWithin(LASTS_MS, sinceMs, nowMs) && !isWithin(REPEAT_MS, warnedAt, nowMs) };
}
