// Trips as the server keeps them: how far they went, by whom, and along which way.
import type { trips as allTrips, RoutePoint, TripTrack, trip as tripOf } from "../../src/drive/trip/api.ts";
import { badRequest, type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import { type Account, accountOf, accountsOf, identified } from "../people/accounts.ts";
import { pastTrips } from "../people/pastTrips.ts";
import { distanceM } from "../region/geo.ts";
import { pointsNear, roadAt } from "../region/region.ts";
import { inWorld, type World } from "../world.ts";

export interface Trip {
  id: string;
  account: Account;
  km: number;
  startedAtMs: number;
  city: string | null;
  points: Map<number, RoutePoint>;
  /** Its last report came. */
  isOver: boolean;
  /** Nobody sees it any more. */
  isErased?: boolean;
}

/** Those that were reported to this world, by trip id. */
export const tripsOf = inWorld(() => new Map<string, Trip>());

/** What the account that exists from the start had driven before. */
const earlierOf = inWorld((world): Trip[] => {
  const account = accountsOf(world).get("ticket-nok");
  if (!account) return [];
  const trips = pastTrips(account.tripsCount, world.nowMs());
  return trips.map((trip, i) => ({ ...trip, id: `earlier-${i}`, account, isOver: true }));
});

const drivenBy = (world: World, account: Account): Trip[] =>
  [...tripsOf(world).values(), ...earlierOf(world)].filter(
    (trip) => trip.account === account && !trip.isErased,
  );

/** Erases somebody's ways, or their trips altogether; gives how many records that were. */
export function forgetTrips(world: World, account: Account, whole: boolean): number {
  let count = 0;
  for (const trip of drivenBy(world, account)) {
    count += trip.points.size + (whole ? 1 : 0);
    trip.points.clear();
    // Its kilometres stay known here: a phone that still reports it must not bring them all back.
    trip.isErased ||= whole;
  }
  return count;
}

const POINTS_PER_KM = 0.5;
const STOP_MS = 3 * 60_000;
const NAME_WITHIN_M = 80;

const round = (value: number, digits: number): number => Math.round(value * 10 ** digits) / 10 ** digits;
const text = (value: unknown): string => (typeof value === "string" ? value : "");
const number = (value: unknown): number => (typeof value === "number" && Number.isFinite(value) ? value : 0);

function add(account: Account, km: number, trips: number): void {
  account.kmTotal = round(account.kmTotal + km, 2);
  // Reports bring a few metres each: rounded to what is shown, they would add up to more than the trip.
  account.pointsBalance = round(account.pointsBalance + km * POINTS_PER_KM, 4);
  account.tripsCount += trips;
}

/**
 * The trip that a report names. It belongs to whoever reported it first, or to the account into which that
 * guest signed in on the same device.
 */
function tripFor(call: Call): Trip | Reply | { error: string } {
  const account = accountOf(call);
  const id = text(call.body["tripId"]);
  if (!account) return new Reply(401, { error: "login_required" });
  if (!id) return badRequest("bad_trip");
  const trips = tripsOf(call.world);
  const known = trips.get(id);
  if (!known) {
    const trip = { id, account, km: 0, startedAtMs: 0, city: null, points: new Map(), isOver: false };
    trips.set(id, trip);
    return trip;
  }
  if (known.account !== account) {
    if (known.account.id !== `dev:${call.body["deviceId"]}`) return { error: "not_yours" };
    handOver(known.account, account, [known]);
  }
  return known;
}

/** What a guest drove becomes the account's. */
export function handOver(guest: Account, account: Account, trips: readonly Trip[]): void {
  for (const trip of trips) {
    if (trip.account !== guest) continue;
    add(guest, -trip.km, trip.km > 0 ? -1 : 0);
    add(account, trip.km, trip.km > 0 ? 1 : 0);
    trip.account = account;
  }
}

/** Where the car stood: the next point of the way came much later. */
function stopsOf(track: readonly RoutePoint[]): TripTrack["stops"] {
  return track.flatMap(({ lat, lon, ts }, index) => {
    const next = track[index + 1];
    const waitedMs = next ? next.ts - ts : 0;
    if (waitedMs < STOP_MS || !next || distanceM(lat, lon, next.lat, next.lon) > 1000) return [];
    const name = pointsNear(lat, lon, NAME_WITHIN_M)[0]?.name.en ?? roadAt(lat, lon)?.road.name.en;
    return [{ lat, lon, name, min: Math.round(waitedMs / 60_000) }];
  });
}

export const trips = {
  "POST /svc/track": (call) => {
    const trip = tripFor(call);
    if (!("points" in trip)) return trip;
    const { km, startedAt, event, city } = call.body;
    // Reports come again, late and out of order: a trip only ever grows, and what was counted stays counted.
    const moreKm = number(km) - trip.km;
    if (moreKm > 0) {
      add(trip.account, moreKm, trip.km > 0 ? 0 : 1);
      trip.km = number(km);
    }
    trip.startedAtMs ||= number(startedAt);
    trip.city = text(city) || trip.city;
    trip.isOver ||= event === "stop";
    return {};
  },
  "POST /svc/route": (call) => {
    const trip = tripFor(call);
    if (!("points" in trip)) return trip;
    const { points } = call.body;
    for (const point of Array.isArray(points) ? (points as RoutePoint[]) : [])
      trip.points.set(point.seq, point);
    return {};
  },
  "POST /svc/trips": identified(({ world }, account): ReplyOf<typeof allTrips> => {
    return {
      trips: drivenBy(world, account)
        .filter(({ km }) => km > 0)
        .sort((a, b) => b.startedAtMs - a.startedAtMs)
        .map(({ id, startedAtMs, km, city }) => ({
          id,
          from: startedAtMs,
          km: round(km, 1),
          city: city ?? undefined,
          points: round(km * POINTS_PER_KM, 1),
        })),
    };
  }),
  "POST /svc/trip": identified(({ world, body }, account): ReplyOf<typeof tripOf> => {
    const trip = drivenBy(world, account).find(({ id }) => id === body["tripId"]);
    if (!trip) return { error: "not_found" };
    const track = [...trip.points.values()].sort((a, b) => a.seq - b.seq);
    return {
      track: track.map(({ lat, lon }) => [lon, lat]),
      trip: { from: trip.startedAtMs, km: round(trip.km, 1) },
      stops: stopsOf(track),
    };
  }),
} satisfies Operations;
