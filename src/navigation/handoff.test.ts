/*
 * Fills one slot three times and expects its count, its last value and its listener to follow each
 * filling, while a second slot stays at zero.
 */
import { expect, test } from "vitest";
import { handoffSlot } from "./handoff";

test("each filling counts and is told, also with the same value", () => {
  const [slot, other] = [handoffSlot<string>(), handoffSlot<string>()];
  const heard: unknown[] = [];
  slot.onChange(() => heard.push(slot.get()));
  expect([slot.get(), slot.openSeq()]).toEqual([null, 0]);
  for (const value of ["a", "a", "b"]) slot.set(value);
  expect([slot.get(), slot.openSeq(), other.openSeq()]).toEqual(["b", 3, 0]);
  expect(heard).toEqual(["a", "a", "b"]);
});
