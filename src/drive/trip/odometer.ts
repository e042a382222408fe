// How the positions of a trip become kilometres.
import * as v from "valibot";
import { usableSegment } from "../../core/geo";
import { metresBetween, scatterM } from "../../core/position";
import { Fix, isRepeated } from "./fix";

/**
 * The last real position of a trip with the kilometres up to it. They are one stored record: whenever the
 * program ends, and whichever script context wrote last, no way is counted twice and none is lost.
 */
export const Mark = v.object({
  ...Fix.entries,
  trip: v.string(),
  km: v.pipe(v.number(), v.finite()),
  /** A made-up position came since: nobody knows the way from here to the next one. */
  isCut: v.optional(v.boolean()),
});
export type Mark = v.InferOutput<typeof Mark>;

export interface Counted {
  mark: Mark | null;
  /** The real positions that lead somewhere. */
  news: readonly Fix[];
  mocked: number;
}

/**
 * The watch and the background task each tell a position every three seconds, but seldom the same one. From one to
 * the other the way is mostly too short to count, or made of their differing errors: so one of them is followed.
 */
const HARDLY_LATER_MS = 2000;
const isHardlyLater = (ts: number, newestTs: number): boolean =>
  ts > newestTs && ts - newestTs < HARDLY_LATER_MS;

const STANDING_MS = 0.5;
/** Less exact positions wander about by more than a car drives from one to the next. */
const VAGUE_M = 20;

/**
 * At a light the positions go on wandering about. While the phone says that it stands, they lead nowhere: the way
 * goes on from where it was. So nothing of it is lost when the phone drives, and says 0 for a speed it does not know.
 * Vague positions without a speed come from masts and Wi-Fi, in a car park or a tunnel, and leap about as well.
 */
function isStanding(from: Fix, to: Fix, apartM: number): boolean {
  const mayStand = to.speed === null ? (to.acc ?? 0) > VAGUE_M : to.speed < STANDING_MS;
  return mayStand && apartM <= scatterM(from.acc, to.acc);
}

const RECKONED_MAX_MS = 10_000;

/**
 * The way between two vague positions by the speed, which the phone measures by itself. Null when that cannot tell,
 * or the positions are farther apart than their errors explain.
 */
function reckonedM(from: Fix, to: Fix, apartM: number): number | null {
  const [fromAcc, toAcc] = [from.acc ?? 0, to.acc ?? 0];
  const ms = to.ts - from.ts;
  if (Math.max(fromAcc, toAcc) <= VAGUE_M || ms <= 0 || ms > RECKONED_MAX_MS) return null;
  if (from.speed === null || to.speed === null) return null;
  const drivenM = ((from.speed + to.speed) / 2) * (ms / 1000);
  return Math.abs(apartM - drivenM) <= fromAcc + toAcc ? drivenM : null;
}

/** `startKm` counts for a trip without a mark. */
export function count(before: Mark | null, batch: readonly Fix[], trip: string, startKm: number): Counted {
  let mark = before?.trip === trip ? before : null;
  const news: Fix[] = [];
  let mocked = 0;
  for (const fix of batch) {
    if (fix.mock) {
      mocked++;
      if (mark) mark = { ...mark, isCut: true };
      continue;
    }
    if (mark && (isRepeated(fix.ts, mark.ts) || isHardlyLater(fix.ts, mark.ts))) continue;
    const from = mark?.isCut ? null : mark;
    const apartM = from ? metresBetween(from, fix) : 0;
    if (from && isStanding(from, fix, apartM)) {
      mark = { ...from, ts: fix.ts, speed: fix.speed };
      continue;
    }
    news.push(fix);
    const wayM = (from && reckonedM(from, fix, apartM)) ?? apartM;
    // By masts alone a way shows only when it has grown long.
    const isWay = usableSegment(wayM) || (from && usableSegment(wayM - scatterM(from.acc, fix.acc)));
    mark = { ...fix, trip, km: (mark?.km ?? startKm) + (isWay ? wayM / 1000 : 0) };
  }
  return { mark, news, mocked };
}
