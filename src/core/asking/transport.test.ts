/*
 * Checks what `send` makes of each kind of reply, and what it leaves behind: the reason of the
 * last failed GET and the count of traffic. Each test sets up a fake server first and then sends.
 * Time is faked, so a server that stays silent runs into its timeout only when the test moves the
 * clock.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../testing/fakeServer";
import * as netusage from "./netusage";
import { lastGetFail, queryOf, send } from "./transport";

beforeEach(() => {
  vi.useFakeTimers();
  // Vitest runs a function returned from `beforeEach` after the test, so real timers are back even
  // when it fails.
  return () => vi.useRealTimers();
});

test("a failed GET tells why, and a later success does not hide it", async () => {
  // "silent" has to come last: the checks after the loop expect its timeout to be the latest
  // failure.
  const reasons: [Answer, string][] = [
    [{ status: 404, text: "" }, "http_404"],
    [{ text: "hello" }, "parse"],
    ["down", "net"],
    ["silent", "timeout"],
  ];
  for (const [answer, reason] of reasons) {
    fakeServer(() => answer);
    const result = send("/nearby", { method: "GET" }, 3000);
    // The clock moves before the result is awaited; the other way round a silent server would
    // never reach its timeout.
    await vi.advanceTimersByTimeAsync(3000);
    await result;
    expect(lastGetFail().reason).toBe(reason);
  }
  expect(lastGetFail().ms).toBe(3000);
  fakeServer();
  await send("/nearby", { method: "GET" });
  expect(lastGetFail().reason).toBe("timeout");
});

test("a query leaves out what is empty", () => {
  // `false` is a value and stays; null and the empty string are dropped.
  expect(queryOf({ lat: 13.7, cats: "", tier: null, q: "a b&c", cruise: false })).toBe(
    "?lat=13.7&q=a+b%26c&cruise=false",
  );
  expect(queryOf({ cats: "" })).toBe("");
});

test("every reply counts as traffic, a refusal, too", async () => {
  const before = netusage.read().poi;
  fakeServer(() => ({ text: '"ก"' }));
  await send("/nearby", { method: "GET" });
  fakeServer(() => ({ status: 404, text: '"ก"' }));
  await send("/nearby", { method: "GET" });
  // The Thai letter takes three bytes in UTF-8 and the quotes two, so each reply counts 5 and both
  // make 10. Counting characters would give 6.
  expect(netusage.read().poi - before).toBe(10);
});

// A timeout reads as "net" here, like a dead line; only `lastGetFail` tells them apart.
// `isPassing` goes with a server's own code, so the bare 502 has none.
test.each<[string, Answer, unknown]>([
  ["a record", { json: { ok: true } }, { ok: true }],
  ["a list", { json: [1] }, [1]],
  ["a word", { json: "ok" }, "ok"],
  ["nothing", { text: "" }, null],
  ["a bare OK", { text: "OK" }, null],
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
  ["a reason that cannot be read", { json: { error: { code: 7 } } }, { error: "refused" }],
  ["a no", { json: { ok: 0 } }, { error: "refused", ok: 0 }],
  ["a reply that names no error", { json: { ok: true, error: null } }, { ok: true }],
  ["a reply that names an empty one", { json: { ok: true, error: "" } }, { ok: true }],
  [
    "a busy server's own code",
    { status: 429, json: { error: "too_many" } },
    { error: "too_many", isPassing: true },
  ],
  ["an error page", { status: 502, text: "<html>" }, { error: "http_502" }],
  ["no network", "down", { error: "net" }],
  ["no answer", "silent", { error: "net" }],
])("send gives %s", async (_, answer, expected) => {
  fakeServer(() => answer);
  const reply = send("/svc/x", { method: "GET" });
  // Goes past the default timeout of 15 seconds, which the silent row needs to settle.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await reply).toEqual(expected);
});
