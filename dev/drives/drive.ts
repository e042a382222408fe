// What a recorded drive looks like. The files lie in data/, one per drive; record.ts makes them.

import type { Names } from "../region/types.ts";

/** Heading is -1 while the phone cannot tell it, as on the phone. */
export type Fix = [
  tMs: number,
  lat: number,
  lon: number,
  speedMs: number,
  headingDeg: number,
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
  fixes: Fix[];
};
