/*
 * Feeds reports to the network watcher and compares the state, the kind and what listeners hear.
 */
import { expect, test, vi } from "vitest";
import { networkControls } from "../../platform/network.web";
import { check, onChange, read, readKind, start, stop } from "./netState";

test("reports tell the state and the kind; listeners hear of changed states alone", async () => {
  expect([read(), readKind()]).toEqual(["unknown", "unknown"]);
  start();
  // A second subscription would outlive `stop`, which ends just one.
  start();
  await check();
  const told = vi.fn();
  onChange(told);
  const { report } = networkControls;
  // Reachability decides when it is known: false means offline although `isConnected` is true.
  // Null falls back on `isConnected`.
  const seen = [
    { isConnected: true, isInternetReachable: null, type: "cellular" as const },
    { isConnected: true, isInternetReachable: false, type: "ethernet" as const },
    { isConnected: null, isInternetReachable: null, type: "none" as const },
  ].map((next) => {
    report(next);
    return [read(), readKind()];
  });
  expect(seen).toEqual([
    ["online", "cellular"],
    ["offline", "other"],
    ["unknown", "unknown"],
  ]);
  expect(told.mock.calls).toEqual([["offline"], ["unknown"]]);
  stop();
  networkControls.online();
  expect(read()).toBe("unknown");
});
