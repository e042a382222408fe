// The place where the map opens and by whose sun it is day or night: the last one that anybody knew, kept
// over restarts. Both script contexts tell theirs.
import * as v from "valibot";
import { KEYS } from "../core/config";
import { caught } from "../core/navlog/record";
import type { LatLon } from "../core/position";
import { stored } from "../core/stored";
import { location } from "../platform/location";

const degrees = v.pipe(v.number(), v.finite());
const record = stored<LatLon | null>(KEYS.lastKnownCoord, v.object({ lat: degrees, lon: degrees }), null);

let known: LatLon | null = null;

/** Positions that are no numbers change nothing. */
export function setFix(lat: unknown, lon: unknown): void {
  if (!Number.isFinite(lat) || !Number.isFinite(lon)) return;
  known = { lat: Number(lat), lon: Number(lon) };
  void record.write(known);
}

/** At once; null where nobody ever knew. */
export function knownFix(): LatLon | null {
  known ??= record.peek();
  return known;
}

/** The same, from the phone's store. */
export async function readKnown(): Promise<LatLon | null> {
  known ??= await record.read();
  return known;
}

/** The known position; `force` asks the phone even when there is one. Never asks the user for anything. */
export async function ensureFix(force = false): Promise<LatLon | null> {
  if (known && !force) return known;
  await readKnown();
  try {
    const { granted } = await location.foreground.get();
    const last = granted ? await location.lastKnown() : null;
    if (last) setFix(last.lat, last.lon);
  } catch (error) {
    caught("mapstyle.ensureFix")(error);
  }
  return known;
}
