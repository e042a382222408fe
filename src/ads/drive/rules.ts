// Which ad shows on an occasion: first what fits the place, the hour and the driver's ears and eyes, then one of
// those that have not shown too often.
import * as v from "valibot";
import { recordOf } from "../../core/checked";
import { isWithin } from "../../core/elapsed";
import { haversine } from "../../core/here/geo";
import type { LatLon } from "../../core/here/position";
import { localDay } from "../../core/localDay";
import type { DriveAd } from "../api";

/** Near the advertiser, at regular times, in place of a point that the guide would tell, at the destination. */
export type Trigger = "place" | "timer" | "poi" | "arrive";

export interface Occasion {
  trigger: Trigger;
  /** Of the point, for "poi". */
  cat?: string | undefined;
  here: LatLon | null;
  nowMs: number;
  /** Clips can be heard, and cards seen. */
  canHear: boolean;
  canSee: boolean;
}

const TRIGGER_M = 600;
const GAP_S = 600;
/** Longer than any campaign waits between two shows. */
const REMEMBERED_MS = 30 * 24 * 3600_000;
const VISIBLE = ["popup", "card", "banner", "list"];

export const isSeen = ({ surface = [] }: DriveAd): boolean => surface.some((one) => VISIBLE.includes(one));
export const isHeard = ({ surface = [], audio }: DriveAd): boolean =>
  Boolean(audio) && surface.includes("voice");

function isOpenAt({ dow, h0, h1 }: DriveAd, day: string, hour: number): boolean {
  if (dow && !dow.includes(day)) return false;
  if (h0 === undefined || h1 === undefined) return true;
  return h0 <= h1 ? hour >= h0 && hour < h1 : hour >= h0 || hour < h1;
}

function isInReach({ lat, lon, r, trigR }: DriveAd, trigger: Trigger, here: LatLon | null): boolean {
  if (lat === undefined || lon === undefined || !here) return trigger !== "place";
  const reachM = Math.min(
    r || Number.POSITIVE_INFINITY,
    trigger === "place" ? trigR || TRIGGER_M : Number.POSITIVE_INFINITY,
  );
  return haversine(here.lat, here.lon, lat, lon) <= reachM;
}

export const categoriesOf = ({ cat = "" }: DriveAd): string[] =>
  cat
    .split(",")
    .map((key) => key.trim())
    .filter(Boolean);

function isAbout(ad: DriveAd, { trigger, cat = "" }: Occasion): boolean {
  const wanted = trigger === "poi" ? categoriesOf(ad) : [];
  return wanted.length === 0 || wanted.includes(cat);
}

/** The ads that fit, in their order. */
export function fitting(ads: readonly DriveAd[], occasion: Occasion): DriveAd[] {
  const { trigger, here, nowMs, canHear, canSee } = occasion;
  const at = new Date(nowMs);
  // Once for all of them: there may be hundreds.
  const [day, hour] = [String(at.getDay()), at.getHours()];
  return ads.filter(
    (ad) =>
      (ad.trig || "timer") === trigger &&
      ((canHear && isHeard(ad)) || (canSee && isSeen(ad))) &&
      isAbout(ad, occasion) &&
      isOpenAt(ad, day, hour) &&
      isInReach(ad, trigger, here),
  );
}

/** What showed on this phone, by campaign. */
export const Counts = v.object({
  /** The day that `n` counts. */
  d: v.string(),
  n: recordOf(v.number()),
  /** When each showed last, and any of them on this trip. */
  t: recordOf(v.number()),
  last: v.fallback(v.number(), 0),
  /** When it was last time for an ad that goes by the clock. */
  timer: v.fallback(v.number(), 0),
});
export type Counts = v.InferOutput<typeof Counts>;
export const NONE: Counts = { d: "", n: {}, t: {}, last: 0, timer: 0 };

export const campaignOf = ({ c = "" }: DriveAd): string => c;

const countToday = ({ d, n }: Counts, ad: DriveAd, nowMs: number): number =>
  d === localDay(new Date(nowMs)) ? (n[campaignOf(ad)] ?? 0) : 0;

/** Neither too soon after its campaign's last show nor too often today. */
export function isDue(ad: DriveAd, counts: Counts, nowMs: number): boolean {
  const gapMs = (ad.gap || GAP_S) * 1000;
  if (isWithin(gapMs, counts.t[campaignOf(ad)] ?? Number.NEGATIVE_INFINITY, nowMs)) return false;
  return !ad.capUser || ad.capUser < 0 || countToday(counts, ad, nowMs) < ad.capUser;
}

const weightOf = ({ w }: DriveAd): number => Math.max(1, w ?? 1);

/** One of the ads of highest priority, by weight; `chance` is at least 0 and below 1. */
export function pick(due: readonly DriveAd[], chance: number): DriveAd | undefined {
  const highest = Math.max(...due.map(({ prio = 0 }) => prio));
  const best = due.filter(({ prio = 0 }) => prio === highest);
  let left = chance * best.reduce((sum, ad) => sum + weightOf(ad), 0);
  return best.find((ad) => {
    left -= weightOf(ad);
    return left < 0;
  });
}

export function counted(counts: Counts, ad: DriveAd, nowMs: number): Counts {
  const d = localDay(new Date(nowMs));
  const c = campaignOf(ad);
  const recent = Object.entries(counts.t).filter(([, ms]) => isWithin(REMEMBERED_MS, ms, nowMs));
  return {
    ...counts,
    d,
    n: { ...(counts.d === d && counts.n), [c]: countToday(counts, ad, nowMs) + 1 },
    t: { ...Object.fromEntries(recent), [c]: nowMs },
    last: nowMs,
  };
}

/** The show of that moment came to nothing; `before` is how things stood then. */
export function uncounted(counts: Counts, ad: DriveAd, nowMs: number, before: Counts): Counts {
  const c = campaignOf(ad);
  if (counts.t[c] !== nowMs) return counts;
  const { [c]: _its, ...others } = counts.t;
  const earlier = before.t[c];
  return {
    ...counts,
    n: { ...counts.n, [c]: Math.max(0, (counts.n[c] ?? 0) - 1) },
    t: earlier === undefined ? others : { ...others, [c]: earlier },
    last: counts.last === nowMs ? before.last : counts.last,
  };
}
