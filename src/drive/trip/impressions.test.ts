/*
 * Checks the rows that `push` builds from the phone's state at that moment and `flush` delivers to
 * a fake server.
 */
import { expect, test } from "vitest";
import * as storage from "../../core/kept/storage";
import { fakeServer } from "../../core/testing/fakeServer";
import { setHere } from "../../core/testing/setHere";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { flush, push } from "./impressions";

emptyPhone();

// The first row is pushed before trip and position are set, so both stay null in it. NaN counts as
// given: it becomes null instead of falling back to the position's 101.5.
test("a row says what, where and on which trip", async () => {
  const asked = fakeServer(() => ({ json: { ok: true } }));
  push("skip");
  await storage.set("qv_trip_id", "phone-1");
  setHere(12.345678, 101.5);
  push("shown", { poi: 42, cat: "", sfc: "voice", dur: 12.6 });
  push("done", { poi: "s", lat: 1, lon: Number.NaN });
  await flush();
  const nothing = { poi: null, cat: null, lat: null, lon: null, sfc: null, slot: null, dur: null };
  const ts = Date.now();
  expect(asked[0]?.body.rows).toEqual([
    { ...nothing, t: "skip", trip: null, ts },
    {
      ...nothing,
      t: "shown",
      poi: "42",
      lat: 12.3457,
      lon: 101.5,
      sfc: "voice",
      dur: 13,
      trip: "phone-1",
      ts,
    },
    { ...nothing, t: "done", poi: "s", lat: 1, trip: "phone-1", ts },
  ]);
});

// The page leaves the row waiting, the second flush sends it again, and the third has nothing to
// send: two requests for three flushes.
test("rows wait while a page comes in place of the server's answer", async () => {
  const asked = fakeServer(() => ({ text: asked.length > 1 ? "OK" : "<html>" }));
  push("skip");
  for (let i = 0; i < 3; i++) await flush();
  expect(asked.map(({ body }) => body.rows.length)).toEqual([1, 1]);
});
