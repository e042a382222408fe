/*
 * Checks the requests that the place calls send and what callers get back, against a fake server
 * instead of the network. Each test sets the server's answer, makes the call, then looks either at
 * the list of requests that fakeServer returned or at the parsed reply. The upload test also goes
 * through stored identity values and the queue of recorded events.
 */
import { expect, test } from "vitest";
import * as storage from "../core/kept/storage";
import { queue } from "../core/navlog/queue";
import { flush } from "../core/navlog/record";
import { type Answer, fakeServer } from "../core/testing/fakeServer";
import { ensurePlace, favoriteDelete, nearCat, photoUp, photoUrl, place, placesCat, poiAdd } from "./api";

/**
 * Here kmh is 0 and still belongs in the address, unlike a cruise of 0, which is left out.
 */
const search = { lat: 1, lon: 2, cat: "fuel", mins: 10, kmh: 0, lang: "ru" };

// Rows pair the expected address with the call. A limit of 0 becomes 12, and a cruise of 0 or a
// false fast vanishes. A latitude without a longitude is dropped, but a longitude of 0 is a real
// coordinate and goes along.
test.each<[string, () => Promise<unknown>]>([
  [
    "/near-cat?lat=1&lon=2&cat=fuel&mins=10&kmh=0&lang=ru&limit=12",
    () => nearCat({ ...search, limit: 0, cruise: 0, fast: false }),
  ],
  [
    "/near-cat?lat=1&lon=2&cat=fuel&mins=10&kmh=0&cruise=60&lang=ru&limit=5&fast=1",
    () => nearCat({ ...search, limit: 5, cruise: 60, fast: true }),
  ],
  ["/places-cat?cat=all&lang=ru&offset=0&limit=30", () => placesCat("all", "ru", 0, 30, 13.7)],
  [
    "/places-cat?cat=all&lang=ru&offset=0&limit=30&lat=13.7&lon=0",
    () => placesCat("all", "ru", 0, 30, 13.7, 0),
  ],
])("asks %s", async (path, operation) => {
  const asked = fakeServer();
  await operation();
  expect(asked.map((one) => one.path)).toEqual([path]);
});

// A rating outside 0 to 5, or one that is a string, becomes undefined by itself; the review around
// it stays in the list.
test("stars are shown for what can be a number of stars", async () => {
  const reviews = [3, 0, -12, 1e300, "4"].map((rating, n) => ({ id: `${n}`, rating }));
  fakeServer(() => ({ json: { reviews } }));
  const card = await place({ lang: "en" });
  expect(card.reviews?.map(({ rating }) => rating)).toEqual([3, 0, undefined, undefined, undefined]);
});

test("callers learn why a point or a spot was refused", async () => {
  fakeServer(() => ({ status: 429, json: { error: "quota", max: 3 } }));
  expect(await poiAdd({ cat: "toilets", lat: 1, lon: 2 })).toMatchObject({ error: "quota", max: 3 });
  fakeServer(() => ({ json: { error: "busy" } }));
  expect((await favoriteDelete("f1"))?.error).toBe("busy");
});

test("a photo's address holds any id", () => {
  expect(photoUrl("a/b")).toMatch(/\/ph\/a%2Fb$/);
});

// The time 1000.6 rounds to 1001, coordinates keep six decimals, the altitude 12.4 becomes 12 and
// 80 letters of camera name are cut to 60. A null width is left out, as are all the shot fields in
// the second upload.
test("a photo goes up with what the camera knew, under the identity's headers", async () => {
  await storage.warmUp();
  await storage.set("qv_ticket", "t1");
  const asked = fakeServer();
  const jpeg = new Uint8Array([0xff, 0xd8]);
  const photo = { jpeg, w: 800, h: 600 };
  const size = { ow: null, oh: 3000 };
  const shot = { shotAt: 1000.6, lat: 13.7563309, lon: 100.5017651, altM: 12.4, cam: "c".repeat(80) };
  await photoUp("pl1", photo, { ...size, ...shot });
  await photoUp("pl1", photo, size);
  expect(asked.map(({ path }) => path)).toEqual([
    "/svc/photo-up?place=pl1&w=800&h=600&shot_at=1001&shot_lat=13.756331&shot_lon=100.501765&shot_alt=12" +
      `&cam=${"c".repeat(60)}&oh=3000`,
    "/svc/photo-up?place=pl1&w=800&h=600&oh=3000",
  ]);
  expect(asked[0]).toMatchObject({
    headers: { "content-type": "image/jpeg", "x-qv-dev": storage.peek("qv_did"), "x-qv-ticket": "t1" },
    body: jpeg,
  });

  // The recorded message names the path without its query; flush() runs before the queue is read.
  fakeServer(() => ({ status: 413, text: "<html>" }));
  await photoUp("pl1", photo, size);
  flush();
  expect(queue.read().at(-1)?.p["msg"]).toBe("/svc/photo-up: no JSON");
});

// An id counts as success without an error or with "exists"; beside another error it stays a
// refusal.
test.each<[string, Answer, unknown]>([
  ["a new card", { json: { placeId: "n1" } }, { placeId: "n1" }],
  ["somebody else's", { status: 409, json: { error: "exists", placeId: "n2" } }, { placeId: "n2" }],
  ["a refusal", { json: { error: "exists" } }, { error: "exists" }],
  [
    "a refusal that names a card",
    { json: { error: "km_required", placeId: "n3" } },
    { error: "km_required", placeId: "n3" },
  ],
  ["a reply without a card", { json: { ok: true } }, { error: "bad_json" }],
])("ensurePlace gives %s", async (_, answer, expected) => {
  const asked = fakeServer(() => answer);
  expect(await ensurePlace({ placeId: "p", lang: "ru" })).toEqual({ placeId: "p" });
  expect(await ensurePlace({ lat: 1, lon: 2, poiId: null, lang: "ru" })).toEqual(expected);
  // One request for two calls: a known placeId is returned without asking. A missing name is sent
  // as an empty text, a null poiId not at all.
  expect(asked.map(({ body }) => [body.name, "poiId" in body])).toEqual([["", false]]);
});
