/*
 * Sends requests through the transport functions to a fake server, under fake timers. The first
 * test puts one kind of answer to the POST variants and to `get` at once and compares what each
 * makes of it. The others follow the failure that `get` leaves in module state, then the query it
 * builds and the bytes it counts. Both the failure and the byte totals outlive a test, so the last
 * one measures from a reading taken at its start.
 */
import { beforeEach, expect, test, vi } from "vitest";
import * as netusage from "../netusage";
import { type Answer, fakeServer } from "../testing/fakeServer";
import { get, lastGetFail, post, postAnyStatus, postGzip } from "./transport";

beforeEach(() => {
  // Vitest runs the returned function after the test, which brings the real clock back.
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

const refusal: Answer = { status: 409, json: { error: "exists" } };

test.each<[string, Answer, Record<"post" | "withErrors" | "anyStatus" | "gzip" | "get", unknown>]>([
  ["a reply", { json: [1] }, { post: [1], withErrors: [1], anyStatus: [1], gzip: [1], get: [1] }],
  [
    "a refusal with a body",
    refusal,
    { post: null, withErrors: { error: "exists" }, anyStatus: { error: "exists" }, gzip: null, get: null },
  ],
  [
    "a refusal without a reason",
    { status: 502, json: { message: "Bad gateway" } },
    { post: null, withErrors: null, anyStatus: null, gzip: null, get: null },
  ],
  [
    "an error page",
    { status: 500, text: "<html>" },
    { post: null, withErrors: null, anyStatus: null, gzip: null, get: null },
  ],
  [
    "a page instead of JSON",
    { text: "<html>" },
    { post: null, withErrors: null, anyStatus: null, gzip: null, get: null },
  ],
  ["no network", "down", { post: null, withErrors: null, anyStatus: null, gzip: null, get: null }],
  ["no answer", "silent", { post: null, withErrors: null, anyStatus: null, gzip: null, get: null }],
])("%s", async (_, answer, expected) => {
  const asked = fakeServer(() => answer);
  const results = Promise.all([
    post("/a", { n: 1 }),
    post("/a", { n: 1 }, 15_000, true),
    postAnyStatus("/a", { n: 1 }),
    postGzip("/a", { n: 1 }),
    get("/a"),
  ]);
  // All five have a limit of 15 seconds and started together, so this one step cuts off whatever
  // stayed silent.
  await vi.advanceTimersByTimeAsync(15_000);
  const [plain, withErrors, anyStatus, gzip, got] = await results;
  expect({ post: plain, withErrors, anyStatus, gzip, get: got }).toEqual(expected);
  // A GET has no body, so the first four requests alone are compared.
  expect(asked.slice(0, 4).map(({ body }) => body)).toEqual(Array(4).fill({ n: 1 }));
  expect(asked[3]?.headers).toEqual({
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
    expect([await result, lastGetFail().reason]).toEqual([null, reason]);
  }
  // Fake timers move `Date.now()` too, so the silent request took exactly its limit.
  expect(lastGetFail().ms).toBe(3000);
  fakeServer();
  await get("/nearby");
  expect(lastGetFail().reason).toBe("timeout");
});

test("a query leaves out what is empty and counts its reply", async () => {
  const asked = fakeServer(() => ({ text: '"ก"' }));
  const before = netusage.read().poi;
  await get("/nearby", { lat: 13.7, cats: "", tier: null, q: "a b&c", cruise: false });
  await get("/nearby", { cats: "" });
  expect(asked.map(({ path }) => path)).toEqual(["/nearby?lat=13.7&q=a+b%26c&cruise=false", "/nearby"]);
  // Two quotes of one byte and a letter of three make 5 bytes a reply, 10 for both.
  expect(netusage.read().poi - before).toBe(10);
});
