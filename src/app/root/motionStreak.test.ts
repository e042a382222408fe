import { expect, test } from "vitest";
import { motionRule, motionStreak } from "./motionStreak";

/** Seconds, metres driven so far, the speed in km/h where the phone tells one, and the accuracy in metres. */
type Row = [atS: number, wayM: number, kmh?: number, accuracyM?: number];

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
    "indoors a position leaps to and fro, until the car drives off",
    true,
    [
      [0, 0, 0, 30],
      [5, 60, 0, 30],
      [10, 0, 0, 30],
      [15, 60, 0, 30],
      [20, 110, 0, 30],
      [25, 160, 0, 30],
    ],
    [false, false, false, false, false, true],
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
  const samples = rows.map(([atS, wayM, kmh = 0, accuracyM = 5]) => ({
    lat: 12 + wayM / 111_195,
    lon: 100,
    speedMs: kmh / 3.6,
    atMs: atS * 1000,
    accuracyM,
  }));
  expect(samples.map(hasBegun)).toEqual(begins);
});
