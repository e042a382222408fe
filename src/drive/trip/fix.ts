// A position as everything that follows a trip is given it.
import type { Position } from "../../platform/location.types";

export interface Fix {
  lat: number;
  lon: number;
  /** When the position was true, in milliseconds. */
  ts: number;
  /** In metres a second; null when the phone cannot tell. */
  speed: number | null;
  /** Direction of travel in degrees, clockwise from north. */
  heading: number | null;
  /** Radius of accuracy in metres. */
  acc: number | null;
  /** Made up by another app. */
  mock: boolean;
}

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
