/*
 * Runs the request and card cache code against a fake server and the browser's storage, under a
 * clock that stands still until a test moves it. The tests pin how an answer turns into a reply or
 * an `error`, what a photo's query carries, which cards are kept, and when a refusal still yields
 * a card's id. Storage is emptied before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { webStorage } from "../platform/browser/webStorage";
import { ensurePlace, failed, getPlaceCache, photoUp, postJ, setPlaceCache } from "./placeApi";
import * as storage from "./storage";
import { type Answer, fakeServer } from "./testing/fakeServer";

beforeEach(() => {
  webStorage().clear();
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

// A bare word is valid JSON, yet only a record or a list passes as a reply. A refusal keeps its
// own `error` if that is a text that isn't empty; otherwise "http_" and the status take its place,
// while other fields such as `items` stay.
test.each<[string, Answer, unknown]>([
  ["a record", { json: { ok: true } }, { ok: true }],
  ["a list", { json: [1] }, [1]],
  ["a word", { json: "ok" }, { error: "bad_json" }],
  ["a page", { text: "<html>" }, { error: "bad_json" }],
  [
    "the server's own code",
    { status: 404, json: { error: "not_found", n: 1 } },
    { error: "not_found", n: 1 },
  ],
  ["a refusal without a code", { status: 404, json: { items: [] } }, { error: "http_404", items: [] }],
  ["a refusal that says true", { status: 500, json: { error: true } }, { error: "http_500" }],
  ["a refusal with a record", { status: 400, json: { error: { code: 7 } } }, { error: "http_400" }],
  ["a refusal with an empty code", { status: 400, json: { error: "" } }, { error: "http_400" }],
  ["an error page", { status: 502, text: "<html>" }, { error: "http_502" }],
  ["no network", "down", { error: "net" }],
  ["no answer", "silent", { error: "net" }],
])("gives %s", async (_, answer, expected) => {
  fakeServer(() => answer);
  const reply = postJ("/svc/x", { a: 1 });
  // Awaiting the reply first would hang in the silent row: only the default limit of 20 seconds
  // ends that request.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await reply).toEqual(expected);
  expect(failed(await reply)).toBe(typeof (expected as { error?: string }).error === "string");
});

test("a photo goes up with what the camera knew, under the identity's headers", async () => {
  await storage.warmUp();
  await storage.set("qv_ticket", "t1");
  const asked = fakeServer();
  const jpeg = new Uint8Array([0xff, 0xd8]);
  const exif = { shotAt: 1000.6, lat: 13.7563309, lon: 100.5017651, alt: 12.4, cam: "c".repeat(80), ow: 0 };
  await photoUp("pl1", jpeg, 800, 600, exif);
  // Half a position counts as none, so the latitude is left out too.
  await photoUp("pl1", jpeg, 800, 600, { lat: 13 });
  expect(asked.map(({ path }) => path)).toEqual([
    "/svc/photo-up?place=pl1&w=800&h=600&shot_at=1001&shot_lat=13.756331&shot_lon=100.501765&shot_alt=12" +
      `&cam=${"c".repeat(60)}`,
    "/svc/photo-up?place=pl1&w=800&h=600",
  ]);
  expect(asked[0]).toMatchObject({
    headers: { "content-type": "image/jpeg", "x-qv-dev": storage.peek("qv_did"), "x-qv-ticket": "t1" },
    body: jpeg,
  });
});

test("keeps the 30 newest cards, also after the clock was set back", async () => {
  const ref = (n: number) => ({ poiId: `p${n}`, lat: n, lon: n, lang: "ru" });
  for (let n = 0; n < 30; n++) await setPlaceCache(ref(n), { n });
  // Rewriting p0 moves it to the end and p30 makes 31 cards, so p1 goes. Judged by `at`, the two
  // new cards would be the oldest. They are also written together: without taking turns, one would
  // overwrite the other.
  vi.setSystemTime(Date.now() - 60_000);
  await Promise.all([setPlaceCache(ref(0), { n: "again" }), setPlaceCache(ref(30), { n: 30 })]);
  const kept = await Promise.all([0, 1, 2, 30].map((n) => getPlaceCache(ref(n))));
  expect(kept.map((entry) => entry?.card["n"])).toEqual(["again", undefined, 2, 30]);
});

test("knows a place without an id by its position, and one without both not at all", async () => {
  await storage.set("qv_place_cache", '{"ll:13.7563,100.5018": {"card": {"a": 1}, "at": 5}, "id:x": 7}');
  const at = { lat: 13.75633, lon: 100.50177, lang: "ru" };
  expect(await getPlaceCache(at)).toEqual({ card: { a: 1 }, at: 5 });
  // An id outranks the position: its damaged entry gives null, not the card stored under the
  // position.
  expect(await getPlaceCache({ ...at, poiId: "x" })).toBeNull();
  // Without a longitude there is no key and nothing is written, so both stored entries remain.
  await setPlaceCache({ lat: 13, lang: "ru" }, {});
  expect(Object.keys(JSON.parse(storage.peek("qv_place_cache") ?? ""))).toHaveLength(2);
});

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
  // A known id comes back without a request, so `asked` holds the next call alone.
  expect(await ensurePlace({ placeId: "p", lang: "ru" })).toEqual({ placeId: "p" });
  expect(await ensurePlace({ lat: 1, lon: 2, poiId: null, lang: "ru" })).toEqual(expected);
  expect(asked.map(({ body }) => [body.name, "poiId" in body])).toEqual([["", false]]);
});
