// Where the driver is going and how far the guidance has got: the one record that the guidance keeps and
// everybody else reads. Each script context has its own; what they share lies in the store.

import type { LatLon } from "../core/here/position";
import { caught } from "../core/navlog/record";
import { createListeners } from "../core/state/listeners";
import type { Source } from "../core/state/state";
import type { Vehicle } from "../drive/vehicle";
import type { Maneuver, RouteLine } from "./api";
import type { LinePos } from "./line/routeGeometry";

export type { LinePoint, Maneuver, RouteLine, RouteTag } from "./api";

/** Further fields of a caller's record stay with it. */
export interface Destination extends LatLon {
  name?: string | null;
  /** Only of a known point. */
  poiId?: string | null;
}

/** An intermediate stop. */
export interface RouteStop extends LatLon {
  name?: string | null;
  cat?: string | null;
}

export interface RouteState {
  readonly dest: Destination | null;
  /** The line being followed. Without one the guidance goes by straight distances. */
  readonly line: RouteLine | null;
  readonly variants: readonly RouteLine[];
  readonly maneuvers: readonly Maneuver[];
  /** The maneuver to be announced next, and the metres to it. */
  readonly manIdx: number;
  readonly manDist: number | null;
  /** Kilometres left: along the line, or as the crow flies. */
  readonly remainKm: number | null;
  readonly remainRoad: boolean;
  /** A route is being asked for; the line before it stays in use. */
  readonly planning: boolean;
  /** The speed limit in km/h. */
  readonly limit: number | null;
  readonly stop: RouteStop | null;
  readonly lastFix: LatLon | null;
  /** How the driver travelled at the last position. */
  readonly vehicle: Vehicle;
  /** The furthest place reached on the line. */
  readonly prog: LinePos | null;
  /** The vehicle was changed because nobody walks that fast; the driver has not seen the notice yet. */
  readonly autoSwitchNotice: { readonly to: Vehicle } | null;
}

let state: RouteState = {
  dest: null,
  line: null,
  variants: [],
  maneuvers: [],
  manIdx: 0,
  manDist: null,
  remainKm: null,
  remainRoad: false,
  planning: false,
  limit: null,
  stop: null,
  lastFix: null,
  vehicle: "car",
  prog: null,
  autoSwitchNotice: null,
};
const listeners = createListeners<RouteState>(caught("route.emit"));

export const getState = (): RouteState => state;
/** Gives the function that ends it. */
export const onState = listeners.add;
/** For screens: `useSource(routeState, (route) => route.dest)`. */
export const routeState: Source<RouteState> = { read: getState, onChange: onState };

/**
 * Changes what comes with every position. Listeners hear of it with the next `emit`.
 * @package
 */
export function keep(change: Partial<RouteState>): void {
  state = { ...state, ...change };
}

/** @package */
export function emit(change: Partial<RouteState> = {}): void {
  keep(change);
  listeners.tell(state);
}

export function ackAutoSwitchNotice(): void {
  if (state.autoSwitchNotice) emit({ autoSwitchNotice: null });
}
