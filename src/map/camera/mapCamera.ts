// The map screen's camera: it follows the driver, turns the way ahead up, comes nearer before a maneuver,
// and shows a route or a trip whole. One finger on the map takes it over, `recenterHere` gives it back.
import { derive } from "../../core/derive";
import { isWithin } from "../../core/elapsed";
import { relAngle } from "../../core/geo";
import { caught, record } from "../../core/navlog/record";
import { flushNow } from "../../core/navlog/upload";
import type { LatLon } from "../../core/position";
import { createState } from "../../core/state";
import { note } from "../../core/traceLog";
import { type GuideState, onState as onGuideState } from "../../drive/guide/guideState";
import { bearingAhead, nextManeuver } from "../../nav/route/ahead";
import { getState as routeNow, routeState } from "../../nav/routeState";
import { keyboard } from "../../platform/keyboard";
import { location } from "../../platform/location";
import type { CameraMove, CameraView, Region } from "../../platform/MapView.types";
import { CHIPS_ROOM } from "../mapLayout";
import { knownFix } from "../style/knownPosition";
import { mapView } from "../theMap";
import {
  autoZoomLevel,
  boundsOf,
  fmtBox,
  frameFor,
  type LatLonPair,
  type Margins,
  maneuverZoomThreshold,
} from "./cameraMath";

/** What the camera has to know of the screen. */
export interface Scene {
  running: boolean;
  width: number;
  height: number;
  /** What the overlays at the top and at the foot cover. */
  padT: number;
  stackH: number;
  inset: { top?: number; bottom?: number };
  /** How far the map leans in the chosen style. */
  pitch: number;
  autoZoom: boolean;
}

const LOW_ZOOM = 12;
const NEAR_ZOOM = 15;
const START_ZOOM = 14;
const PHUKET: CameraView["center"] = [98.3923, 7.8804];

const AUTO_ZOOM_GAP_MS = 8000;
const LEAST_ZOOM_CHANGE = 0.5;
const MANEUVER_HYSTERESIS = 1.4;
const MANEUVER_BOOST = 1.3;
const BOOSTED_MAX = 18.2;

const HEADING_FLOOR_KMH = 12;
const SMOOTHING = 0.35;
/** A larger turn is taken at once. */
const SMOOTHED_STEP_DEG = 60;
const LEAST_TURN_DEG = 6;
const TURN_GAP_MS = 1000;
const TURN_MS = 600;

/** Nothing moves by itself while the map has only just opened. */
const RESTORE_AFTER_MS = 2000;
const AUTO_AFTER_MS = 2500;
const RECENTER_MS = 500;
const SETTLE_MS = 250;
const FIT_MS = 600;
const LEAVE_MAX_MS = 800;
const KEYBOARD_MAX_MS = 1500;
const TOLD_AFTER_FIT_MS = 5000;

const routeLine = derive([routeState], ({ line }) => line);

/** What is shown whole stays clear of the buttons along the right edge. */
export const ASIDE = { left: 40, right: 88 } as const;

/** Whether the map follows the driver. */
export const follow = createState(true);

const NO_SCENE: Scene = {
  running: false,
  width: 0,
  height: 0,
  padT: 0,
  stackH: 0,
  inset: {},
  pitch: 0,
  autoZoom: true,
};

const fresh = () => ({
  mountedMs: Date.now(),
  zoom: START_ZOOM,
  bearing: 0,
  smoothed: null as number | null,
  goodHeading: null as number | null,
  turnedMs: 0,
  autoZoomedMs: 0,
  isNearManeuver: false,
  pending: { pitch: false, zoom: false, bearing: false },
  recenteredMs: 0,
  fit: null as { atMs: number; want: string; left: number } | null,
  left: null as (() => void) | null,
});

let scene = NO_SCENE;
let its = fresh();
export const sceneNow = (): Readonly<Scene> => scene;

const two = (n: number): number => Number(n.toFixed(2));
export const currentZoom = (): number => its.zoom;

function told(payload: Record<string, unknown>): void {
  record("map_auto_zoom", payload);
  flushNow(true);
}

/** Gives whether there is a map to move; it may still refuse. */
function move(to: CameraMove, where: string): boolean {
  try {
    mapView()
      .setCamera(to)
      .catch(() => {});
    return true;
  } catch (error) {
    caught(`MapScreen.${where}`)(error);
    return false;
  }
}

const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
/** The way ahead on the route, else the last direction that was surely one. */
const wayUp = (): number | null => bearingAhead() ?? its.goodHeading;

/** Where the map opens. */
export function initialView(): Pick<CameraView, "center" | "zoom"> {
  const known = knownFix();
  return { center: known ? [known.lon, known.lat] : PHUKET, zoom: START_ZOOM };
}

// While following

const isRecentering = (): boolean => isWithin(RECENTER_MS + SETTLE_MS, its.recenteredMs);

/** Zooms by speed, and nearer before a maneuver. */
function autoZoom({ speedKmh }: Pick<GuideState, "speedKmh">): void {
  if (!scene.autoZoom || !scene.running || !follow.read()) return;
  if (isWithin(AUTO_AFTER_MS, its.mountedMs) || isRecentering()) return;
  if (isWithin(AUTO_ZOOM_GAP_MS, its.autoZoomedMs)) return;
  const distM = nextManeuver()?.dist;
  const fromM = maneuverZoomThreshold(speedKmh);
  if (distM === undefined || distM > fromM * MANEUVER_HYSTERESIS) its.isNearManeuver = false;
  else if (distM <= fromM) its.isNearManeuver = true;
  const base = autoZoomLevel(speedKmh);
  const zoom = its.isNearManeuver ? Math.min(BOOSTED_MAX, base + MANEUVER_BOOST) : base;
  if (Math.abs(zoom - its.zoom) < LEAST_ZOOM_CHANGE) return;
  its.autoZoomedMs = Date.now();
  if (!move({ zoom, durationMs: 0 }, "autoZoom.zoomTo")) return;
  told({
    reason: its.isNearManeuver ? "maneuver" : "speed",
    zoom: two(zoom),
    prev_zoom: two(its.zoom),
    kmh: Math.round(speedKmh),
    ...(distM !== undefined && { dist_to_maneuver: Math.round(distM) }),
  });
}

/** Turns the map so that the way ahead is up. */
function camBearing({ heading, speedKmh }: Pick<GuideState, "heading" | "speedKmh">): void {
  const isGood = heading !== null && Number.isFinite(heading) && speedKmh >= HEADING_FLOOR_KMH;
  if (isGood) its.goodHeading = heading;
  if (!follow.read() || isWithin(AUTO_AFTER_MS, its.mountedMs)) return;
  const ahead = bearingAhead();
  if (ahead === null && !scene.running) return;
  const wanted = ahead ?? (isGood ? heading : null);
  if (wanted === null) return;
  const turn = its.smoothed === null ? 0 : relAngle(wanted, its.smoothed);
  const isSmooth = its.smoothed !== null && Math.abs(turn) <= SMOOTHED_STEP_DEG;
  const bearing = isSmooth ? ((its.smoothed ?? 0) + SMOOTHING * turn + 360) % 360 : wanted;
  its.smoothed = bearing;
  if (isRecentering() || isWithin(TURN_GAP_MS, its.turnedMs)) return;
  if (Math.abs(relAngle(bearing, its.bearing)) < LEAST_TURN_DEG) return;
  its.turnedMs = Date.now();
  move({ bearing, durationMs: TURN_MS }, "camBearing.setStop");
}

function turnedTo(bearing: number | null): void {
  if (bearing === null) return;
  its.smoothed = bearing;
  its.turnedMs = Date.now();
}

/** Brings back what a fit or the user had changed, once the map follows again. */
function flatRestore(): void {
  if (!follow.read() || isWithin(RESTORE_AFTER_MS, its.mountedMs)) return;
  const { pending } = its;
  const bearing = pending.bearing ? wayUp() : null;
  turnedTo(bearing);
  const zooms = pending.zoom && its.zoom < LOW_ZOOM;
  its.pending = { pitch: false, zoom: false, bearing: false };
  if (!pending.pitch && !zooms && bearing === null) return;
  const to = {
    ...(pending.pitch && { pitch: scene.pitch }),
    ...(zooms && { zoom: NEAR_ZOOM }),
    ...(bearing !== null && { bearing }),
    durationMs: 0,
  };
  // The view follows once it is drawn anew. Before that it would go near at once, to wherever it looks.
  setTimeout(() => move(to, "flatRestore.setStop"));
}

function tripStart(): void {
  if (!follow.read()) {
    its.pending.zoom = true;
    follow.set(true);
    return;
  }
  if (its.zoom < LOW_ZOOM && move({ zoom: NEAR_ZOOM, durationMs: 0 }, "tripStart.setStop"))
    told({ reason: "trip_start", zoom: NEAR_ZOOM, prev_zoom: its.zoom });
}

/** The follow button. */
export function toggleFollow(): void {
  if (!follow.read()) its.pending = { ...its.pending, pitch: true, zoom: true };
  follow.set(!follow.read());
}

/** The button that brings the map back to the driver. */
export async function recenterHere(): Promise<void> {
  const { lastFix } = routeNow();
  // The end of an earlier trip may lie far behind.
  if (!lastFix || !scene.running) {
    its.pending = { pitch: true, zoom: true, bearing: true };
    follow.set(true);
    return;
  }
  const bearing = wayUp();
  const isLow = its.zoom < LOW_ZOOM;
  its.recenteredMs = Date.now();
  turnedTo(bearing);
  its.pending = { pitch: false, zoom: false, bearing: false };
  const center = [lastFix.lon, lastFix.lat] as const;
  const before = its.zoom;
  try {
    await mapView().setCamera({
      center,
      ...(isLow && { zoom: NEAR_ZOOM }),
      ...(bearing !== null && { bearing }),
      pitch: scene.pitch,
      durationMs: RECENTER_MS,
    });
    told({ reason: "here", zoom: isLow ? NEAR_ZOOM : before, prev_zoom: before, center: rounded(center) });
  } catch (error) {
    caught("MapScreen.recenterHere.setStop")(error);
  }
  follow.set(true);
}

const rounded = (center: readonly number[]): number[] => center.map((degrees) => Number(degrees.toFixed(4)));

// Showing something whole

/** Ends following, and resolves once the view has stopped. */
export async function leaveFollow(): Promise<void> {
  if (!follow.read()) return;
  const left = new Promise<void>((resolve) => {
    its.left = resolve;
  });
  follow.set(false);
  await Promise.race([left, wait(LEAVE_MAX_MS)]);
}

/** `why` is for the journal and the trace, in the words that those know. */
export type FitReason = "маршрут" | "поездка" | "рубрика";
const JOURNAL_REASONS: Readonly<Record<FitReason, string>> = {
  маршрут: "route_fit",
  поездка: "fit",
  рубрика: "rubric_fit",
};

export function fitFrame(
  why: FitReason,
  points: readonly LatLonPair[],
  margins: Margins,
  keepBearing = false,
  durationMs = FIT_MS,
): void {
  const { width, height, inset } = scene;
  const bearing = keepBearing ? its.bearing : 0;
  const frame = frameFor(points, width, height, margins, inset, bearing);
  if (!frame) return;
  const { center, zoom } = frame;
  const want = `${why} ${fmtBox(boundsOf(points))} z${zoom.toFixed(2)}`;
  const { top, right, bottom, left } = margins;
  const shift = inset.top ? `верх ${inset.top}` : inset.bottom ? `низ ${inset.bottom}` : "0";
  note(
    `подгонка ${want}, экран ${width}x${height}, поля ${[top, right, bottom, left].join("/")}, сдвиг ${shift}, поворот ${Math.round(bearing)}`,
  );
  its.fit = { atMs: Date.now(), want, left: 2 };
  its.pending.pitch = true;
  if (!move({ center, zoom, bearing, pitch: 0, durationMs }, "fitFrame.easeTo")) return;
  told({
    reason: JOURNAL_REASONS[why],
    zoom: two(zoom),
    prev_zoom: two(its.zoom),
    center: rounded(center),
    why,
  });
}

const FLY_MS = 400;

/** About as high as the panel of a point stands. */
const PANEL = 300;

/** Shows a place that was chosen from a list above its panel; `about` is for the journal. */
export async function flyTo({ lat, lon }: LatLon, about: Readonly<Record<string, unknown>>): Promise<void> {
  const place = [lon, lat] as const;
  await leaveFollow();
  const { running, height, padT, stackH, inset } = scene;
  const top = running ? padT : padT + CHIPS_ROOM;
  try {
    const at = await mapView().project(place);
    const middle = (height + (inset.top ?? 0) - (inset.bottom ?? 0)) / 2;
    const wanted = (top + height - stackH - PANEL) / 2;
    const center = await mapView().unproject({ x: at.x, y: middle + at.y - wanted });
    mapView()
      .setCamera({ center, durationMs: FLY_MS })
      .catch(() => {});
    told({ reason: "poi_select", ...about, center: rounded(place), zoom: two(its.zoom) });
  } catch (error) {
    caught("MapScreen.chipItem.flyTo")(error);
  }
}

async function whenKeyboardIsGone(): Promise<void> {
  if (!keyboard.read()) return;
  let end = () => {};
  const hidden = new Promise<void>((resolve) => {
    end = keyboard.onChange((height) => {
      if (height === 0) resolve();
    });
  });
  await Promise.race([hidden.then(() => wait(SETTLE_MS)), wait(KEYBOARD_MAX_MS)]);
  end();
}

async function routePoints(): Promise<readonly LatLonPair[]> {
  const { line, dest } = routeNow();
  if (line && line.points.length > 1) return line.points;
  if (!dest) return [];
  let here: LatLon | null = null;
  try {
    here = await location.lastKnown(60_000);
  } catch (error) {
    caught("MapScreen.fitRoute.pos")(error);
  }
  return [[dest.lat, dest.lon], ...(here ? [[here.lat, here.lon] as const] : [])];
}

/** Shows the route from here to the destination. */
async function fitRoute(): Promise<void> {
  const points = await routePoints();
  if (points.length < 2) return;
  await whenKeyboardIsGone();
  // Who has set off meanwhile looks at the road.
  if (scene.running) return;
  await leaveFollow();
  if (scene.running) return;
  fitFrame("маршрут", points, { ...ASIDE, top: scene.padT + 104, bottom: scene.stackH + 72 });
}

// What the map view and the screen tell

export function followEnded(): void {
  its.left?.();
  its.left = null;
}

/** The camera's part in a finished move of the map. */
export function regionChanged({ bounds, zoom, bearing, byUser }: Region): void {
  if (byUser) follow.set(false);
  its.zoom = zoom;
  its.bearing = bearing;
  const { fit } = its;
  if (!fit || byUser || !isWithin(TOLD_AFTER_FIT_MS, fit.atMs)) return;
  note(`кадр после подгонки (${fit.want}): видно ${fmtBox(bounds)} z${zoom.toFixed(2)}`);
  fit.left -= 1;
  if (fit.left === 0) its.fit = null;
}

export function setScene(next: Scene): void {
  const before = scene;
  scene = next;
  if (before === NO_SCENE) return;
  if (next.running && !before.running) tripStart();
  if (next.pitch === before.pitch) return;
  // A map that shows something whole stays flat until it follows again.
  if (!its.pending.pitch) move({ pitch: next.pitch, durationMs: RECENTER_MS }, "flatRestore.setStop");
  flatRestore();
}

/** A new way to the destination is shown whole, but not to somebody who drives. */
export function showRoute(): void {
  if (routeLine.read() && !scene.running) void fitRoute();
}

/** From the screen's opening to its end; gives the function that ends it. */
export function start(): () => void {
  its = fresh();
  scene = NO_SCENE;
  follow.set(true);
  const ends = [
    follow.onChange(flatRestore),
    onGuideState(autoZoom),
    onGuideState(camBearing),
    routeLine.onChange(showRoute),
  ];
  return () => {
    for (const end of ends) end();
    scene = NO_SCENE;
  };
}
