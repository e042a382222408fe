// The hand-drawn part of the region: how far it reaches, where capes, bays, hills and rivers lie.
// Everything else is grown from this and the seed. Positions are kilometres east and north of the
// south-west corner.

import type { Pt } from "./plane.ts";

/** The part that is drawn by hand and stays as it is. */
export const CORE = { widthKm: 64, heightKm: 56, villages: 56 };

/** For a bigger region raise these three: coast, hills, villages and roads go on beyond the core. */
export const PLAN = {
  seed: "rattanawari",
  south: 12.36,
  west: 101.62,
  midLat: 12.6,
  widthKm: CORE.widthKm,
  heightKm: CORE.heightKm,
  villages: CORE.villages,
};

/** The mainland's shore from west to east, before bays and rocks are worn into it. */
export const SHORE: Pt[] = [
  [-6, 21],
  [0, 19.5],
  [5, 17.2],
  [10, 18.4],
  [14, 16.2],
  [17.5, 11.8],
  [20, 11.2],
  [22.5, 14.5],
  [26, 19.4],
  [30, 21.4],
  [35, 20.6],
  [39, 17.8],
  [43, 17.2],
  [47, 13.2],
  [50, 8.6],
  [52, 8.2],
  [54.5, 11.2],
  [59, 10.2],
  [64, 6.4],
  [70, 4],
];

export type Island = { key: string; at: Pt; longKm: number; wideKm: number; turnDeg: number; peakM: number };
export const ISLANDS: Island[] = [
  { key: "big", at: [10.6, 6.2], longKm: 3.1, wideKm: 1.5, turnDeg: 62, peakM: 190 },
  { key: "small", at: [32.2, 10.4], longKm: 1.7, wideKm: 0.9, turnDeg: 20, peakM: 95 },
  { key: "rock", at: [35.6, 8.4], longKm: 0.55, wideKm: 0.35, turnDeg: 130, peakM: 50 },
  { key: "bird", at: [54.4, 3.6], longKm: 0.8, wideKm: 0.5, turnDeg: 95, peakM: 60 },
];

export type Hill = { at: Pt; longKm: number; wideKm: number; turnDeg: number; peakM: number };
export const HILLS: Hill[] = [
  // the range that parts the two provinces, with the pass where the roads cross it
  { at: [47.4, 40], longKm: 9, wideKm: 2.6, turnDeg: 80, peakM: 560 },
  { at: [46.8, 28.6], longKm: 5, wideKm: 1.7, turnDeg: 97, peakM: 300 },
  { at: [47.2, 20.6], longKm: 3, wideKm: 1.4, turnDeg: 80, peakM: 210 },
  // the forest in the north
  { at: [38, 50], longKm: 8, wideKm: 4, turnDeg: 15, peakM: 690 },
  { at: [25, 53], longKm: 6, wideKm: 3, turnDeg: 165, peakM: 430 },
  { at: [58, 48], longKm: 7, wideKm: 4, turnDeg: 35, peakM: 620 },
  // lone hills in the plain and on the capes
  { at: [18.6, 13.6], longKm: 2.2, wideKm: 1.1, turnDeg: 70, peakM: 165 },
  { at: [50.8, 11.2], longKm: 2.3, wideKm: 1, turnDeg: 80, peakM: 180 },
  { at: [22, 31], longKm: 1.7, wideKm: 1, turnDeg: 40, peakM: 210 },
  { at: [5.5, 40], longKm: 3.6, wideKm: 1.8, turnDeg: 120, peakM: 290 },
  { at: [38.6, 27.4], longKm: 1.3, wideKm: 0.8, turnDeg: 10, peakM: 150 },
  { at: [60, 27], longKm: 3, wideKm: 1.6, turnDeg: 60, peakM: 260 },
];

export type River = { key: string; widthM: number; course: Pt[] };
/** From the spring to the mouth; the last point lies in the sea. */
export const RIVERS: River[] = [
  {
    key: "wari",
    widthM: 95,
    course: [
      [31, 58],
      [30.5, 53],
      [32.4, 48.5],
      [33.6, 44],
      [32, 39.6],
      [28.6, 36],
      [27.6, 31.6],
      [30, 27.8],
      [30.4, 24],
      [29.4, 20.4],
      [29.2, 19],
    ],
  },
  {
    key: "west",
    widthM: 45,
    course: [
      [13, 58],
      [12.4, 52],
      [14.6, 46],
      [13.6, 40],
      [10.6, 35.4],
      [11.4, 30],
      [9, 25],
      [9.2, 20.6],
      [9.4, 17],
    ],
  },
  {
    key: "east",
    widthM: 60,
    course: [
      [53.4, 44],
      [54.6, 39.6],
      [52.6, 34.4],
      [54, 29],
      [52.8, 23],
      [55, 17.4],
      [55.4, 13],
      [55.8, 9.4],
    ],
  },
  {
    key: "north",
    widthM: 22,
    course: [
      [41.5, 44],
      [39, 40.5],
      [36.6, 38.6],
      [32.2, 38.8],
    ],
  },
  {
    key: "orchard",
    widthM: 18,
    course: [
      [43.4, 33],
      [41.6, 29.6],
      [42.2, 25],
      [41, 20.8],
      [41.4, 16.6],
    ],
  },
  {
    key: "plain",
    widthM: 16,
    course: [
      [19, 42],
      [18.4, 37.4],
      [20, 33.6],
      [18.6, 28],
      [19.4, 22.6],
      [22, 18.8],
      [23.8, 14.6],
    ],
  },
];

/** The reservoir: round pools that run into one another along the drowned valley. */
export const LAKE: { at: Pt; radiusKm: number }[] = [
  { at: [33.4, 45], radiusKm: 1.15 },
  { at: [33, 46.8], radiusKm: 1.35 },
  { at: [32.2, 48.8], radiusKm: 1 },
  { at: [34.9, 47.8], radiusKm: 0.8 },
  { at: [31, 47.2], radiusKm: 0.75 },
];
/** The dam closes the valley south of this line. */
export const DAM: Pt = [33.6, 43.95];
