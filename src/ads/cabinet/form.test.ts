/*
 * Checks the rules of the campaign form without any screen or server. Records pass through the
 * same Campaign schema as a server's reply, then through fromCampaign into a form, and through
 * toDraft back into what is saved. Around that round trip stand the checks of each step, the
 * counting of days and the switches for weekdays and buttons.
 */
import { expect, test } from "vitest";
import { as } from "../../core/checked";
import { Campaign } from "./api";
import {
  type CampaignForm,
  check,
  fromCampaign,
  STEPS,
  switchAction,
  switchDay,
  toDraft,
  withKind,
} from "./form";

/**
 * Months count from 0 in Date.UTC, so this is 7 March 2026. Passing it as nowMs keeps the results
 * independent of the clock.
 */
const NOW = Date.UTC(2026, 2, 7);
const DAY = 24 * 3600_000;
const point = { lat: 7.9, lon: 98.3 };
const fresh = fromCampaign(null, { lang: "en", point });
/**
 * The id goes in as the number 7 and comes out as the text "7". No business point is given, so a
 * point in the form can only be the campaign's own.
 */
const from = (record: object) =>
  fromCampaign(as(Campaign)({ id: 7, ...record }), { lang: "en", point: null, nowMs: NOW });

test.each<[string, Partial<CampaignForm>, string]>([
  ["no name", { name: " " }, "adc_err_no_name"],
  ["a coupon without a value", { kind: "coupon" }, "adc_err_value"],
  ["letters", { kind: "coupon", vn: "ten" }, "adc_err_value"],
  ["more than all of it", { kind: "coupon", vn: "100.5" }, "adc_err_value"],
  ["all of it", { kind: "coupon", vn: "100" }, ""],
  ["a gift", { kind: "coupon", vk: "gift" }, ""],
  ["nothing off", { kind: "coupon", vk: "fixed", vn: "0" }, ""],
  ["a least bill nobody can read", { kind: "coupon", vk: "gift", minCheck: "1.500.00" }, "adc_err_value"],
  ["no place", { point: null }, "adc_err_point"],
  ["no kind of places", { trig: "poi" }, "adc_err_trig_cat"],
  ["no hour at all", { allDay: false, h0: "24", h1: "24" }, "adc_err_hours"],
  ["an hour that is none", { allDay: false, h0: "7", h1: "25" }, "adc_err_hours"],
  ["past midnight", { allDay: false, h0: "21", h1: "3" }, ""],
  ["no title", { title: "" }, "adc_err_no_title"],
  ["a voice with nothing to say", { voiceOn: true }, "adc_err_no_voice"],
  ["half a number", { cta: { call: "123-" } }, "adc_err_phone"],
  ["a number in groups", { cta: { call: " +66 (0)81 234-5678 " } }, ""],
  ["an address without its scheme", { cta: { url: "trovik.example" } }, "adc_err_url"],
  ["an address in capitals", { cta: { url: "HTTPS://trovik.example" } }, ""],
  ["no code", { cta: { promo: " " } }, "adc_err_promo"],
])("says what is wrong: %s", (_, fields, problem) => {
  // With a name and a title the fresh form passes all steps, so a problem found comes from the
  // fields of the row, which are spread last.
  const form = { ...fresh, name: "Dinner", title: "Fish", ...fields };
  expect(STEPS.map((step) => check(form, step)).find(Boolean) ?? "").toBe(problem);
});

test("a campaign comes back as it was, its other languages too", () => {
  const thai = { id: "t", lang: "th", title: "ปลา", subtitle: null, odd: 1 };
  const form = from({
    ...{ kind: "coupon", name: "Fish", ...point, radius_m: 500, hours: "08-20", dow: "135", gap_s: 3600 },
    ...{ starts_at: NOW, ends_at: NOW + 14 * DAY },
    coupon: { value_kind: "price", value_num: 1290, value_cur: "THB", min_check: 0 },
    creatives: [
      { ...thai, img: "/ph/1", voiced: true },
      {
        id: "e",
        lang: "en",
        title: "Fish",
        surface: ["card", "voice"],
        voice_text: "Fish!",
        cta: [{ a: "call", v: "12345" }, { a: "odd" }],
      },
    ],
  });
  expect(form).toMatchObject({
    allDay: false,
    h0: "08",
    h1: "20",
    days: 14,
    gapMin: 60,
    vn: "1290",
    title: "Fish",
  });
  // Saved a day later, the start still stays at NOW, because the form carries it. The hours lose
  // their leading zero: "08-20" goes back as "8-20".
  expect(toDraft(form, NOW + DAY)).toMatchObject({
    ...{ id: "7", starts_at: NOW, ends_at: NOW + 14 * DAY, hours: "8-20", dow: "135", gap_s: 3600 },
    coupon: { value_num: 1290, min_check: 0, limit_total: 100, limit_user: 1, ttl_min: 120 },
    creatives: [{ id: "e", voice_text: "Fish!", cta: [{ a: "call", v: "12345" }] }, thai],
  });
  // toMatchObject above would let extra fields pass; toEqual proves that img and voiced are gone
  // while the unknown field "odd" is kept.
  expect(toDraft(form).creatives[1]).toEqual(thai);
});

// Without a start the days run from now and are at least 1: an eighth of a day rounds to 0 and is
// raised. With a start the same eighth stays 0.
test.each([
  [{ ends_at: NOW + 1.5 * DAY }, 2],
  [{ ends_at: NOW + DAY / 8 }, 1],
  [{ starts_at: NOW, ends_at: NOW + DAY / 8 }, 0],
  [{ starts_at: NOW }, null],
])("counts the days of %o", (times, days) => {
  expect(from(times).days).toBe(days);
});

test("sums are read as people write them, and what is left empty has its usual value", () => {
  const form = {
    ...fresh,
    kind: "coupon",
    vk: "price",
    vn: "1,290",
    minCheck: "1,500.00",
    capDay: "",
  } as const;
  // A sum with both signs is nothing to guess at.
  expect(check({ ...form, name: "Dinner" }, "what")).toBe("adc_err_value");
  expect(toDraft({ ...form, minCheck: "1 500" }, NOW)).toMatchObject({
    ...{ starts_at: NOW, ends_at: NOW + 30 * DAY, cap_day: 200 },
    coupon: { value_num: 1290, min_check: 1500 },
  });
  expect(toDraft({ ...form, minCheck: "", days: null }).ends_at).toBeNull();
});

test("the last weekday cannot go, and all seven are written as none", () => {
  // An empty text means all seven days, so switching Sunday off leaves the other six.
  expect(switchDay("", "0")).toBe("123456");
  expect(switchDay("135", "2")).toBe("1235");
  expect(switchDay("123456", "0")).toBe("");
  expect(switchDay("3", "3")).toBe("");
});

test("a card has room for four buttons, one of which takes the coupon", () => {
  const four = { ...fresh, cta: { via: "", save: "", more: "", call: "12345" } };
  // toBe asks for the very same object: with no room left nothing is changed.
  expect(switchAction(four, "url")).toBe(four.cta);
  expect(switchAction(four, "save")).toEqual({ via: "", more: "", call: "12345" });
  // The coupon leaves three places, and "call" goes because it is last in the order of ACTIONS.
  expect(withKind(four, "coupon").cta).toEqual({ via: "", save: "", more: "" });
});
