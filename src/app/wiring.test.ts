import { expect, test } from "vitest";
import { flush } from "../ads/data/highlightStats";
import { setHighlight } from "../ads/data/highlights";
import { fakeServer } from "../core/testing/fakeServer";
import { onFix } from "../nav/guidance/onFix";
import { setDest } from "../nav/route/destination";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { wire } from "./wiring";

emptyPhone();

test("whoever pays for a highlight learns how many chose the place, and how many came", async () => {
  const asked = fakeServer(() => ({ json: { ok: true } }));
  wire();
  await setHighlight("a", 7);
  const place = { lat: 12.57, lon: 101.9, name: "A", poiId: "a" };
  await setDest(place);
  await onFix(place.lat, place.lon);
  await flush();
  const events = asked.flatMap(({ path, body }) => (path === "/svc/hl-events" ? body.events : []));
  expect(events).toMatchObject([
    { id: "a", t: "route" },
    { id: "a", t: "arrive" },
  ]);
});
