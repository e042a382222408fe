// How the driver moves, as far as positions tell: many phones give no heading or speed of their own.
import { bearingTo, segSpeed } from "../core/geo";
import { type LatLon, metresBetween } from "../core/position";
import type { GuideFix } from "../drive/trip/receivers";

export interface Heading {
  deg: number;
  atMs: number;
  /** Told by the phone, or worked out from two positions. */
  src: "gps" | "move";
}

export interface Motion {
  speedMs: number;
  heading: Heading | null;
  /** From where speed and heading are measured. */
  speedFrom: (LatLon & { atMs: number }) | null;
  headingFrom: LatLon | null;
  /** Where the driver has been since then, give or take a few steps. */
  stay: (LatLon & { atMs: number }) | null;
}

export const AT_REST: Motion = {
  speedMs: 0,
  heading: null,
  speedFrom: null,
  headingFrom: null,
  stay: null,
};

const HEADING_FRESH_MS = 20_000;
const HEADING_MOVE_M = 12;

const isKnown = (value: number | null): value is number => value !== null && value >= 0;

function nextHeading(
  { heading, headingFrom: from }: Motion,
  fix: GuideFix,
  now: number,
): Pick<Motion, "heading" | "headingFrom"> {
  const here = { lat: fix.lat, lon: fix.lon };
  if (isKnown(fix.heading))
    return { heading: { deg: fix.heading, atMs: now, src: "gps" }, headingFrom: here };
  if (!from) return { heading, headingFrom: here };
  // Positions that scatter widely show a direction only over a longer way.
  const enoughM = (fix.acc ?? 0) > HEADING_MOVE_M ? 3 * (fix.acc ?? 0) : HEADING_MOVE_M;
  if (metresBetween(from, here) < enoughM) return { heading, headingFrom: from };
  const deg = bearingTo(from.lat, from.lon, here.lat, here.lon);
  return { heading: { deg, atMs: now, src: "move" }, headingFrom: here };
}

function nextSpeed(
  { speedMs, speedFrom: from }: Motion,
  fix: GuideFix,
  now: number,
): Pick<Motion, "speedMs" | "speedFrom"> {
  const here = { lat: fix.lat, lon: fix.lon, atMs: now };
  if (isKnown(fix.speed)) return { speedMs: fix.speed, speedFrom: here };
  // After the clock was set back the old time says nothing.
  if (!from || from.atMs > now) return { speedMs, speedFrom: here };
  const { v, move } = segSpeed(from.lat, from.lon, here.lat, here.lon, now - from.atMs);
  return { speedMs: v ?? speedMs, speedFrom: move ? here : from };
}

const STAY_M = 50;
const PARKED_MS = 60_000;

function nextStay({ stay }: Motion, { lat, lon, acc }: GuideFix, now: number): Motion["stay"] {
  const here = { lat, lon };
  return stay && metresBetween(stay, here) <= STAY_M + (acc ?? 0) ? stay : { ...here, atMs: now };
}

/** For longer than at a red light the driver has passed nothing. */
export const isParked = ({ stay }: Motion, now: number): boolean =>
  stay !== null && now - stay.atMs >= PARKED_MS;

export const moved = (motion: Motion, fix: GuideFix, now: number): Motion => ({
  stay: nextStay(motion, fix, now),
  ...nextHeading(motion, fix, now),
  ...nextSpeed(motion, fix, now),
});

/** The heading for decisions: an old one says nothing of where the driver looks now. */
export function freshHeading({ heading }: Motion, now: number): number | null {
  const ageMs = heading ? now - heading.atMs : Number.NaN;
  return heading && ageMs >= 0 && ageMs <= HEADING_FRESH_MS ? heading.deg : null;
}
