// A stop on the way: first the driver sees what it costs, then decides.
import type { LatLon } from "../../core/position";
import { lineOf, type RouteLine, routeVariants } from "../api";
import { type Destination, emit, getState, type RouteStop } from "../routeState";
import { adopt, plan, queryFor } from "./planning";

export interface StopPreview {
  /** Minutes that the stop adds; 1 at least. */
  addMin: number;
  /** The way by the stop is of another kind than the one before. */
  viaFast: boolean;
}

let pending: { dest: Destination; stop: RouteStop; line: RouteLine } | null = null;

/** The minutes that the way without the stop would still take. */
function minutesWithout(withStop: RouteLine): number {
  const { line, variants, remainKm } = getState();
  if (!line) return withStop.min;
  const base = variants.find(({ tag }) => tag === withStop.tag) ?? line;
  const left = line.km > 0 && remainKm !== null ? Math.min(1, remainKm / line.km) : 1;
  return base.min * left;
}

/** Null when there is no way by the stop, or the driver has chosen another destination meanwhile. */
export async function previewStop(stop: RouteStop, from: LatLon): Promise<StopPreview | null> {
  const { dest } = getState();
  if (!dest) return null;
  const reply = await routeVariants(await queryFor(from, dest, stop));
  const first = reply?.routes?.[0];
  if (!first?.points?.length || getState().dest !== dest) return null;
  const line = lineOf(first);
  pending = { dest, stop, line };
  const { line: now } = getState();
  return {
    addMin: Math.max(1, Math.round(line.min - minutesWithout(line))),
    viaFast: now !== null && now.tag !== line.tag,
  };
}

export const cancelStopPreview = (): void => {
  pending = null;
};

/** Goes by the stop that was looked at last, unless the destination is another one by now. */
export async function confirmStop(): Promise<void> {
  const chosen = pending;
  pending = null;
  if (!chosen || chosen.dest !== getState().dest) return;
  const { stop, line } = chosen;
  await adopt(line, null, { stop, variants: [line], limit: null });
}

export async function removeStop(from: LatLon): Promise<void> {
  if (!getState().stop) return;
  emit({ stop: null });
  await plan(from);
}
