import { expect, test } from "vitest";
import { AT_REST, freshHeading, moved } from "./motion";

const METRE = 1 / 111_195;
const fix = (northM: number, more = {}) => ({
  lat: northM * METRE,
  lon: 0,
  speed: null,
  heading: null,
  acc: 5,
  ...more,
});

test("without a word from the phone, heading and speed come from where it was", () => {
  let motion = moved(AT_REST, fix(0), 0);
  motion = moved(motion, fix(10, { speed: -1, heading: -1 }), 1000);
  expect(motion).toMatchObject({ heading: null, speedMs: expect.closeTo(10, 4) });
  motion = moved(motion, fix(40), 4000);
  expect(motion).toMatchObject({ heading: { deg: 0, src: "move" }, speedMs: expect.closeTo(10, 4) });
  expect([24_000, 24_001, 3000].map((now) => freshHeading(motion, now))).toEqual([0, null, null]);
  motion = moved(moved(motion, fix(41), 7000), fix(42), 10_000);
  expect(motion.speedMs).toBe(0);
  motion = moved(motion, fix(41, { heading: 90, speed: 3 }), 11_000);
  expect(motion).toMatchObject({ heading: { deg: 90, src: "gps" }, speedMs: 3 });
});

test("a weak signal has a direction only over a longer way", () => {
  const weak = { acc: 40 };
  const motion = moved(moved(AT_REST, fix(0, weak), 0), fix(100, weak), 3000);
  expect(motion.heading).toBeNull();
  expect(moved(motion, fix(130, weak), 6000).heading?.deg).toBe(0);
});
