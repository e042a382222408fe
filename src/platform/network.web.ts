/*
 * Plays the phone's connection in a browser. One current report is changed by the browser's own
 * online and offline events or by the controls, told to the listeners and given out by `fetch`.
 * Loading the module also replaces the global `fetch`, which reads the same report, so requests
 * fail while the report says offline.
 */
import { outside } from "./browser/clock";
import { controls, startOption } from "./browser/phone";
import type { Network, NetworkReport } from "./network.types";

const listeners = new Set<(report: NetworkReport) => void>();
const ONLINE: NetworkReport = { isConnected: true, isInternetReachable: true, type: "wifi" };
const OFFLINE: NetworkReport = { isConnected: false, isInternetReachable: false, type: "none" };

let report = startOption("network") === "offline" ? OFFLINE : ONLINE;

function become(next: NetworkReport): void {
  report = next;
  // Walks a copy, so a listener that adds or removes one meanwhile does not change who hears this
  // report.
  for (const listener of [...listeners]) listener(next);
}

/** A picture or clip that the page itself holds. */
const isOnPhone = (input: unknown): boolean => String(input).startsWith("blob:");

// A phone without a network reaches no server either, so requests fail at once while it is offline.
const plainFetch = globalThis.fetch;
// The report is looked at anew for each request, so a change takes effect with the next one.
globalThis.fetch = (input, init) =>
  report.isConnected === false && !isOnPhone(input)
    ? Promise.reject(new TypeError("Network request failed"))
    : outside(() => plainFetch(input, init));

if (typeof document !== "undefined") {
  window.addEventListener("online", () => become(ONLINE));
  window.addEventListener("offline", () => become(OFFLINE));
}

export const networkControls = controls("network", {
  offline: () => become(OFFLINE),
  online: (type: NetworkReport["type"] = "wifi") => become({ ...ONLINE, type }),
  report: become,
});

export const network: Network = {
  fetch: async () => report,
  onChange(listener) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};
