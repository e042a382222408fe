// What each position means to the guidance: the speed limit, the way that is left, the next turn, whether the car
// is still on its line. Nothing here waits for the server.
import { isWithin } from "../../core/elapsed";
import { haversine, pickLimitAt } from "../../core/geo";
import { record } from "../../core/navlog/record";
import { note } from "../../core/traceLog";
import { getVehicle, mainDrivingVehicle, setVehicle, type Vehicle } from "../../drive/vehicle";
import { getQueueDiagnostics, sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { changeProgress, readProgress } from "../progress";
import { findMissingRoad } from "../route/destination";
import { type Following, headingNote, readFollowing, type Sight, see } from "../route/following";
import { forgetManDist, setManDist } from "../route/maneuverDistance";
import { plan } from "../route/planning";
import { savePlan, saveProgress } from "../route/storedPlan";
import { type Destination, emit, getState, keep } from "../routeState";
import { getSpdWarn } from "../warningChoices";
import { findDeparture } from "./departure";
import { watchDestination } from "./destProgress";
import { type GuideParams, guide as guideFor, speedAlertsApply } from "./guideParams";
import { endEpisode, leaveRoute } from "./offRoute";
import { HEADING_MIN_KMH, weakFix } from "./offRouteDetector";
import { nextPrompt } from "./prompts";
import { sayManeuver } from "./sayManeuver";
import { watchSpeed } from "./speeding";
import { checkAutoSwitch, initAutoSwitchState } from "./walkAutoSwitch";

/** A maneuver reached so soon after its plan could not be announced. */
const JUST_PLANNED_MS = 5000;
const REMAIN_STEP_KM = 0.05;

const autoSwitch = initAutoSwitchState();
let lastFixAt = 0;
let speedingSince = 0;
/** When the last turn was spoken of. */
let promptedAt = 0;

/** The speed limit at the point of the line that is nearest to the car. */
function limitAt({ lat, lon }: Sight): number | null {
  const { line } = getState();
  const place = readFollowing()?.place;
  if (!place || !line?.limits) return null;
  const nearest = place.t < 0.5 ? place.idx : place.idx + 1;
  return pickLimitAt(line.points, line.limits, lat, lon, nearest, nearest);
}

function updateLimit(sight: Sight): void {
  const limit = limitAt(sight);
  if (limit === getState().limit) return;
  note(limit === null ? "знак на дороге неизвестен" : `знак на дороге: ${limit}`);
  speedingSince = 0;
  changeProgress({ spdAt: 0 });
  emit({ limit });
}

async function warnOfSpeeding({ speedKmh, atMs }: Sight, vehicle: Vehicle): Promise<void> {
  const { limit } = getState();
  const limitKmh = speedAlertsApply(vehicle) ? limit : null;
  const warnedAt = readProgress().spdAt;
  const speeding = watchSpeed(speedingSince, { speedKmh, limitKmh, warnedAt, nowMs: atMs });
  speedingSince = speeding.sinceMs;
  if (!speeding.isDue || (await getSpdWarn()) === "off") return;
  changeProgress({ spdAt: atMs });
  sayApp(() => t("spd_over_say", { n: limit }));
  note(`превышение: ${Math.round(speedKmh)} при знаке ${limit}`);
}

/** Nobody walks that fast: the vehicle becomes what the driver usually drives. */
async function leaveWalking({ speedKmh, accM, atMs }: Sight): Promise<Vehicle> {
  if (!checkAutoSwitch(autoSwitch, { speedKmh, accM, ts: atMs })) return "walk";
  const to = await mainDrivingVehicle();
  await setVehicle(to);
  record("mode_auto_switch", { from: "walk", to, kmh: Math.round(speedKmh) });
  emit({ autoSwitchNotice: { to } });
  const { dest, lastFix } = getState();
  if (dest && lastFix) void plan(lastFix, "автопереключение режима");
  return to;
}

/** What is left of the way, from the furthest place reached: turning back makes it no longer. */
function wayLeft({ lat, lon }: Sight, dest: Destination): { km: number; byRoad: boolean } {
  const following = readFollowing();
  if (!following?.furthest) return { km: haversine(lat, lon, dest.lat, dest.lon) / 1000, byRoad: false };
  const { furthest, line } = following;
  keep({ prog: furthest });
  return { km: (line.lengthM - furthest.atM) / 1000, byRoad: true };
}

function releaseStop({ lat, lon }: Sight, { STOP_ARRIVE_M }: GuideParams): void {
  const { stop } = getState();
  if (!stop || haversine(lat, lon, stop.lat, stop.lon) > STOP_ARRIVE_M) return;
  emit({ stop: null });
  void savePlan();
}

function followTurns(
  following: Following,
  sight: Sight,
  guide: GuideParams,
  sinceFixMs: number | null,
): void {
  const { place, maneuvers, turnsAtM, sinceMs } = following;
  if (!place) return;
  const { near, far } = readProgress();
  const before = getState().manIdx;
  const { progress, reached, distM, say } = nextPrompt(
    { manIdx: before, near, far },
    {
      maneuvers,
      turnsAtM,
      hereM: place.atM,
      distanceTo: ({ lat, lon }) => haversine(sight.lat, sight.lon, lat, lon),
      speedMs: sight.speedKmh / 3.6,
      quietMs: sight.atMs - promptedAt,
    },
    guide,
  );
  const { manIdx } = progress;
  changeProgress({ near: progress.near, far: progress.far });
  keep({ manIdx });
  const { queueLen, speakingKind } = getQueueDiagnostics();
  for (const { idx, distM: missedM, isSilent } of reached) {
    if (!isSilent) continue;
    const passed = {
      type: maneuvers[idx]?.type,
      idx,
      distM: Math.round(missedM),
      sinceFixMs,
      ...headingNote(),
    };
    if (isWithin(JUST_PLANNED_MS, sinceMs)) record("man_at_start", passed);
    else record("man_missed", { ...passed, queue_len: queueLen, speaking_kind: speakingKind });
  }
  const maneuver = maneuvers[manIdx];
  if (distM === null || !maneuver) {
    forgetManDist();
    emit({ manDist: null });
    return;
  }
  setManDist(distM, sinceFixMs);
  emit();
  if (!say) return;
  promptedAt = sight.atMs;
  sayManeuver(maneuver, say === "far" ? distM : null, manIdx);
  const { type } = maneuver;
  record("man_said", {
    when: say,
    type,
    distM: Math.round(distM),
    queue_len: queueLen,
    sinceFixMs,
    ...headingNote(),
  });
}

async function guideOn(sight: Sight, sinceFixMs: number | null): Promise<void> {
  const stored = await getVehicle();
  see(sight, getState().manIdx);
  keep({ lastFix: { lat: sight.lat, lon: sight.lon }, vehicle: stored });
  updateLimit(sight);
  await warnOfSpeeding(sight, stored);
  const vehicle = stored === "walk" ? await leaveWalking(sight) : stored;
  keep({ vehicle });
  const { dest } = getState();
  if (!dest) return;

  const guide = guideFor(vehicle);
  const left = wayLeft(sight, dest);
  watchDestination(dest, sight, left, guide);
  releaseStop(sight, guide);
  const { remainKm, remainRoad } = getState();
  const hasMoved = remainKm === null || Math.abs(remainKm - left.km) > REMAIN_STEP_KM;
  if (hasMoved || remainRoad !== left.byRoad) emit({ remainKm: left.km, remainRoad: left.byRoad });

  const following = readFollowing();
  if (!following) {
    findMissingRoad(sight, guide.REPLAN_COOLDOWN_MS);
    return;
  }
  const departure = findDeparture(following, dest, sight, guide);
  if (departure) leaveRoute(departure, sight, guide);
  else {
    followTurns(following, sight, guide, sinceFixMs);
    if (!weakFix(sight)) endEpisode();
  }
}

/** Heading in degrees, accuracy in metres; null when the phone cannot tell. */
export async function onFix(
  lat: number,
  lon: number,
  speedKmh = 0,
  heading: number | null = null,
  accM: number | null = null,
): Promise<void> {
  const atMs = Date.now();
  const sinceFixMs = lastFixAt ? atMs - lastFixAt : null;
  lastFixAt = atMs;
  const isSure = heading !== null && speedKmh >= HEADING_MIN_KMH && !weakFix({ accM });
  const sight = {
    lat,
    lon,
    speedKmh,
    accM,
    atMs,
    heading: isSure ? Math.round((heading + 360) % 360) : null,
  };
  try {
    await guideOn(sight, sinceFixMs);
  } finally {
    await saveProgress();
  }
}

export const currentLimit = (): number | null => getState().limit;
