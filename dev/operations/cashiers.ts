// The till: a cashier checks a guest's code, redeems the coupon and sees what was redeemed; a manager also takes
// that back and invites others.
import type {
  cashierHistory,
  cashierInvite,
  cashierInviteAccept,
  cashierInviteInfo,
  cashierMe,
  cashierRedeem,
  cashierScan,
  cashierVoid,
} from "../../src/ads/till/api.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { type Account, accountBy, signedIn } from "../people/accounts.ts";
import { avatarOf } from "../people/posts.ts";
import { langOf } from "../query.ts";
import { businessOf } from "../trade/businesses.ts";
import { type Coupon, couponsOf, nickOf, outletsOf, provedBy, stateOf, worthOf } from "../trade/coupons.ts";
import {
  invitations,
  jobsOf,
  POINTS,
  paidWith,
  type Redemption,
  redemptionsOf,
  staffName,
  type Till,
  tillOf,
} from "../trade/tills.ts";
import { inWorld, type World } from "../world.ts";

/**
 * Takes a coupon through the till, from scan to redemption, and handles history, voiding and
 * invitations. A scan puts a hold with a scan id on the coupon; redeeming finds the coupon by that
 * id, so the scan has to come first. Redeeming records the payment, marks the coupon and moves the
 * guest's points; voiding flags the record and turns the other two back. Operations inside
 * `atTill` get the till of the signed-in person, whose outlets, business and role decide what is
 * allowed.
 */
const MIN_MS = 60_000;
const DAY_MS = 24 * 60 * MIN_MS;
/**
 * How long a scan keeps other cashiers off a coupon. Scanning again starts the time anew.
 */
const HOLD_MS = 3 * MIN_MS;
const TRIES = 5;
const LOCK_MS = 5 * MIN_MS;

/** By account, when codes failed there since the last good one. */
const failuresOf = inWorld(() => new Map<string, number[]>());

/**
 * No lock is stored; it follows from the failures of the last five minutes. After failures at
 * minutes 0, 1, 2, 3 and 4 the till is locked until minute 5, when the first one drops out.
 */
const isLocked = (world: World, { id }: Account): boolean => {
  const recent = (failuresOf(world).get(id) ?? []).filter((atMs) => atMs > world.nowMs() - LOCK_MS);
  return recent.length >= TRIES;
};

/** For who works at a till. */
const atTill = <R extends object>(operation: (call: Call, till: Till, me: Account) => R) =>
  signedIn((call, me): R | { error: string } => {
    const till = tillOf(call.world, me);
    return till ? operation(call, till, me) : { error: "unauthorized" };
  });

/** The coupon that a code means at an outlet, or why there is none. */
function meant(world: World, code: string, outlet: string): Coupon | string {
  const proved = provedBy(world, code);
  const here = proved.filter(({ outlets }) => outlets.some(({ id }) => id === outlet));
  // An active coupon goes before used or expired ones that the same code fits. Without an active
  // one, the first of the others serves to say why the code fails.
  const live = here.filter((one) => stateOf(world, one) === "active");
  if (live.length > 1) return "ambiguous";
  const [coupon] = live.length ? live : here;
  // Tells a code that is good elsewhere from one that fits no coupon. `cashier-scan` counts just
  // "bad_code" as a failed try.
  if (!coupon) return proved.length ? "not_your_outlet" : "bad_code";
  const state = stateOf(world, coupon);
  if (state === "redeemed") return "used";
  if (state !== "active") return state === "expired" ? "expired" : "bad_code";
  return coupon;
}

/**
 * A hold blocks other accounts until it runs out, and does not block the one who has it.
 */
const isHeldFrom = (world: World, { heldBy }: Coupon, { id }: Account): boolean =>
  heldBy !== null && heldBy.account !== id && heldBy.untilMs > world.nowMs();

/**
 * Shifts the time by the zone and then reads it as UTC: with 420 minutes, 18:00 UTC falls on the
 * next day, at 01:00.
 */
const dayOf = (atMs: number, tzMin: number): string =>
  new Date(atMs + tzMin * MIN_MS).toISOString().slice(0, 10);

const sum = (all: readonly Redemption[], field: "check_amount" | "discount" | "pts_discount"): number =>
  Math.round(all.reduce((total, one) => total + one[field], 0) * 100) / 100;

export const cashiers = {
  "GET /svc/cashier-me": signedIn((call, me): ReplyOf<typeof cashierMe> => {
    const till = tillOf(call.world, me);
    // Someone without a till gets `cashier: false` and no outlets instead of an error, unlike in
    // the operations behind `atTill`.
    const { business, role, outlets = [] } = till ?? {};
    return {
      ok: true,
      cashier: till !== undefined,
      role,
      advertiser: business && { id: business.owner, name: business.profile.businessName ?? "" },
      outlets: outlets.map(({ id, name }) => ({
        id,
        name: name[langOf(call.headers["accept-language"]?.slice(0, 2))],
      })),
    };
  }),
  "POST /svc/cashier-scan": atTill((call, till, me): ReplyOf<typeof cashierScan> => {
    const { world, body } = call;
    const outlet = String(body["outlet_id"]);
    // Comes before the code is looked at, so a wrong outlet does not count as a failed try.
    if (!till.outlets.some(({ id }) => id === outlet)) return { error: "not_your_outlet" };
    if (isLocked(world, me)) return { error: "locked" };
    const coupon = meant(world, String(body["code"]), outlet);
    const failures = failuresOf(world);
    if (typeof coupon === "string") {
      if (coupon === "bad_code") failures.set(me.id, [...(failures.get(me.id) ?? []), world.nowMs()]);
      return { error: coupon };
    }
    // A code that names a coupon clears the failures, even if the coupon then turns out to be held
    // by another cashier.
    failures.delete(me.id);
    if (isHeldFrom(world, coupon, me)) return { error: "held" };
    // The same cashier keeps the scan id when scanning again, so a redemption under way with the
    // first id still finds the coupon.
    const scan = coupon.heldBy?.account === me.id ? coupon.heldBy.scan : crypto.randomUUID();
    coupon.heldBy = { account: me.id, scan, untilMs: world.nowMs() + HOLD_MS };
    const guest = accountBy(world, "id", coupon.guest);
    const balance = guest?.pointsBalance ?? 0;
    const { deal } = coupon;
    return {
      scan_id: scan,
      client: { nick: nickOf(world, coupon), photo: guest?.handle ? avatarOf(call, guest) : undefined },
      coupon: {
        vt: worthOf(deal),
        title: deal.title[langOf(String(body["lang"]))],
        min_check: deal.minCheck,
        max_discount: deal.maxDiscount,
      },
      points: balance >= 1 ? { balance, ...POINTS } : undefined,
    };
  }),
  "POST /svc/cashier-redeem": atTill(({ world, body }, till, me): ReplyOf<typeof cashierRedeem> => {
    const scan = String(body["scan_id"]);
    // A redeem request that is sent twice gets the first redemption back; the points are not moved
    // again.
    const before = redemptionsOf(world).find((one) => one.scan === scan && one.staff === me.id);
    if (before) return before.isVoid ? { error: "already_void" } : { redemption: before };
    const coupon = couponsOf(world).find(({ heldBy }) => heldBy?.scan === scan);
    if (!coupon || isHeldFrom(world, coupon, me)) return { error: coupon ? "held" : "bad_code" };
    const check = Number(body["check_amount"]);
    // The negation also refuses a missing or non-numeric amount, which becomes NaN. With a minimum
    // of 500, a check of 499 is refused and 500 passes.
    if (!(check > 0) || check < (coupon.deal.minCheck ?? 0)) return { error: "check" };
    const guest = accountBy(world, "id", coupon.guest);
    // Capped by the balance: who wants to spend 300 points and has 120 spends 120. A missing
    // number counts as 0.
    const wanted = Math.min(Number(body["pts_spend"]) || 0, guest?.pointsBalance ?? 0);
    const redemption: Redemption = {
      ...{ id: crypto.randomUUID(), scan, coupon, owner: till.business.owner, staff: me.id },
      ...{ atMs: world.nowMs(), isVoid: false },
      ...paidWith(coupon, check, wanted),
    };
    redemptionsOf(world).unshift(redemption);
    coupon.status = "redeemed";
    // One net change: 10 points earned and 30 spent make -20. `cashier-void` adds the same 20
    // back.
    if (guest) guest.pointsBalance += redemption.pts_reward - redemption.pts_spent;
    return { redemption };
  }),
  "POST /svc/cashier-history": atTill(({ world, body }, { business }): ReplyOf<typeof cashierHistory> => {
    const { from, to, tz_min } = body;
    // Days are compared as text, which works because YYYY-MM-DD sorts by date; both `from` and
    // `to` are included.
    const all = redemptionsOf(world).filter(({ owner, atMs }) => {
      const day = dayOf(atMs, Number(tz_min) || 0);
      return owner === business.owner && day >= String(from) && day <= String(to);
    });
    // Voided redemptions stay in the list but not in the totals. If nothing else is left, the
    // totals are empty, which also avoids dividing by zero.
    const counted = all.filter(({ isVoid }) => !isVoid);
    const checks = sum(counted, "check_amount");
    return {
      items: all.map(({ id, atMs, isVoid, coupon, staff, check_amount, cur, discount, pts_discount }) => ({
        ...{ id, ts: atMs, check_amount, cur, discount, pts_discount },
        nick: nickOf(world, coupon),
        staff_name: staffName(world, staff),
        status: isVoid ? "void" : "ok",
      })),
      totals: counted.length
        ? [
            {
              cur: "THB",
              n: counted.length,
              checks_sum: checks,
              discount_sum: sum(counted, "discount"),
              pts_discount_sum: sum(counted, "pts_discount"),
              avg_check: Math.round((checks / counted.length) * 100) / 100,
            },
          ]
        : [],
    };
  }),
  "POST /svc/cashier-void": atTill(({ world, body }, till): ReplyOf<typeof cashierVoid> => {
    if (till.role !== "admin") return { error: "forbidden" };
    // The owner is part of the search, so a manager cannot void another business's redemption and
    // just gets "not_found".
    const its = redemptionsOf(world).find(
      ({ id, owner }) => id === body["redemption_id"] && owner === till.business.owner,
    );
    if (!its) return { error: "not_found" };
    if (its.isVoid) return { error: "already_void" };
    // A redemption exactly 24 hours old can still be voided.
    if (its.atMs < world.nowMs() - DAY_MS) return { error: "window_closed" };
    if (!String(body["reason"] ?? "").trim()) return { error: "reason_required" };
    its.isVoid = true;
    // The guest may use it another time.
    Object.assign(its.coupon, { status: "active", heldBy: null });
    const guest = accountBy(world, "id", its.coupon.guest);
    if (guest) guest.pointsBalance += its.pts_spent - its.pts_reward;
    return {};
  }),
  "POST /svc/cashier-invite": atTill((call, till): ReplyOf<typeof cashierInvite> => {
    const { world, body, headers } = call;
    const { owner } = till.business;
    // A request that names no business means the manager's own.
    if (till.role !== "admin" || (body["advertiser_id"] ?? owner) !== owner) return { error: "forbidden" };
    // Null stands for all outlets, while an empty list stands for none; `cashier-invite-info`
    // relies on the difference.
    const outlets = Array.isArray(body["outlet_ids"]) ? body["outlet_ids"].map(String) : null;
    const role = body["role"] === "admin" ? "admin" : "cashier";
    const { token, untilMs } = invitations.invite(world, { owner, role, outlets });
    return { url: `http://${headers.host}/join-cashier?t=${token}`, expires_at: untilMs };
  }),
  "GET /svc/cashier-invite-info": ({ world, query, headers }): ReplyOf<typeof cashierInviteInfo> => {
    const its = invitations.find(world, query.get("t"));
    if ("error" in its) return its;
    const { owner, role, outlets } = its.to;
    const all = businessOf(world, { id: owner });
    const names = outletsOf(world, owner).filter(({ id }) => outlets?.includes(id));
    return {
      advertiser_name: all?.profile.businessName ?? "",
      role,
      all_outlets: outlets === null,
      outlet_names: names.map(({ name }) => name[langOf(headers["accept-language"]?.slice(0, 2))]),
    };
  },
  "POST /svc/cashier-invite-accept": signedIn(({ world, body }, me): ReplyOf<typeof cashierInviteAccept> => {
    const its = invitations.find(world, body["t"], me);
    if ("error" in its) return its;
    its.by = me.id;
    const jobs = jobsOf(world);
    // Keeps one job per person. An old job is replaced in its place; with three jobs and none of
    // this person's, the splice starts at 3, removes nothing and appends.
    const at = jobs.findIndex(({ staff }) => staff === me.id);
    // Who works at two businesses would need a way to choose; the latest counts.
    jobs.splice(at < 0 ? jobs.length : at, 1, { ...its.to, staff: me.id });
    return {};
  }),
} satisfies Operations;
