// What a recorded drive looks like. There is one file per drive beside this one;
// record.ts makes them, and the browser plays them in place of its own position.

import type { Names } from "../region/types.ts";

/** A phone that has not moved yet has no heading. */
export type Fix = [
  tMs: number,
  lat: number,
  lon: number,
  speedMs: number,
  headingDeg: number | null,
  accuracyM: number,
];

export type Drive = {
  id: string;
  name: Names;
  /** What happens on the way. */
  about: Names;
  mode: "car" | "walk";
  /** Where the driver meant to go, when the drive is about navigation. */
  destination: { lat: number; lon: number; name: Names } | null;
  /** About one a second; a longer gap is a lost signal. */
  rows: Fix[];
};
