// Where the phone is. Every position enters here, whoever asked for it; everybody else asks here, and says how old
// an answer may be. Each script context knows its own.
import * as v from "valibot";
import { location } from "../../platform/location";
import type { Accuracy } from "../../platform/location.types";
import { KEYS } from "../config";
import { stored } from "../kept/stored";
import { caught } from "../navlog/record";
import { derive } from "../state/derive";
import { createState, type Source } from "../state/state";
import { Fix, fixOf } from "./fix";
import { isLeap, type Motion, type Moving, moved, offM, UNMOVED, withMotion, withToldSpeed } from "./motion";
import { arrived, type Clocks, clocks, createNews, isAgain, NO_ARRIVALS } from "./news";
import { type LatLon, metresBetween } from "./position";

/** The clock that went farther is right. */
function sinceMs(then: Clocks): number {
  const { nowMs, upMs } = clocks();
  return Math.max(nowMs - then.nowMs, upMs - then.upMs);
}

export interface Sighting extends Moving {
  readonly heard: Clocks;
  /** How old it was then. */
  readonly ageMs: number;
}

const latest = createState<Sighting | null>(null, caught("here.sighting"));
/** The newest position that anybody was told. */
export const sighting: Source<Sighting | null> = latest;

const ageNowMs = ({ heard, ageMs }: Sighting): number => ageMs + sinceMs(heard);

let arrivals = NO_ARRIVALS;
let motion = UNMOVED;
const newsIn = createNews();
/** It begins where nobody could have come: later positions show whether this way goes on, or that of `motion`. */
let otherWay: { readonly sinceTs: number; readonly motion: Motion } | null = null;
/** The time of the last position that was given to who follows the way. */
let givenTs = 0;

/** How old a position is that the phone had all the time. */
const ageOf = ({ ts }: Fix): number => Math.max(0, Date.now() - ts - arrivals.delayMs);

const { lat, lon } = Fix.entries;
const kept = stored<LatLon | null>(KEYS.lastKnownCoord, v.object({ lat, lon }), null);
/** The last place that anybody knew, kept over restarts: good enough for the first map and the sun. */
export const lastPlace: Source<LatLon | null> = derive([latest, kept.source], (now, before) => now ?? before);
export const readLastPlace = async (): Promise<LatLon | null> => latest.read() ?? kept.read();
const PLACE_M = 50;

function show(fix: Moving): void {
  const before = latest.read();
  const ageMs = ageOf(fix);
  if (before && (before.ts === fix.ts || ageNowMs(before) < ageMs)) return;
  latest.set({ ...fix, heard: clocks(), ageMs });
  const place = kept.peek();
  if (!place || metresBetween(place, fix) > PLACE_M) void kept.write({ lat: fix.lat, lon: fix.lon });
}

/** So long a phone may find itself where it is not. */
const DOUBT_MS = 3500;

/** Gives what counts for the way: nothing while it is open where the phone is. */
function sift(fix: Fix): readonly Fix[] {
  if (fix.mock) return [fix];
  // Given time, somebody could have come there all the same: what counts is which of the two ways goes on.
  const isOnOther = otherWay !== null && offM(otherWay.motion, fix) < offM(motion, fix);
  if (isOnOther || isLeap(motion, fix)) {
    if (!otherWay || isLeap(otherWay.motion, fix))
      otherWay = { sinceTs: fix.ts, motion: moved({ ...motion, way: null }, fix) };
    if (fix.ts - otherWay.sinceTs < DOUBT_MS) return [];
    motion = otherWay.motion;
  }
  otherWay = null;
  motion = moved(motion, fix);
  return [withToldSpeed(fix, motion)];
}

export interface Heard {
  /** What counts for the way, oldest first, with the speeds that the phone itself knows. */
  readonly news: readonly Fix[];
  /** The last of them with speed and direction; null when it came too late to say where the phone is now. */
  readonly now: Moving | null;
}
const NOTHING: Heard = { news: [], now: null };

/** Takes in what any stream delivers, oldest first. */
export function hear(delivered: readonly Fix[]): Heard {
  const nowMs = Date.now();
  const known = delivered
    .filter(({ lat, lon }) => Number.isFinite(lat) && Number.isFinite(lon))
    .map((fix) => (fix.ts ? fix : { ...fix, ts: nowMs - arrivals.delayMs }));
  const news = newsIn(known).flatMap(sift);
  const last = news.at(-1);
  if (!last) return NOTHING;
  arrivals = arrived(arrivals, last.ts, nowMs);
  const now = withMotion(last, last.mock ? UNMOVED : motion);
  show(now);
  if (isAgain(givenTs, last.ts)) return NOTHING;
  givenTs = last.ts;
  return { news, now: arrivals.late ? null : now };
}

export const ANY_AGE_MS = Number.POSITIVE_INFINITY;

/** Where the phone was at most so long ago; null when nobody knows. */
export function here(maxAgeMs: number): Sighting | null {
  const its = latest.read();
  return its && ageNowMs(its) <= maxAgeMs ? its : null;
}

/** What the phone itself remembers, or another app found; null when it is older or has no time. Rejects like the phone. */
export async function remembered(maxAgeMs: number): Promise<Fix | null> {
  const position = await location.lastKnown();
  const fix = position?.atMs ? fixOf(position) : null;
  return fix && ageOf(fix) <= maxAgeMs ? fix : null;
}

/**
 * Like `here`, but asks the phone, too; given an accuracy, it looks anew when nobody knows. Asks for no permission and
 * never fails. `where` names the asker.
 */
export async function findHere(
  where: string,
  maxAgeMs: number,
  accuracy?: Accuracy,
): Promise<Sighting | null> {
  try {
    if (!(await location.foreground.get()).granted) return here(maxAgeMs);
    const known = await remembered(maxAgeMs);
    if (known) show(withMotion(known, UNMOVED));
    if (accuracy && !here(maxAgeMs)) {
      const found = fixOf(await location.current(accuracy));
      // Surely of now, whatever the clocks say.
      arrivals = { delayMs: Date.now() - found.ts, late: null };
      show(withMotion(found, UNMOVED));
      return latest.read();
    }
  } catch (error) {
    caught(where)(error);
  }
  return here(maxAgeMs);
}
