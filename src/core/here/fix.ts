// A position as everybody is given it.
import * as v from "valibot";
import type { Position } from "../../platform/location.types";

const number = v.pipe(v.number(), v.finite());
const orNull = v.fallback(v.nullable(number), null);

export const Fix = v.object({
  lat: number,
  lon: number,
  /** When the position was true, in milliseconds; 0 when nobody knows. */
  ts: v.fallback(number, 0),
  /** In metres a second; null when nobody can tell. */
  speed: orNull,
  /** Direction of travel in degrees, clockwise from north. */
  heading: orNull,
  /** Radius of accuracy in metres. */
  acc: orNull,
  /** Made up by another app. */
  mock: v.fallback(v.boolean(), false),
});
export type Fix = v.InferOutput<typeof Fix>;

const known = (value: number | null): number | null => (value !== null && value >= 0 ? value : null);

export const fixOf = (position: Position): Fix => ({
  lat: position.lat,
  lon: position.lon,
  ts: position.atMs,
  speed: known(position.speedMs),
  heading: known(position.headingDeg),
  acc: position.accuracyM,
  mock: position.mocked,
});

/** Null and negative speeds are standing still. */
export const speedKmh = ({ speed }: Pick<Fix, "speed">): number => (speed && speed > 0 ? speed * 3.6 : 0);
