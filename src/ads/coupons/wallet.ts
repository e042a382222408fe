// The coupons that the user took, with all that is needed to show them at a till without a network.
import * as v from "valibot";
import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import { number, textOrEmpty } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { createLoader, refusalUnless, type Seen } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import type { Source } from "../../core/state/state";
import { isMine, tagNow } from "../../core/who/whose";
import { handoffSlot } from "../../navigation/handoff";
import { Claims, type CouponClaim, couponAccept, couponDrop, couponMine, type Offer } from "./api";

export interface CouponCache {
  active: readonly CouponClaim[];
  past: readonly CouponClaim[];
  badge: number;
  /** How far the server's clock is ahead of the phone's, in milliseconds: codes and ends go by the server's. */
  off: number;
}

const Kept = v.object({
  value: v.object({ active: Claims, past: Claims, badge: number, off: number }),
  atMs: v.number(),
  whose: textOrEmpty,
});
const cache = stored<v.InferOutput<typeof Kept> | null>(KEYS.cpnMine, Kept, null);

const cacheOf = (it: Partial<CouponCache>): CouponCache => ({
  active: it.active ?? [],
  past: it.past ?? [],
  badge: it.badge ?? 0,
  off: it.off ?? 0,
});

/** What the phone keeps of them, also for the script context that has no screens. */
export async function keptCoupons(): Promise<Seen<CouponCache> | null> {
  const kept = await cache.read();
  // An answer that came while its owner was signing out was written behind the removal.
  return kept && isMine(kept.whose) ? { value: cacheOf(kept.value), atMs: kept.atMs } : null;
}

const PAST_KEPT = 20;

/** Each start reads and deciphers what is kept, and years of used coupons help nobody without a network. */
function toKeep({ past, ...rest }: CouponCache): CouponCache {
  const newest = new Set([...past].sort((a, b) => (b.exp ?? 0) - (a.exp ?? 0)).slice(0, PAST_KEPT));
  return { ...rest, past: past.filter((claim) => newest.has(claim)) };
}

export const coupons = createLoader<CouponCache>({
  async ask() {
    const reply = await couponMine();
    if (failed(reply)) return reply;
    return cacheOf({ ...reply, off: reply.srv_ts ? reply.srv_ts - Date.now() : 0 });
  },
  copy: {
    read: keptCoupons,
    write: ({ value, atMs }) => cache.write({ value: toKeep(value), atMs, whose: tagNow() }),
  },
});

/** How many the app shows wherever it leads to them. */
export const couponCount: Source<number> = derive([coupons], ({ value }) => value?.badge ?? 0);

/** Those that a till still takes. */
export function liveOf(cache: CouponCache | null, nowMs = Date.now()): readonly CouponClaim[] {
  if (!cache) return [];
  const atMs = nowMs + cache.off;
  return cache.active.filter(({ status, exp }) => status === "active" && (!exp || exp > atMs));
}

/** Takes an offer; the reply holds the coupon, which `select` shows. */
export async function accept(offer: Offer) {
  const reply = await couponAccept(offer);
  // The reply alone may have been lost.
  if (!isAnswer(reply)) void coupons.load();
  if (failed(reply)) return reply;
  const { claim } = reply;
  // On the road the network may be gone before the list comes, and the till has none either.
  coupons.change(({ active, ...rest }) => ({
    ...rest,
    active: [...active.filter(({ id }) => id !== claim.id), claim],
  }));
  void coupons.load();
  return reply;
}

/** Gives it back, or why not. */
export async function drop(claimId: string): Promise<Refusal | null> {
  const reply = await couponDrop(claimId);
  const refusal = await refusalUnless(reply, coupons, ({ active }) =>
    active.every(({ id }) => id !== claimId),
  );
  if (!failed(reply)) await coupons.load();
  return refusal;
}

/** The coupon whose code the screen "couponqr" shows. */
export const couponHandoff = handoffSlot<CouponClaim>("couponqr");
/** For the next opening of that screen. */
export const select = couponHandoff.set;
