/*
 * Checks what call and ask make of good, refused, broken and absent answers, and what a request
 * carries. A fake server gives the answers and records the requests.
 */
import * as v from "valibot";
import { expect, test } from "vitest";
import { number, text } from "./checked";
import { ask, call, failed } from "./server";
import { type Answer, fakeServer } from "./testing/fakeServer";

const Reply = v.object({ id: text, max: number });

// The last two columns are what call and ask give for the same answer: call keeps the reason of a
// failure, ask turns it into null. In the first row the unknown field is dropped, and the missing
// max is no failure.
test.each<[string, Answer, called: unknown, asked: unknown]>([
  ["a reply", { json: { id: "a", odd: 1 } }, { id: "a" }, { id: "a" }],
  ["a refusal", { status: 429, json: { error: "quota", max: 3 } }, { error: "quota", max: 3 }, null],
  ["a gateway's word", { status: 502, json: { message: "Bad" } }, { error: "http_502" }, null],
  ["a page", { text: "<html>" }, { error: "bad_json" }, null],
  ["a word", { json: "ok" }, { error: "bad_json" }, null],
  ["silence", "down", { error: "net" }, null],
])("%s", async (_, answer, called, asked) => {
  fakeServer(() => answer);
  const request = { path: "/a", fields: {} };
  const reply = await call(Reply, request);
  expect(reply).toEqual(called);
  expect(failed(reply)).toBe("error" in reply);
  expect(await ask(Reply, request)).toEqual(asked);
});

test("a POST says who asks unless told not to, a GET only when told to", async () => {
  const asked = fakeServer();
  await call(Reply, { path: "/a", fields: { n: 1 } });
  await call(Reply, { path: "/a", fields: { n: 1 }, identified: false });
  await call(Reply, { path: "/a", query: { n: 1, none: null } });
  // A query field that is null is left out of the address.
  expect(asked.map(({ method, path }) => `${method} ${path}`)).toEqual(["POST /a", "POST /a", "GET /a?n=1"]);
  // The first body may hold more about who asks, so it is matched in part; the second must be
  // exactly the fields.
  expect(asked.map(({ body }) => body)).toEqual([
    expect.objectContaining({ client: "apk", n: 1 }),
    { n: 1 },
    undefined,
  ]);
});
