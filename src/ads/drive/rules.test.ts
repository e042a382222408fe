/*
 * Runs the rules of ad choice against a fixed place and hour, so that no result depends on the
 * real clock or position. The first table sends one ad at a time through `fitting`; the later
 * tests hand `pick` a chance in place of a random number, and carry one campaign's counts through
 * a day. The counts are plain values that each step returns anew, so an earlier state stays at
 * hand for comparison.
 */
import { expect, test } from "vitest";
import { as } from "../../core/checked";
import { DriveAd } from "../api";
import { counted, fitting, isDue, NONE, type Occasion, pick, uncounted } from "./rules";

const HERE = { lat: 12, lon: 100 };
/** A Saturday. */
const at = (hour: number, min = 0): number => new Date(2026, 2, 7, hour, min).getTime();
/**
 * Noon lies in hour 12 of weekday 6, which is why "06" fits below and "12345" does not.
 */
const NOW = at(12);
/**
 * A degree of latitude is about 111,195 m on a sphere of 6,371 km radius. Moving along the
 * meridian keeps longitude, and its shrinking degrees, out of the sum.
 */
const northM = (m: number) => ({ lat: HERE.lat + m / 111_195, lon: HERE.lon });

/**
 * The cast drops the empty result that `as` may give, so the fields have to be valid for a
 * `DriveAd`.
 */
const adWith = (fields: object): DriveAd => as(DriveAd)({ c: "a", surface: ["card"], ...fields }) as DriveAd;
const fits = (fields: object, occasion: Partial<Occasion> = {}): boolean =>
  fitting([adWith(fields)], {
    trigger: "timer",
    here: HERE,
    nowMs: NOW,
    canHear: true,
    canSee: true,
    ...occasion,
  }).length === 1;

// The 599 and 601 m straddle the 600 m that hold where an ad sets no `trigR`; with `r: 500` the
// smaller of the two counts. From 22 to 6, hour 5 passes because 5 < 6, while hour 6 is neither >=
// 22 nor < 6.
test.each<[string, boolean, object, Partial<Occasion>?]>([
  ["at regular times unless it says otherwise", true, {}],
  ["not on another occasion", false, { trig: "place", ...HERE }],
  ["near its place", true, { trig: "place", ...northM(599) }, { trigger: "place" }],
  ["not farther away", false, { trig: "place", ...northM(601) }, { trigger: "place" }],
  [
    "nor beyond its reach, though it would begin there",
    false,
    { trig: "place", ...northM(599), r: 500 },
    { trigger: "place" },
  ],
  ["nowhere without a place", false, { trig: "place" }, { trigger: "place" }],
  ["nor without a position", false, { trig: "place", ...HERE }, { trigger: "place", here: null }],
  ["anywhere without a reach", true, { ...northM(90_000), r: 0 }],
  [
    "about a point of its kinds",
    true,
    { trig: "poi", cat: "food, coffee" },
    { trigger: "poi", cat: "coffee" },
  ],
  ["not about others", false, { trig: "poi", cat: "food, coffee" }, { trigger: "poi", cat: "fuel" }],
  ["on its weekdays", true, { dow: "06" }],
  ["not on others", false, { dow: "12345" }],
  ["over midnight", true, { h0: 22, h1: 6 }, { nowMs: at(5, 59) }],
  ["not after its hours", false, { h0: 22, h1: 6 }, { nowMs: at(6) }],
  ["never in an hour without length", false, { h0: 12, h1: 12 }],
  ["as a card to who hears nothing", true, { surface: ["voice", "card"], audio: "/a" }, { canHear: false }],
  ["not by voice alone to them", false, { surface: ["voice"], audio: "/a" }, { canHear: false }],
  ["not as a card that nobody sees", false, {}, { canSee: false }],
])("an ad shows %s", (_, shows, fields, occasion) => {
  expect(fits(fields, occasion)).toBe(shows);
});

test("the most important ones share the shows by weight; none, 0 and half count as 1", () => {
  const ads = [
    { id: "low", w: 100 },
    { id: "none", prio: 2 },
    { id: "half", prio: 2, w: 0.5 },
    { id: "two", prio: 2, w: 2 },
  ].map(adWith);
  // The weights 1, 1 and 2 add up to 4. A chance of 0.24 gives 0.96, used up by the first ad; 0.26
  // gives 1.04, which leaves 0.04 for the second; 0.51 gives 2.04 and reaches the third.
  const shares = [0, 0.24, 0.26, 0.49, 0.51, 0.999].map((chance) => pick(ads, chance)?.id);
  expect(shares).toEqual(["none", "none", "half", "half", "two", "two"]);
  expect(pick([], 0.5)).toBeUndefined();
});

test("a campaign rests between two shows and ends for the day, and what nobody heard does not count", () => {
  const ad = adWith({ gap: 3600, capUser: 2 });
  const once = counted(NONE, ad, NOW);
  // The gap of 3600 s is over at 13:00 sharp. At 11:00 the last show lies in the future, as after
  // a clock set back, and does not block.
  expect([at(12, 59), at(13), at(11)].map((ms) => isDue(ad, once, ms))).toEqual([false, true, true]);
  const twice = counted(once, ad, at(14));
  // Two shows use up the day; hour 24 is the next midnight, where the count starts again at 0.
  expect([at(20), at(24)].map((ms) => isDue(ad, twice, ms))).toEqual([false, true]);
  expect(uncounted(twice, ad, at(14), once)).toEqual(once);
  // The last show was at 14:00, not at noon, so there is nothing to undo and the very same object
  // comes back.
  expect(uncounted(twice, ad, NOW, NONE)).toBe(twice);
});
