/*
 * Drives made-up ways through the filter of motion.ts and checks speed, direction, standing and
 * leaps. `drive` makes the positions with their errors, and `follow` hands the motion from each to
 * the next, as here.ts does, and gives what is known after each.
 */
import { expect, test } from "vitest";
import type { Fix } from "./fix";
import { isLeap, moved, UNMOVED, withMotion } from "./motion";

const METRE = 1 / 111_195;

/** North, so many metres each three seconds; errors of up to `acc` metres that last a while, as a phone's do. */
function drive(steps: readonly number[], speeds: "told" | null | 0, acc: number) {
  let northM = 0;
  return steps.map((stepM, i): Fix => {
    northM += stepM;
    // The error swings slowly, about 14 positions a turn, so that it looks like a movement. With
    // an accuracy of 5 it reaches 3.5 m on each axis, nearly 5 m together.
    const off = acc * 0.7 * Math.sin(i / 2.3) * METRE;
    const speed = speeds === "told" ? stepM / 3 : speeds;
    return { lat: northM * METRE + off, lon: off, ts: i * 3000, speed, heading: null, acc, mock: false };
  });
}
const steady = (count: number, stepM: number) => Array.from({ length: count }, () => stepM);

/** What is known after each position. */
function follow(fixes: readonly Fix[]) {
  let motion = UNMOVED;
  return fixes.map((fix) => {
    motion = moved(motion, fix);
    return withMotion(fix, motion);
  });
}

test.each([
  ["a phone that tells speeds", "told", 5, 0],
  ["one that tells none", null, 5, 1],
  ["one that tells 0 throughout", 0, 5, 1],
  ["one that tells none between high buildings", null, 15, 3],
] as const)("%s: how fast and whither", (_, speeds, acc, offMs) => {
  // The filter begins with no idea of the speed; the first eight positions are left to it to
  // settle.
  const known = follow(drive(steady(30, 45), speeds, acc)).slice(8);
  for (const { speed, heading, headingSrc, speedErr } of known) {
    expect(speedErr > 0).toBe(speeds !== "told");
    expect(Math.abs((speed ?? 0) - 15)).toBeLessThanOrEqual(offMs);
    // Within about 14 degrees of north. The cosine takes 359 and 1 alike, and a missing heading
    // counts as south and fails.
    expect(Math.cos(((heading ?? 180) * Math.PI) / 180)).toBeGreaterThan(0.97);
    expect(headingSrc).toBe("move");
  }
});

test.each([null, 0] as const)(
  "with %s for a speed, a car that stops stands, and soon goes again",
  (speed) => {
    const known = follow(drive([...steady(10, 45), ...steady(20, 0), ...steady(10, 45)], speed, 8));
    const kmh = known.map((its) => Math.round((its.speed ?? 0) * 3.6));
    // The car stands from position 10 to 29; the first four of these, 12 s, may pass before it is
    // known.
    expect(kmh.slice(14, 30)).toEqual(steady(16, 0));
    expect(kmh[33]).toBeGreaterThan(30);
  },
);

test("who told speeds and then hardly any stands, though the phone errs by more than it says; who drives on does not", () => {
  const speeds = (stepM: number) => {
    const fixes = drive([...steady(10, 45), ...steady(200, stepM)], null, 36);
    // 0.3 is below the 0.5 m/s that counts as motion, so from position 10 on the phone says that
    // it stands, whether it does or not.
    const told = fixes.map((fix, i) => ({ ...fix, acc: 4, speed: i < 10 ? 15 : i % 9 ? 0 : 0.3 }));
    return follow(told).map(({ speed }) => speed ?? 0);
  };
  expect(Math.max(...speeds(0).slice(10))).toBeLessThan(1);
  expect(Math.min(...speeds(45).slice(16))).toBeGreaterThan(10);
});

test("who walks on does not stand, though the phone that told speeds tells 0 from then on", () => {
  const told = drive(steady(40, 4), "told", 5).map((fix, i) => (i < 20 ? fix : { ...fix, speed: 0 }));
  // 4 m in 3 s is 1.3 m/s, a sure speed within a walk's 2 m/s, so a told 0 does not make it stand.
  expect(Math.min(...follow(told).map(({ speed }) => speed ?? 0))).toBeGreaterThan(0.5);
});

test("nobody leaps 130 m aside in three seconds; a car that brakes or turns does not leap", () => {
  const fixes = drive(steady(10, 45), "told", 5);
  const motion = fixes.reduce(moved, UNMOVED);
  const next = (northM: number, eastM: number): Fix => ({
    ...(fixes[9] as Fix),
    lat: (450 + northM) * METRE,
    lon: eastM * METRE,
    ts: 30_000,
  });
  // The way leads to about 45 m north. In 3 s braking or turning explains at least 36 m off it:
  // enough for 30 m short, 32 m aslant and 15 m too far, but not for 130 m aside.
  const leaps = [next(45, 130), next(15, 0), next(25, 25), next(60, 0)].map((fix) => isLeap(motion, fix));
  expect(leaps).toEqual([true, false, false, false]);
});
