/*
 * Puts good, refused, broken and absent answers through the transport functions and compares what
 * their callers get. `fakeServer` takes the place of `fetch`, and its list shows what went out.
 * Time is faked, because a silent server ends a request only by the abort at its timeout: a test
 * starts the request, moves the clock and then awaits the result.
 */
import { beforeEach, expect, test, vi } from "vitest";
import * as netusage from "./netusage";
import { type Answer, fakeServer } from "./testing/fakeServer";
import { get, lastGetFail, post, postGzip, send } from "./transport";

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

const refusal: Answer = { status: 409, json: { error: "exists" } };

// Only `withErrors`, whose fourth argument asks for refusals, gets one, and only when the body has
// an `error`: the 502 with just a `message` gives null there, too.
test.each<[string, Answer, Record<"post" | "withErrors" | "gzip" | "get", unknown>]>([
  ["a reply", { json: [1] }, { post: [1], withErrors: [1], gzip: [1], get: [1] }],
  ["a refusal with a body", refusal, { post: null, withErrors: { error: "exists" }, gzip: null, get: null }],
  [
    "a refusal without a reason",
    { status: 502, json: { message: "Bad gateway" } },
    { post: null, withErrors: null, gzip: null, get: null },
  ],
  ["an error page", { status: 500, text: "<html>" }, { post: null, withErrors: null, gzip: null, get: null }],
  ["a page instead of JSON", { text: "<html>" }, { post: null, withErrors: null, gzip: null, get: null }],
  ["no network", "down", { post: null, withErrors: null, gzip: null, get: null }],
  ["no answer", "silent", { post: null, withErrors: null, gzip: null, get: null }],
])("%s", async (_, answer, expected) => {
  const asked = fakeServer(() => answer);
  const results = Promise.all([
    post("/a", { n: 1 }),
    post("/a", { n: 1 }, 15_000, true),
    postGzip("/a", { n: 1 }),
    get("/a"),
  ]);
  await vi.advanceTimersByTimeAsync(15_000);
  const [plain, withErrors, gzip, got] = await results;
  expect({ post: plain, withErrors, gzip, get: got }).toEqual(expected);
  // The third body went up packed, and the fake server unpacks it.
  expect(asked.slice(0, 3).map(({ body }) => body)).toEqual(Array(3).fill({ n: 1 }));
  expect(asked[2]?.headers).toEqual({
    "content-type": "application/json",
    "content-encoding": "gzip",
    "x-qv-ver": "0.1.0",
    "x-qv-build": "1",
  });
});

test("a failed GET tells why, and a later success does not hide it", async () => {
  const reasons: [Answer, string][] = [
    [{ status: 404, text: "" }, "http_404"],
    [{ text: "hello" }, "parse"],
    ["down", "net"],
    ["silent", "timeout"],
  ];
  for (const [answer, reason] of reasons) {
    fakeServer(() => answer);
    const result = get("/nearby", {}, 3000);
    await vi.advanceTimersByTimeAsync(3000);
    // The elements are evaluated in order, so the reason is read only after the GET has ended.
    expect([await result, lastGetFail().reason]).toEqual([null, reason]);
  }
  expect(lastGetFail().ms).toBe(3000);
  fakeServer();
  await get("/nearby");
  expect(lastGetFail().reason).toBe("timeout");
});

test("a query leaves out what is empty and counts its reply", async () => {
  // The reply is 5 bytes, two quotes and a letter of 3 bytes in UTF-8, so two replies make 10;
  // counting characters would give 6.
  const asked = fakeServer(() => ({ text: '"ก"' }));
  const before = netusage.read().poi;
  // False is a value and stays, while "" and null go; with nothing left there is no "?" either.
  await get("/nearby", { lat: 13.7, cats: "", tier: null, q: "a b&c", cruise: false });
  await get("/nearby", { cats: "" });
  expect(asked.map(({ path }) => path)).toEqual(["/nearby?lat=13.7&q=a+b%26c&cruise=false", "/nearby"]);
  expect(netusage.read().poi - before).toBe(10);
});

// A failing status wins over an unreadable body: the page with 502 gives "http_502", the one with
// 200 "bad_json". An `error` counts only as a non-empty string; otherwise the status takes its
// place, and other fields such as `items` stay.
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
])("send gives %s", async (_, answer, expected) => {
  fakeServer(() => answer);
  const reply = send("/svc/x", { method: "GET" });
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await reply).toEqual(expected);
});
