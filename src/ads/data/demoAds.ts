// The ads that owners of businesses try out: those that run now, which of them reach the user, and which lie ahead
// in sight on the map.

import { createPatience } from "../../core/asking/patience";
import { failed } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { bearingTo, relAngle } from "../../core/here/geo";
import { findHere } from "../../core/here/here";
import { type LatLon, metresBetween } from "../../core/here/position";
import { onChange as onStored } from "../../core/kept/storage";
import { lang } from "../../core/language";
import { caught } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { type DemoAd, demoList } from "../api";
import { dropStale, notifyOf } from "./demoNotices";
import { onServer } from "./onServer";
import { promoOn } from "./owner";

const ASK_EVERY_MS = 60_000;
const REACH_M = 30_000;
const IN_SIGHT_M = 2000;
const AHEAD_DEG = 80;
/** So near an ad stands on the map whichever way the car turns. */
const BESIDE_M = 60;
/** Between two positions this far apart there is a direction. */
const STEP_M = 15;
const KNOWN_MAX_MS = 30 * 60_000;

const NONE: readonly DemoAd[] = [];
const idsOf = (ads: readonly DemoAd[]): string => ads.map(({ c }) => c).join(",");

const live = createState<readonly DemoAd[]>(NONE, caught("adDemo.emit"));
export const demoAds: Source<readonly DemoAd[]> = live;
export const byCampaign = (c: string): DemoAd | null => live.read().find((ad) => ad.c === c) ?? null;
export const demoIds = (): string => idsOf(live.read());

let here: LatLon | null = null;
let anchor: LatLon | null = null;
let headingDeg: number | null = null;

export const distM = (ad: LatLon): number | null => here && metresBetween(here, ad);

/** Those that reach the user. */
export function near(): readonly DemoAd[] {
  const at = here;
  if (!at || !promoOn()) return NONE;
  return live.read().filter((ad) => metresBetween(at, ad) <= (ad.r || REACH_M));
}

function isInSight(at: LatLon, ad: DemoAd): boolean {
  const apartM = metresBetween(at, ad);
  if (apartM > IN_SIGHT_M) return false;
  if (headingDeg === null || apartM < BESIDE_M) return true;
  return Math.abs(relAngle(bearingTo(at.lat, at.lon, ad.lat, ad.lon), headingDeg)) <= AHEAD_DEG;
}

const ahead = createState<readonly DemoAd[]>(NONE, caught("adDemo.emit"));
/** Those that the map shows. */
export const adsOnMap: Source<readonly DemoAd[]> = ahead;

function look(): void {
  const at = here;
  const next = at ? near().filter((ad) => isInSight(at, ad)) : NONE;
  const now = ahead.read();
  // Mostly nothing changes from one position to the next, and nobody needs to be told.
  if (next.length !== now.length || next.some((ad, n) => ad !== now[n])) ahead.set(next);
}
live.onChange(look);
onStored(KEYS.owner, look);

export function setHere({ lat, lon }: LatLon): void {
  here = { lat, lon };
  if (!anchor) anchor = here;
  else if (metresBetween(anchor, here) >= STEP_M) {
    headingDeg = bearingTo(anchor.lat, anchor.lon, lat, lon);
    anchor = here;
  }
  look();
}

let askedMs = Number.NEGATIVE_INFINITY;
let asking: Promise<void> | undefined;
/** The list that the server need not send again. */
let known = { rev: "", lang: "" };

const patience = createPatience(ASK_EVERY_MS);

async function load(force: boolean): Promise<void> {
  const found = await findHere("adDemo.pos", KNOWN_MAX_MS);
  if (found) setHere(found);
  const language = lang();
  const reply = await demoList(language, force || known.lang !== language ? "" : known.rev);
  patience.note(!failed(reply));
  if (failed(reply)) return;
  if (!reply.same) {
    const before = demoIds();
    known = { rev: reply.rev ?? "", lang: language };
    live.set((reply.items ?? NONE).map((ad) => ({ ...ad, img: ad.img && onServer(ad.img) })));
    if (demoIds() !== before) note(`демо-реклама: живых ${live.read().length}`);
    if (force || demoIds() !== before) await dropStale(live.read());
  }
  // Also when the list is the same: the user may have come nearer.
  await notifyOf(near(), live.read());
}

/** Asks for the list when it is time to, or at once. */
export async function refresh(force = false): Promise<void> {
  if (asking) {
    // The running request may have begun before what its asker has just changed.
    return force ? asking.then(() => refresh(true)) : undefined;
  }
  if (!force && (!promoOn() || patience.isResting() || isWithin(ASK_EVERY_MS, askedMs))) return;
  askedMs = Date.now();
  asking = load(force)
    .catch(caught("adDemo.refresh"))
    .finally(() => {
      asking = undefined;
    });
  await asking;
}
