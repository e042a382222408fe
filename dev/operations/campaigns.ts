// Campaigns of who advertises.
import type {
  bakeVoice,
  Campaign,
  image,
  me,
  reach,
  save,
  stats,
  submit,
} from "../../src/ads/cabinet/api.ts";
import { keepPicture } from "../media/pictures.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { type Account, signedIn, takeOne } from "../people/accounts.ts";
import { distanceM } from "../region/geo.ts";
import { points } from "../region/region.ts";
import { businessOf } from "../trade/businesses.ts";
import {
  campaignsBy,
  isOnAir,
  type OwnCampaign,
  type OwnCreative,
  ownCampaignsOf,
  review,
  type Terms,
  type Version,
} from "../trade/campaigns.ts";
import { reportOf, totalsOf } from "../trade/ownAds.ts";
import type { World } from "../world.ts";

/**
 * Lets a business save, submit, pause, resume, end and measure its advertising campaigns. Except
 * for `adcab-me`, which also answers people without a business, requests pass nested guards:
 * `signedIn` gives the account, `advertising` demands a business, and `ofOwn` adds the campaign
 * named in the body if it is the account's own. Campaigns live in one map per world and are
 * changed in place. A save is checked by `problemOf` and kept as `latest`; a new campaign reaches
 * `review` through a separate submit. `told` shapes what the app gets to see.
 */
const LIMITS = { pending: 3, live: 5 };
/**
 * Counts campaigns that are not "done" and is checked when a new one is saved. LIMITS is checked
 * later, on submit and resume.
 */
const OPEN_MAX = 20;
/**
 * Counts base64 characters, not bytes: four of them carry three bytes, so the limit is about
 * 1,875,000 bytes of picture.
 */
const IMAGE_CHARS_MAX = 2_500_000;

/**
 * Both name and country must be filled in. An account without a business falls back to an empty
 * object and gives false.
 */
const runsBusiness = (world: World, account: Account): boolean => {
  const { businessName, countryOfOperation } = businessOf(world, account)?.profile ?? {};
  return Boolean(businessName && countryOfOperation);
};

/** For who has a business that may advertise. */
const advertising = <R extends object>(operation: (call: Call, account: Account) => R) =>
  signedIn((call, account): R | { error: string } =>
    runsBusiness(call.world, account) ? operation(call, account) : { error: "no_business" },
  );

/** For one of the user's own. */
const ofOwn = <R extends object>(operation: (call: Call, campaign: OwnCampaign, account: Account) => R) =>
  advertising((call, account): R | { error: string } => {
    // Someone else's campaign gets the same answer as one that does not exist.
    const its = ownCampaignsOf(call.world).get(String(call.body["id"]));
    return its?.owner === account.id ? operation(call, its, account) : { error: "not_found" };
  });

function told(world: World, campaign: OwnCampaign): Campaign {
  const { id, latest, status, review: reviewed, review_note, approved } = campaign;
  const { creatives, coupon, place_ref, trig_cat, ends_at, ...rest } = latest;
  // Derived for the reply; the stored status stays as it is, and `isOpen` looks at that one. The
  // end date comes from the approved version, not from `latest`, and without a date the campaign
  // does not run out.
  const isOver = status === "done" || (approved !== null && (approved.ends_at ?? Infinity) <= world.nowMs());
  return {
    ...rest,
    ...{ id, place_ref, trig_cat, ends_at, review_note },
    status: isOver ? "done" : status,
    review: reviewed,
    creatives: creatives.map((one) => ({ ...one, img: one.image_key && `/ph/${one.image_key}` })),
    coupon: coupon && {
      ...coupon,
      value_num: coupon.value_num ?? undefined,
      min_check: coupon.min_check ?? undefined,
    },
    ...totalsOf(world, campaign),
    // What the moderator would have named.
    price_amount: approved ? (latest.kind === "coupon" ? 15 : 1900) : undefined,
    price_cur: "THB",
    price_per: latest.kind === "coupon" ? "redeem" : "total",
  };
}

const HOURS = /^(\d{1,2})-(\d{1,2})$/;
/**
 * Empty text passes, as do "9-18" and "0-24". "22-6" passes too, so hours may run over midnight;
 * "9-9" and "9-25" do not.
 */
const areHours = (text: string): boolean => {
  const [, from, to] = HOURS.exec(text) ?? [];
  return text === "" || (from !== undefined && from !== to && Number(from) <= 24 && Number(to) <= 24);
};

function termsProblem({ value_kind, value_num, value_cur, min_check }: Terms): string | null {
  if (!["pct", "fixed", "gift", "price"].includes(value_kind)) return "bad_value_kind";
  // A gift needs no value. Null is ruled out by name because `Number(null)` is 0 and would pass;
  // undefined becomes NaN and fails the comparison by itself.
  const isValue = value_kind === "gift" || (Number(value_num) >= 0 && value_num !== null);
  // Just percentages have an upper limit: 100 passes and 101 is "bad_value", while a fixed 101 is
  // fine.
  const isFine = isValue && (value_kind !== "pct" || Number(value_num) <= 100);
  return isFine && /^[A-Z]{3}$/.test(value_cur) && (min_check ?? 0) >= 0 ? null : "bad_value";
}

/**
 * By the action `a` of a button: the rule for its value and the refusal when it fails. An action
 * without an entry here goes unchecked.
 */
const CTA_PROBLEMS: Readonly<Record<string, readonly [RegExp, string]>> = {
  call: [/^\+?[\d ()-]{5,20}$/, "bad_phone"],
  url: [/^https?:\/\/\S+$/i, "bad_url"],
  promo: [/\S/, "bad_promo"],
};

function creativeProblem({ title, subtitle, body, surface, voice_text, cta }: OwnCreative): string | null {
  if (!title?.trim()) return "no_title";
  if (title.length > 60 || (subtitle?.length ?? 0) > 100 || (body?.length ?? 0) > 300) return "too_long";
  if (surface.includes("voice") && !voice_text) return "no_voice_text";
  // A button without a value is tested as "", which fails all three rules.
  for (const { a, v = "" } of cta) {
    const [rule, problem] = CTA_PROBLEMS[a] ?? [];
    if (rule && problem && !rule.test(v)) return problem;
  }
  return null;
}

function problemOf(version: Version): string | null {
  const { kind, name, lat, lon, radius_m, starts_at, ends_at, hours, creatives, coupon } = version;
  if (!name?.trim()) return "no_name";
  if (name.length > 80) return "too_long";
  // Written as a negation so that a missing or non-numeric coordinate is refused: comparisons with
  // NaN are false, and `lat > 90` would let it through. The radius and start checks below work the
  // same way; a radius of exactly 300 or 5000 passes.
  if (!(Math.abs(lat) <= 90 && Math.abs(lon) <= 180)) return "bad_point";
  if (!(radius_m >= 300 && radius_m <= 5000)) return "bad_radius";
  if (!(starts_at > 0) || (ends_at !== undefined && ends_at <= starts_at)) return "bad_dates";
  if (!areHours(hours)) return "bad_hours";
  if (kind === "coupon") {
    const problem = coupon ? termsProblem(coupon) : "bad_value";
    if (problem) return problem;
  }
  // Gives the problem of the first creative that has one. An empty list of creatives passes.
  return creatives.map(creativeProblem).find(Boolean) ?? null;
}

/** The list that is sent takes the place of the old one; who sends a creative without its id means that of its language. */
function joined(sent: readonly OwnCreative[], old: readonly OwnCreative[]): OwnCreative[] {
  return sent.map((one) => {
    // A creative that brings an id is matched by that alone; its language is not tried as a second
    // chance.
    const before = old.find(({ id, lang }) => (one.id ? id === one.id : lang === one.lang));
    const isSaid = before?.voice_text === one.voice_text && before.voice_gender === one.voice_gender;
    // The id is kept so that `adcab-voice` still finds the creative after a save. `voiced` lasts
    // as long as text and gender stay the same; after a change the voice has to be made again.
    return { ...one, id: before?.id ?? crypto.randomUUID(), voiced: isSaid && before.voiced };
  });
}

/**
 * A paused campaign still counts as open. "done" bars saving, submitting, pausing and resuming.
 */
const isOpen = ({ status }: OwnCampaign): boolean => status !== "done";

export const campaigns = {
  "POST /svc/adcab-me": signedIn(({ world }, account): ReplyOf<typeof me> => {
    const all = campaignsBy(world, account);
    const eligible = runsBusiness(world, account);
    return {
      eligible,
      reason: eligible ? undefined : "no_business",
      business: { name: businessOf(world, account)?.profile.businessName },
      counts: {
        pending: all.filter((one) => one.review === "pending" && isOpen(one)).length,
        live: all.filter((one) => isOnAir(world, one)).length,
      },
      limits: LIMITS,
      campaigns: all.map((one) => told(world, one)),
      advertiser: eligible ? { id: account.id } : undefined,
    };
  }),
  "POST /svc/adcab-save": advertising(({ world, body }, account): ReplyOf<typeof save> => {
    // What remains is stored as the version, so the fields that belong to the request are taken
    // off first. The cast on the next line checks nothing; `problemOf` does.
    const { id: _id, sessionToken: _ticket, deviceId: _device, ...sent } = body;
    const version = sent as unknown as Version;
    const problem = problemOf(version);
    if (problem) return { error: problem };
    // Where a line breaks, a phone's network may send the same request twice without telling the app.
    const repeated =
      !body["id"] && campaignsBy(world, account).find(({ latest }) => latest.starts_at === version.starts_at);
    // Start times tell requests apart: a second new campaign of the account with the same
    // `starts_at` gets the first one's id, and nothing is stored.
    if (repeated) return { id: repeated.id, review: repeated.review };
    const all = ownCampaignsOf(world);
    const before = all.get(String(body["id"]));
    if (body["id"] && before?.owner !== account.id) return { error: "not_found" };
    if (!before && campaignsBy(world, account).filter(isOpen).length >= OPEN_MAX)
      return { error: "too_many" };
    if (before && !isOpen(before)) return { error: "closed" };
    if (before && before.latest.kind !== version.kind) return { error: "kind_fixed" };
    const latest = { ...version, creatives: joined(version.creatives, before?.latest.creatives ?? []) };
    // A new campaign starts without a `review`, so it waits for `adcab-submit`. A known one stays
    // the same object and gets a new `latest`, while this handler leaves `approved` alone.
    const campaign: OwnCampaign = before ?? {
      ...{ id: crypto.randomUUID(), owner: account.id, latest, approved: null, status: "open" },
    };
    campaign.latest = latest;
    all.set(campaign.id, campaign);
    // Nobody hears what no person has looked at.
    if (campaign.review === "approved") review(world, campaign);
    return { id: campaign.id, review: campaign.review };
  }),
  "POST /svc/adcab-submit": ofOwn(({ world }, campaign, account): ReplyOf<typeof submit> => {
    if (!isOpen(campaign)) return { error: "closed" };
    // The campaign itself is left out, so that submitting it again does not count against its own
    // limit. With two others pending it passes, with three it is refused.
    const all = campaignsBy(world, account).filter((one) => one !== campaign);
    if (all.filter((one) => one.review === "pending" && isOpen(one)).length >= LIMITS.pending)
      return { error: "pending_limit" };
    if (all.filter((one) => isOnAir(world, one)).length >= LIMITS.live) return { error: "live_limit" };
    review(world, campaign);
    return {};
  }),
  "POST /svc/adcab-pause": ofOwn((_, campaign): ReplyOf<typeof submit> => {
    if (!isOpen(campaign)) return { error: "closed" };
    campaign.status = "paused";
    return {};
  }),
  "POST /svc/adcab-resume": ofOwn(({ world }, campaign, account): ReplyOf<typeof submit> => {
    if (!isOpen(campaign)) return { error: "closed" };
    // Counted again here, because other campaigns may have gone on air during the pause.
    const live = campaignsBy(world, account).filter((one) => one !== campaign && isOnAir(world, one));
    if (live.length >= LIMITS.live) return { error: "live_limit" };
    campaign.status = "open";
    return {};
  }),
  "POST /svc/adcab-delete": ofOwn(({ world }, campaign): ReplyOf<typeof submit> => {
    // What drivers have seen stays in the list with its report.
    if (campaign.approved) campaign.status = "done";
    else ownCampaignsOf(world).delete(campaign.id);
    return {};
  }),
  "POST /svc/adcab-stats": ofOwn(
    ({ world, body }, campaign): ReplyOf<typeof stats> =>
      reportOf(world, campaign, Number(body["days"]) || 30),
  ),
  "POST /svc/adcab-reach": advertising(({ body }): ReplyOf<typeof reach> => {
    // A missing radius becomes NaN, no point lies within it, and the answer is "few".
    const [lat, lon, radiusM] = [body["lat"], body["lon"], body["radius_m"]].map(Number) as [
      number,
      number,
      number,
    ];
    // Where there is more to stop for, more people pass.
    const n = 3 * points().filter((one) => distanceM(lat, lon, one.lat, one.lon) <= radiusM).length;
    // Small numbers are withheld: four points make 12 and are told as "few", five make 15 and are
    // told.
    return n < 15 ? { n: undefined, days: 30, few: true } : { n, days: 30, few: false };
  }),
  "POST /svc/adcab-image": advertising((call, account): ReplyOf<typeof image> => {
    const data = String(call.body["data"]);
    // Measured before decoding and before `takeOne`, so an oversized picture costs neither the
    // work nor one of the account's 30.
    if (data.length > IMAGE_CHARS_MAX) return { error: "bad size" };
    if (!takeOne(call.world, account, "ad images", 30)) return { error: "image_limit" };
    const kept = keepPicture({ ...call, bytes: Buffer.from(data, "base64") }, account);
    return "error" in kept ? { error: "not an image" } : { key: kept.id };
  }),
  "POST /svc/adcab-voice": advertising(({ world, body }, account): ReplyOf<typeof bakeVoice> => {
    // Searches the account's own campaigns, so a creative of someone else is "not_found".
    const creative = campaignsBy(world, account)
      .flatMap(({ latest }) => latest.creatives)
      .find(({ id }) => id === body["creative_id"]);
    if (!creative) return { error: "not_found" };
    if (!creative.voice_text) return { error: "no_voice_text" };
    // Asked last, so that a request refused above does not use up one of the 10.
    if (!takeOne(world, account, "ad voices", 10)) return { error: "voice_limit" };
    creative.voiced = true;
    return {};
  }),
} satisfies Operations;
