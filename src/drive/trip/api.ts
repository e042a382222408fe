// What the server is told of trips, and what it tells of them.
import * as v from "valibot";
import { createPatience } from "../../core/asking/patience";
import { ask, failed, isAnswer } from "../../core/asking/server";
import {
  AnyReply,
  idText,
  listOf,
  number,
  onEarth,
  record,
  rowsOf,
  text,
  textOrNumber,
} from "../../core/checked";
import { hasExpired } from "../../core/who/expired";
import type { Person } from "../../core/who/identity";
import { driverOf } from "./drivers";

export interface Mileage {
  tripId: string;
  km: number;
  startedAt: number;
  /** The trip is over. */
  event?: "stop";
  country?: string;
  city?: string;
  vehicle?: string;
  /** How many made-up positions the trip has seen. */
  mock?: number;
}

export interface RoutePoint {
  seq: number;
  lat: number;
  lon: number;
  ts: number;
}

/**
 * "refused": the server names a reason not to take it. "unknown": it does not know the driver's sign-in, and takes it
 * after the next one. "failed": it answered something else, and may do better another time. "lost": nobody answered.
 */
export type Delivery = "taken" | "refused" | "unknown" | "failed" | "lost";

/** Each car has something new to tell every second. */
const patience = createPatience(30_000);
export const { isResting } = patience;

/** How much is being erased at this moment. */
let erasings = 0;

/** Tells nothing of anybody's ways while `work` erases them: it would reach the server after that. */
export async function withoutTelling<R>(work: () => Promise<R>): Promise<R> {
  erasings++;
  try {
    return await work();
  } finally {
    erasings--;
  }
}

async function tell(path: string, fields: object, driver: Person) {
  if (erasings > 0) return { error: "net" };
  const reply = await ask(AnyReply, { path, fields, as: driver });
  patience.note(!failed(reply));
  return reply;
}

async function deliver(path: string, trip: string, fields: object): Promise<Delivery> {
  const driver = await driverOf(trip);
  if (driver === undefined) return "lost";
  if (!driver || hasExpired(driver)) return "unknown";
  const reply = await tell(path, fields, driver);
  if (!failed(reply)) return "taken";
  if (reply.error === "net") return "lost";
  if (reply.error === "login_required") return "unknown";
  return isAnswer(reply) ? "refused" : "failed";
}

/** A trip's final mileage, which waits until the server has it. */
export const trackLast = (mileage: Mileage, driver: Person) => tell("/svc/track", mileage, driver);

export const track = (mileage: Mileage): Promise<Delivery> => deliver("/svc/track", mileage.tripId, mileage);

export const routePoints = (tripId: string, points: readonly RoutePoint[]): Promise<Delivery> =>
  deliver("/svc/route", tripId, { tripId, points });

/** Gives whether the server took the rows. */
export async function journal(rows: readonly object[], who?: Person): Promise<boolean> {
  const reply = await ask(AnyReply, { path: "/svc/journal", fields: { rows }, as: who });
  return !failed(reply);
}

const TripRow = v.object({
  id: idText,
  /** When it began. */
  from: textOrNumber,
  km: number,
  city: text,
  points: number,
});
export type TripRow = v.InferOutput<typeof TripRow>;
const TripsReply = v.object({ trips: rowsOf(TripRow) });

export const trips = () => ask(TripsReply, { path: "/svc/trips", fields: {} });

const TripReply = v.object({
  /** Pairs of longitude and latitude, in this order. */
  track: listOf(v.tuple([onEarth.lon, onEarth.lat])),
  trip: record({ from: textOrNumber, km: number }),
  stops: listOf(v.object({ ...onEarth, name: text, min: number })),
});
export type TripTrack = v.InferOutput<typeof TripReply>;

export const trip = (tripId: string) => ask(TripReply, { path: "/svc/trip", fields: { tripId } });
