// What drivers get of the campaigns that businesses made themselves, and what came of it.
import type { DriveAd } from "../../src/ads/api.ts";
import type { Lang } from "../region/types.ts";
import type { World } from "../world.ts";
import { adEventsOf } from "./advertisers.ts";
import { businessOf } from "./businesses.ts";
import { isOnAir, type OwnCampaign, type OwnCreative, ownCampaignsOf, type Version } from "./campaigns.ts";
import { couponsOf, dealOf, worthOf } from "./coupons.ts";
import { redemptionsOf } from "./tills.ts";

/**
 * Undefined only for a version without creatives.
 */
const creativeIn = ({ creatives }: Version, lang: Lang): OwnCreative | undefined =>
  creatives.find((one) => one.lang === lang) ?? creatives[0];

/** It was seen as often as was ordered, today or in all. As with how often one driver sees it, 0 is no limit. */
function isUsedUp(world: World, campaign: OwnCampaign, { cap_day, cap_total }: Version): boolean {
  // One entry for each view, not for each day. It counts for itself because countsOf turns 1 to 4
  // into text, which cannot be compared with a cap.
  const days = happenings(world, campaign).flatMap(({ what, atMs }) =>
    what === "view" ? [dayOf(atMs)] : [],
  );
  const today = days.filter((day) => day === dayOf(world.nowMs()));
  // With a `cap_total` of 6 the sixth view ends it for good; `cap_day` starts again at midnight in
  // Thailand.
  return (cap_day > 0 && today.length >= cap_day) || (cap_total > 0 && days.length >= cap_total);
}

/** Each goes out in the driver's language, or else in the one that there is. */
export function ownAds(world: World, lang: Lang): DriveAd[] {
  return [...ownCampaignsOf(world).values()].flatMap((campaign) => {
    // Drivers get the approved version, and its caps count; without one the campaign yields
    // nothing. An empty array drops a campaign from the flatMap.
    const { id: c, approved, owner } = campaign;
    const creative = approved && creativeIn(approved, lang);
    if (!creative || !isOnAir(world, campaign) || isUsedUp(world, campaign, approved)) return [];
    const { trig, trig_cat, radius_m, lat, lon, hours, dow, gap_s, cap_user_day, coupon } = approved;
    // "8-20" becomes 8 and 20; without hours both stay undefined.
    const [h0, h1] = hours ? hours.split("-").map(Number) : [];
    const { id, surface, voiced, title, subtitle, body, image_key, cta } = creative;
    // Goes before the campaign's own buttons, and only where there is a coupon to take.
    const accept = { a: "accept", l: undefined, v: undefined };
    return {
      ...{ c, id, trig, lat, lon, h0, h1, title, surface: [...surface] },
      cat: trig === "poi" ? trig_cat : undefined,
      dow: dow || undefined,
      r: radius_m,
      trigR: trig === "place" ? radius_m : undefined,
      gap: gap_s,
      capUser: cap_user_day,
      // Before what the region's advertisers always run.
      prio: 2,
      w: 1,
      audio: voiced ? `/ad-clip?${new URLSearchParams({ c, lang })}` : undefined,
      adv: businessOf(world, { id: owner })?.profile.businessName,
      sub: subtitle ?? undefined,
      text: body ?? undefined,
      img: image_key ? `/ad-picture/${image_key}` : undefined,
      url: cta.find(({ a }) => a === "url")?.v,
      cta: [...(coupon ? [accept] : []), ...cta.map(({ a, v }) => ({ a, v, l: undefined }))],
      cpn: coupon && { vt: worthOf(dealOf(coupon, title)) },
    };
  });
}

/** What the voice says of such a campaign, and which voice. */
export function ownClip(world: World, campaign: string | null, lang: Lang) {
  // Finds the creative as ownAds does, so for the same language the voice belongs to the words on
  // the screen. No campaign, an unknown one, one without an approved version or a creative without
  // voice text all end in null.
  const { approved } = ownCampaignsOf(world).get(campaign ?? "") ?? {};
  const { voice_text, voice_gender } = (approved && creativeIn(approved, lang)) ?? {};
  return voice_text ? { text: voice_text, gender: voice_gender ?? "f" } : null;
}

interface Happening {
  what: string;
  atMs: number;
  /** Which button was pressed. */
  button?: string | undefined;
}

/**
 * Joins three sources: events sent in for the campaign, coupons taken, and bills at the till. One
 * coupon can thus give an "accept", an "arrive" and a "redeem". The result is not in order of
 * time.
 */
function happenings(world: World, { id }: OwnCampaign): Happening[] {
  const taken = couponsOf(world).filter(({ campaign }) => campaign === id);
  return [
    ...[...adEventsOf(world).values()]
      .filter(({ c }) => c === id)
      .map(({ t, ts, meta }) => ({
        what: String(t),
        atMs: Number(ts),
        button: (meta as { a?: string } | undefined)?.a,
      })),
    ...taken.map(({ takenMs }) => ({ what: "accept", atMs: takenMs })),
    ...taken.flatMap(({ arrivedMs }) => (arrivedMs ? [{ what: "arrive", atMs: arrivedMs }] : [])),
    ...redeemed(world, id).map(({ atMs }) => ({ what: "redeem", atMs })),
  ];
}

/**
 * A voided redemption drops out of the counts and of the sum of bills alike.
 */
const redeemed = (world: World, id: string) =>
  redemptionsOf(world).filter(({ coupon, isVoid }) => coupon.campaign === id && !isVoid);

/**
 * 0 stays 0, 1 to 4 become "<5", and from 5 on the number itself is told.
 */
const FEW = 5;
/** So few that somebody could be recognised. */
const told = (n: number): number | string => (n > 0 && n < FEW ? `<${FEW}` : n);

/**
 * Counts first and hides afterwards: six views and two clicks give 6 and "<5". A word that never
 * came has no key, so callers must supply the 0. Missing words, such as the button of a view, are
 * skipped.
 */
function countsOf(words: readonly (string | undefined)[]): Record<string, number | string> {
  const counts = new Map<string, number>();
  for (const word of words) if (word) counts.set(word, (counts.get(word) ?? 0) + 1);
  return Object.fromEntries([...counts].map(([word, n]) => [word, told(n)]));
}

export function totalsOf(world: World, campaign: OwnCampaign) {
  const { view = 0, click = 0 } = countsOf(happenings(world, campaign).map(({ what }) => what));
  return { shown: view, clicks: click };
}

/**
 * Seven hours are added and the UTC date is read: 18:00 UTC is already the next day. isUsedUp
 * stands above these constants but uses them only when called, after the module has loaded.
 */
const HOUR_MS = 3600_000;
/** By the days of Thailand. */
const dayOf = (atMs: number): string => new Date(atMs + 7 * HOUR_MS).toISOString().slice(0, 10);

/**
 * The window is whole spans of 24 hours back from now, not calendar days, so `days` = 1 usually
 * touches two dates. Dates on which nothing happened are missing from the result.
 */
export function reportOf(world: World, campaign: OwnCampaign, days: number) {
  const since = world.nowMs() - days * 24 * HOUR_MS;
  const all = happenings(world, campaign).filter(({ atMs }) => atMs >= since);
  const dates = [...new Set(all.map(({ atMs }) => dayOf(atMs)))].sort();
  const bills = redeemed(world, campaign.id).filter(({ atMs }) => atMs >= since);
  const sum = bills.reduce((total, { check_amount }) => total + check_amount, 0);
  // Small numbers are hidden in each count separately: three views on each of two days read "<5"
  // twice, but 6 in `totals`. The sum of bills is held back below five bills, since a sum of one
  // would be somebody's bill.
  return {
    totals: countsOf(all.map(({ what }) => what)),
    checks:
      campaign.latest.kind === "coupon"
        ? { sum: bills.length < FEW ? undefined : Math.round(sum * 100) / 100, cur: "THB" }
        : undefined,
    taps: countsOf(all.map(({ button }) => button)),
    days: dates.map((d) => ({
      d,
      ...countsOf(all.filter(({ atMs }) => dayOf(atMs) === d).map(({ what }) => what)),
    })),
  };
}
