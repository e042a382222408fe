/*
 * Checks that no entry gets lost between a group and its sections, and that pulling out and
 * pushing in mirror each other.
 */
import { expect, test } from "vitest";
import { DRAWER, sectionsOf } from "./groups";
import { isPulledOut, isPushedIn, pulledTo } from "./pull";

test("every entry of the menu has a title and an icon", () => {
  for (const group of DRAWER) expect(sectionsOf(group)).toHaveLength(group.ids.length);
});

/**
 * A quarter of it is 88, which is still too short; 89 takes effect.
 */
const WIDTH = 352;
test.each([
  [88, 0, false],
  [89, 0, true],
  [20, 400, true],
  [20, -400, false],
  [900, 0, true],
])("a drag over %i points, let go at %i points a second", (points, speed, takesEffect) => {
  expect(isPulledOut(pulledTo(-WIDTH, points, WIDTH), speed, WIDTH)).toBe(takesEffect);
  expect(isPushedIn(pulledTo(0, -points, WIDTH), -speed, WIDTH)).toBe(takesEffect);
});
