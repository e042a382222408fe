// A position as everything that follows a trip is given it.
import * as v from "valibot";
import { isWithin } from "../../core/elapsed";
import type { Position } from "../../platform/location.types";

const number = v.pipe(v.number(), v.finite());
const orNull = v.fallback(v.nullable(number), null);

export const Fix = v.object({
  lat: number,
  lon: number,
  /** When the position was true, in milliseconds; 0 when nobody knows. */
  ts: v.fallback(number, 0),
  /** In metres a second; null when the phone cannot tell. */
  speed: orNull,
  /** Direction of travel in degrees, clockwise from north. */
  heading: orNull,
  /** Radius of accuracy in metres. */
  acc: orNull,
  /** Made up by another app. */
  mock: v.fallback(v.boolean(), false),
});
export type Fix = v.InferOutput<typeof Fix>;

/** Who delivered a fix: the background task, the watch of the screens or the heartbeat. */
export type FixSource = "задача" | "подписка" | "подстраховка";

export const fixOf = (position: Position): Fix => ({
  lat: position.lat,
  lon: position.lon,
  ts: position.atMs,
  speed: position.speedMs,
  heading: position.headingDeg,
  acc: position.accuracyM,
  mock: position.mocked,
});

/** Null and negative speeds are standing still. */
export const speedKmh = ({ speed }: Pick<Fix, "speed">): number => (speed && speed > 0 ? speed * 3.6 : 0);

const QUIET_MS = 20_000;

/** The newest time that was told, and when that was by the phone's clock. */
export interface Newest {
  ts: number;
  heardMs: number;
}

/**
 * What a delivery tells anew. The watch tells positions one by one, and the background task the same ones again,
 * several at once and sometimes minutes late. But a time may also be wrong, or come from another clock than the
 * others: when nothing newer follows, the last position counts all the same.
 */
export function newsIn(batch: readonly Fix[], newest: Newest | null, nowMs: number): readonly Fix[] {
  let newestTs = newest?.ts ?? 0;
  const news = batch.filter(({ ts, mock }) => {
    if (mock) return true;
    if (ts > 0 && ts < newestTs) return false;
    newestTs = Math.max(newestTs, ts);
    return true;
  });
  const isLate = newest !== null && isWithin(QUIET_MS, newest.heardMs, nowMs);
  return news.length > 0 || isLate ? news : batch.slice(-1);
}
