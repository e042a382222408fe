import { caught } from "../core/navlog/record";
import type { LatLon } from "../core/position";
import { getState } from "../nav/routeState";
import { location } from "../platform/location";
import type { Position } from "../platform/location.types";
import { isDriving } from "./driving";

const FRESH_MS = 30_000;

/** Where the user is, for something asked of the map; null when the phone cannot tell. `where` names the asker. */
export async function positionNow(where: string): Promise<Position | null> {
  try {
    return (await location.lastKnown(FRESH_MS)) ?? (await location.current("high"));
  } catch (error) {
    caught(where)(error);
    return null;
  }
}

/** The same for what is asked on the road: there the guidance knows it, in a tunnel too, and no phone has to look. */
export async function hereFor(where: string): Promise<LatLon | null> {
  // The end of an earlier trip may lie far behind.
  return (isDriving.read() && getState().lastFix) || positionNow(where);
}

/** For a new destination. Nobody waits for a position there: without one, the next one brings the way. */
export async function startFor(where: string): Promise<LatLon | null> {
  try {
    return await location.lastKnown(FRESH_MS);
  } catch (error) {
    caught(where)(error);
    return null;
  }
}
