// The screens and the background task in script contexts of their own, over one store.
import { afterEach, expect, test, vi } from "vitest";
import { START_MS } from "../../../dev/testing/phone.ts";
import { webStorage } from "../../platform/browser/webStorage";
import {
  carFixes,
  driveOn,
  type Fix,
  spot,
  startContext,
  startPhone,
  thenFixes,
  turnsOf,
} from "../testing/simulation";

afterEach(() => {
  vi.useRealTimers();
});

const rows = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] });
const [, lat, lon] = rows[0] as Fix;
/**
 * `s` is in seconds and the fixes carry milliseconds. A fix at exactly `s` belongs to `from`, so
 * the two halves neither overlap nor leave a gap.
 */
const until = (s: number) => rows.filter(([t]) => t < s * 1000);
const from = (s: number) => rows.filter(([t]) => t >= s * 1000);

/**
 * Only this context plans. The others have to find the destination and the route in the store.
 */
async function onTheWay() {
  const screens = await startPhone();
  await screens.setDest(spot("mosque-of-boat-timber"), { lat, lon }, "search");
  return screens;
}

test("another context goes on where the first one was, even after an hour", async () => {
  const screens = await onTheWay();
  await driveOn(screens, until(115));
  // Started after 115 s of driving, so this context knows of the drive only what the first one
  // stored.
  const task = await startContext();
  await driveOn(task, from(115).slice(0, 40));
  // The list of the first context also holds what was said while the task drove. Each prompt
  // stands there once, so the change of context neither repeats nor drops one.
  expect(screens.heard().map(({ text }) => text)).toEqual([
    "In 400 meters, Turn left, onto Route 391",
    "Turn left, onto Route 391",
    "In 400 meters, At the roundabout, take the second exit, onto Route 391",
    "At the roundabout, take the second exit, onto Route 391",
  ]);
  // A traffic jam of an hour, in which nothing is planned, but the phone goes on finding itself.
  const [t, ...stands] = (from(155)[0] ?? rows[0]) as Fix;
  // 240 fixes, 15 s apart, make one hour. Everything but the time is copied from one fix, so the
  // car stays in place.
  const jam = Array.from({ length: 240 }, (_, i): Fix => [t + i * 15_000, ...stands]);
  await driveOn(task, jam);
  const later = await startContext();
  // No position is given: `manIdx` 3 can come only from what was stored.
  await later.resume();
  expect(later.getState()).toMatchObject({ manIdx: 3, dest: { name: "Boat Timber Mosque" } });
});

test("a new plan takes the place of the old one with its prompts, a dropped one goes everywhere", async () => {
  const screens = await onTheWay();
  const task = await startContext();
  await driveOn(task, until(115));
  // Makes sure the task is well into the old plan, so that an index left over from it would
  // matter.
  expect(task.getState().manIdx).toBe(2);
  await screens.setDest(spot("wind-orchard"), { lat, lon }, "search");
  // A single position is enough for the task to notice the plan that the screens made.
  await driveOn(task, from(115).slice(0, 1));
  const { dest, line, manIdx, maneuvers } = task.getState();
  expect([dest?.name, line?.km]).toEqual(["The Wind Orchard", screens.getState().line?.km]);
  expect(maneuvers[manIdx]?.type).not.toBe("depart");
  await screens.clearDest();
  await task.resume();
  expect(task.getState()).toMatchObject({ dest: null, line: null, manIdx: 0 });
});

test("a way back, planned by one context, is not taken for driven by the other, which last saw the car there", async () => {
  const [home, away] = [spot("money-khwan-ngoen-bank-atm-6"), spot("education-muk-thale-school")];
  const there = carFixes({ through: [home, away] }).slice(0, 99);
  const screens = await startPhone();
  await screens.setDest(away, home, "search");
  const task = await startContext();
  // The task drives the first 58 fixes and the screens the other 41. The task's last position
  // therefore lies back along the road, where the way home will pass.
  await driveOn(task, there.slice(0, 58), { everyS: 3 });
  await driveOn(screens, there.slice(58), { everyS: 3 });
  const [, hereLat, hereLon, , heading] = there.at(-1) as Fix;
  const here = { lat: hereLat, lon: hereLon };
  await screens.setDest(home, here, "search");
  // The heading is passed on only when the last fix has one; otherwise the drive home begins
  // without it.
  const back = carFixes({ through: [here, home], ...(heading !== null && { headingDeg: heading }) });
  const rest = thenFixes(there, back.slice(4));
  await driveOn(task, rest, { everyS: 3 });
  const turns = turnsOf(rest, screens.getState().maneuvers, screens.heard().slice(-20));
  // An empty list of turns would satisfy the next check without proving anything.
  expect(turns.length).toBeGreaterThan(2);
  expect(turns.filter(({ near, gapM }) => !near && gapM > 50)).toEqual([]);
});

test("a plan of another drive is not taken up", async () => {
  const screens = await onTheWay();
  await driveOn(screens, until(5));
  vi.setSystemTime(START_MS + 44 * 60_000);
  // The limit lies between the two times: 44 minutes after the start the trip is taken up, after
  // 60 it is not, and its entry is removed from the store.
  expect(await (await startContext()).restore()).toMatchObject({ name: "Boat Timber Mosque" });
  vi.setSystemTime(START_MS + 60 * 60_000);
  expect(await (await startContext()).restore()).toBeNull();
  expect(webStorage().getItem("kv:qv_trip")).toBeNull();
});

test.each([
  ["the plan is damaged", () => webStorage().setItem("kv:qv_route_plan", "{")],
  [
    "only the line is lost",
    () => {
      const plan = JSON.parse(webStorage().getItem("kv:qv_route_plan") ?? "");
      // The variants go as well, so no line is left in the plan to fall back on.
      webStorage().setItem("kv:qv_route_plan", JSON.stringify({ ...plan, line: null, variants: [] }));
    },
  ],
])("after a restart the next position asks for the way again when %s", async (_, lose) => {
  const screens = await onTheWay();
  await driveOn(screens, until(30));
  lose();
  const again = await startContext();
  expect(await again.restore()).toMatchObject({ name: "Boat Timber Mosque" });
  // The destination survives without its line; the positions that follow must bring a new one.
  expect(again.getState().line).toBeNull();
  await driveOn(again, from(30).slice(0, 10));
  expect(again.getState().line?.km).toBeGreaterThan(1);
});

test("what cannot be read changes nothing", async () => {
  const screens = await onTheWay();
  const task = await startContext();
  const { keyValueControls } = await import("../../platform/keyValue.web");
  await driveOn(task, until(5));
  await screens.setDest(spot("wind-orchard"), { lat, lon }, "search");
  // The new plan is already stored when reading starts to fail. The task must keep its old
  // destination rather than take the failure for a dropped route.
  keyValueControls.broken = { read: true, write: true };
  await task.resume();
  expect(task.getState().dest?.name).toBe("Boat Timber Mosque");
  keyValueControls.broken = { read: false, write: false };
  // The failed attempt leaves nothing behind that blocks the next one: once reading works, the
  // same call finds the new plan.
  await task.resume();
  expect(task.getState().dest?.name).toBe("The Wind Orchard");
});
