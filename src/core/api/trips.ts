// Trips, and what the app reports of its use.
import * as v from "valibot";
import { type Fields, listOf, number, record, text, textOrNumber } from "../checked";
import { ask } from "../server";

export interface TrackReport {
  tripId: string;
  km: number;
  startedAt: number;
  country?: string | null;
  city?: string | null;
  vehicle?: string;
  /** How many made-up positions the trip has seen. */
  mock?: number;
  /** The trip's last report. */
  event?: "stop";
}

export interface RoutePoint {
  seq: number;
  lat: number;
  lon: number;
  ts: number;
}

const TripRow = v.object({
  id: v.string(),
  /** When it began. */
  from: textOrNumber,
  km: number,
  city: text,
  points: number,
});
export type TripRow = v.InferOutput<typeof TripRow>;

const TripTrack = v.object({
  track: listOf(v.tuple([v.number(), v.number()])),
  trip: record({ from: textOrNumber, km: number }),
  stops: listOf(v.object({ lat: v.number(), lon: v.number(), name: text, min: number })),
  error: text,
});
/** `track` holds pairs of longitude and latitude, in this order. */
export type TripTrack = v.InferOutput<typeof TripTrack>;

/** Any reply means taken. */
export const track = (report: TrackReport) => ask(v.unknown(), { path: "/svc/track", fields: report });

/** Any reply means taken. */
export const routePoints = (tripId: string, points: readonly RoutePoint[]) =>
  ask(v.unknown(), { path: "/svc/route", fields: { tripId, points } });

export const trips = (filter?: Fields) =>
  ask(v.object({ trips: listOf(TripRow) }), { path: "/svc/trips", fields: filter });

export const trip = (tripId: string) => ask(TripTrack, { path: "/svc/trip", fields: { tripId } });
