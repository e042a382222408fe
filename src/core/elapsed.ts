/**
 * Whether a moment lies less than a window back. A moment in the future does not: the clock was set
 * back since then, and what waits for the window to pass would wait for hours or days.
 */
export function isWithin(windowMs: number, sinceMs: number, nowMs: number = Date.now()): boolean {
  const elapsedMs = nowMs - sinceMs;
  return elapsedMs >= 0 && elapsedMs < windowMs;
}
