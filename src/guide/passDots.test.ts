/*
 * Checks when the dots of told points are added, marked as passed and dropped, with the clock
 * faked from 0 and the shared list cleared after each test.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { add, clear, list, onChange, update } from "./passDots";

const HERE = { lat: 12.6, lon: 101.9 };
const METRE = 1 / 111_195;
const north = (metres: number) => HERE.lat + metres * METRE;

beforeEach(() => vi.useFakeTimers({ now: 0 }));
afterEach(() => {
  clear();
  vi.useRealTimers();
});

test("a point has one dot, and the oldest of nine goes", () => {
  for (let n = 0; n < 9; n++) add(north(50 * n), HERE.lon, ` point ${n} `);
  // Only 20 m from the dot at 400 m, and 0.0003 degrees are about 33 m, so no second dot appears.
  add(north(420), HERE.lon);
  add(Number.NaN, HERE.lon);
  expect(list().map(({ name }) => name)).toEqual([1, 2, 3, 4, 5, 6, 7, 8].map((n) => `point ${n}`));
});

test.each<[string, number | null, number, boolean]>([
  ["near, without a heading", null, -20, true],
  ["not yet near", null, -30, false],
  ["ahead", 0, -20, false],
  ["behind", 0, 20, true],
])("a dot is passed when it lies %s", (_, heading, fromM, isPassed) => {
  add(HERE.lat, HERE.lon);
  update(north(fromM), HERE.lon, heading);
  expect(list()[0]?.passed).toBe(isPassed);
});

test("a passed dot goes after a while, and only changes are told", () => {
  const told = vi.fn();
  const end = onChange(told);
  // The list is already empty, so this tells nobody; adding and passing make the two calls.
  clear();
  add(HERE.lat, HERE.lon);
  update(north(20), HERE.lon, 0);
  vi.setSystemTime(11_999);
  update(north(200), HERE.lon, 0);
  expect([list().length, told.mock.calls.length]).toEqual([1, 2]);
  // Passed at 0 ms, the dot is now exactly 12,000 ms old, no longer under the limit.
  vi.setSystemTime(12_000);
  update(north(200), HERE.lon, 0);
  expect([list().length, told.mock.calls.length]).toEqual([0, 3]);
  end();
});
