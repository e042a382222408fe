// Offers from businesses along the way, now and then, heard, seen on a card, or both. A turn always comes first.
import type { Tier } from "../../account/tier";
import { read as netState } from "../../core/asking/netState";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { ANY_AGE_MS, here as hereNow } from "../../core/here/here";
import type { LatLon } from "../../core/here/position";
import { stored } from "../../core/kept/stored";
import { caught, record } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state/state";
import { note } from "../../core/trouble/traceLog";
import { chatterOff, pending, playAd, stopAdVoice, state as voice } from "../../drive/voice/voiceQueue";
import { whyQuiet } from "../../guide/quiet";
import { isInSight } from "../../map/inSight";
import { isFootTaken } from "../../map/isOccupied";
import { getState as getRoute } from "../../nav/routeState";
import type { DriveAd } from "../api";
import { onServer } from "../data/onServer";
import { promoOn } from "../data/owner";
import { flush, log } from "./adStats";
import * as bundle from "./bundle";
import {
  Counts,
  campaignOf,
  counted,
  fitting,
  isDue,
  isHeard,
  isSeen,
  NONE,
  pick,
  type Trigger,
  uncounted,
} from "./rules";
import { nextSponsor } from "./sponsor";

const GAP_MS = 120_000;
const LOOK_EVERY_MS = 15_000;
const TIMER_MS = 600_000;
/** So long a clip may take: less time is left before the next prompt, it does not begin. */
const CLIP_S = 20;
/** The driver begins to look for the destination. */
const ARRIVING_KM = 0.8;

export type Point = LatLon & { name: string; cat?: string | undefined };

/** An ad on its card. */
export interface ShownAd {
  readonly ad: DriveAd;
  /** The point in whose place the guide let it speak. */
  readonly about: Point | null;
  readonly atMs: number;
}
const onCard = createState<ShownAd | null>(null, caught("ads.emit"));
export const shownAd: Source<ShownAd | null> = onCard;

/** Both script contexts show ads: what one did counts for the other. */
const counts = stored<Counts>(KEYS.adState, Counts, NONE, caught("ads.loadState"));

let lookedMs = Number.NEGATIVE_INFINITY;
/** The trip has ended: who stopped it wants quiet. */
let isOver = false;

const gapMs = (): number => bundle.bundle()?.gap ?? GAP_MS;
/** Nothing that the driver needs the voice for is near. */
function isWayClear(): boolean {
  const { dest, remainKm } = getRoute();
  const isArriving = dest !== null && remainKm !== null && remainKm < ARRIVING_KM;
  return !isOver && !isArriving && !whyQuiet(CLIP_S, CLIP_S);
}
/** Beside what the driver has open on the map a card finds no room. */
const canSee = (): boolean => isInSight() && !isFootTaken.read();
const canHear = (): boolean => !chatterOff() && netState() !== "offline";

export async function loadBundle(): Promise<void> {
  await Promise.all([counts.read(), bundle.load()]);
}

/** Chooses one of them and counts it as shown. Null when all of them have to wait. */
async function claim(
  ads: readonly DriveAd[],
  nowMs: number,
): Promise<{ ad: DriveAd; before: Counts } | null> {
  const mayShow = (ad: DriveAd, now: Counts) => !isWithin(gapMs(), now.last, nowMs) && isDue(ad, now, nowMs);
  const before = await counts.read();
  const ad = pick(
    ads.filter((one) => mayShow(one, before)),
    Math.random(),
  );
  if (!ad) return null;
  // The other script context may have shown one meanwhile.
  const after = await counts.change((now) => (mayShow(ad, now) ? counted(now, ad, nowMs) : now));
  return after.t[campaignOf(ad)] === nowMs ? { ad, before } : null;
}

/** Shows an ad on an occasion: "speaks" when a clip of it will be heard, null when there is none. */
export async function tryShow(
  trigger: Trigger,
  about: Point | null = null,
): Promise<"speaks" | "shows" | null> {
  if (!promoOn() || isOver) return null;
  const nowMs = Date.now();
  const occasion = {
    trigger,
    cat: about?.cat,
    here: hereNow(ANY_AGE_MS),
    nowMs,
    canHear: canHear(),
    canSee: canSee(),
  };
  const ads = fitting(bundle.ads(), occasion);
  if (ads.length === 0) return null;
  const claimed = await claim(ads, nowMs);
  if (!claimed || isOver) return null;
  const { ad, before } = claimed;
  const isOnCard = isSeen(ad) && occasion.canSee;
  const speaks = isHeard(ad) && occasion.canHear;
  if (speaks) {
    let hasBegun = false;
    const may = () => {
      hasBegun = isWayClear();
      return hasBegun;
    };
    void playAd(onServer(ad.audio ?? ""), may).then((wasHeard) => {
      if (wasHeard) log("play", ad);
      // A clip that gives no sound keeps the voice busy all the same: others come before it is tried again.
      else if (!isOnCard) void counts.change((now) => uncounted(now, ad, nowMs, hasBegun ? now : before));
    });
  }
  if (isOnCard) {
    onCard.set({ ad, about, atMs: nowMs });
    log("view", ad);
  }
  note(`реклама: показал «${ad.title || ad.adv || ad.c || "?"}»`);
  return speaks ? "speaks" : "shows";
}

/**
 * The guide is about to tell a point: whether an ad does it in its place. Where the way leaves no time for a clip, it
 * does for the guide's one sentence.
 */
export const onPoi = async (point: Point) => (isWayClear() ? tryShow("poi", point) : null);

async function playSponsor(): Promise<void> {
  const { ad, url, what } = await nextSponsor();
  // Its card comes with its voice, and not without.
  if (!(await playAd(url, isWayClear))) return;
  if (canSee()) onCard.set({ ad, about: null, atMs: Date.now() });
  note(`реклама: свой ролик ${what}`);
}

/** While a trip runs. */
export async function onFix(fix: LatLon & { km: number; tier: Tier }): Promise<void> {
  if (!promoOn()) return;
  void bundle.refresh(fix).catch(caught("ads.refresh"));
  const nowMs = Date.now();
  const isLookDue = !isWithin(bundle.bundle()?.tick ?? LOOK_EVERY_MS, lookedMs, nowMs);
  const { timer, last } = counts.peek();
  // Nobody wants to hear the sponsor right behind an ad.
  const isTimerDue = !isWithin(TIMER_MS, timer, nowMs) && !isWithin(gapMs(), last, nowMs);
  if (!isLookDue && !isTimerDue) return;
  // Behind other speech, or a turn, a clip would be heard when the car has passed the place. The next position tries
  // again.
  if (voice().speaking || pending() > 0 || !isWayClear()) return;
  if (isLookDue) {
    lookedMs = nowMs;
    if (!chatterOff() && (await tryShow("place"))) return;
  }
  if (isTimerDue) {
    await counts.change((now) => ({ ...now, timer: nowMs }));
    if (!(await tryShow("timer")) && canHear()) void playSponsor().catch(caught("ads.sponsor"));
  }
}

export function onTripStart(): void {
  isOver = false;
  lookedMs = Number.NEGATIVE_INFINITY;
  const timer = Date.now();
  void counts.change((now) => ({ ...now, last: 0, timer }));
}

export function onTripEnd(): void {
  isOver = true;
  stopAdVoice();
  closeCard();
  void flush();
}

/** Takes the card away; what is heard goes on. */
export const closeCard = (): void => onCard.set(null);

/** The driver closes it, and wants to hear no more of it. */
export function dismiss(): void {
  const its = onCard.read();
  if (!its) return;
  const { ad } = its;
  log("close", ad);
  const { kind, text } = voice();
  stopAdVoice();
  record("ad_dismissed", { c: ad.c ?? "", cr: ad.id ?? "", voice: kind === "ad" ? text.slice(0, 200) : "" });
  closeCard();
}

/** The driver does not want to see the campaign again. */
export async function hide({ c }: DriveAd): Promise<void> {
  if (!c) return;
  if (onCard.read()?.ad.c === c) closeCard();
  await bundle.hide(c);
}
