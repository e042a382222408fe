// A stop on the way: first the driver sees what it costs, then decides.
import type { LatLon } from "../../core/here/position";
import { lineOf, type RouteLine, routeVariants } from "../api";
import { changeProgress } from "../progress";
import { type Destination, emit, getState, type RouteStop } from "../routeState";
import { adopt, plan, queryFor } from "./planning";
import { savePlan } from "./storedPlan";

export interface StopPreview {
  /** Minutes that the stop adds; 1 at least. */
  addMin: number;
  /** The way by the stop is of another kind than the one before. */
  viaFast: boolean;
}

/** What the driver looks at; the line is null until it is known. */
interface Preview {
  readonly dest: Destination;
  readonly stop: RouteStop;
  line: RouteLine | null;
}
let pending: Preview | null = null;

/** The minutes that the way without the stop would still take. */
function minutesWithout(withStop: RouteLine): number {
  const { line, variants, remainKm } = getState();
  if (!line) return withStop.min;
  const base = variants.find(({ tag }) => tag === withStop.tag) ?? line;
  const left = line.km > 0 && remainKm !== null ? Math.min(1, remainKm / line.km) : 1;
  return base.min * left;
}

/** Null when there is no way by the stop, or the driver looks at another one or goes elsewhere by now. */
export async function previewStop(stop: RouteStop, from: LatLon): Promise<StopPreview | null> {
  const { dest } = getState();
  if (!dest) return null;
  const its: Preview = { dest, stop, line: null };
  pending = its;
  const reply = await routeVariants(await queryFor(from, dest, stop));
  const first = reply.routes?.[0];
  if (!first?.points?.length || pending !== its || getState().dest !== dest) return null;
  const line = lineOf(first);
  its.line = line;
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
  if (!chosen?.line || chosen.dest !== getState().dest) return;
  const { stop, line } = chosen;
  await adopt(line, null, { stop, variants: [line], limit: null });
}

export async function removeStop(from: LatLon): Promise<void> {
  if (!getState().stop) return;
  emit({ stop: null });
  // Without a network now, the way past it is found later, in whichever script context.
  changeProgress({ wantsRoad: true });
  await savePlan();
  await plan(from);
}
