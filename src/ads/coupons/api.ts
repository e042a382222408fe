// What the server does with the offers that a driver took.
import * as v from "valibot";
import { ask, askTwice } from "../../core/asking/server";
import {
  AnyReply,
  idText,
  listOf,
  number,
  outcome,
  rowsIfAny,
  text,
  textOrEmpty,
  textOrNumber,
} from "../../core/checked";

const Outlet = v.object({ lat: number, lon: number, r: number, name: text });

/** An offer that the user took; `exp` is on the server's clock. */
const Claim = v.object({
  id: idText,
  status: textOrEmpty,
  exp: number,
  arrived_at: textOrNumber,
  outlets: listOf(Outlet),
  /** Its codes are made of it, so whoever has it can redeem the coupon. */
  k: text,
  /** What it is worth. */
  vt: textOrEmpty,
  title: textOrEmpty,
  img: text,
});
export type CouponClaim = v.InferOutput<typeof Claim>;

export const Claims = rowsIfAny(Claim);

export const couponMine = () =>
  ask(v.object({ active: Claims, past: Claims, badge: number, srv_ts: number }), {
    path: "/svc/coupon-mine",
    fields: {},
  });

export interface Offer {
  campaignId: string;
  creativeId?: string | null | undefined;
  /** Where the ad leads; null when that is nowhere. */
  lat?: number | null | undefined;
  lon?: number | null | undefined;
  lang: string;
}

/** Whoever has the coupon already gets that one. */
export const couponAccept = ({ campaignId, creativeId, lat, lon, lang }: Offer) =>
  askTwice(() =>
    ask(v.object({ claim: Claim }), {
      path: "/svc/coupon-accept",
      fields: { campaign_id: campaignId, creative_id: creativeId, lat, lon, lang, platform: "apk" },
    }),
  );

const amount = textOrNumber;
const State = v.object({ status: v.string(), discount: amount, pts_spent: number, pts_reward: number });
export type CouponState = v.InferOutput<typeof State>;

export const couponState = (claimId: string) =>
  ask(State, { path: "/svc/coupon-state", fields: { claim_id: claimId } });

export const couponDrop = (claimId: string) =>
  ask(outcome({}), { path: "/svc/coupon-drop", fields: { claim_id: claimId } });

/** The coupons to be had around a place. */
export const couponNear = (lat: number, lon: number, lang: string) =>
  ask(AnyReply, { path: "/svc/coupon-near", fields: { lat, lon, lang } });

export const couponArrive = (claimId: string, lat: number, lon: number) =>
  ask(AnyReply, { path: "/svc/coupon-arrive", fields: { claim_id: claimId, lat, lon } });
