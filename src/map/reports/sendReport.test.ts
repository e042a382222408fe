/*
 * Runs `sendReport` against a fake server and a clock moved by hand, to see which position reaches
 * the server during a trip.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { setHere } from "../../core/testing/setHere";
import { beginTrip } from "../../drive/trip/running";
import { permissions } from "../../platform/browser/permissions";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { sendReport } from "./sendReport";

emptyPhone();

test("a driver in a tunnel reports what is there, though the phone finds no position", async () => {
  permissions.set("location", "granted");
  const asked = fakeServer();
  beginTrip("trip");
  setHere(12.6, 101.9);
  // Twenty minutes are 1,200,000 ms, far beyond the 30,000 ms allowed off the road; the running
  // trip lets the old place count.
  await vi.advanceTimersByTimeAsync(20 * 60_000);
  void sendReport("accident");
  await vi.advanceTimersByTimeAsync(1000);
  const sent = asked.filter(({ path }) => path === "/svc/report");
  expect(sent).toMatchObject([{ body: { kind: "accident", lat: 12.6, lon: 101.9 } }]);
});
