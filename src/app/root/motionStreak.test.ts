import { expect, test } from "vitest";
import { motionRule, motionStreak } from "./motionStreak";

/** Seconds, metres driven so far, and the speed in km/h where the phone tells one. */
type Row = [atS: number, wayM: number, kmh?: number];

test.each<[string, boolean, Row[], boolean[]]>([
  [
    "three fast samples",
    false,
    [
      [0, 0, 20],
      [5, 28, 20],
      [10, 56, 18],
    ],
    [false, false, true],
  ],
  [
    "a slow one between them",
    false,
    [
      [0, 0, 20],
      [5, 28, 20],
      [10, 40, 17],
      [15, 68, 20],
    ],
    [false, false, false, false],
  ],
  [
    "two are enough on the way to a destination",
    true,
    [
      [0, 0, 10],
      [5, 14, 10],
    ],
    [false, true],
  ],
  [
    "without a speed the way tells",
    true,
    [
      [0, 0],
      [10, 60],
      [20, 120],
    ],
    [false, false, true],
  ],
  [
    "standing still a position drifts",
    true,
    [
      [0, 0],
      [2, 14],
      [4, 28],
      [6, 42],
    ],
    [false, false, false, false],
  ],
  [
    "an old sample says nothing",
    true,
    [
      [0, 0],
      [70, 400],
      [80, 460],
      [90, 520],
    ],
    [false, false, false, true],
  ],
])("%s", (_, hasDest, rows, begins) => {
  const hasBegun = motionStreak(motionRule(hasDest));
  const samples = rows.map(([atS, wayM, kmh = 0]) => ({
    lat: 12 + wayM / 111_195,
    lon: 100,
    speedMs: kmh / 3.6,
    atMs: atS * 1000,
  }));
  expect(samples.map(hasBegun)).toEqual(begins);
});
