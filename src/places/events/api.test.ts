import { expect, test } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { eventsBox, eventsNear } from "./api";

test("events are asked for by rounded positions", async () => {
  const asked = fakeServer();
  await eventsBox({ s: 13.70001, w: 100.5, n: 13.8, e: 100.6 });
  await eventsNear(13.7, 100.5, 1);
  expect(asked.map(({ path }) => path)).toEqual([
    "/events-box?bbox=13.700%2C100.500%2C13.800%2C100.600",
    "/events-near?lat=13.7000&lon=100.5000&r=1",
  ]);
});
