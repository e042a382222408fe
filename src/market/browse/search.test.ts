/*
 * Checks how typed wishes become a request and when a position goes with it.
 */
import { expect, test } from "vitest";
import { activeFilters, filterFor, type Wishes } from "./search";

const wishes: Wishes = {
  q: " sofa & chair ",
  cat: "car",
  sort: "new",
  priceFrom: "1,000",
  priceTo: "15 000",
  cond: "good",
  attrs: { year: { min: " 2010 ", max: "" }, fuel: "diesel" },
};
const phuket = { lat: 7.8912, lon: 98.3017 };
/**
 * The same place at two decimals, which is as exact as a request may be.
 */
const roughly = { lat: 7.89, lon: 98.3 };

test("reads filters as they were meant, and counts each that is set", () => {
  expect(filterFor(wishes, 30, phuket)).toMatchObject({
    q: "sofa & chair",
    price_min: "1000",
    price_max: "15000",
    attrs: { year: { min: "2010", max: "" }, fuel: "diesel" },
    ...roughly,
    r_km: 30,
  });
  // Five are the two prices, the condition, the year and the fuel; the year counts once.
  expect(activeFilters(wishes)).toBe(5);
  // A bound that is no number refuses the whole filter and names its field.
  expect(filterFor({ ...wishes, attrs: { year: { max: "about 5" } } }, 30, phuket)).toEqual({
    error: "attr_invalid",
    field: "year",
  });
});

test("tells where the user is only for a distance", () => {
  const near = { ...wishes, sort: "near" } as const;
  // In turn: no distance wanted, order by nearness without a radius, and a distance wanted with no
  // position known.
  const told = [filterFor(wishes, null, phuket), filterFor(near, null, phuket), filterFor(near, 10, null)];
  expect(told.map((filter) => "lat" in filter)).toEqual([false, true, false]);
  expect(told[1]).toMatchObject({ ...roughly, r_km: null });
});
