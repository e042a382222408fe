/*
 * Plays deliveries of positions to here.ts under a clock moved by hand, and checks what counts for
 * the way, what is of now and how old an answer may be. `at` makes the position of a second of the
 * drive; `told` moves the clock on to each delivery, hears it and writes the outcome as a line
 * such as "4,6,9 now".
 */
import { beforeEach, expect, test, vi } from "vitest";
import { permissions } from "../../platform/browser/permissions";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import type { Fix } from "./fix";

const START_MS = Date.UTC(2026, 2, 7, 9);
const METRE = 1 / 111_195;

/** At 15 m/s north; `s` is when the phone found it, by the satellites. */
const at = (s: number, more: Partial<Fix> = {}): Fix => ({
  ...{
    lat: 12 + 15 * s * METRE,
    lon: 100,
    ts: START_MS + s * 1000,
    speed: 15,
    heading: 0,
    acc: 5,
    mock: false,
  },
  ...more,
});
const secondsOf = (fix: Fix | null | undefined) => fix && (fix.ts - START_MS) / 1000;

let room: typeof import("./here");
emptyPhone(START_MS);
beforeEach(async () => {
  // here.ts keeps the way, the usual delay and the newest position in module variables; without a
  // fresh module one test would begin with the drive of another.
  vi.resetModules();
  room = await import("./here");
  permissions.set("location", "granted");
});

/** Tells positions, each so many seconds after the start by the phone's clock. What counts for the way, and what of it is now. */
const told = (deliveries: readonly (readonly [atS: number, ...Fix[]])[], aheadS = 0) =>
  deliveries.map(([atS, ...fixes]) => {
    vi.advanceTimersByTime(Math.max(0, START_MS + (atS + aheadS) * 1000 - Date.now()));
    const { news, now } = room.hear(fixes);
    // A delivery that tells nothing anew gives " late", too, with no seconds before it.
    return `${news.map(secondsOf).join()} ${now ? "now" : "late"}`;
  });
const each = (from: number, to: number, lateS = 0) =>
  Array.from({ length: (to - from) / 3 + 1 }, (_, i) => [from + 3 * i + lateS, at(from + 3 * i)] as const);

test("what several streams tell counts once", () => {
  const deliveries = [
    [0, at(0)],
    [0.7, at(0)],
    [1, at(1)],
    [3, at(3)],
    [4.5, at(3)],
    [9.3, at(4), at(6), at(9)],
  ] as const;
  // Seconds 0.7 and 1 fall within 2 s of the position given before. Second 4 does as well, but of
  // a delivery only the last is compared, here 9 with 3.
  expect(told(deliveries)).toEqual(["0 now", " late", " late", "3 now", " late", "4,6,9 now"]);
  // The map shows each of them.
  told([[10, at(10)]]);
  expect(secondsOf(room.sighting.read())).toBe(10);
});

test("positions that were held back count for the way and guide nobody, until they are of now", () => {
  told(each(0, 6));
  const held = Array.from({ length: 10 }, (_, i) => [40 + i / 50, at(9 + 3 * i)] as const);
  const heard = told(held);
  // Late is more than 10 s beyond the usual delay, here 0: second 30 comes at 40.14, so 10.14 s
  // old, and second 33 at 40.16, only 7.16 s old.
  expect(heard.map((line) => line.split(" ")[1])).toEqual([...Array(8).fill("late"), "now", "now"]);
  expect(heard.map((line) => Number.parseInt(line, 10))).toEqual(held.map(([, fix]) => secondsOf(fix)));
});

test.each([-3600, -60, 60, 3600])("a clock that is %i s ahead keeps nobody waiting", async (aheadS) => {
  vi.setSystemTime(START_MS + aheadS * 1000);
  const heard = told(each(0, 12), aheadS);
  // With the clock ahead the first position seems late. The second comes 3 s later and is 3 s
  // newer, so the clock must be wrong and its lead becomes the usual delay.
  expect(heard.slice(1)).toEqual(["3 now", "6 now", "9 now", "12 now"]);
  vi.advanceTimersByTime(20_000);
  expect([room.here(19_000), secondsOf(room.here(21_000))]).toEqual([null, 12]);
  // Set right, or wrong, on the way.
  vi.setSystemTime(START_MS + 40_000);
  expect(told(each(40, 49)).slice(1)).toEqual(["43 now", "46 now", "49 now"]);
});

test("a position has the age by the clock that went farther", () => {
  told([[0, at(0)]]);
  vi.setSystemTime(START_MS - 3_600_000);
  vi.advanceTimersByTime(30_000);
  // By the clock set back nearly an hour is missing, but performance.now() went on for 30 s, and
  // the greater of the two counts.
  expect([room.here(29_000), secondsOf(room.here(30_000))]).toEqual([null, 0]);
  vi.setSystemTime(START_MS + 8 * 3_600_000);
  expect(room.here(3_600_000)).toBeNull();
});

test.each([100, 3000])(
  "nobody follows a phone that finds itself %i m aside for a moment; everybody does once it goes on from there",
  (metres) => {
    const aside = (s: number) => [s, at(s, { lon: 100 + metres * METRE })] as const;
    told(each(0, 6));
    expect(told([...[7, 8, 8, 9].map(aside), [10, at(10)]])).toEqual([...Array(4).fill(" late"), "10 now"]);
    // Second 10 lay on the old way and ended the doubt, so its 3.5 s begin anew at 13: 16 is 3 s
    // in, 17 is 4 s.
    expect(told([13, 14, 15, 16, 17].map(aside))).toEqual([...Array(4).fill(" late"), "17 now"]);
  },
);

test("who asks has the newest that anybody knows, and the phone looks when nobody does", async () => {
  const find = async (maxAgeMs: number, accuracy?: "high") => {
    const found = room.findHere("test", maxAgeMs, accuracy);
    await vi.advanceTimersByTimeAsync(31_000);
    return secondsOf(await found);
  };
  expect(await find(60_000)).toBeNull();
  told([[40, at(40)]]);
  // Imported only now, after the reset, to spy on the same instance that `room` uses.
  const { location } = await import("../../platform/location");
  const { drive } = await import("../../platform/browser/drivePlayer");
  const known = vi.spyOn(location, "lastKnown");
  const position = { lat: 12, lon: 100, speedMs: null, headingDeg: null, accuracyM: 9, mocked: false };
  known.mockResolvedValue({ ...position, atMs: START_MS + 50_000 });
  vi.advanceTimersByTime(15_000);
  expect(await find(60_000)).toBe(50);
  known.mockResolvedValue({ ...position, atMs: START_MS + 10_000 });
  // It is 86 s after the start: the remembered position is 76 s old and dropped, the one of second
  // 50 is 36 s old and still good.
  expect(await find(60_000)).toBe(50);
  expect(await find(1000, "high")).toBeNull();
  await drive.play({ rows: [[0, 12, 100, 0, 0, 5]] });
  expect(await find(1000, "high")).toBeGreaterThan(100);
  permissions.set("location", "blocked");
  expect(await find(1000, "high")).toBeNull();
});
