// What the page knows of the drive. A real trip runs as long as it is open; what it draws comes from the
// phone's positions and its own geocoder, as any feature of the app has them.
import { haversine, MAX_SEGMENT_M, relAngle, usableSegment } from "../../../core/geo";
import type { LatLon } from "../../../core/position";
import { createState } from "../../../core/state";
import { currentKm, startTrip, stopTrip } from "../../../drive/trip/trip";
import { location } from "../../../platform/location";
import type { Address, Position } from "../../../platform/location.types";

export interface Trip {
  /** "blocked": refused for good. */
  signal: "seeking" | "found" | "lost" | "refused" | "blocked";
  position: Position | null;
  /**
   * Where the car was, without the spots where it stood. In legs, each from the last place of the one
   * before: only the newest changes, and so only that is drawn again.
   */
  track: readonly (readonly LatLon[])[];
  km: number;
  /** Turns on past 360 or below 0, so that the arrow takes the short way round. */
  turnedDeg: number;
  address: Address | null;
  /** From the position before to this one. */
  stepMs: number;
}

const NONE: Trip = {
  signal: "seeking",
  position: null,
  track: [],
  km: 0,
  turnedDeg: 0,
  address: null,
  stepMs: 0,
};
/** Without a position for so long, the signal is lost. */
const LOST_MS = 3000;
/** An older position is not worth showing until the first new one. */
const KNOWN_MAX_MS = 60_000;
const LOOK_UP_AGAIN_M = 50;
const LEG_PLACES = 50;

export const trip = createState<Trip>(NONE);
const change = (next: Partial<Trip>): void => trip.set({ ...trip.read(), ...next });

function lengthened(track: Trip["track"], place: LatLon): Trip["track"] {
  const leg = track.at(-1) ?? [];
  return leg.length < LEG_PLACES
    ? [...track.slice(0, -1), [...leg, place]]
    : [...track, [...leg.slice(-1), place]];
}

let heardMs = 0;
let isNewDrive = false;
let lookedUpAt: LatLon | null = null;
let lost: ReturnType<typeof setTimeout> | undefined;

function hear(position: Position): void {
  const { lat, lon, headingDeg } = position;
  const { track, turnedDeg } = trip.read();
  const last = track.at(-1)?.at(-1);
  const segmentM = last ? haversine(last.lat, last.lon, lat, lon) : 0;
  const isOnWay = usableSegment(segmentM);
  const isElsewhere = !last || isNewDrive || segmentM > MAX_SEGMENT_M;
  const shownDeg = ((turnedDeg % 360) + 360) % 360;
  change({
    signal: "found",
    position,
    track: isElsewhere ? [[{ lat, lon }]] : isOnWay ? lengthened(track, { lat, lon }) : track,
    turnedDeg: turnedDeg + (headingDeg === null ? 0 : relAngle(headingDeg, shownDeg)),
    stepMs: Math.min(Date.now() - heardMs, 1000),
  });
  isNewDrive = false;
  heardMs = Date.now();
  clearTimeout(lost);
  lost = setTimeout(() => change({ signal: "lost" }), LOST_MS);
  void lookUp({ lat, lon });
  void currentKm().then((km) => change({ km }));
}

async function lookUp({ lat, lon }: LatLon): Promise<void> {
  if (lookedUpAt && haversine(lookedUpAt.lat, lookedUpAt.lon, lat, lon) < LOOK_UP_AGAIN_M) return;
  lookedUpAt = { lat, lon };
  const [address = null] = await location.reverseGeocode(lat, lon);
  change({ address });
}

/** The next position is the first of another drive. */
export function startOver(): void {
  isNewDrive = true;
  if (isFollowing) void startTrip("center_btn");
}

let isFollowing = false;
let endWatch = () => {};

/** Asks for the permission where it is missing. */
export async function follow(): Promise<void> {
  isFollowing = true;
  lookedUpAt = null;
  trip.set(NONE);
  const { granted, canAskAgain } = await location.foreground.request();
  if (!granted) return change({ signal: canAskAgain ? "refused" : "blocked" });
  void startTrip("center_btn");
  const known = await location.lastKnown(KNOWN_MAX_MS);
  if (known) hear(known);
  endWatch = await location.watch({ accuracy: "high", intervalMs: 1000 }, hear);
  if (!isFollowing) endWatch();
}

export function leave(): void {
  isFollowing = false;
  void stopTrip("center_btn");
  endWatch();
  clearTimeout(lost);
}
