// Who works at which till, and what was redeemed there.
import { type Account, accountBy, nameOf } from "../people/accounts.ts";
import { createInvitations } from "../people/invitations.ts";
import { inWorld, type World } from "../world.ts";
import { type Business, businessOf } from "./businesses.ts";
import { type Coupon, discountOf, type Outlet, outletsOf } from "./coupons.ts";

export interface Job {
  /** Ids of accounts: whose business it is, and who works there. */
  owner: string;
  staff: string;
  role: "admin" | "cashier";
  /** Ids of points; null for all of the business. */
  outlets: readonly string[] | null;
}

const idOf = (world: World, handle: string): string => accountBy(world, "handle", handle)?.id ?? "";

/** Anton stands at the till of Nui's resort. Whoever owns a business manages it without being named here. */
export const jobsOf = inWorld((world): Job[] => {
  const owner = idOf(world, "nui");
  const outlets = outletsOf(world, owner).slice(0, 1);
  return [{ owner, staff: idOf(world, "anton"), role: "cashier", outlets: outlets.map(({ id }) => id) }];
});

export const invitations = createInvitations<Omit<Job, "staff">>();

export interface Till {
  business: Business;
  role: Job["role"];
  outlets: readonly Outlet[];
}

/** Where somebody works; undefined for who works at no till. */
export function tillOf(world: World, { id }: Account): Till | undefined {
  const job = jobsOf(world).find(({ staff }) => staff === id) ?? {
    ...{ owner: id, role: "admin" as const, outlets: null },
  };
  const business = businessOf(world, { id: job.owner });
  const outlets = outletsOf(world, job.owner).filter((one) => job.outlets?.includes(one.id) ?? true);
  return business && { business, role: job.role, outlets };
}

export interface Redemption {
  id: string;
  scan: string;
  coupon: Coupon;
  /** Ids of accounts: whose business it was, and who took the coupon. */
  owner: string;
  staff: string;
  atMs: number;
  isVoid: boolean;
  check_amount: number;
  cur: string;
  discount: number;
  pts_spent: number;
  pts_discount: number;
  pts_reward: number;
  to_pay: number;
}

export const redemptionsOf = inWorld((): Redemption[] => []);

/** The one that counts. */
export const redemptionOf = (world: World, coupon: Coupon): Redemption | undefined =>
  redemptionsOf(world).find((one) => one.coupon === coupon && !one.isVoid);

/** What points may pay: baht for a hundred of them, and the most of a bill in per cent. */
export const POINTS = { rate: 10, cap_pct: 30 };
const BAHT_PER_POINT_EARNED = 20;

const baht = (sum: number): number => Math.round(sum * 100) / 100;

/** How a bill is paid with a coupon and, up to what is allowed, with points. */
export function paidWith({ deal }: Coupon, check: number, points: number) {
  const discount = baht(discountOf(deal, check));
  const most = (((check - discount) * POINTS.cap_pct) / 100 / POINTS.rate) * 100;
  const pts_spent = Math.floor(Math.max(0, Math.min(points, most)));
  const pts_discount = baht((pts_spent * POINTS.rate) / 100);
  const to_pay = baht(check - discount - pts_discount);
  return {
    ...{ check_amount: check, cur: "THB", discount, pts_spent, pts_discount, to_pay },
    pts_reward: Math.floor(to_pay / BAHT_PER_POINT_EARNED),
  };
}

export const staffName = (world: World, id: string): string => nameOf(accountBy(world, "id", id));
