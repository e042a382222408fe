/*
 * Checks what the buffer of points keeps, drops and offers to a driver at 0, 0. The buffer
 * outlives a test, so each one begins by emptying it. At the equator a degree of longitude is as
 * long as one of latitude, so one factor serves both.
 */
import { beforeEach, expect, test } from "vitest";
import { clear, getCandidates, ingest, MAX_BUFFER_SIZE, restore, serialize, size } from "./poiBuffer";

const NORTH = 0;
const DEG_PER_M = 1 / 111_195;
const NONE: ReadonlySet<string> = new Set();

/** A point so many metres north and east of the driver, who is at 0, 0. */
const point = (id: string, northM: number, eastM = 0) => ({
  id,
  lat: northM * DEG_PER_M,
  lon: eastM * DEG_PER_M,
  name: `Cafe ${id}`,
});
const idsOf = (text: string): string[] => JSON.parse(text).map(({ id }: { id: string }) => id);

beforeEach(clear);

test("a point that comes again keeps its place and what it had", () => {
  const first = { ...point("a", 100), what: "Cafe", m: 100 };
  expect(ingest([first, point("b", 200)], 0, 0, NORTH, NONE)).toBe(2);
  const again = [
    { ...point("a", 90), what: "", m: 0 },
    point("told", 50),
    { ...point("x", 5), name: "km 5" },
  ];
  // Counts only new points: "a" is known, "told" is in the told set, and "x" is refused for its
  // name.
  expect(ingest(again, 0, 0, NORTH, new Set(["told"]))).toBe(0);
  expect(idsOf(serialize())).toEqual(["a", "b"]);
  // The new position and the distance 0 replace the old values, but an empty text does not.
  expect(JSON.parse(serialize())[0]).toMatchObject({ lat: 90 * DEG_PER_M, what: "Cafe", m: 0 });
  const text = serialize();
  clear();
  // Read from left to right: text that holds no points gives 0 and leaves the two restored ones in
  // place.
  expect([restore(text), restore("{}"), restore("?"), restore(null), size()]).toEqual([2, 0, 0, 0, 2]);
});

test("a full buffer lets go of what was told, lies behind and is farthest, in this order", () => {
  const far = Array.from({ length: MAX_BUFFER_SIZE }, (_, i) => point(`${i}`, 1000 + i));
  ingest([point("told", 10), point("behind", -400), point("passed", -200), ...far], 0, 0, NORTH, NONE);
  expect(size()).toBe(MAX_BUFFER_SIZE);
  const kept = idsOf(serialize());
  expect(kept).toContain("told");
  expect(kept).not.toContain("behind");
  expect(kept.slice(-1)).toEqual(["97"]);
  // Once marked as told, the point 10 m away makes room before "97", which is over 1 km off.
  ingest([point("new", 20)], 0, 0, NORTH, new Set(["told"]));
  expect(idsOf(serialize()).filter((id) => id === "told" || id === "97" || id === "new")).toEqual([
    "97",
    "new",
  ]);
});

test("due is what lies in the corridor ahead, as far as the speed reaches", () => {
  const points = [point("far", 1100), point("lead", 500), point("aside", 500, 90), point("behind", -50)];
  ingest([...points, point("near", 60, 30)], 0, 0, NORTH, NONE);
  const due = (heading: number | null, speedMs: number) =>
    getCandidates(0, 0, heading, speedMs, NONE).map(({ id }) => id);
  expect(due(NORTH, 20)).toEqual(["near", "lead"]);
  expect(due(NORTH, 5)).toEqual(["near"]);
  // Without a heading the point behind is offered too, nearest first: 50 m comes before 67 m (60
  // north, 30 east).
  expect(due(null, 0)).toEqual(["behind", "near"]);
  expect(getCandidates(0, 0, NORTH, 20, new Set(["near"]))[0]?.distM).toBeCloseTo(500, 0);
});
