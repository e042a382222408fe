// What the guide remembers of how the driver moves.
import { type LatLon, metresBetween } from "../core/here/position";
import type { GuideFix } from "../drive/trip/receivers";

export interface Heading {
  deg: number;
  atMs: number;
  src: GuideFix["headingSrc"];
}

export interface Motion {
  speedMs: number;
  heading: Heading | null;
  /** Where the driver has been since then, give or take a few steps. */
  stay: (LatLon & { atMs: number }) | null;
}

export const AT_REST: Motion = {
  speedMs: 0,
  heading: null,
  stay: null,
};

const HEADING_FRESH_MS = 20_000;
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
  speedMs: fix.speed ?? 0,
  heading: fix.heading === null ? motion.heading : { deg: fix.heading, atMs: now, src: fix.headingSrc },
});

/** The heading for decisions: an old one says nothing of where the driver looks now. */
export function freshHeading({ heading }: Motion, now: number): number | null {
  const ageMs = heading ? now - heading.atMs : Number.NaN;
  return heading && ageMs >= 0 && ageMs <= HEADING_FRESH_MS ? heading.deg : null;
}
