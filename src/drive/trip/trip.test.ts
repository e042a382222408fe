/*
 * Plays trips through on a simulated phone, with a fake server and a clock that the tests move by
 * hand. Each test gets a new phone and server, runs the program, and calls it as the screens
 * would, while stored values are read or changed directly under their raw "kv:" keys. Trip ids,
 * locks, staleness, average speed and the heartbeat all depend on the clock, so the exact
 * milliseconds matter.
 */
import { beforeEach, describe, expect, test, vi } from "vitest";
import { createServer, newPhone, runProgram, START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { TripSource } from "./trip";

const MIN = 60_000;
const HOUR = 60 * MIN;

let server: ReturnType<typeof createServer>;
emptyPhone(START_MS);
beforeEach(() => {
  newPhone();
  server = createServer();
});

const stored = (key: string) => webStorage().getItem(`kv:${key}`);

describe("the beginning", () => {
  test("a trip that begins by itself does not replace one that runs; the button does, and loses nothing", async () => {
    const { trip } = await runProgram();
    const first = await trip.startTrip("auto_motion");
    expect(first).toEqual({ ok: true, tripId: `phone-${START_MS.toString(36)}`, problem: "" });
    expect(await trip.startTrip("auto_motion")).toEqual({ ok: true, tripId: first.tripId });
    webStorage().setItem("kv:qv_trip_km", "7.5");
    // Ids end in the clock's milliseconds: without this step the second trip would get the id of
    // the first.
    vi.advanceTimersByTime(1);
    // The second call comes while the first is still starting and shares its promise, hence the
    // very same result object.
    const [second, same] = await Promise.all([trip.startTrip("center_btn"), trip.startTrip("center_btn")]);
    expect(second.tripId).not.toBe(first.tripId);
    expect(same).toBe(second);
    expect(await trip.currentKm()).toBe(0);
    // The start does not wait for the old trip's kilometres to be sent; this lets them reach the
    // server.
    await vi.advanceTimersByTimeAsync(0);
    expect(server.trips()[0]).toMatchObject({ id: first.tripId, km: 7.5, isOver: true });
  });

  // A stop by idle_timeout sets no lock, so the zero lock from the button's start still stands.
  test.each<[TripSource, number]>([
    ["center_btn", HOUR],
    ["idle_prompt", 5 * MIN],
    ["idle_timeout", 0],
  ])("after a stop by %s none begins by itself for %d ms", async (source, lockedMs) => {
    const { trip } = await runProgram();
    await trip.startTrip("center_btn");
    await trip.stopTrip(source);
    if (lockedMs) {
      vi.setSystemTime(START_MS + lockedMs - 1);
      expect(await trip.startTrip("auto_motion")).toEqual({ ok: false, problem: "cooldown" });
    }
    vi.setSystemTime(START_MS + lockedMs);
    expect(await trip.startTrip("auto_motion")).toMatchObject({ ok: true });
  });

  test("without the permission there is no trip", async () => {
    const { trip } = await runProgram();
    webStorage().setItem("permission:location", "refuse");
    expect(await trip.startTrip("center_btn")).toEqual({
      ok: false,
      problem: "Нет доступа к местоположению.",
    });
    expect(stored("qv_trip_id")).toBeNull();
  });

  test("the watch is enough; without any positions the start is undone", async () => {
    const { trip, app } = await runProgram();
    const { location } = await import("../../platform/location.web");
    app.background();
    expect(await trip.startTrip("center_btn")).toMatchObject({ ok: true });
    // This also ends the watch. While one is set, beginWatch returns true without asking the
    // phone, and the mock below would not be reached.
    await trip.stopTrip();
    // Now both sources fail. beginWatch swallows this error, so the start rejects with the one
    // from the background updates.
    const watch = vi.spyOn(location, "watch").mockRejectedValue(new Error("No positions"));
    await expect(trip.startTrip("center_btn")).rejects.toThrow("background");
    expect(await trip.isTracking()).toBe(false);
    watch.mockRestore();
    app.foreground();
    expect(await trip.startTrip("center_btn")).toMatchObject({ ok: true });
  });
});

test("a forgotten trip is ended: after 12 hours, after 6 without a position, before the welcome", async () => {
  const { trip, handleFixes } = await runProgram();
  const here = { lat: 12, lon: 100, speed: null, heading: null, acc: null, mock: false };
  await trip.startTrip();
  // The limit itself still counts as running. No position has come yet, so the six-hour rule does
  // not apply.
  vi.setSystemTime(START_MS + 12 * HOUR);
  expect(await trip.isTracking()).toBe(true);
  vi.setSystemTime(START_MS + 12 * HOUR + 1);
  expect(await trip.isTracking()).toBe(false);

  await trip.startTrip();
  await handleFixes([{ ...here, ts: Date.now() }], "задача");
  vi.setSystemTime(Date.now() + 6 * HOUR);
  expect(await trip.isTracking()).toBe(true);
  vi.setSystemTime(Date.now() + 1);
  expect(await trip.isTracking()).toBe(false);

  await trip.startTrip();
  webStorage().removeItem("kv:qv_onb");
  // The phone stays the same, so this second run finds the trip still stored.
  const next = await runProgram();
  expect(await next.trip.isTracking()).toBe(false);
  expect(stored("qv_trip_id")).toBeNull();
});

// 10 km in half an hour are 20 km/h; 29 s are below the least time of 30 s and give 0; 10 km in
// two minutes would be 300 and are capped at 200.
test.each([
  [10, 30 * MIN, 20],
  [10, 29_000, 0],
  [10, 2 * MIN, 200],
  [0, HOUR, 0],
])("%d km in %d ms are %d km/h on average", async (km, ms, kmh) => {
  const { trip } = await runProgram();
  await trip.startTrip();
  webStorage().setItem("kv:qv_trip_km", String(km));
  vi.setSystemTime(START_MS + ms);
  expect(await trip.cruiseKmh()).toBeCloseTo(kmh);
});

test("the heartbeat asks for itself when nobody tells positions, and only during a trip", async () => {
  const { trip, drive, app } = await runProgram();
  await drive.play({ rows: [[0, 12, 100, 0, null, 5]] });
  await trip.startTrip();
  await vi.advanceTimersByTimeAsync(10_000);
  const { location } = await import("../../platform/location.web");
  const lastKnown = vi.spyOn(location, "lastKnown");
  drive.signal(false);
  await vi.advanceTimersByTimeAsync(60_000);
  // Every 15 s, as long as the last position is not older than 30 s.
  expect(lastKnown.mock.calls.length).toBeGreaterThan(2);
  // The last position is from about second 10 and too old after second 40. From then on a beat
  // returns before it writes the time, so the stored value stops growing.
  expect(Number(stored("qv_fix_at")) - START_MS).toBeLessThan(45_000);
  app.background();
  await trip.stopTrip();
  lastKnown.mockClear();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(lastKnown).not.toHaveBeenCalled();
});
