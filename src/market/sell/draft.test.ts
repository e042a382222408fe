/*
 * Holds one complete scooter draft against check and bodyOf, with no server involved. Each row of
 * the table lays a few fields over that draft, so the refusal it expects comes from those fields
 * alone. The last test follows typed texts into the body that is sent.
 */
import { expect, test } from "vitest";
import type { MarketAttr, MarketCategory } from "../api";
import { bodyOf, check, EMPTY, type ListingDraft } from "./draft";

const attr = (key: string, type: string, its: Partial<MarketAttr> = {}): MarketAttr => ({
  key,
  type,
  unit: undefined,
  values: undefined,
  req: false,
  filter: false,
  ...its,
});
/**
 * The required helmet is missing from the good draft on purpose: a "bool" left unset is no fault,
 * while a required "num" is.
 */
const SCOOTERS: MarketCategory = {
  key: "moto",
  name: "Scooters",
  cond: true,
  attrs: [
    attr("year", "num", { req: true }),
    attr("mileage", "num"),
    attr("helmet", "bool", { req: true }),
    attr("brand", "text"),
  ],
};
const photo = { key: "l1", uri: "file:1", id: "p1", w: 4, h: 3, state: "ok" } as const;
const good: ListingDraft = {
  ...EMPTY,
  cat: "moto",
  title: " Scooter ",
  price: "15 000",
  cond: "good",
  photos: [photo],
  at: { lat: 7.9, lon: 98.3, text: "", isPicked: false },
  a_year: "2018",
};

// The photo on its way wins over the empty title because check looks at photos first. The family
// emoji is five code points but counts as one, below the three a title needs; the Thai word has
// exactly three.
test.each<[string, Partial<ListingDraft>, string | undefined, string?]>([
  ["all is well", {}, undefined],
  ["a photo on its way and no title", { photos: [{ ...photo, state: "up" }], title: "" }, "photos_wait"],
  ["a failed photo", { photos: [photo, { ...photo, state: "err" }] }, "photos_failed"],
  ["one emoji of five signs", { title: "👨‍👩‍👧" }, "bad_title"],
  ["a short Thai word", { title: "ตู้" }, undefined],
  ["words for a price", { price: "about 5" }, "bad_price"],
  ["a negative price", { price: "-5" }, "bad_price"],
  ["nothing for a thing that is free", { price: "", price_type: "free" }, undefined],
  ["no condition", { cond: null }, "bad_cond"],
  ["a required field left out", { a_year: " " }, "attr_required", "year"],
  ["a field that is no number", { a_mileage: "about 5" }, "attr_invalid", "mileage"],
  ["nowhere", { at: null }, "bad_location"],
])("finds what keeps a listing from being sent: %s", (_, part, error, field) => {
  const problem = check({ ...good, ...part } as ListingDraft, SCOOTERS);
  expect([problem?.error, problem?.field]).toEqual([error, field]);
});

test("sends numbers as they were meant, switches as they stand, and nothing for what was left empty", () => {
  const draft = { ...good, price: "1,500", a_mileage: "150,000", a_helmet: "0", a_brand: " " };
  expect(bodyOf(draft, SCOOTERS)).toMatchObject({
    title: "Scooter",
    price: 1500,
    attrs: { year: 2018, mileage: 150_000, helmet: false },
    photos: ["p1"],
  });
  // The draft still holds "1,500" and "good"; the free price type and the category without
  // conditions override both.
  expect(bodyOf({ ...draft, price_type: "free" }, { ...SCOOTERS, cond: false })).toMatchObject({
    price: 0,
    cond: null,
  });
});
