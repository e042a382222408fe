// How the positions of a trip become kilometres.
import * as v from "valibot";
import { Fix } from "../../core/here/fix";
import { MAX_SEGMENT_M, MIN_SEGMENT_M } from "../../core/here/geo";
import { isAgain } from "../../core/here/news";
import { metresBetween, scatterM } from "../../core/here/position";

const number = v.pipe(v.number(), v.finite());

/**
 * The last position of a trip from which its way is measured, with the kilometres up to it. They are one stored
 * record: whenever the program ends, and whichever script context wrote last, no way is counted twice and none is
 * lost. Time and speed are those of the newest position, which may lie too near to be a way.
 */
export const Mark = v.object({
  ...Fix.entries,
  trip: v.string(),
  km: number,
  /** How far the speeds since then lead; null when that cannot be told. */
  drivenM: v.fallback(v.nullable(number), null),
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

const SLOW_MS = 2;
const RECKONED_MAX_MS = 10_000;

/** The way since the mark by the speed, which the phone measures by itself. */
function drivenSince(mark: Mark, to: Fix): number | null {
  const ms = to.ts - mark.ts;
  if (mark.drivenM === null || mark.speed === null || to.speed === null) return null;
  if (!to.ts || ms < 0 || ms > RECKONED_MAX_MS) return null;
  return mark.drivenM + ((mark.speed + to.speed) / 2) * (ms / 1000);
}

/**
 * The way from the mark to a position that lies so far from it; 0 while the phone stands, or cannot be told from one
 * that does: positions go on wandering about. Nothing is lost by that: the next one is measured from the same mark.
 */
function wayBetween(mark: Mark, to: Fix, apartM: number, drivenM: number | null): number {
  // The first position at rest ends a way, which may be a long one without signal.
  const stands = mark.speed === 0 && to.speed === 0;
  if (stands || ((to.speed ?? 0) < SLOW_MS && apartM <= scatterM(mark.acc, to.acc))) return 0;
  // Positions leap to and fro: the speed knows better, as far as their errors explain the difference.
  const isReckoned = drivenM !== null && Math.abs(apartM - drivenM) <= scatterM(mark.acc, to.acc) / 2;
  const wayM = isReckoned ? drivenM : apartM;
  return wayM < MIN_SEGMENT_M ? 0 : wayM;
}

/** Takes positions that are new to the mark, oldest first. `startKm` counts for a trip without a mark. */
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
    // Both script contexts count.
    if (mark && isAgain(mark.ts, fix.ts)) continue;
    const from = mark?.isCut ? null : mark;
    let km = mark?.km ?? startKm;
    if (from) {
      const apartM = metresBetween(from, fix);
      const drivenM = drivenSince(from, fix);
      const wayM = wayBetween(from, fix, apartM, drivenM);
      if (wayM === 0) {
        mark = { ...from, ts: fix.ts, speed: fix.speed, drivenM };
        continue;
      }
      // By masts alone a way shows only when it has grown long.
      if (wayM - scatterM(from.acc, fix.acc) <= MAX_SEGMENT_M) km += wayM / 1000;
    }
    news.push(fix);
    mark = { ...fix, trip, km, drivenM: 0 };
  }
  return { mark, news, mocked };
}
