/*
 * Walks a user towards a demo ad with a reach of 500 m, away from it and back, and counts the
 * notifications shown after each refresh.
 */
import { expect, test, vi } from "vitest";
import { KEYS } from "../../core/config";
import { set } from "../../core/kept/storage";
import { fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { notificationControls } from "../../platform/notifications.web";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { refresh, setHere } from "./demoAds";

emptyPhone(Date.parse("2026-03-20T05:00:00Z"));

test("who comes within reach of a demo ad is told once, however long it has been running", async () => {
  webStorage().setItem("permission:notifications", "granted");
  const ad = { c: "demo:1", lat: 12, lon: 100, r: 500, title: "Sea House" };
  fakeServer(({ path }) => ({
    json: path.includes("rev=7") ? { rev: "7", same: true } : { rev: "7", items: [ad] },
  }));
  await set(KEYS.owner, "1");
  const told: number[] = [];
  // One thousandth of a degree of latitude is about 111 m, so the first two positions lie
  // kilometres off and the third is the first within reach.
  for (const lat of [12.1, 12.05, 12.001, 12, 12.1, 12]) {
    setHere({ lat, lon: 100 });
    await refresh();
    // Lets the minute pass within which an unforced refresh asks nothing.
    await vi.advanceTimersByTimeAsync(60_000);
    told.push(notificationControls.shown().length);
  }
  expect(told).toEqual([0, 0, 1, 1, 1, 1]);
});
