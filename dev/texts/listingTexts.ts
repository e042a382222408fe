// What is for sale from the start: the categories with their fields, and what people wrote.
import type { MarketAttr } from "../../src/market/api.ts";
import type { Thing } from "../media/thingPictures.ts";
import type { Names } from "../region/types.ts";
import { tri } from "../region/wordings.ts";

/**
 * Only the key and the type must be given; an entry names any other property just where it needs
 * it.
 */
type Attr = Pick<MarketAttr, "key" | "type"> & Partial<MarketAttr>;

export interface Category {
  /**
   * An offer's `cat` refers to this.
   */
  key: string;
  name: Names;
  /**
   * Whether things here have a condition. It is false for homes to rent and for animals, and the
   * offers there leave `cond` out.
   */
  cond: boolean;
  attrs: readonly Attr[];
}

/**
 * Numbers can be filtered by unless `its` says otherwise, as it is spread last: the deposit, with
 * `filter: false`, stays out of the filters.
 */
const num = (key: string, its: Partial<MarketAttr> = {}): Attr => ({
  key,
  type: "num",
  filter: true,
  ...its,
});
/**
 * Shared by several categories. Cars require it through a spread copy, which leaves it optional
 * for scooters and phones.
 */
const brand: Attr = { key: "brand", type: "text", filter: true };
const model: Attr = { key: "model", type: "text" };
/**
 * The same object serves scooters and cars, so a change here reaches both, and their offers must
 * then still fit.
 */
const year = num("year", { req: true });
const mileage = num("mileage_km", { unit: "km" });

/**
 * `tri` takes the three wordings in one string, parted by bars: Russian, English, Thai. A new
 * category needs them in that order.
 */
export const CATEGORIES: readonly Category[] = [
  {
    key: "moto",
    name: tri("Скутеры и мотоциклы|Scooters and bikes|มอเตอร์ไซค์"),
    cond: true,
    attrs: [brand, model, year, mileage, num("engine_cc", { unit: "cc" })],
  },
  {
    key: "car",
    name: tri("Машины|Cars|รถยนต์"),
    cond: true,
    attrs: [
      { ...brand, req: true },
      model,
      year,
      mileage,
      { key: "transmission", type: "enum", values: ["auto", "manual"], filter: true },
      { key: "fuel", type: "enum", values: ["petrol", "diesel", "hybrid", "ev", "lpg"], filter: true },
    ],
  },
  {
    key: "rent",
    name: tri("Аренда жилья|Homes to rent|บ้านให้เช่า"),
    cond: false,
    attrs: [
      num("rooms", { req: true }),
      num("area_m2", { unit: "m2" }),
      { key: "furnished", type: "enum", values: ["yes", "partial", "no"], filter: true },
      num("deposit", { filter: false }),
      num("min_term_months"),
      { key: "pets", type: "bool", filter: true },
    ],
  },
  {
    key: "phone",
    name: tri("Телефоны и техника|Phones and gadgets|มือถือและไอที"),
    cond: true,
    attrs: [brand, model, num("storage_gb", { unit: "gb" })],
  },
  { key: "home", name: tri("Для дома|For the home|ของใช้ในบ้าน"), cond: true, attrs: [] },
  { key: "sport", name: tri("Спорт и море|Sport and sea|กีฬาและทะเล"), cond: true, attrs: [] },
  { key: "kids", name: tri("Детям|For children|ของเด็ก"), cond: true, attrs: [] },
  { key: "animals", name: tri("Животные|Animals|สัตว์เลี้ยง"), cond: false, attrs: [] },
];

/**
 * The category and the seller are plain strings here, so the compiler does not notice a misspelt
 * key or handle.
 */
interface Offer {
  cat: string;
  /** The seller's handle. */
  by: string;
  /**
   * An age in place of a date, so the list need not change with the calendar: 26 is a little over
   * a day.
   */
  hoursAgo: number;
  /**
   * In the seller's own language only, unlike a category's name. Some hold quotes, an ampersand or
   * a percent sign, which need escaping in HTML or in an address.
   */
  title: string;
  /**
   * May hold line breaks: the first offer has an empty line between two paragraphs.
   */
  descr?: string;
  /**
   * Left out when the thing is free, as with the kittens.
   */
  price?: number;
  /**
   * Named only where an offer says so itself, as the longboard does with USD.
   */
  cur?: string;
  type?: string;
  cond?: string;
  /**
   * Keys are those of the category's `attrs`, and an enum takes one of its `values`. Booleans do
   * not fit this type, so `pets` is written as 1.
   */
  attrs?: Readonly<Record<string, string | number>>;
  /**
   * Chosen apart from the category, from the subjects that can be drawn: the fan, sold under
   * "home", goes with "sofa".
   */
  what: Thing;
  /**
   * Zero is not the same as left out: the fan states 0, while the phone and the cot say nothing.
   */
  photos?: number;
}

/**
 * Newest first, from 5 to 66 hours. Each offer fills in what its category marks `req`, such as the
 * year of a car or the rooms of a home; the types do not check this, so a new offer needs the same
 * care.
 */
export const OFFERS: readonly Offer[] = [
  {
    cat: "moto",
    by: "nok",
    hoursAgo: 5,
    title: "Скутер «Чайка 125», уезжаю в воскресенье",
    descr:
      "Один хозяин, масло менял каждые две тысячи. Зеркало подклеено после встречи с козой, коза в порядке.\n\nДва шлема и дождевик отдам вместе со скутером.",
    price: 24_500,
    type: "negotiable",
    cond: "good",
    attrs: { brand: "Чайка", model: "125", year: 2019, mileage_km: 31_400, engine_cc: 125 },
    what: "scooter",
    photos: 4,
  },
  {
    cat: "home",
    by: "emma",
    hoursAgo: 7,
    title: "Sofa & chair 50% off, pick up by Friday",
    descr: "Bamboo, surprisingly comfortable. The cushions are washable, and were washed.",
    price: 3200,
    cond: "good",
    what: "sofa",
    photos: 2,
  },
  {
    cat: "car",
    by: "anton",
    hoursAgo: 9,
    title: "Пикап «Волна», дизель, возил только доски и друзей",
    descr: "Кондиционер холодит так, что пассажиры просят плед.",
    price: 389_000,
    type: "negotiable",
    cond: "good",
    attrs: {
      brand: "Волна",
      model: "D4",
      year: 2016,
      mileage_km: 148_000,
      transmission: "manual",
      fuel: "diesel",
    },
    what: "car",
    photos: 3,
  },
  {
    cat: "rent",
    by: "nui",
    hoursAgo: 12,
    title: "ห้องริมทะเล 2 ห้องนอน เฟอร์ครบ เดินลงหาดได้",
    descr: "เงียบ ลมดี นกแก้วข้างบ้านทักทายตอนเจ็ดโมงเช้า",
    price: 14_000,
    type: "from",
    attrs: { rooms: 2, area_m2: 56, furnished: "yes", deposit: 14_000, min_term_months: 3, pets: 1 },
    what: "home",
    photos: 3,
  },
  {
    cat: "animals",
    by: "james",
    hoursAgo: 20,
    title: "Two kittens looking for a boat or a house",
    descr: "Born in a toolbox, afraid of nothing but the blender.",
    type: "free",
    what: "cat",
    photos: 2,
  },
  {
    cat: "phone",
    by: "ton",
    hoursAgo: 26,
    title: "มือถือ Lotus 9 ความจุ 256 จอไม่มีรอย",
    price: 8900,
    cond: "like_new",
    attrs: { brand: "Lotus", model: "9", storage_gb: 256 },
    what: "phone",
  },
  {
    cat: "sport",
    by: "liam_okeefe",
    hoursAgo: 30,
    title: "Longboard 9'2\", two dings, many good mornings",
    price: 180,
    cur: "USD",
    cond: "fair",
    what: "board",
  },
  {
    cat: "kids",
    by: "yulia_kids",
    hoursAgo: 41,
    title: "Кроватка, выросли из неё трое",
    descr: "Крепкая. Рисунки динозавров на боковине идут в подарок.",
    price: 900,
    cond: "good",
    what: "cot",
  },
  {
    cat: "home",
    by: "grace_lin",
    hoursAgo: 50,
    title: "Old teak shutters, eight pieces, each with its own story and its own woodworm hole",
    price: 650,
    type: "from",
    cond: "fair",
    what: "home",
  },
  {
    cat: "home",
    by: "samran_police",
    hoursAgo: 66,
    title: "พัดลมตั้งพื้น",
    price: 350,
    cond: "good",
    what: "sofa",
    photos: 0,
  },
];

/** Of which the many other scooters are made. */
export const SCOOTERS = {
  brands: ["Seagull", "Mango", "Koi", "Dragonfly", "Tokay"],
  notes: [
    "one careful owner",
    "new tyres",
    "starts at the first push",
    "with a basket and a surf rack",
    "lady driver, low mileage",
    "needs a new seat",
  ],
} as const;
