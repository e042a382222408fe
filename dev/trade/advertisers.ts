// Who advertises along the region's roads, what they offer, and how often anybody heard, saw or pressed it.
import type { DriveAd } from "../../src/ads/api.ts";
import { view } from "../media/pictures.ts";
import { type Point, points } from "../region/region.ts";
import type { Lang, Names } from "../region/types.ts";
import { inWorld } from "../world.ts";

/**
 * Gives points on the map an advertisement by rotation and shapes each one into the form that the
 * driving app's ads take. Points whose category has offers are taken in their given order, up to a
 * limit per place, and their position in that list settles both offer and occasion. The result is
 * kept per world, and a separate function renders one campaign in one language. Event records are
 * held per world in a map as well, apart from the campaigns.
 */
interface Offer {
  title: Names;
  text: Names;
  /** The value of a coupon. */
  coupon?: string;
  promo?: string;
}

/**
 * A key here also makes a category eligible to advertise. Its list needs at least one offer, since
 * an empty array still passes the eligibility test. Coupon texts must agree with the deals in
 * coupons.ts, written separately: "-10%" stands beside percent: 10.
 */
const OFFERS: Readonly<Record<string, readonly Offer[]>> = {
  coffee: [
    {
      title: { ru: "Кофе в дорогу", en: "Coffee for the road", th: "กาแฟระหว่างทาง" },
      text: {
        ru: "Кофе со льдом с собой, и десять процентов скидки тем, кто в пути.",
        en: "Iced coffee to go, with ten per cent off for people on the road.",
        th: "กาแฟเย็นซื้อกลับ ลดสิบเปอร์เซ็นต์สำหรับคนเดินทาง",
      },
      coupon: "-10%",
    },
    {
      title: { ru: "Булочка к кофе", en: "A bun with your coffee", th: "กาแฟคู่ขนมปัง" },
      text: {
        ru: "Утром к каждому кофе булочка в подарок.",
        en: "A free bun with every coffee in the morning.",
        th: "ช่วงเช้า ซื้อกาแฟแถมขนมปัง",
      },
    },
  ],
  food: [
    {
      title: { ru: "Рыба прямо с причала", en: "Fish straight from the pier", th: "ปลาสดจากท่าเรือ" },
      text: {
        ru: "Свежая рыба с причала, стол у воды и парковка в тени.",
        en: "Fresh fish from the pier, a table by the water, and shade for your car.",
        th: "ปลาสดจากท่าเรือ โต๊ะริมน้ำ และที่จอดรถในร่ม",
      },
    },
    {
      title: { ru: "Десерт в подарок", en: "Dessert is on us", th: "รับของหวานฟรี" },
      text: {
        ru: "Назовите код TROVIK, и десерт за наш счёт.",
        en: "Say the code TROVIK, and dessert is on us.",
        th: "บอกโค้ด TROVIK รับของหวานฟรี",
      },
      promo: "TROVIK",
    },
  ],
  hotel: [
    {
      title: { ru: "Ночь с видом на море", en: "A night with a sea view", th: "คืนนี้นอนดูทะเล" },
      text: {
        ru: "Комната с видом на море на эту ночь, поздний выезд бесплатно.",
        en: "A room with a sea view for tonight, late check-out included.",
        th: "ห้องวิวทะเลสำหรับคืนนี้ เช็กเอาต์สายได้ฟรี",
      },
      coupon: "-300 ฿",
    },
  ],
};

export interface Campaign {
  /** The creative has the same id with "-1" behind it. */
  id: string;
  point: Point;
  offer: Offer;
  trig: "place" | "poi" | "timer" | "arrive";
}

/**
 * Used in rotation, so repeats act as weights: seven of ten are "place", and the others fall on
 * positions 5, 7 and 9.
 */
const OCCASIONS = [
  "place",
  "place",
  "place",
  "place",
  "place",
  "poi",
  "place",
  "timer",
  "place",
  "arrive",
] as const;

const IN_A_PLACE = 4;

/** Some in every town and village, the same in each world. */
export const campaigns = inWorld((): Campaign[] => {
  const inPlace = new Map<string, number>();
  // The filter counts as it goes, so the order of points decides who gets in: a fifth eligible
  // point of one place is refused. Points without offers don't use up the limit.
  const advertisers = points().filter(({ cat, placeId }) => {
    const count = inPlace.get(placeId) ?? 0;
    if (!OFFERS[cat] || count === IN_A_PLACE) return false;
    inPlace.set(placeId, count + 1);
    return true;
  });
  // Here n runs over the accepted points of all places together. A coffee point at n = 7 gets
  // offers[1], the bun, and the occasion "timer".
  return advertisers.map((point, n) => {
    const offers = OFFERS[point.cat] ?? [];
    return {
      id: `ad:${point.id}`,
      point,
      offer: offers[n % offers.length] as Offer,
      trig: OCCASIONS[n % OCCASIONS.length] ?? "place",
    };
  });
});

/**
 * The caller's n only varies the looks: at n = 3 there is no picture, but a call button if the
 * point has a phone.
 */
export function adOf({ id, point, offer, trig }: Campaign, lang: Lang, n: number): DriveAd {
  const { lat, lon, name, cat, phone, site } = point;
  // The id is escaped in the audio path because it contains a colon, "ad:" becoming "ad%3A". A
  // coupon turns the last button from "via" into "accept" and also fills cpn.
  return {
    c: id,
    id: `${id}-1`,
    trig,
    cat: trig === "poi" ? cat : undefined,
    dow: undefined,
    h0: undefined,
    h1: undefined,
    lat,
    lon,
    r: trig === "place" ? undefined : 5000,
    trigR: 700,
    gap: 1800,
    capUser: 3,
    prio: trig === "place" ? 1 : 0,
    w: 1,
    surface: ["voice", "card"],
    audio: `/ad-clip?c=${encodeURIComponent(id)}&lang=${lang}`,
    title: offer.title[lang],
    adv: name[lang],
    sub: undefined,
    text: offer.text[lang],
    img: n % 3 === 0 ? undefined : `/ad-picture/${view(n, 480, 240)}`,
    url: site,
    cta: [
      { a: "more", l: undefined, v: undefined },
      ...(phone && n % 2 ? [{ a: "call", l: undefined, v: phone }] : []),
      ...(offer.promo ? [{ a: "promo", l: undefined, v: offer.promo }] : []),
      { a: offer.coupon ? "accept" : "via", l: undefined, v: undefined },
    ],
    cpn: offer.coupon ? { vt: offer.coupon } : undefined,
  };
}

/** What phones told of ads: each event once, however often it came. */
export const adEventsOf = inWorld(() => new Map<string, Readonly<Record<string, unknown>>>());
