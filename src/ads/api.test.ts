/*
 * Checks what the ad requests carry, by a fake server that records them: the query of the bundle,
 * the refusal that reaches the caller, and where the exact position goes.
 */
import { expect, test } from "vitest";
import { fakeServer } from "../core/testing/fakeServer";
import { setHere } from "../core/testing/setHere";
import { adEvents, adReport, adsBundle, ownerDemo } from "./api";

test("ads are asked for in the name of the device, and a refused one says why", async () => {
  const asked = fakeServer(() => ({ status: 409, json: { error: "gmaps" } }));
  await adsBundle({ dev: "d", km: 0, tier: null, lang: "ru", lon: 2, lat: 1 });
  expect(asked[0]?.path).toBe("/ads/bundle?lat=1&lon=2&lang=ru&km=0&pf=native&dev=d");
  expect(await ownerDemo({})).toMatchObject({ error: "gmaps" });
});

test("the exact position goes along with a complaint, but not with what was seen", async () => {
  const asked = fakeServer();
  setHere(13.756331, 100.501765);
  await adEvents([{ t: "view" }]);
  // The nulls must not wipe out the position of the identity: 13.756331 still arrives, rounded to
  // 13.7563.
  await adReport({ c: "c1", reason: "other", atLat: null, atLon: null });
  expect(asked.map(({ body }) => [body.deviceId.length > 0, body.atLat, body.atLon])).toEqual([
    [true, undefined, undefined],
    [true, 13.7563, 100.5018],
  ]);
  expect(asked[0]?.body.events).toEqual([{ t: "view" }]);
});
