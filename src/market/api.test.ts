/*
 * Sends the market's requests to a fake server and checks both directions: the address that a
 * search turns into, and what becomes of the answers. Refusals and prices go on through `errText`
 * and `priceText`, so the wording expected here is English, the language set before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { setLang } from "../core/language";
import { fakeServer } from "../core/testing/fakeServer";
import { device } from "../platform/device";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { create, type ListingBody, list } from "./api";
import { errText, priceText } from "./terms";

emptyPhone();
beforeEach(() => {
  vi.spyOn(device, "locale").mockReturnValue("en_GB");
  return setLang("en");
});

test("asks only for what was wished, and for a place only with both coordinates", async () => {
  const asked = fakeServer(() => ({ json: { items: [] } }));
  const attrs = { year: { min: " 2010 ", max: "" }, fuel: "diesel" };
  // Blank wishes are dropped, but a price of "0" is a wish and stays. The coordinates are cut to
  // two decimals, 98.3 becoming "98.30", and "new" is left out as the usual order.
  await list({
    q: " sofa & chair 50% ",
    cat: "",
    price_min: "0",
    lat: 7.8912,
    lon: 98.3,
    sort: "new",
    attrs,
  });
  // Without a longitude the latitude and the radius go too, since neither means anything alone.
  await list({ lat: 7.8912, r_km: 30, sort: "near", before: "20" });
  expect(asked.map(({ path }) => path)).toEqual([
    "/market-list?q=sofa+%26+chair+50%25&price_min=0&lat=7.89&lon=98.30&a_year_min=2010&a_fuel=diesel",
    "/market-list?sort=near&before=20",
  ]);
});

test("a row shows the first of its photos where no cover is named", async () => {
  // The first row takes the id 7 as the text "7", the second keeps the cover it names, and the
  // third has no id and is dropped from the list.
  const photos = [{ id: 7, w: 4, h: 3 }, { id: 8 }];
  fakeServer(() => ({ json: { items: [{ id: 1, photos }, { id: 2, photo: "p", photos }, { title: "?" }] } }));
  expect((await list({})).items).toMatchObject([
    { id: "1", photo: "7" },
    { id: "2", photo: "p" },
  ]);
});

// With 0 km left the text no longer speaks of driving. A field without a label, such as "wheels",
// is shown by its key, and an unknown error gets the general text.
test.each([
  [{ error: "no_right", left: 12.5 }, /after your first trips with Trovik. 12.5 km to go/],
  [{ error: "no_right", left: 0 }, /^Posting listings is currently closed/],
  [{ error: "attr_required", field: "mileage_km" }, /^Please fill in “Mileage”\.$/],
  [{ error: "attr_invalid", field: "wheels" }, /^Check “wheels”/],
  [{ error: "live_cap", max: 20 }, /already have 20 active/],
  [{ error: "http_502" }, /^No connection/],
  [{ error: "tea_break" }, /^Something went wrong/],
])("tells why a listing was refused: %o", async (json, text) => {
  // The refusal arrives as an ordinary answer, and its `field`, `left` and `max` have to survive
  // the check in `create` for `errText` to use them.
  fakeServer(() => ({ json }));
  expect(errText(await create({ cat: "moto" } as ListingBody & { cat: string }, "en", "m1"))).toMatch(text);
});

// "free" wins over the amount, a currency without a sign here is written by its code, and a
// missing price gives no text at all.
test.each([
  [1500, "THB", "from", "from 1,500 ฿"],
  [1500, "THB", "free", "Free"],
  [12.5, "LAK", "negotiable", "12.5 LAK · Negotiable"],
  [undefined, "THB", "fixed", ""],
])("writes a price of %s %s, %s", (price, cur, price_type, text) =>
  expect(priceText({ price, cur, price_type })).toBe(text),
);
