// Tells the server how far trips went. Nobody waits for it: a trip's final mileage lies on the phone until the
// server has it, over any number of starts.
import * as v from "valibot";
import { createSendLater } from "../../core/asking/sendLater";
import { KEYS } from "../../core/config";
import { currentPlace } from "../../core/here/position";
import { lookUp } from "../../core/kept/storage";
import { caught } from "../../core/navlog/record";
import { twoDecimals } from "../../core/twoDecimals";
import { hasExpired } from "../../core/who/expired";
import { forgetIdle, isOwn } from "../../core/who/senders";
import { getVehicle } from "../vehicle";
import { type Mileage, track, trackLast } from "./api";
import { driverOf, driverTag, keepDriversOf } from "./drivers";
import { tracedTrips } from "./route";
import { inTurn, readNum, tripId, writeNum } from "./values";

const TELL_EVERY_KM = 0.05;
const REFUSED_MAX_MS = 30 * 24 * 3600_000;
const text = v.optional(v.string());
const FinalMileage = v.object({
  tripId: v.string(),
  km: v.number(),
  startedAt: v.number(),
  event: v.literal("stop"),
  country: text,
  city: text,
  vehicle: text,
});

const final = createSendLater({
  key: KEYS.tripMileage,
  what: FinalMileage,
  threadOf: ({ tripId }) => tripId,
  send: ({ what }, driver) => trackLast(what, driver),
  // The driver's account may be back by then.
  refusedMaxMs: REFUSED_MAX_MS,
});

async function mileageOf(trip: string, km: number): Promise<Mileage> {
  const startedAt = (await readNum(KEYS.tripStart)) || Date.now();
  const { country, city } = currentPlace();
  return {
    tripId: trip,
    km: twoDecimals(km),
    startedAt,
    ...(country && { country }),
    ...(city && { city }),
    vehicle: await getVehicle(),
  };
}

/** Leaves a trip's final mileage to be sent. */
export async function leaveMileage(trip: string, km: number): Promise<void> {
  const { tripId, startedAt, km: shownKm, ...where } = await mileageOf(trip, km);
  const what = { tripId, km: shownKm, startedAt, event: "stop" as const, ...where };
  const mileage = { id: trip, by: await driverTag(trip), at: startedAt, what };
  await final.waiting.change((all) => {
    const others = all.filter(({ id }) => id !== trip);
    // The one that was left before may know more: a full phone did not take the trip's last kilometres.
    const isKnown = all.some((other) => other.id === trip && other.what.km >= shownKm);
    return isKnown ? all : [...others, mileage];
  });
}

/** Takes back what waits of whoever uses the app now. */
export function dropMileage(): Promise<void> {
  const isTheirs = isOwn.read();
  return final.drop(({ by }) => isTheirs(by));
}

/** How much of the running trip the server lacks. */
export const unsyncedKm = async (km: number): Promise<number> =>
  Math.abs(km - (await readNum(KEYS.kmSynced)));

/** What the server was told of a trip's made-up positions. */
let toldMock = { trip: "", count: 0 };

async function sendProgress(): Promise<void> {
  const trip = await tripId();
  if (!trip) return;
  const km = await readNum(KEYS.tripKm);
  const mock = await readNum(KEYS.tripMock);
  const hasNewMock = mock > (toldMock.trip === trip ? toldMock.count : 0);
  if (!hasNewMock && (await unsyncedKm(km)) < TELL_EVERY_KM) return;
  const mileage = { ...(await mileageOf(trip, km)), ...(mock > 0 && { mock }) };
  if ((await track(mileage)) !== "taken") return;
  toldMock = { trip, count: mock };
  await inTurn(async () => {
    if ((await tripId()) === trip) await writeNum(KEYS.kmSynced, km);
  });
}

/** The drivers of other trips than the running one and those whose points wait need not be known any more. */
export const tidyDrivers = (): Promise<void> =>
  inTurn(async () => {
    const [running, traced] = [await lookUp(KEYS.tripId), await tracedTrips()];
    if (running === undefined || !traced) return;
    await keepDriversOf(new Set([running ?? "", ...traced]));
    await forgetIdle();
  });

/** Whether the server takes nothing of the trip until its driver has signed in again. */
async function mustSignIn(trip: string): Promise<boolean> {
  const driver = await driverOf(trip);
  return driver === null || (driver !== undefined && hasExpired(driver));
}

let beforeFirst: () => Promise<unknown> = async () => {};

/**
 * The server is asked by `ask` what the account has, when it knows all earlier trips and nothing of the running one.
 * Gives the function that ends it.
 */
export function beforeFirstMileage(ask: () => Promise<unknown>): () => void {
  beforeFirst = ask;
  return () => {
    if (beforeFirst === ask) beforeFirst = async () => {};
  };
}

async function send(withWaiting: boolean): Promise<void> {
  try {
    const trip = await tripId();
    const isFirst = (await readNum(KEYS.kmSynced)) < 0;
    // It would stay the first one at each position.
    if (isFirst && !withWaiting && trip && (await mustSignIn(trip))) return;
    // Before a trip's first mileage, too, those of earlier trips get their chance.
    if ((withWaiting || isFirst) && !(await final.sendAll())) return;
    if (isFirst && trip) await beforeFirst();
    await sendProgress();
  } catch (error) {
    caught("tracking.report")(error);
  }
}

let sending: Promise<void> | null = null;
let wantsWaiting = false;

async function sendInTurn(): Promise<void> {
  do {
    const withWaiting = wantsWaiting;
    wantsWaiting = false;
    await send(withWaiting);
  } while (wantsWaiting);
  sending = null;
}

/** After every delivery of positions; does nothing more while an earlier one is on its way. */
export function tellMileage(): Promise<void> {
  sending ??= sendInTurn();
  return sending;
}

/** Sends what waits; ends when the server has it or does not answer. */
export function sendMileage(): Promise<void> {
  wantsWaiting = true;
  return tellMileage();
}
