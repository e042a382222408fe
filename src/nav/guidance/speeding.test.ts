import { expect, test } from "vitest";
import { watchSpeed } from "./speeding";

/** Drives at some speeds for some seconds each, at a limit of 60; gives the seconds of the warnings. */
function warnings(...parts: readonly [speedKmh: number, seconds: number][]): number[] {
  const due: number[] = [];
  let sinceMs = 0;
  // Before the clock was set back.
  let warnedAt = 5_000_000;
  let nowMs = 1_000_000;
  for (const [speedKmh, seconds] of parts) {
    for (let s = 0; s < seconds; s++, nowMs += 1000) {
      const now = watchSpeed(sinceMs, { speedKmh, limitKmh: 60, warnedAt, nowMs });
      sinceMs = now.sinceMs;
      if (!now.isDue) continue;
      warnedAt = nowMs;
      due.push(nowMs / 1000 - 1000);
    }
  }
  return due;
}

test("well above the limit for 5 s, a driver is warned once a minute", () => {
  expect(warnings([69, 300])).toEqual([]);
  expect(warnings([71, 130])).toEqual([5, 65, 125]);
  expect(warnings([71, 3], [66, 10], [71, 3])).toEqual([13]);
  expect(warnings([71, 3], [65, 1], [71, 4])).toEqual([]);
});
