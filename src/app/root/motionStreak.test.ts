/*
 * Feeds made-up drives to motionStreak and checks at which sample a drive begins. Each row of
 * figures becomes a fix, goes through the same motion steps from core/here, and only then reaches
 * the streak.
 */
import { expect, test } from "vitest";
import { moved, UNMOVED, withMotion } from "../../core/here/motion";
import { motionRule, motionStreak } from "./motionStreak";

const START_MS = Date.UTC(2026, 2, 7, 9);

/** Seconds, metres driven so far, the speed in km/h where the phone tells one, and the accuracy in metres. */
type Row = [atS: number, wayM: number, kmh?: number, accuracyM?: number];

// The last list answers row by row. A true also sets the streak back to 0, so in the indoor case
// the ninth row is false again: it counts as 1 of the 2 needed.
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
      [5, 14],
      [10, 2],
      [15, 16],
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
      [30, 210, 0, 30],
      [35, 260, 0, 30],
      [40, 310, 0, 30],
    ],
    [false, false, false, false, false, false, false, true, false],
  ],
  [
    "at home the phone finds itself elsewhere, and stays there",
    true,
    [0, 0, 0, 0, 160, 160, 160, 160].map((wayM, i) => [5 * i, wayM, 0, 20]),
    Array(8).fill(false),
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
  // Made anew for each case, since the function it gives remembers the last sample and the streak.
  const hasBegun = motionStreak(motionRule(hasDest));
  let motion = UNMOVED;
  const samples = rows.map(([atS, wayM, kmh = 0, acc = 5]) => {
    // A degree of latitude is about 111,195 metres, so wayM lies due north of the start and
    // longitude needs no correction.
    const place = { lat: 12 + wayM / 111_195, lon: 100, ts: START_MS + atS * 1000 };
    const fix = { ...place, speed: kmh / 3.6, heading: null, acc, mock: false };
    motion = moved(motion, fix);
    return withMotion(fix, motion);
  });
  // The order matters here, as each answer depends on the samples before it.
  expect(samples.map(hasBegun)).toEqual(begins);
});
