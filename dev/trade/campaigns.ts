// Campaigns that businesses made themselves: as they are edited, and as drivers get them.
import { type Account, accountBy } from "../people/accounts.ts";
import { awaitApproval } from "../people/approvals.ts";
import { notify } from "../people/push.ts";
import { inWorld, type World } from "../world.ts";

export interface OwnCreative {
  id: string;
  lang: string;
  surface: readonly string[];
  title: string;
  subtitle: string | null;
  body: string | null;
  voice_text: string | null;
  voice_gender: "f" | "m";
  image_key: string | null;
  /** The voice-over of the current text is made. */
  voiced: boolean;
  cta: readonly { a: string; v?: string }[];
}

export interface Terms {
  value_kind: "pct" | "fixed" | "gift" | "price";
  value_num: number | null;
  value_cur: string;
  min_check: number | null;
  limit_total: number;
  limit_user: number;
  ttl_min: number;
}

/** What a business decides about it. */
export interface Version {
  kind: "place" | "coupon";
  name: string;
  lat: number;
  lon: number;
  place_ref?: string;
  radius_m: number;
  trig: "place" | "poi";
  trig_cat?: string;
  starts_at: number;
  ends_at?: number;
  dow: string;
  hours: string;
  cap_day: number;
  cap_total: number;
  cap_user_day: number;
  gap_s: number;
  creatives: readonly OwnCreative[];
  coupon?: Terms;
}

export interface OwnCampaign {
  id: string;
  /** An account's id. */
  owner: string;
  latest: Version;
  /** What drivers get: the version that was approved last. */
  approved: Version | null;
  status: "open" | "paused" | "done";
  review?: "pending" | "rejected" | "approved";
  review_note?: string;
}

export const ownCampaignsOf = inWorld(() => new Map<string, OwnCampaign>());

export const campaignsBy = (world: World, { id }: Pick<Account, "id">): OwnCampaign[] =>
  [...ownCampaignsOf(world).values()].filter(({ owner }) => owner === id).reverse();

export function isOnAir(world: World, { approved, status }: OwnCampaign): boolean {
  return status === "open" && approved !== null && (approved.ends_at ?? Infinity) > world.nowMs();
}

/** What was ordered for so many days runs as long, however late somebody looked at it. */
function begunNow(world: World, version: Version): Version {
  const { starts_at, ends_at } = version;
  const lateMs = Math.max(0, world.nowMs() - starts_at);
  return { ...version, starts_at: starts_at + lateMs, ...(ends_at && { ends_at: ends_at + lateMs }) };
}

/** Puts it before a moderator, who decides about what it says by then. */
export function review(world: World, campaign: OwnCampaign): void {
  if (campaign.review === "pending") return;
  campaign.review = "pending";
  awaitApproval(world, `The campaign "${campaign.latest.name}"`, (isApproved, note) => {
    if (campaign.status === "done") return;
    if (isApproved) {
      if (!campaign.approved) campaign.latest = begunNow(world, campaign.latest);
      campaign.approved = campaign.latest;
    }
    campaign.review = isApproved ? "approved" : "rejected";
    campaign.review_note = note;
    const owner = accountBy(world, "id", campaign.owner);
    if (owner)
      notify(world, owner, { kind: "adcab", campaign_id: campaign.id, act: isApproved ? "ok" : "no" });
  });
}
