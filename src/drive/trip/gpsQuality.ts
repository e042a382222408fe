// How well the phone finds itself during a trip: the journal's summary of it at the end, and an event for
// each longer gap.
import * as v from "valibot";
import type { Fix } from "../../core/here/fix";
import { haversine } from "../../core/here/geo";

const number = v.fallback(v.optional(v.pipe(v.number(), v.finite()), 0), 0);

export const GpsQuality = v.object({
  /** Positions, then the same by accuracy: up to 10 m, 25 m, 50 m, 100 m, worse and unknown. */
  n: number,
  a10: number,
  a25: number,
  a50: number,
  a100: number,
  worse: number,
  noAcc: number,
  /** Times without a position for 20 s or more, in seconds. */
  gaps: number,
  gapMax: number,
  gapSum: number,
  lastTs: number,
  lastLat: number,
  lastLon: number,
});
export type GpsQuality = v.InferOutput<typeof GpsQuality>;

export const NO_QUALITY = v.parse(GpsQuality, {});

export interface GpsGap {
  sec: number;
  distM: number;
  /** The position after it. */
  fix: Fix;
}

const GAP_S = 20;

function accuracyField({ acc }: Fix): keyof GpsQuality {
  if (acc === null) return "noAcc";
  if (acc <= 10) return "a10";
  if (acc <= 25) return "a25";
  if (acc <= 50) return "a50";
  return acc <= 100 ? "a100" : "worse";
}

/** Takes positions that are new to it, oldest first. */
export function measure(
  before: GpsQuality,
  batch: readonly Fix[],
): { quality: GpsQuality; gaps: readonly GpsGap[] } {
  const quality = { ...before };
  const gaps: GpsGap[] = [];
  for (const fix of batch) {
    const { ts, lat, lon } = fix;
    if (!ts || ts === quality.lastTs) continue;
    quality.n++;
    quality[accuracyField(fix)]++;
    const sec = quality.lastTs ? Math.round((ts - quality.lastTs) / 1000) : 0;
    if (sec >= GAP_S) {
      quality.gaps++;
      quality.gapSum += sec;
      quality.gapMax = Math.max(quality.gapMax, sec);
      gaps.push({ sec, distM: Math.round(haversine(quality.lastLat, quality.lastLon, lat, lon)), fix });
    }
    quality.lastTs = ts;
    quality.lastLat = lat;
    quality.lastLon = lon;
  }
  return { quality, gaps };
}
