/*
 * Checks the location module against a simulated phone, with drives played on fake time. Each test
 * loads its own module tree through context(), gets permission where it needs it, starts a watch
 * or a background task, plays a drive and moves the clock on. What was told is then compared by
 * seconds since START_MS. Order matters: positions arrive only while the timers advance, and a
 * promise that waits for one has to be created before that.
 */
import { expect, test, vi } from "vitest";
import type { Drive, DriveRow } from "./browser/drivePlayer";
import type { Delivery, Position } from "./location.types";
import { emptyPhone } from "./testing/emptyPhone";

const START_MS = Date.UTC(2026, 0, 5, 9);
const TASK = "test-task";
/**
 * The same interval as the watches use, so that task and watch can be compared position by
 * position.
 */
const UPDATES = { intervalMs: 3000, notification: { title: "", body: "", color: "#000000" } };

/** North at 20 m/s, a position each second. */
const north = (seconds: number): Drive => ({
  rows: Array.from(
    { length: seconds + 1 },
    (_, s): DriveRow => [s * 1000, 12 + (s * 20) / 111_195, 100, 20, 0, 5],
  ),
});

/** One script context: the module tree loaded afresh over the same store. */
async function context() {
  // Without this the imports below would give the modules already loaded, with their state. Loaded
  // together afterwards, they share one new tree, so the controls act on the very location that is
  // returned.
  vi.resetModules();
  const [{ location, locationControls }, { drive }, { permissions }, { appStateControls }, { jumpClock }] =
    await Promise.all([
      import("./location"),
      import("./browser/drivePlayer"),
      import("./browser/permissions"),
      import("./appState"),
      import("./browser/clock"),
    ]);
  return { location, locationControls, drive, permissions, jumpClock, app: appStateControls };
}

/**
 * Turns positions into seconds since the start, so a position at START_MS + 3000 reads as 3.
 */
const seconds = (positions: readonly Position[]) => positions.map(({ atMs }) => (atMs - START_MS) / 1000);

emptyPhone(START_MS);

test("an hour's drive is watched at its interval, from the third second on", async () => {
  const { location, drive } = await context();
  await location.foreground.request();
  const watched: Position[] = [];
  await drive.play(north(3600));
  const end = await location.watch({ accuracy: "high", intervalMs: 3000 }, (position) =>
    watched.push(position),
  );
  await vi.advanceTimersByTimeAsync(3_600_000);
  // 3600 seconds at one position every 3 make 1200.
  expect(watched).toHaveLength(1200);
  expect(seconds(watched.slice(0, 3))).toEqual([3, 6, 9]);
  expect(watched.at(-1)).toMatchObject({ speedMs: 20, lat: 12 + 72_000 / 111_195 });

  // The car stands at its end, and the phone still finds itself.
  await vi.advanceTimersByTimeAsync(6000);
  // Six more seconds bring two more positions, at the last place but with speed 0. They make the
  // 1202 that must not grow once the watch has ended.
  expect(watched.slice(-2).map(({ speedMs }) => speedMs)).toEqual([0, 0]);
  end();
  await vi.advanceTimersByTimeAsync(6000);
  expect(watched).toHaveLength(1202);
});

test("in a tunnel the last position grows old, and a phone may tell it again", async () => {
  const { location, drive } = await context();
  await location.foreground.request();
  const watched: Position[] = [];
  await location.watch({ accuracy: "high", intervalMs: 3000 }, (position) => watched.push(position));
  await drive.play(north(600), { fromMin: 1 });
  await vi.advanceTimersByTimeAsync(30_000);
  // The drive begins at its minute 1, so after 30 seconds the car is at second 90 of it, 1800 m
  // north. The time stamp follows the clock and not the drive: 30 seconds, not 90.
  expect(watched.at(-1)).toMatchObject({ lat: 12 + (90 * 20) / 111_195, atMs: START_MS + 30_000 });

  drive.signal(false);
  await vi.advanceTimersByTimeAsync(5000);
  // Without a signal lastKnown() gives the very object the watch was told last, not a fresh one.
  expect(await location.lastKnown()).toBe(watched.at(-1));

  drive.repeat(2);
  // The last two positions come once more, so the final pair equals the pair before it.
  expect(watched.slice(-2)).toEqual(watched.slice(-4, -2));
});

test("a phone whose clock is set back goes on finding itself", async () => {
  const { location, drive, jumpClock } = await context();
  await location.foreground.request();
  const watched: Position[] = [];
  await location.watch({ accuracy: "high", intervalMs: 3000 }, (position) => watched.push(position));
  await drive.play(north(60));
  await vi.advanceTimersByTimeAsync(6000);
  vi.setSystemTime(Date.now() - 3_600_000);
  jumpClock(-60);
  await vi.advanceTimersByTimeAsync(6000);
  // The clock was set back an hour after second 6, yet the next positions read 9 and 12, not about
  // -3591: their times go on from the earlier ones.
  expect(seconds(watched)).toEqual([3, 6, 9, 12]);
});

test("the task is told later what a watch was told; positions may be held back, and lack a speed", async () => {
  const { location, locationControls, drive } = await context();
  await location.foreground.request();
  const told: string[] = [];
  const note = (by: string, { atMs, speedMs }: Position) =>
    told.push(`${by} ${(atMs - START_MS) / 1000}: ${speedMs} after ${Date.now() - atMs} ms`);
  // Notes only the first position of a delivery, and nothing for an empty one.
  location.defineTask(TASK, ({ positions: [first] }) => first && note("task", first));
  await location.startUpdates(TASK, UPDATES);
  await location.watch({ accuracy: "high", intervalMs: 3000 }, (position) => note("watch", position));
  await drive.play(north(60));
  await vi.advanceTimersByTimeAsync(8000);
  // The task has had seconds 3 and 6 by now, the latter 700 ms late. Stopped here, it adds no
  // lines to the held-back positions below.
  await location.stopUpdates(TASK);
  // Held for 7 seconds from second 8, the positions of 9, 12 and 15 all come out from second 15
  // on, 60 ms apart. That gives the ages 6000, 3060 and 120 ms.
  locationControls.hold(7);
  locationControls.speeds = "none";
  await vi.advanceTimersByTimeAsync(8000);
  expect(told).toEqual([
    ...[
      "watch 3: 20 after 0 ms",
      "task 3: 20 after 50 ms",
      "watch 6: 20 after 0 ms",
      "task 6: 20 after 700 ms",
    ],
    ...["watch 9: null after 6000 ms", "watch 12: null after 3060 ms", "watch 15: null after 120 ms"],
  ]);
});

test("in the background only the task is told, several positions at once, also in a new context", async () => {
  const first = await context();
  const deliveries: Delivery[] = [];
  const watched: Position[] = [];
  await first.location.foreground.request();
  first.location.defineTask(TASK, (delivery) => deliveries.push(delivery));
  await first.location.startUpdates(TASK, UPDATES);
  await first.location.watch({ accuracy: "high", intervalMs: 3000 }, (position) => watched.push(position));
  await first.drive.play(north(600));
  await vi.advanceTimersByTimeAsync(6000);
  first.app.background();
  await vi.advanceTimersByTimeAsync(20_000);
  expect(seconds(watched)).toEqual([3, 6]);
  // In front each position is a delivery of its own; behind, they come in threes. The watch stays
  // at its two positions meanwhile.
  expect(deliveries.map(({ positions }) => seconds(positions))).toEqual([
    [3],
    [6],
    [9, 12, 15],
    [18, 21, 24],
  ]);
  await expect(first.location.startUpdates(TASK, UPDATES)).rejects.toThrow("background");
  // The first module tree lives on beside the second, so its drive is stopped before the other
  // plays one.
  first.drive.stop();

  const second = await context();
  const woken: Delivery[] = [];
  second.location.defineTask(TASK, (delivery) => woken.push(delivery));
  // This context never called startUpdates(): that the task runs is known from what the first one
  // left behind.
  expect(await second.location.updatesStarted(TASK)).toBe(true);
  await second.drive.play(north(600));
  await vi.advanceTimersByTimeAsync(4000);
  expect(woken).toHaveLength(1);
  // Stopping in one context ends the deliveries in the other, though three more positions would
  // have been due in the next 9 seconds.
  await first.location.stopUpdates(TASK);
  await vi.advanceTimersByTimeAsync(9000);
  expect(woken).toHaveLength(1);
});

test("a person may refuse: the second time is for good, and nothing is found without permission", async () => {
  const { location, locationControls, permissions, drive } = await context();
  await drive.play(north(60));
  permissions.set("location", "refuse");
  // Asking for the state does not count as a refusal. The first request leaves canAskAgain true,
  // the second makes it false.
  expect(await location.foreground.get()).toEqual({
    granted: false,
    canAskAgain: true,
    status: "undetermined",
  });
  expect(await location.foreground.request()).toEqual({
    granted: false,
    canAskAgain: true,
    status: "denied",
  });
  expect(await location.foreground.request()).toEqual({
    granted: false,
    canAskAgain: false,
    status: "denied",
  });
  await expect(location.lastKnown()).rejects.toThrow();
  await expect(location.current("high")).rejects.toThrow();

  permissions.set("location", "granted");
  locationControls.services = "refuse";
  await expect(location.askServicesOn()).rejects.toThrow();
  // The expectation is attached before time moves, because the promise rejects while the timers
  // advance and would otherwise have no handler yet.
  const found = expect(location.current("high")).rejects.toThrow("No position");
  await vi.advanceTimersByTimeAsync(30_000);
  await found;
  // With "off" the request to switch the services on succeeds, where "refuse" made it reject.
  locationControls.services = "off";
  await location.askServicesOn();
  const current = location.current("high");
  await vi.advanceTimersByTimeAsync(1000);
  // The failed search used up 30 seconds of the drive and this one takes another, hence 31; the
  // car is still under way at 20 m/s.
  expect(await current).toMatchObject({ speedMs: 20, atMs: START_MS + 31_000 });
});
