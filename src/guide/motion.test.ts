/*
 * Checks how long a remembered heading counts.
 */
import { expect, test } from "vitest";
import { AT_REST, freshHeading, moved } from "./motion";

test("a heading says for 20 s where the driver looks, unless the clock was set back", () => {
  const fix = { lat: 0, lon: 0, speed: 3, heading: 90, headingSrc: "gps", acc: 5 } as const;
  // The fix at 7000 brings no heading, so 90 keeps its time, 4000; at 24,000 it is exactly 20 s
  // old.
  const motion = moved(moved(AT_REST, fix, 4000), { ...fix, heading: null }, 7000);
  expect([24_000, 24_001, 3000].map((now) => freshHeading(motion, now))).toEqual([90, null, null]);
});
