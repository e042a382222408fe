// Coupons as their guests see them: taking, showing and giving them back.
import type {
  CouponClaim,
  couponAccept,
  couponArrive,
  couponDrop,
  couponMine,
  couponNear,
  couponState,
} from "../../src/ads/coupons/api.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { identified } from "../people/accounts.ts";
import { langOf } from "../query.ts";
import { pictureAt } from "../trade/businesses.ts";
import { type Coupon, couponsOf, stateOf, takeCoupon, worthOf } from "../trade/coupons.ts";
import { redemptionOf } from "../trade/tills.ts";

/**
 * Turns a stored coupon into what its guest is shown, in one language. The language sent along
 * wins; otherwise the first two letters the browser prefers count, so "th-TH" is read as "th".
 */
function claimOf({ world, headers, body }: Call, coupon: Coupon): CouponClaim {
  const { id, deal, outlets, k, img, untilMs, arrivedMs } = coupon;
  // Only who takes a coupon says in which language; a browser does so always.
  const lang = langOf(String(body["lang"] ?? headers["accept-language"]?.slice(0, 2)));
  // The status is worked out by stateOf at this moment and not copied from the coupon.
  return {
    id: String(id),
    status: stateOf(world, coupon),
    exp: untilMs,
    arrived_at: arrivedMs,
    outlets: outlets.map(({ lat, lon, name }) => ({ lat, lon, r: undefined, name: name[lang] })),
    k,
    vt: worthOf(deal),
    title: deal.title[lang],
    img: pictureAt(headers.host, img),
  };
}

/**
 * Ids are compared as texts, so a number and its text match. The guest must match too, so somebody
 * else's coupon looks like a missing one.
 */
const own = ({ world, body }: Call, guest: string): Coupon | undefined =>
  couponsOf(world).find((one) => one.guest === guest && String(one.id) === String(body["claim_id"]));

export const coupons = {
  "POST /svc/coupon-mine": identified((call, { id }): ReplyOf<typeof couponMine> => {
    const { world } = call;
    // The claims are made before they are split, because the split goes by the status that the
    // guest is shown. Each coupon lands in exactly one of the two lists, and the badge counts the
    // active ones.
    const all = couponsOf(world)
      .filter(({ guest }) => guest === id)
      .map((one) => claimOf(call, one));
    const active = all.filter(({ status }) => status === "active");
    const past = all.filter(({ status }) => status !== "active");
    return { active, past, badge: active.length, srv_ts: world.nowMs() };
  }),
  "POST /svc/coupon-accept": identified((call, who): ReplyOf<typeof couponAccept> => {
    // Whatever the reason for not getting a coupon, the guest hears that it has ended.
    const coupon = takeCoupon(call.world, who, String(call.body["campaign_id"]));
    return coupon ? { claim: claimOf(call, coupon) } : { error: "ended" };
  }),
  "POST /svc/coupon-state": identified((call, { id }): ReplyOf<typeof couponState> => {
    const coupon = own(call, id);
    if (!coupon) return { error: "not_found" };
    // Until the coupon is redeemed there is nothing here, and the discount and the points stay
    // undefined.
    const redemption = redemptionOf(call.world, coupon);
    return {
      status: stateOf(call.world, coupon),
      discount: redemption?.discount,
      pts_spent: redemption?.pts_spent,
      pts_reward: redemption?.pts_reward,
    };
  }),
  "POST /svc/coupon-drop": identified((call, { id }): ReplyOf<typeof couponDrop> => {
    const coupon = own(call, id);
    if (!coupon) return { error: "not_found" };
    // Only an active coupon changes. Giving back one that is already dropped or used leaves its
    // status alone and still answers without an error, so a repeated call does no harm.
    if (coupon.status === "active") coupon.status = "dropped";
    return {};
  }),
  "POST /svc/coupon-near": identified((): ReplyOf<typeof couponNear> => ({ items: [] })),
  "POST /svc/coupon-arrive": identified((call, { id }): ReplyOf<typeof couponArrive> => {
    const coupon = own(call, id);
    if (!coupon) return { error: "not_found" };
    // The first arrival stays: a second call at 12:30 does not replace the 12:00 already noted.
    coupon.arrivedMs ??= call.world.nowMs();
    return {};
  }),
} satisfies Operations;
