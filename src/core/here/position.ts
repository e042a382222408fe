// Places on the earth, and the area where the driver is, as far as this script context knows.
import { haversine } from "./geo";

export interface LatLon {
  lat: number;
  lon: number;
}

export const metresBetween = (a: LatLon, b: LatLon): number => haversine(a.lat, a.lon, b.lat, b.lon);

/** For a phone that does not tell how exact it is. */
const UNKNOWN_ACC_M = 20;

/** So far two positions of one place may lie apart: now and then each is off by twice what the phone says. */
export const scatterM = (accM: number | null, otherAccM: number | null): number =>
  2 * ((accM ?? UNKNOWN_ACC_M) + (otherAccM ?? UNKNOWN_ACC_M));

/** A place on the earth, and not the 0, 0 that stands for none. */
export const isSomewhere = (lat: number, lon: number): boolean =>
  (lat !== 0 || lon !== 0) && Math.abs(lat) <= 90 && Math.abs(lon) <= 180;

export interface CurrentPlace {
  /** The ISO country code. */
  country: string | null;
  /** The town, else the nearest larger area with a name. */
  city: string | null;
}

/** This far from where the area was looked up, it has to be looked up again. */
export const PLACE_RECHECK_M = 40_000;

let place: CurrentPlace = { country: null, city: null };
let placeAnchor: LatLon | null = null;

/** An empty name leaves the old one, the place where it was looked up is always the new one. */
export function setPlace(
  country: string | null | undefined,
  city: string | null | undefined,
  lat: number | null | undefined,
  lon: number | null | undefined,
): void {
  place = { country: country || place.country, city: city || place.city };
  placeAnchor = typeof lat === "number" && typeof lon === "number" ? { lat, lon } : null;
}

export const currentPlace = (): CurrentPlace => ({ ...place });

export function resetPlace(): void {
  place = { country: null, city: null };
  placeAnchor = null;
}

export const placeStale = (lat: number, lon: number): boolean =>
  !place.country || !placeAnchor || haversine(placeAnchor.lat, placeAnchor.lon, lat, lon) >= PLACE_RECHECK_M;
