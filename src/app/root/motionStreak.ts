// Tells from a few positions that a drive has begun. Knows no clock and no phone: all it needs comes in.
import type { Moving } from "../../core/here/motion";
import { metresBetween, scatterM } from "../../core/here/position";

type Sample = Pick<Moving, "lat" | "lon" | "ts" | "acc" | "speed" | "speedErr">;

interface MotionRule {
  /** So many samples in a row at this speed or more. */
  count: number;
  speedKmh: number;
}

/** With a destination chosen a drive is expected, so less will do. */
export const motionRule = (hasDest: boolean): MotionRule =>
  hasDest ? { count: 2, speedKmh: 10 } : { count: 3, speedKmh: 18 };

const isTold = ({ speed, speedErr }: Sample): boolean => speed !== null && speed > 0 && speedErr === 0;

/** Indoors positions leap to and fro. Without a told speed only what leads farther than that is a way. */
const hasLeft = (from: Sample, to: Sample): boolean =>
  isTold(to) || metresBetween(from, to) > scatterM(from.acc, to.acc);

/** Gives a function that takes each sample and answers whether the drive began with it. */
export function motionStreak({ count, speedKmh }: MotionRule): (sample: Sample) => boolean {
  let last: Sample | null = null;
  let streak = 0;
  /** Where the streak began. */
  let from: Sample | null = null;
  return (sample) => {
    // Several watches may tell the same one.
    if (sample.ts === last?.ts) return false;
    const surelyMs = (sample.speed ?? 0) - sample.speedErr;
    if (streak === 0) from = last;
    last = sample;
    streak = surelyMs * 3.6 >= speedKmh ? streak + 1 : 0;
    if (streak < count || (from && !hasLeft(from, sample))) return false;
    streak = 0;
    return true;
  };
}
