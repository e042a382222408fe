/*
 * Checks which presses `isMeant` and `isSecondTouch` accept after a first one at x 50, y 100.
 */
import { expect, test, vi } from "vitest";

/** What a press tells: where the finger was, and when it came down. */
const at = (pageX: number, timestamp: number) =>
  ({ nativeEvent: { pageX, pageY: 100, timestamp } }) as unknown as Parameters<
    typeof import("./secondTouch").isMeant
  >[0];

// The limits are 600 ms and 24 points: x 90 is 40 away and 700 ms is too late, so both pass. A
// negative delay still counts as under 600, while NaN fails every comparison.
test.each([
  ["the second of two quick touches is not for the button that came up there", "next", 50, 200, false],
  ["nor when a busy app hears of it seconds later", "next", 50, -3000, false],
  ["the same button takes both", "first", 50, 200, true],
  ["so does one beside it", "next", 90, 200, true],
  ["and whoever looks before the next touch is taken at their word", "next", 50, 700, true],
  ["a keyboard touches nothing", "next", 50, Number.NaN, true],
])("%s", async (_, control, x, laterMs, isTaken) => {
  // The last press is kept in a module variable, so each case needs a fresh import.
  vi.resetModules();
  const { isMeant } = await import("./secondTouch");
  const { touchTime } = await import("../../platform/touchTime");
  const nowMs = touchTime.now();
  expect(isMeant(at(50, nowMs), "first")).toBe(true);
  expect(isMeant(at(x, nowMs + laterMs), control)).toBe(isTaken);
});

test("who touches something else between two presses means the second one", async () => {
  vi.resetModules();
  const { isMeant, isSecondTouch } = await import("./secondTouch");
  const { touchTime } = await import("../../platform/touchTime");
  const nowMs = touchTime.now();
  isMeant(at(50, nowMs), "first");
  expect(isSecondTouch({ x: 50, y: 100 })).toBe(true);
  // 200 points away, this touch also wipes the remembered time, which is why the next press passes
  // after only 100 ms.
  expect(isSecondTouch({ x: 50, y: 300 })).toBe(false);
  expect(isMeant(at(50, nowMs + 100), "next")).toBe(true);
});
