// A trip from its start to its end. There is one exactly as long as its id is stored.

import * as netState from "../../core/asking/netState";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { resetPlace } from "../../core/here/position";
import * as storage from "../../core/kept/storage";
import { switches } from "../../core/kept/switches";
import { caught, record } from "../../core/navlog/record";
import { flushSums } from "../../core/navlog/tally";
import * as journalUpload from "../../core/navlog/upload";
import { note } from "../../core/trouble/traceLog";
import * as account from "../../core/who/account";
import { onRenewed, takeOver } from "../../core/who/senders";
import { ownTrips, rememberDriver } from "./drivers";
import * as impressions from "./impressions";
import { forgetHeld, takeHeld } from "./ingest";
import { dropMileage, leaveMileage, sendMileage, tidyDrivers, unsyncedKm } from "./mileage";
import { ensurePermissions } from "./permissions";
import { readReceivers } from "./receivers";
import { dropPoints, flushRoute } from "./route";
import { beginTrip, endTrip, findTrip } from "./running";
import { screensHear } from "./screensHear";
import { beginUpdates, beginWatch, startHeartbeat, stopHeartbeat, stopUpdates, stopWatch } from "./sources";
import { gpsQuality, inTurn, lastMark, readNum, tripId, writeNum } from "./values";

/** What began or ended a trip. */
export type TripSource = "auto_motion" | "center_btn" | "idle_prompt" | "idle_timeout";

export interface TripStartResult {
  ok: boolean;
  tripId?: string;
  /** What to show the user; missing or empty when nothing is wrong. "cooldown": not so soon after a stop. */
  problem?: string;
}

export interface TripStopResult {
  km: number;
  /** Null when there was none. */
  tripId: string | null;
  /** In milliseconds; 0 when nobody knows. */
  startedAt: number;
}

const HOUR_MS = 3600_000;
const TRIP_MAX_MS = 12 * HOUR_MS;
const SILENCE_MAX_MS = 6 * HOUR_MS;
const LOCK_MS = 2 * 60_000;
const BUTTON_LOCK_MS = HOUR_MS;
const STOP_LOCK_MS = 5 * 60_000;

let lock = { sinceMs: 0, forMs: 0 };

/** Keeps a trip from beginning by itself. */
export function lockAutoStart(forMs = LOCK_MS): void {
  lock = { sinceMs: Date.now(), forMs };
}
export const isStopLocked = (): boolean => isWithin(lock.forMs, lock.sinceMs);

/** The server counts kilometres with two decimals. */
const lacksSome = async (km: number): Promise<boolean> => (await unsyncedKm(km)) >= 0.005;

/** Ends what is stored of a trip, and leaves its mileage to be sent where it is worth telling. */
const endStored = (isWorthTelling: (km: number) => boolean | Promise<boolean>): Promise<TripStopResult> =>
  inTurn(async () => {
    const [trip, km, startedAt] = [await tripId(), await readNum(KEYS.tripKm), await readNum(KEYS.tripStart)];
    // First: whenever the program ends, the kilometres are in the store.
    if (trip && km > 0 && (await isWorthTelling(km))) await leaveMileage(trip, km);
    await storage.remove(KEYS.tripId, KEYS.tripMileage);
    await lastMark.remove();
    return { km, tripId: trip || null, startedAt };
  });

const newId = async (): Promise<string> =>
  `${(await storage.getKnown(KEYS.deviceId)) || "t"}-${Date.now().toString(36)}`;

const beginStored = (trip: string): Promise<void> =>
  inTurn(async () => {
    const now = Date.now();
    forgetHeld();
    await lastMark.remove();
    await storage.remove(KEYS.routeLast);
    await storage.remove(KEYS.gpsQuality);
    await writeNum(KEYS.tripKm, 0);
    await writeNum(KEYS.kmSynced, -1);
    await writeNum(KEYS.tripStart, now);
    await writeNum(KEYS.tripMock, 0);
    await writeNum(KEYS.idleSince, now);
    await writeNum(KEYS.routeSeq, 0);
    resetPlace();
    await rememberDriver(trip);
    // Last: from now on there is a trip, and all that belongs to it must be its own.
    await storage.set(KEYS.tripId, trip);
  });

/** Positions come from the background task, or at least from a watch. Rejects when there is neither. */
async function beginSources(): Promise<void> {
  await stopUpdates().catch(caught("tracking.startTrip.stopPrev"));
  const isWatching = await beginWatch();
  try {
    await beginUpdates();
  } catch (error) {
    if (!isWatching) throw error;
    note("слежение поднять не удалось - веду по подстраховке");
  }
  startHeartbeat();
}

async function endSources(tag: string): Promise<void> {
  stopHeartbeat();
  stopWatch();
  await stopUpdates().catch(caught(tag));
}

async function start(source?: TripSource): Promise<TripStartResult> {
  const running = await tripId();
  if (source === "auto_motion") {
    if (running) return { ok: true, tripId: running };
    if (isStopLocked()) return { ok: false, problem: "cooldown" };
  } else lockAutoStart(0);
  const { foreground, background, problem } = await ensurePermissions();
  if (!foreground) return { ok: false, problem };

  if (running) await endStored(lacksSome);
  const trip = await newId();
  await screensHear();
  await beginStored(trip);
  beginTrip(trip);
  void sendMileage();
  void flushRoute(true);
  try {
    await beginSources();
  } catch (error) {
    endTrip();
    await endSources("tracking.startTrip.undo");
    await endStored(() => false);
    throw error;
  }
  readReceivers().ads?.onTripStart();
  note("поездка пошла, слежу за координатами");
  record("trip_start", { source: source ?? "unknown" });
  return { ok: true, tripId: trip, ...(!background && { problem }) };
}

async function stop(source?: TripSource): Promise<TripStopResult> {
  // Its start may have ended only now.
  endTrip();
  impressions.onTripEnd();
  const { lastTs, lastLat, lastLon, ...gps } = await gpsQuality.read();
  flushSums("trip_stop");
  record("trip_stop", { source: source ?? "unknown", gps: gps.n > 0 ? gps : null });
  journalUpload.onTripEnd();
  await endSources("tracking.stopTrip.stopUpdates");
  try {
    readReceivers().ads?.onTripEnd();
  } catch (error) {
    caught("tracking.stopTrip.ads")(error);
  }
  await takeHeld();
  const stopped = await endStored(() => true);
  void sendRest(LAST_SENDS);
  return stopped;
}

const LAST_SENDS = 4;

/** Each send takes points of one trip. */
async function sendRest(maxSends = Number.POSITIVE_INFINITY): Promise<void> {
  await sendMileage();
  for (let sends = 0; sends < maxSends && (await flushRoute(true)); sends++);
  await tidyDrivers();
}

let starting: Promise<TripStartResult> | null = null;
let stopping: Promise<unknown> = Promise.resolve();

export const isStarting = (): boolean => starting !== null;

/**
 * Begins a trip, also over one that is still stored, unless it begins by itself. Rejects when the phone gives
 * no positions at all; then there is no trip.
 */
export function startTrip(source?: TripSource): Promise<TripStartResult> {
  starting ??= stopping
    .then(() => start(source))
    .finally(() => {
      starting = null;
    });
  return starting;
}

/** Ends the trip without waiting for the server: `sendMileage` tells when that has what it should. */
export function stopTrip(source?: TripSource): Promise<TripStopResult> {
  endTrip();
  if (source !== "idle_timeout") lockAutoStart(source === "center_btn" ? BUTTON_LOCK_MS : STOP_LOCK_MS);
  const stopped = Promise.resolve(starting)
    .catch(() => {})
    .then(() => stop(source));
  stopping = stopped.catch(() => {});
  return stopped;
}

/** Ends a trip that nobody stopped: the app was closed meanwhile. */
export async function clearStaleTrip(): Promise<void> {
  endTrip();
  await endStored(lacksSome);
  const others = [KEYS.tripKm, KEYS.tripStart, KEYS.trip, KEYS.idleSince];
  for (const key of others) await storage.remove(key, KEYS.tripMileage);
  await stopUpdates().catch(() => {});
  void sendMileage();
}

/** Whether a trip runs. One that must have been forgotten is ended here. */
export async function isTracking(): Promise<boolean> {
  if (!(await tripId())) return false;
  const now = Date.now();
  const startedAt = await readNum(KEYS.tripStart);
  const lastTs = (await lastMark.read())?.ts ?? 0;
  const isStale =
    !(await switches.onbDone.read()) ||
    (startedAt > 0 && now - startedAt > TRIP_MAX_MS) ||
    (lastTs > 0 && now - lastTs > SILENCE_MAX_MS);
  if (isStale) await clearStaleTrip();
  return !isStale;
}

/**
 * For the screens, once: ends what the last run left behind, and sees to it that whatever waits reaches the
 * server.
 */
export async function startUpTrips(): Promise<void> {
  impressions.start();
  if (await isTracking()) await clearStaleTrip();
  account.onChange(() => void takeOver());
  onRenewed(() => void sendRest());
  netState.onChange((state) => state === "online" && void sendRest());
  void sendRest();
}

/** Drops what waits for the server of the user's ways; `withKm` also what says how far they were. */
export async function forgetTraces(withKm: boolean): Promise<void> {
  await dropPoints(await ownTrips());
  if (withKm) await dropMileage();
}

/** What is driven from now on is a trip of who uses the app now; nothing more is told of the way so far. */
export async function beginAnew(): Promise<void> {
  const before = await tripId();
  if (!before) return;
  const trip = await newId();
  await beginStored(trip);
  beginTrip(trip);
  await dropPoints((its) => its === before);
}

/** Brings back the positions of a trip that is still stored. Nothing calls it yet: a start ends such a trip. */
export async function resumeTrip(): Promise<void> {
  if (!(await findTrip())) return;
  await beginWatch();
  try {
    await beginUpdates();
    note("слежение поднято заново");
  } catch {
    note("слежение поднять не удалось - веду по подстраховке");
  }
  startHeartbeat();
}

/** After a stop these still tell of the last trip. */
export const currentKm = (): Promise<number> => readNum(KEYS.tripKm);
export const mockedCount = (): Promise<number> => readNum(KEYS.tripMock);
export const tripStartedAt = (): Promise<number> => readNum(KEYS.tripStart);

/** How long the trip has not moved. */
export async function idleMs(): Promise<number> {
  if (!(await tripId())) return 0;
  const now = Date.now();
  const sinceMs = (await readNum(KEYS.idleSince)) || (await tripStartedAt()) || now;
  return Math.max(0, now - sinceMs);
}

/** The driver says that the trip goes on. */
export const markActive = (): Promise<void> => writeNum(KEYS.idleSince, Date.now());

const CRUISE_MAX_KMH = 200;

/** The trip's average speed; 0 while it is too short to tell. */
export async function cruiseKmh(): Promise<number> {
  const [km, startedAt] = [await currentKm(), await tripStartedAt()];
  const hours = (Date.now() - startedAt) / HOUR_MS;
  return startedAt && km > 0 && hours >= 1 / 120 ? Math.min(CRUISE_MAX_KMH, km / hours) : 0;
}
