/*
 * Checks the route's geometry and texts on small lines laid out in metres from the equator, where
 * the expected distances can be worked out by hand. Points go through `at`, whole lines through
 * `line` and `straight`, and the results are rounded back to metres or minutes. The cases go from
 * the nearest place on a line to its split at the driver, the places where other ways turn off,
 * and the names of the ways.
 */
import { expect, test } from "vitest";
import type { LinePoint } from "../../nav/api";
import type { RouteLine, RouteTag } from "../../nav/routeState";
import { branchesAhead, branchesOf } from "./divergences";
import { alongTable, nearestOnLine } from "./lineGeometry";
import { type RouteSplit, splitRoute } from "./routeSplit";
import { differenceText, hasTolls, variantLabel } from "./routeTexts";

const DEGREE_M = 111_320;
/** A place so many metres north and east of the equator's first point: there a degree is as long both ways. */
const at = (north: number, east = 0): LinePoint => [north / DEGREE_M, east / DEGREE_M];
/**
 * The 10 km are fixed and do not follow from the points; tests that need a length take it from the
 * geometry.
 */
const line = (points: readonly LinePoint[], tag: RouteTag = "fast", min = 30): RouteLine => ({
  km: 10,
  min,
  points,
  limits: null,
  tag,
  maneuvers: [],
});
/**
 * Both ends are included: 1000 metres in steps of 100 give 11 points. `metres` should be a
 * multiple of `step`.
 */
const straight = (metres: number, step = 100): LinePoint[] =>
  Array.from({ length: metres / step + 1 }, (_, i) => at(i * step));

test("the nearest place on a line, its first of several, and how far along it lies", () => {
  // The doubled first point makes a stretch without length, which must be skipped and not divided
  // by.
  const points = [at(0), at(0), at(1000), at(1000, 500)];
  const find = (north: number, east: number) => {
    const found = nearestOnLine(points, ...(at(north, east) as [number, number]));
    return found && [Math.round(found.crossM), Math.round(found.alongKm * 1000)];
  };
  expect(find(500, 30)).toEqual([30, 500]);
  expect(find(1000, 900)).toEqual([400, 1500]);
  // This place lies 100 m from both legs, at 900 m and at 1100 m along the line; the first one
  // counts.
  expect(find(900, 100)).toEqual([100, 900]);
  expect(nearestOnLine([at(0), at(0)], 0, 0)).toBeNull();
  expect(alongTable(points).km.map((km) => Math.round(km * 1000))).toEqual([0, 0, 1000, 1500]);
  expect(alongTable([])).toEqual({ km: [], total: 0 });
});

test("the line is split where the driver is, and not drawn anew for every few metres", () => {
  const its = line(straight(1000));
  const split = (last: RouteSplit | null, idx: number, t: number, ms: number) =>
    splitRoute(last, its, { idx, t }, ms);
  const first = split(null, 3, 0.5, 0);
  // Index 3 with half a step is 350 m: four points and the driver's place lie behind, that place
  // and seven points ahead.
  expect(first?.driven).toHaveLength(5);
  expect(first?.driven.at(-1)).toEqual(first?.remain[0]);
  expect(first?.remain).toHaveLength(8);
  // Five metres more after 400 ms keep the same object; fifteen metres, or a whole second without
  // moving, make a new one.
  expect(split(first, 3, 0.55, 400)).toBe(first);
  expect(split(first, 3, 0.65, 400)).not.toBe(first);
  expect(split(first, 3, 0.5, 1000)).not.toBe(first);
  const whole = splitRoute(first, its, null, 100);
  expect(whole).toMatchObject({ driven: [], remain: its.points });
  expect(splitRoute(whole, its, null, 9000)).toBe(whole);
  expect(splitRoute(first, line(straight(500)), { idx: 99, t: 0 }, 100)?.driven).toEqual([]);
  expect(splitRoute(first, null, null, 0)).toBeNull();
});

/** Leaves the straight line after so many metres, runs beside it, and comes back. */
const detour = (leavesM: number, asideM: number): LinePoint[] =>
  straight(5000).map(([lat], i) =>
    i * 100 > leavesM && i * 100 < leavesM + 1000 ? [lat, asideM / DEGREE_M] : [lat, 0],
  );

test("another way shows where it turns off ahead, two at most", () => {
  const driven = line(straight(5000));
  const others = [
    line(detour(1000, 300), "nohwy", 35),
    line(detour(2000, 50), "notoll", 35),
    line(detour(3000, 200), "notoll", 26.4),
    line(detour(4000, 200), "notoll", 31),
  ];
  // The detour of 50 m stays within the 60 m that count as the same road, so three of four remain.
  // 26.4 minutes against 30 give -3.6, rounded to -4.
  const branches = branchesOf(driven, [driven, ...others]);
  expect(branches.map(({ diffMin }) => diffMin)).toEqual([5, -4, 1]);
  expect(branches[0]?.lat).toBeCloseTo(at(1100)[0], 6);
  const ahead = (fromM: number) => {
    const [lat, lon] = at(fromM);
    return branchesAhead(branches, driven, { lat, lon }).map(({ diffMin }) => diffMin);
  };
  expect(branchesAhead(branches, driven, null)).toHaveLength(2);
  // The ways leave at 1100, 3100 and 4100 m. From 1700 m the first is behind; from 4500 m nothing
  // is left.
  expect([0, 900, 1700, 4500].map(ahead)).toEqual([[5, -4], [5, -4], [-4, 1], []]);
  expect(branchesOf(driven, [driven])).toEqual([]);
  // The one that sets off the other way is behind the car from the start.
  const back = line([at(0), at(-500), at(-500, 900), at(5000, 900), at(5000)], "nohwy", 31);
  // Its turn-off lies nearest to the line's start, at 0 km, which is less than the 0.05 km asked
  // for even without a position.
  expect(branchesAhead(branchesOf(driven, [driven, back]), driven, null)).toEqual([]);
});

test("the ways are called by what they are", () => {
  const [fast, quiet, free] = [line([], "fast", 30), line([], "nohwy", 28), line([], "notoll", 40)];
  const all = [fast, quiet, free];
  // The way tagged "fast" takes 30 minutes beside one of 28 and gets a number; beside the one of
  // 40 it is called fast.
  expect(all.map((one) => variantLabel(one, all))).toEqual(["Вариант 1", "Без автострад", "Без платных"]);
  expect(variantLabel(fast, [fast, free])).toBe("Быстрый");
  expect(all.map((one) => hasTolls(one, all))).toEqual([true, true, false]);
  expect([1, 5, -4].map(differenceText)).toEqual([
    "Примерно столько же",
    "на 5 мин дольше",
    "на 4 мин быстрее",
  ]);
});
