// What each position means to the guidance: the speed limit, the next turn, whether the car is still on its line,
// the way that is left. Nothing here waits for the server.

import { metresBetween } from "../../core/here/position";
import { caught, record } from "../../core/navlog/record";
import { getVehicle, mainDrivingVehicle, setVehicle, type Vehicle } from "../../drive/vehicle";
import { nearestOnLine, placeAt, pointAt } from "../line/routeGeometry";
import { findMissingRoad } from "../route/destination";
import { readFollowing, type Sight, see } from "../route/followedLine";
import { plan } from "../route/planning";
import { savePlan, saveProgress } from "../route/storedPlan";
import { type Destination, emit, getState, keep, type RouteStop } from "../routeState";
import { findDeparture } from "./departure";
import { watchDestination } from "./destProgress";
import { followTurns } from "./followTurns";
import { type GuideParams, guide as guideFor } from "./guideParams";
import { endEpisode, leaveRoute } from "./offRoute";
import { HEADING_MIN_KMH, weakFix } from "./offRouteDetector";
import { updateLimit, warnOfSpeeding } from "./speedLimit";
import { checkAutoSwitch, initAutoSwitchState } from "./walkAutoSwitch";

/** From farther away than this nobody visits a stop. */
const OFF_ROAD_M = 500;

const autoSwitch = initAutoSwitchState();
let lastFixAt = 0;

/** Nobody walks that fast: the vehicle becomes what the driver usually drives. */
async function leaveWalking({ speedKmh, accM, atMs }: Sight): Promise<Vehicle> {
  if (!checkAutoSwitch(autoSwitch, { speedKmh, accM, ts: atMs })) return "walk";
  const to = await mainDrivingVehicle();
  await setVehicle(to);
  record("mode_auto_switch", { from: "walk", to, kmh: Math.round(speedKmh) });
  emit({ autoSwitchNotice: { to } });
  const { dest, lastFix } = getState();
  if (dest && lastFix) plan(lastFix, "автопереключение режима").catch(caught("route.modeSwitch"));
  return to;
}

/** Measures the way that is left from the furthest place reached: turning back makes it no longer. */
function measureWay(sight: Sight, dest: Destination): void {
  const { line, furthest = null } = readFollowing() ?? {};
  if (line) {
    const leftM = line.lengthM - (furthest?.atM ?? 0);
    keep({ prog: furthest, remainKm: leftM / 1000, remainRoad: true });
  } else {
    keep({ remainKm: metresBetween(sight, dest) / 1000, remainRoad: false });
  }
}

/**
 * One that lies off the road is reached where the way comes nearest to it. Across a divided road it is near, too, but
 * the way there goes on to where one can turn round.
 */
function isAtStop(sight: Sight, stop: RouteStop, { STOP_ARRIVE_M }: GuideParams): boolean {
  const apartM = metresBetween(sight, stop);
  const following = readFollowing();
  if (!following?.place || apartM > OFF_ROAD_M) return apartM <= STOP_ARRIVE_M;
  const { line, place, isOnLine } = following;
  const { atM } = nearestOnLine(line, 0, line.lengthM, stop.lat, stop.lon);
  if (isOnLine && Math.abs(atM - place.atM) > STOP_ARRIVE_M) return false;
  const [lat, lon] = pointAt(line, placeAt(line, atM));
  return Math.min(apartM, metresBetween(sight, { lat, lon })) <= STOP_ARRIVE_M;
}

function releaseStop(sight: Sight, guide: GuideParams): void {
  const { stop } = getState();
  if (!stop || !isAtStop(sight, stop, guide)) return;
  keep({ stop: null });
  void savePlan();
}

function guideTo(dest: Destination, sight: Sight, guide: GuideParams, sinceFixMs: number | null): void {
  measureWay(sight, dest);
  releaseStop(sight, guide);
  const following = readFollowing();
  const departure = following && findDeparture(following, dest, sight, guide);
  findMissingRoad(sight, guide.REPLAN_COOLDOWN_MS);
  if (departure) leaveRoute(departure, sight, guide);
  else if (following) {
    if (following.furthest) followTurns(sight, guide, sinceFixMs);
    if (!weakFix(sight)) endEpisode();
  }
  // After the turns: what is due there must not wait.
  watchDestination(dest, sight, guide);
  emit();
}

async function takeIn(sight: Sight, sinceFixMs: number | null, speedErrKmh: number): Promise<void> {
  const chosen = await getVehicle();
  see(sight, getState().manIdx);
  keep({ lastFix: { lat: sight.lat, lon: sight.lon }, vehicle: chosen });
  updateLimit(sight);
  // Nobody is blamed for a speed that they may not have had.
  await warnOfSpeeding({ ...sight, speedKmh: sight.speedKmh - speedErrKmh }, chosen);
  const vehicle = chosen === "walk" ? await leaveWalking(sight) : chosen;
  keep({ vehicle });
  const { dest } = getState();
  if (dest) guideTo(dest, sight, guideFor(vehicle), sinceFixMs);
}

/** Heading in degrees, accuracy in metres; null when the phone cannot tell. */
export async function onFix(
  lat: number,
  lon: number,
  speedKmh = 0,
  heading: number | null = null,
  accM: number | null = null,
  speedErrKmh = 0,
): Promise<void> {
  const atMs = Date.now();
  const sinceFixMs = lastFixAt ? atMs - lastFixAt : null;
  lastFixAt = atMs;
  const isMoving = heading !== null && speedKmh >= HEADING_MIN_KMH;
  const direction = isMoving ? Math.round(heading + 360) % 360 : null;
  try {
    await takeIn({ lat, lon, speedKmh, heading: direction, accM, atMs }, sinceFixMs, speedErrKmh);
  } finally {
    await saveProgress();
  }
}
