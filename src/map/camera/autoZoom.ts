// While the map follows a driver, it shows more of the road at speed, and comes nearer before a maneuver.
import { isWithin } from "../../core/elapsed";
import { type GuideState, onState as onGuideState } from "../../guide/guideState";
import { nextManeuver } from "../../nav/route/ahead";
import { autoZoomLevel, maneuverZoomThreshold } from "./cameraMath";
import { mayMoveByItself } from "./following";
import { move, sceneNow, shownNow, told, two } from "./mapScene";

const GAP_MS = 8000;
const LEAST_CHANGE = 0.5;
/**
 * Coming nearer and letting go have different distances: at 60 km/h a maneuver counts as near from
 * 650 m, and stops counting only beyond 910 m. In between the last answer stays, so the zoom does
 * not flip back and forth.
 */
const HYSTERESIS = 1.4;
const BOOST = 1.3;
const BOOSTED_MAX = 18.2;

let zoomedMs = 0;
let isNearManeuver = false;

function zoomBySpeed({ speedKmh }: Pick<GuideState, "speedKmh">): void {
  const { autoZoom, running } = sceneNow();
  if (!autoZoom || !running || !mayMoveByItself() || isWithin(GAP_MS, zoomedMs)) return;
  const distM = nextManeuver()?.dist;
  const fromM = maneuverZoomThreshold(speedKmh);
  if (distM === undefined || distM > fromM * HYSTERESIS) isNearManeuver = false;
  else if (distM <= fromM) isNearManeuver = true;
  const base = autoZoomLevel(speedKmh);
  const zoom = isNearManeuver ? Math.min(BOOSTED_MAX, base + BOOST) : base;
  const before = shownNow().zoom;
  // From 16.8 to 16.4 at 20 km/h is too little to move the map; from 16.8 to 16 at 40 km/h is
  // enough.
  if (Math.abs(zoom - before) < LEAST_CHANGE) return;
  // Set before the move, so one that does not come about also holds off the next try for 8
  // seconds.
  zoomedMs = Date.now();
  if (!move({ zoom, durationMs: 0 }, "autoZoom.zoomTo")) return;
  told({
    reason: isNearManeuver ? "maneuver" : "speed",
    zoom: two(zoom),
    prev_zoom: two(before),
    kmh: Math.round(speedKmh),
    ...(distM !== undefined && { dist_to_maneuver: Math.round(distM) }),
  });
}

/** While there is a map; gives the function that ends it. */
export function start(): () => void {
  zoomedMs = 0;
  isNearManeuver = false;
  return onGuideState(zoomBySpeed);
}
