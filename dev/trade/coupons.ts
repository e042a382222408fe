// The coupons that people took, where they are redeemed, and the codes that prove whose they are.
import { createHmac, randomBytes } from "node:crypto";
import { view } from "../media/pictures.ts";
import { type Account, accountBy, nameOf } from "../people/accounts.ts";
import { type Names, type Point, pointById } from "../region/region.ts";
import { inWorld, type World } from "../world.ts";
import { campaigns } from "./advertisers.ts";
import { businessesOf } from "./businesses.ts";
import { isOnAir, ownCampaignsOf, type Terms } from "./campaigns.ts";

interface Deal {
  /** Per cent of the bill, or baht. */
  percent?: number;
  baht?: number;
  minCheck?: number;
  maxDiscount?: number;
  /** Pays for what it names, whatever that cost before. */
  price?: number;
  title: Names;
}

/** By the category of the advertised point. */
const DEALS: Readonly<Record<string, Deal>> = {
  coffee: {
    percent: 10,
    title: {
      ru: "Любой кофе и всё к нему",
      en: "Any coffee and all that goes with it",
      th: "กาแฟทุกแก้วและของที่ทานคู่กัน",
    },
  },
  hotel: {
    baht: 300,
    minCheck: 1000,
    title: {
      ru: "Ночь у моря, завтрак на террасе",
      en: "A night by the sea, breakfast on the terrace",
      th: "ค้างคืนริมทะเล พร้อมอาหารเช้าบนระเบียง",
    },
  },
};
const OTHER_DEAL: Deal = {
  percent: 15,
  maxDiscount: 200,
  title: { ru: "На всё, что вы закажете", en: "Off everything you order", th: "ลดทุกอย่างที่คุณสั่ง" },
};

/** Where coupons are redeemed. Not everybody says where their business lies. */
export interface Outlet extends Pick<Point, "id" | "name" | "cat"> {
  lat?: number | undefined;
  lon?: number | undefined;
}

export interface Coupon {
  id: number;
  /** An account's id. */
  guest: string;
  campaign: string;
  deal: Deal;
  outlets: readonly Outlet[];
  k: string;
  img: string | undefined;
  status: "active" | "redeemed" | "dropped";
  takenMs: number;
  untilMs: number;
  arrivedMs: number | undefined;
  /** The till at which it was last checked has it for itself for a while. */
  heldBy: { account: string; scan: string; untilMs: number } | null;
}

export const worthOf = ({ percent, baht, price }: Deal): string => {
  if (percent) return `-${percent}%`;
  if (price !== undefined) return `${price} ฿`;
  return baht ? `-${baht} ฿` : "🎁";
};

export function discountOf(deal: Deal, check: number): number {
  const { percent = 0, baht = 0, maxDiscount = Infinity, price } = deal;
  if (price !== undefined) return Math.max(0, check - price);
  return Math.min(check, maxDiscount, baht + Math.round(check * percent) / 100);
}

/** What a business offers in a campaign of its own. */
export function dealOf({ value_kind, value_num, min_check }: Terms, title: string): Deal {
  const value = value_num ?? 0;
  return {
    ...(value_kind === "pct" && { percent: value }),
    ...(value_kind === "fixed" && { baht: value }),
    ...(value_kind === "price" && { price: value }),
    ...(min_check && { minCheck: min_check }),
    title: { ru: title, en: title, th: title },
  };
}

const HOUR_MS = 3600_000;

function newCoupon(world: World, guest: string, campaign: string, at: readonly Outlet[], id: number): Coupon {
  return {
    ...{ id, guest, campaign, outlets: at, heldBy: null, arrivedMs: undefined, status: "active" },
    deal: DEALS[at[0]?.cat ?? ""] ?? OTHER_DEAL,
    k: randomBytes(18).toString("base64url"),
    img: `/ph/${view(id % 900)}`,
    takenMs: world.nowMs(),
    untilMs: world.nowMs() + 3 * 24 * HOUR_MS,
  };
}

/** Nok has some of Nui's from the start, one of which has run out. */
export const couponsOf = inWorld((world): Coupon[] => {
  const guest = accountBy(world, "handle", "nok")?.id ?? "";
  const [resort, hotel, massage] = outletsOf(world, accountBy(world, "handle", "nui")?.id ?? "");
  if (!resort || !hotel || !massage) throw new Error("Nui has closed down");
  return [
    newCoupon(world, guest, "nights", [resort, hotel], 1207),
    { ...newCoupon(world, guest, "massage", [massage], 1208), untilMs: world.nowMs() + 5 * HOUR_MS },
    { ...newCoupon(world, guest, "spring", [massage], 1101), untilMs: world.nowMs() - HOUR_MS },
  ];
});

/** Null for a campaign that nobody runs, or has no more for them. Who has its coupon already gets that one. */
export function takeCoupon(world: World, { id }: Account, campaign: string): Coupon | null {
  const all = couponsOf(world);
  const its = all.find(
    (one) => one.guest === id && one.campaign === campaign && stateOf(world, one) === "active",
  );
  if (its) return its;
  const fresh = ownCoupon(world, id, campaign) ?? advertised(world, id, campaign);
  if (fresh) all.push(fresh);
  return fresh;
}

function advertised(world: World, guest: string, campaign: string): Coupon | null {
  const ad = campaigns(world).find((one) => one.id === campaign && one.offer.coupon);
  return ad ? newCoupon(world, guest, campaign, [ad.point], nextId(world)) : null;
}

function ownCoupon(world: World, guest: string, campaign: string): Coupon | null {
  const its = ownCampaignsOf(world).get(campaign);
  const { coupon: terms, creatives = [] } = its?.approved ?? {};
  if (!its || !terms || !isOnAir(world, its)) return null;
  const taken = couponsOf(world).filter((one) => one.campaign === campaign);
  const byGuest = taken.filter((one) => one.guest === guest);
  if (taken.length >= terms.limit_total || byGuest.length >= terms.limit_user) return null;
  return {
    ...newCoupon(world, guest, campaign, outletsOf(world, its.owner), nextId(world)),
    deal: dealOf(terms, creatives[0]?.title ?? ""),
    untilMs: world.nowMs() + terms.ttl_min * 60_000,
  };
}

const nextId = (world: World): number => 1300 + couponsOf(world).length;

export const stateOf = (world: World, { status, untilMs }: Coupon): string =>
  status === "active" && untilMs <= world.nowMs() ? "expired" : status;

/** Where somebody's businesses are. */
export const outletsOf = (world: World, owner: string): Outlet[] =>
  businessesOf(world)
    .filter((business) => business.owner === owner)
    .map(({ id, drawn, profile: { businessName: name = "", contacts } }) => {
      const point = drawn && pointById(drawn.pointId);
      if (point) return point;
      return { id, name: { ru: name, en: name, th: name }, cat: "", lat: contacts?.lat, lon: contacts?.lng };
    });

const WINDOW_MS = 30_000;
const macOf = (k: string, message: string) => createHmac("sha256", k).update(message);

/** A code may be read out for as long as it is shown, and typed a moment later. */
const windowsOf = (world: World): number[] => {
  const now = Math.floor(world.nowMs() / WINDOW_MS);
  return [now, now - 1];
};

/** The coupons that a code proves now: one for what a camera reads, perhaps several for six digits. */
export function provedBy(world: World, code: string): Coupon[] {
  const windows = windowsOf(world);
  const [kind, id, w, points, tag] = code.split(".");
  if (kind === "QV1")
    return couponsOf(world).filter(
      (one) =>
        String(one.id) === id &&
        windows.includes(Number(w)) &&
        macOf(one.k, `${id}.${w}.${points}`).digest("base64url").slice(0, 12) === tag,
    );
  return couponsOf(world).filter(({ k }) =>
    windows.some((window) => {
      const number = macOf(k, `m.${window}`).digest().readUInt32BE() % 1_000_000;
      return String(number).padStart(6, "0") === code;
    }),
  );
}

export const nickOf = (world: World, { guest }: Coupon): string =>
  nameOf(accountBy(world, "id", guest)) || "Guest";
