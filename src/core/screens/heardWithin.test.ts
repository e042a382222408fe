/*
 * On a fake clock, heardWithin stays true for 10 seconds after its source last changed, and ending
 * the subscription clears its timer.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createState } from "../state/state";
import { heardWithin } from "./heardWithin";

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test("what was told counts until the source has been silent for long", () => {
  const position = createState(0);
  const isKnown = heardWithin(10_000, position);
  const told: boolean[] = [];
  const end = isKnown.onChange((known) => told.push(known));
  expect(isKnown.read()).toBe(false);
  for (const at of [1, 2]) {
    position.set(at);
    vi.advanceTimersByTime(9000);
  }
  expect([isKnown.read(), told]).toEqual([true, [true, true]]);
  // The change at 9000 ms put the end off to 19000, and at exactly that moment it is false
  // already.
  vi.advanceTimersByTime(1000);
  expect([isKnown.read(), told.at(-1)]).toEqual([false, false]);
  end();
  expect(vi.getTimerCount()).toBe(0);
});
