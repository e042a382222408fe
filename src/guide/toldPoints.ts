// The points that were told or refused on this trip. The last ones are kept, so that neither a script context that
// starts anew nor the other one tells them again.
import * as v from "valibot";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";
import { memory } from "./memory";

/** More do not lie within earshot. */
const KEPT = 30;
const kept = stored<readonly string[]>(KEYS.toldPoints, v.array(v.string()), []);

export function setToldPoints(ids: Iterable<string>): void {
  memory.toldPoints = new Set(ids);
  void kept.write([...memory.toldPoints].slice(-KEPT));
}

/** Learns what the other script context told. */
export async function loadToldPoints(): Promise<void> {
  const ids = await kept.read();
  if (ids.some((id) => !memory.toldPoints.has(id)))
    memory.toldPoints = new Set([...memory.toldPoints, ...ids]);
}
