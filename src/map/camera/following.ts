// The map follows the driver, with the way ahead up, until a finger takes it over or something is shown whole.
// Then it gets back what was changed meanwhile: zoom, direction and pitch.
import { isWithin } from "../../core/elapsed";
import { relAngle } from "../../core/here/geo";
import { ANY_AGE_MS, here } from "../../core/here/here";
import { caught } from "../../core/navlog/record";
import { createState } from "../../core/state/state";
import { type GuideState, onState as onGuideState } from "../../guide/guideState";
import { bearingAhead } from "../../nav/route/ahead";
import { mapView } from "../theMap";
import { move, rounded, type Scene, sceneNow, shownNow, told, wait } from "./mapScene";

const LOW_ZOOM = 12;
const NEAR_ZOOM = 15;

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
export const SETTLE_MS = 250;
const LEAVE_MAX_MS = 800;

/** Whether the map follows the driver. */
export const follow = createState(true);

/** What the map gets back once it follows again. */
interface Pending {
  pitch: boolean;
  zoom: boolean;
  bearing: boolean;
}
const NOTHING: Pending = { pitch: false, zoom: false, bearing: false };

const fresh = () => ({
  openedMs: Date.now(),
  recenteredMs: 0,
  pending: NOTHING,
  /** Told when the view has stopped following. */
  left: null as (() => void) | null,
});
let view = fresh();

const STRAIGHT = {
  /** Where up is on its way to. */
  smoothed: null as number | null,
  /** The last direction that was surely one. */
  good: null as number | null,
  turnedMs: 0,
};
let heading = { ...STRAIGHT };

const isRecentering = (): boolean => isWithin(RECENTER_MS + SETTLE_MS, view.recenteredMs);
const hasJustOpened = (): boolean => isWithin(AUTO_AFTER_MS, view.openedMs);
/** Whether the map may come nearer or turn by itself. */
export const mayMoveByItself = (): boolean => follow.read() && !hasJustOpened() && !isRecentering();

const wayUp = (): number | null => bearingAhead() ?? heading.good;

/** Turns the map so that the way ahead is up. */
function turn({ heading: driven, speedKmh }: Pick<GuideState, "heading" | "speedKmh">): void {
  const isGood = driven !== null && Number.isFinite(driven) && speedKmh >= HEADING_FLOOR_KMH;
  if (isGood) heading.good = driven;
  if (!follow.read() || hasJustOpened()) return;
  const ahead = bearingAhead();
  if (ahead === null && !sceneNow().running) return;
  const wanted = ahead ?? (isGood ? driven : null);
  if (wanted === null) return;
  const { smoothed } = heading;
  const by = smoothed === null ? 0 : relAngle(wanted, smoothed);
  const isSmooth = smoothed !== null && Math.abs(by) <= SMOOTHED_STEP_DEG;
  const bearing = isSmooth ? (smoothed + SMOOTHING * by + 360) % 360 : wanted;
  heading.smoothed = bearing;
  if (!mayMoveByItself() || isWithin(TURN_GAP_MS, heading.turnedMs)) return;
  if (Math.abs(relAngle(bearing, shownNow().bearing)) < LEAST_TURN_DEG) return;
  heading.turnedMs = Date.now();
  move({ bearing, durationMs: TURN_MS }, "camBearing.setStop");
}

function turnedTo(bearing: number | null): void {
  if (bearing !== null) heading = { ...heading, smoothed: bearing, turnedMs: Date.now() };
}

/** Brings back what a fit or the user had changed, once the map follows again. */
function restore(): void {
  if (!follow.read() || isWithin(RESTORE_AFTER_MS, view.openedMs)) return;
  const { pending } = view;
  const bearing = pending.bearing ? wayUp() : null;
  turnedTo(bearing);
  const zooms = pending.zoom && shownNow().zoom < LOW_ZOOM;
  view.pending = NOTHING;
  if (!pending.pitch && !zooms && bearing === null) return;
  const to = {
    ...(pending.pitch && { pitch: sceneNow().pitch }),
    ...(zooms && { zoom: NEAR_ZOOM }),
    ...(bearing !== null && { bearing }),
    durationMs: 0,
  };
  // The view follows once it is drawn anew. Before that it would go near at once, to wherever it looks.
  setTimeout(() => move(to, "flatRestore.setStop"));
}

/** The map lies flat until it follows again. */
export function layFlat(): void {
  view.pending = { ...view.pending, pitch: true };
}

function tripStart(): void {
  if (!follow.read()) {
    view.pending = { ...view.pending, zoom: true };
    follow.set(true);
    return;
  }
  const { zoom } = shownNow();
  if (zoom < LOW_ZOOM && move({ zoom: NEAR_ZOOM, durationMs: 0 }, "tripStart.setStop"))
    told({ reason: "trip_start", zoom: NEAR_ZOOM, prev_zoom: zoom });
}

export function sceneChanged(before: Scene, now: Scene): void {
  if (now.running && !before.running) tripStart();
  if (now.pitch === before.pitch) return;
  if (!view.pending.pitch) move({ pitch: now.pitch, durationMs: RECENTER_MS }, "flatRestore.setStop");
  restore();
}

/** The follow button. */
export function toggleFollow(): void {
  if (!follow.read()) view.pending = { ...view.pending, pitch: true, zoom: true };
  follow.set(!follow.read());
}

/** The button that brings the map back to the driver. */
export async function recenterHere(): Promise<void> {
  const at = here(ANY_AGE_MS);
  const { running, pitch } = sceneNow();
  // Before and after a trip the phone may have been elsewhere since.
  if (!at || !running) {
    view.pending = { pitch: true, zoom: true, bearing: true };
    follow.set(true);
    return;
  }
  const bearing = wayUp();
  const { zoom: before } = shownNow();
  const isLow = before < LOW_ZOOM;
  view.recenteredMs = Date.now();
  turnedTo(bearing);
  view.pending = NOTHING;
  const center = [at.lon, at.lat] as const;
  try {
    await mapView().setCamera({
      center,
      ...(isLow && { zoom: NEAR_ZOOM }),
      ...(bearing !== null && { bearing }),
      pitch,
      durationMs: RECENTER_MS,
    });
    told({ reason: "here", zoom: isLow ? NEAR_ZOOM : before, prev_zoom: before, center: rounded(center) });
  } catch (error) {
    caught("MapScreen.recenterHere.setStop")(error);
  }
  follow.set(true);
}

/** Ends following, and resolves once the view has stopped. */
export async function leaveFollow(): Promise<void> {
  if (!follow.read()) return;
  const left = new Promise<void>((resolve) => {
    view.left = resolve;
  });
  follow.set(false);
  await Promise.race([left, wait(LEAVE_MAX_MS)]);
  view.left = null;
}

/** The map view has stopped following: it was told to, or a finger has taken it over. */
export function followEnded(): void {
  if (!view.left) follow.set(false);
  view.left?.();
  view.left = null;
}

/** While there is a map; gives the function that ends it. */
export function start(): () => void {
  view = fresh();
  heading = { ...STRAIGHT };
  follow.set(true);
  const ends = [follow.onChange(restore), onGuideState(turn)];
  return () => {
    for (const end of ends) end();
  };
}
