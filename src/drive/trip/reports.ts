// Tells the server how far trips went. Nobody waits for it: a trip's last report lies on the phone until the
// server has it, over any number of starts.
import * as v from "valibot";
import { entriesOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { caught } from "../../core/navlog/record";
import { currentPlace } from "../../core/position";
import { lookUp } from "../../core/storage";
import { stored } from "../../core/stored";
import { twoDecimals } from "../../core/twoDecimals";
import { getVehicle } from "../vehicle";
import { type TrackReport, track } from "./api";
import { keepDriversOf } from "./drivers";
import { tracedTrips } from "./route";
import { inTurn, readNum, tripId, writeNum } from "./values";

const REPORT_KM = 0.05;
const REFUSED_MAX_MS = 30 * 24 * 3600_000;
const text = v.optional(v.string());
const LastReport = v.object({
  tripId: v.string(),
  km: v.number(),
  startedAt: v.number(),
  event: v.literal("stop"),
  country: text,
  city: text,
  vehicle: text,
});

const waiting = stored<readonly TrackReport[]>(KEYS.tripReports, entriesOf(LastReport), []);

async function reportOf(trip: string, km: number): Promise<TrackReport> {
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

/** Leaves a trip's last report to be sent. */
export async function leaveReport(trip: string, km: number): Promise<void> {
  const { tripId, startedAt, km: shownKm, ...where } = await reportOf(trip, km);
  const report: TrackReport = { tripId, km: shownKm, startedAt, event: "stop", ...where };
  await waiting.change((all) => {
    const others = all.filter((other) => other.tripId !== trip);
    // The one that was left before may know more: a full phone did not take the trip's last kilometres.
    const isKnown = all.some((other) => other.tripId === trip && other.km >= report.km);
    return isKnown ? all : [...others, report];
  });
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
  if (!hasNewMock && (await unsyncedKm(km)) < REPORT_KM) return;
  const report = { ...(await reportOf(trip, km)), ...(mock > 0 && { mock }) };
  if ((await track(report)) !== "taken") return;
  toldMock = { trip, count: mock };
  await inTurn(async () => {
    if ((await tripId()) === trip) await writeNum(KEYS.kmSynced, km);
  });
}

/** Only who drove a trip of which something waits is still to be known. */
export const tidyDrivers = (): Promise<void> =>
  inTurn(async () => {
    const [running, traced, left] = [await lookUp(KEYS.tripId), await tracedTrips(), await waiting.lookUp()];
    if (running === undefined || !traced || !left) return;
    await keepDriversOf(new Set([running ?? "", ...traced, ...left.map((report) => report.tripId)]));
  });

/** Gives whether somebody answers. */
async function sendWaiting(): Promise<boolean> {
  for (const report of await waiting.read()) {
    const delivery = await track(report);
    if (delivery === "lost") return false;
    // What was refused may be taken another time: the driver's account may be back by then. But not for ever.
    const isHopeless = delivery === "refused" && Date.now() - report.startedAt > REFUSED_MAX_MS;
    if (delivery === "taken" || isHopeless)
      await waiting.change((all) => all.filter((other) => other.tripId !== report.tripId));
  }
  return true;
}

let beforeFirst: () => Promise<unknown> = async () => {};

/**
 * The server is asked by `ask` what the account has, when it knows all earlier trips and nothing of the running one.
 * Gives the function that ends it.
 */
export function beforeFirstReport(ask: () => Promise<unknown>): () => void {
  beforeFirst = ask;
  return () => {
    if (beforeFirst === ask) beforeFirst = async () => {};
  };
}

async function send(withWaiting: boolean): Promise<void> {
  try {
    // Before a trip's first report, too, those of earlier trips get their chance.
    const isFirst = (await readNum(KEYS.kmSynced)) < 0;
    if ((withWaiting || isFirst) && !(await sendWaiting())) return;
    if (isFirst && (await tripId())) await beforeFirst();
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

/** After every delivery of positions; does nothing more while an earlier report is on its way. */
export function reportProgress(): Promise<void> {
  sending ??= sendInTurn();
  return sending;
}

/** Sends what waits; ends when the server has it or does not answer. */
export function sendReports(): Promise<void> {
  wantsWaiting = true;
  return reportProgress();
}
