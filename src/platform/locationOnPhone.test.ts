// The phone's own file, on a stand-in for the library: what its types cannot show.
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { Delivery } from "./location.types";

/**
 * The mock factories run before the rest of the file, so what they share is hoisted too.
 * `defineTask` puts the real task function in `deliver`, through which the test plays the phone.
 */
const phone = vi.hoisted(() => ({ deliver: async (_: unknown): Promise<void> => {} }));
vi.mock("expo", () => ({ PermissionStatus: {} }));
vi.mock("expo-location", () => ({
  stopLocationUpdatesAsync: async () => {},
  reverseGeocodeAsync: () => new Promise(() => {}),
}));
vi.mock("expo-location/next", () => ({ LocationProfile: {} }));
vi.mock("expo-task-manager", () => ({
  defineTask(_: string, run: typeof phone.deliver) {
    phone.deliver = run;
  },
}));

const { location } = await import("./location.ts");

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("one delivery stays open while positions come, never for ten minutes", async () => {
  const heard: Delivery[] = [];
  location.defineTask("trip", (delivery) => heard.push(delivery));
  const ended: string[] = [];
  const deliver = async (name: string) => {
    const coords = { latitude: 12, longitude: 101, speed: 0, heading: 0, accuracy: 5 };
    // Not awaited: the promise of a delivery that is kept open settles only when a later delivery
    // or `stopUpdates` ends it.
    void phone
      .deliver({ data: { locations: [{ coords, timestamp: 1 }] }, error: null })
      .then(() => ended.push(name));
    await vi.advanceTimersByTimeAsync(3000);
  };
  await deliver("first");
  await deliver("second");
  expect(ended).toEqual(["second"]);
  expect(heard[0]?.positions[0]).toMatchObject({ speedMs: 0, headingDeg: null, accuracyM: 5 });

  // "first" has now been open for 546,000 ms, over the limit of 540,000, so "third" ends it.
  // Neither "third" nor "fourth" opens anew, as less than 1000 ms have passed since; "fifth" comes
  // after that moment and stays open until `stopUpdates`.
  await vi.advanceTimersByTimeAsync(9 * 60_000);
  await Promise.all([deliver("third"), deliver("fourth")]);
  expect(ended.sort()).toEqual(["first", "fourth", "second", "third"]);
  await deliver("fifth");
  expect(ended).toHaveLength(4);
  await location.stopUpdates("trip");
  await vi.advanceTimersByTimeAsync(0);
  expect(ended).toHaveLength(5);
});

test("a geocoder that never answers fails", async () => {
  // The expectation is attached before the clock moves, so the rejection finds a handler.
  const failed = expect(location.reverseGeocode(12, 101)).rejects.toThrow("address");
  await vi.advanceTimersByTimeAsync(10_000);
  await failed;
});
