/*
 * Drives the selling form through lost replies, dropped uploads, two phones and a seller on the
 * move. The tests act on the form as a screen would, break chosen server paths through
 * `server.faults`, and then compare the form's photos or the server's own listings with what the
 * seller meant. Server, account and categories are set up anew before each test, and `fan` gives a
 * new listing that is ready to be sent.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { createServer } from "../../../dev/testing/phone";
import { listingsOf } from "../../../dev/trade/listings";
import { KEYS } from "../../core/config";
import * as storage from "../../core/kept/storage";
import { setHere } from "../../core/testing/setHere";
import * as account from "../../core/who/account";
import { pictureEncoder } from "../../platform/pictureEncoder";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { cats, type MarketCategory } from "../api";
import { type SellForm, sellFormFor } from "./sellForm";

emptyPhone();
let server: ReturnType<typeof createServer>;
let categories: readonly MarketCategory[];
const categoryOf = (key: string) => categories.find((its) => its.key === key) ?? null;

beforeEach(async () => {
  server = createServer();
  // The unsent new listing is account state and outlasts a test. Left in place, the eight photos
  // of one test would turn up in the next one's `fan`.
  account.changed();
  await storage.set(KEYS.deviceId, "phone");
  await storage.set(KEYS.ticket, "ticket-nok");
  categories = (await cats("en")).items ?? [];
  // The uri goes into the bytes, so that pictures with different names differ in content too.
  vi.spyOn(pictureEncoder, "toJpeg").mockImplementation(async (uri) => ({
    bytes: new Uint8Array([0xff, 0xd8, 0xff, ...new TextEncoder().encode(uri)]),
    width: 4,
    height: 3,
  }));
});

const pictures = (...names: string[]) => names.map((uri) => ({ uri, width: 4, height: 3 }));
const photos = (form: SellForm) => form.read().values.photos;
const states = (form: SellForm) => photos(form).map(({ uri, state }) => `${uri} ${state}`);
const uploads = () => server.requests.filter(({ path }) => path === "/svc/mk-photo-up").length;
const listed = () =>
  [...listingsOf(server.world).values()].filter(({ title, status }) => title === "Fan" && status === "live");

async function fan(): Promise<SellForm> {
  const form = sellFormFor(null);
  form.begin();
  form.addPhotos(pictures("a", "b"));
  // The category comes before the condition, because setCategory undoes `cond`.
  form.setCategory("home");
  form.edit({ title: "Fan", price: "1,500", cond: "good" });
  form.edit({ at: { lat: 12.5, lon: 101.9, text: "Pier", isPicked: true } });
  // While a photo is still "up", check answers "photos_wait" and nothing would be sent.
  await vi.waitFor(() => expect(states(form)).toEqual(["a ok", "b ok"]));
  return form;
}

test.each([
  ["the price was corrected", "home", { price: "1,200" }],
  ["it went into another category", "sport", { price: "1,200" }],
])("is there once, as it was sent last, though the first reply was lost and %s", async (_, cat, part) => {
  const form = await fan();
  server.faults.set("/svc/mk-create", { breakAt: 0.5, times: 1 });
  // The look-up among the seller's own listings fails too, so the first send cannot find out
  // whether the listing exists and ends in "net".
  server.faults.set("/svc/mk-mine", { drop: "request", times: 1 });
  expect(await form.send(categoryOf("home"))).toMatchObject({ error: "net" });
  if (cat !== "home") form.setCategory(cat);
  // The condition is given again because a change of category has cleared it.
  form.edit({ cond: "good", ...part });
  expect(await form.send(categoryOf(cat))).toEqual({ id: listed()[0]?.id });
  // An array has to match in length as well, so a second live "Fan" would fail here.
  expect(listed()).toMatchObject([{ cat, price: 1200, photos: [{ w: 4 }, { w: 4 }] }]);
  expect(photos(sellFormFor(null))).toEqual([]);
});

test("photos that did not get through wait for a touch, in their place, when the form opens again", async () => {
  const form = sellFormFor(null);
  server.faults.set("/svc/mk-photo-up", { drop: "request", times: 1 });
  // Nine are picked, but PHOTOS_MAX is 8 and the last is not taken.
  form.addPhotos(pictures("a", "b", "c", "d", "e", "f", "g", "h", "one too many"));
  const end = form.onChange(() => {
    if (!states(form).includes("b ok")) return;
    // Stops listening first: begin changes the photos itself and would call this listener again.
    end();
    // This is the same form, since the new listing is kept by account. Its begin turns the photos
    // still "up", c to h, into "err".
    sellFormFor(null).begin();
  });
  await vi.waitFor(() =>
    expect(states(form)).toEqual(["a err", "b ok", ...[..."cdefgh"].map((its) => `${its} err`)]),
  );
  await vi.advanceTimersByTimeAsync(60_000);
  // Only a and b were asked for. The turns of c to h still come, but upload returns at once for a
  // photo that is no longer "up".
  expect(uploads()).toBe(2);
  for (const { key } of photos(form)) form.retryPhoto(key);
  await vi.waitFor(() => expect(states(form)).toEqual([..."abcdefgh"].map((name) => `${name} ok`)));
});

test("what two phones change of one listing stays, photos included", async () => {
  await (await fan()).send(categoryOf("home"));
  const [{ id = "" } = {}] = listed();
  // Two separate forms, as for two phones: a form for an existing listing is kept only once it is
  // being sent.
  const [one, other] = [sellFormFor(id), sellFormFor(id)];
  await Promise.all([one.load(), other.load()]);
  const [first, second] = photos(one).map(({ key }) => key);
  one.edit({ price: "900" });
  one.removePhoto(first ?? "");
  one.addPhotos(pictures("c"));
  await vi.waitFor(() => expect(photos(one).at(-1)?.state).toBe("ok"));
  // A change creates no id, and toEqual passes over the undefined one.
  expect(await one.send(categoryOf("home"))).toEqual({});

  other.edit({ descr: "Quiet" });
  other.putFirst(second ?? "");
  // A failed save does not reset the photos as first touched, so the second try can still tell
  // what the other phone changed.
  server.faults.set("/svc/mk-update", { drop: "request", times: 1 });
  expect(await other.send(categoryOf("home"))).toMatchObject({ error: "net" });
  // What was refused waits for whoever opens the listing again.
  expect(sellFormFor(id)).toBe(other);
  expect(await other.send(categoryOf("home"))).toEqual({});
  const added = photos(one).at(-1)?.id;
  // The second form knew a and b and holds them as b, a. The server now has b and c: a is dropped
  // as removed elsewhere, c is appended as new, which leaves b, c.
  expect(listed()).toMatchObject([{ price: 900, descr: "Quiet", photos: [{ id: second }, { id: added }] }]);
});

test("a listing begun on the road is where the seller opens it again, unless they picked a place", () => {
  const form = sellFormFor(null);
  const latAfter = (lat: number) => {
    setHere(lat, 101.9);
    form.begin();
    // Can be read without awaiting begin, because a position known at once is set before its first
    // await.
    return form.read().values.at?.lat;
  };
  // An unpicked place is replaced at each begin; a picked one stays, which is why 12.5 outlasts
  // the move to 12.9.
  expect([latAfter(12.1), latAfter(12.8)]).toEqual([12.1, 12.8]);
  form.edit({ at: { lat: 12.5, lon: 101.9, text: "Pier", isPicked: true } });
  expect(latAfter(12.9)).toBe(12.5);
});
