// Tells from a few positions that a drive has begun. Knows no clock and no phone: all it needs comes in.
import { metresBetween, scatterM } from "../../core/position";
import type { Position } from "../../platform/location.types";

type Sample = Pick<Position, "lat" | "lon" | "speedMs" | "atMs" | "accuracyM">;

interface MotionRule {
  /** So many samples in a row at this speed or more. */
  count: number;
  speedKmh: number;
}

/** With a destination chosen a drive is expected, so less will do. */
export const motionRule = (hasDest: boolean): MotionRule =>
  hasDest ? { count: 2, speedKmh: 10 } : { count: 3, speedKmh: 18 };

const STILL_M = 15;
const GAP_MS = { least: 1000, most: 60_000 };

/** Many phones give no speed while the app is idle: then the way since the last sample tells. */
function speedMsOf(sample: Sample, last: Sample | null): number {
  if (sample.speedMs && sample.speedMs > 0) return sample.speedMs;
  const gapMs = last ? sample.atMs - last.atMs : 0;
  if (!last || gapMs <= GAP_MS.least || gapMs >= GAP_MS.most) return 0;
  const distM = metresBetween(last, sample);
  return distM > STILL_M ? distM / (gapMs / 1000) : 0;
}

/** Indoors positions leap to and fro. Without a speed only what leads farther than that is a way. */
const hasLeft = (from: Sample, to: Sample): boolean =>
  (to.speedMs ?? 0) > 0 || metresBetween(from, to) > scatterM(from.accuracyM, to.accuracyM);

/** Gives a function that takes each sample and answers whether the drive began with it. */
export function motionStreak({ count, speedKmh }: MotionRule): (sample: Sample) => boolean {
  let last: Sample | null = null;
  let streak = 0;
  /** Where the streak began. */
  let from: Sample | null = null;
  return (sample) => {
    const kmh = speedMsOf(sample, last) * 3.6;
    if (streak === 0) from = last;
    last = sample;
    streak = kmh >= speedKmh ? streak + 1 : 0;
    if (streak < count || (from && !hasLeft(from, sample))) return false;
    streak = 0;
    return true;
  };
}
