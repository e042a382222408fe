import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { onFix } from "../../nav/guidance/onFix";
import { permissions } from "../../platform/browser/permissions";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { isDriving } from "../driving";
import { sendReport } from "./sendReport";

emptyPhone();

test("a driver in a tunnel reports what is there, though the phone finds no position", async () => {
  permissions.set("location", "granted");
  const asked = fakeServer();
  isDriving.set(true);
  await onFix(12.6, 101.9);
  void sendReport("accident");
  await vi.advanceTimersByTimeAsync(1000);
  const sent = asked.filter(({ path }) => path === "/svc/report");
  expect(sent).toMatchObject([{ body: { kind: "accident", lat: 12.6, lon: 101.9 } }]);
});
