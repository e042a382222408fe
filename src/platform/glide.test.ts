/*
 * Feeds made-up positions to a glide and checks the places it gives between them. The first test
 * hears each fix of drive() at its own time, then samples the following second frame by frame and
 * keeps the worst lag, speed and backward step. The second leaves a lone fix without a successor,
 * then sends one far away.
 */
import { expect, test } from "vitest";
import { createGlide, type Fix } from "./glide";

const METRE = 1 / 111_320;
const START = { lat: 12.6, lon: 101.9 };
const FRAME_MS = 20;

/** Speeds up northwards, brakes, turns into a side street and stops: a position a second. */
function drive(): Fix[] {
  const fixes: Fix[] = [];
  let [north, east, speedMs] = [0, 0, 0];
  for (let s = 0; s < 60; s++) {
    // Reaches 16 m/s at second 7, brakes to 6 by second 29 and stands from second 56 on, where the
    // clamp keeps it from reversing.
    speedMs = Math.max(0, speedMs + (s < 8 ? 2 : s > 24 && s < 30 ? -2 : s > 50 ? -1 : 0));
    const headingDeg = s < 30 ? 0 : Math.min(90, (s - 30) * 30);
    const heading = (headingDeg * Math.PI) / 180;
    north += speedMs * Math.cos(heading);
    east += speedMs * Math.sin(heading);
    const lat = START.lat + north * METRE;
    const lon = START.lon + (east * METRE) / Math.cos((START.lat * Math.PI) / 180);
    fixes.push({ lat, lon, speedMs, headingDeg, atMs: s * 1000 });
  }
  return fixes;
}

test("the car glides along its way: never back, never far from it, and it comes to rest", () => {
  const glide = createGlide();
  expect(glide.at(0)).toBeNull();
  let farthestM = 0;
  let fastestMs = 0;
  let backM = 0;
  for (const fix of drive()) {
    const before = glide.at(fix.atMs);
    // Asked before hear(), so this is still the old leg's guess, one second on.
    if (before) farthestM = Math.max(farthestM, Math.abs(before.lat - fix.lat) / METRE);
    glide.hear(fix, fix.atMs);
    for (let ms = 0; ms < 1000; ms += FRAME_MS) {
      const [a, b] = [glide.at(fix.atMs + ms), glide.at(fix.atMs + ms + FRAME_MS)];
      if (!a || !b) throw new Error("The car is gone");
      const [north, east] = [(b.lat - a.lat) / METRE, (b.lon - a.lon) / METRE];
      fastestMs = Math.max(fastestMs, (Math.hypot(north, east) * 1000) / FRAME_MS);
      const heading = ((fix.headingDeg ?? 0) * Math.PI) / 180;
      backM = Math.min(backM, north * Math.cos(heading) + east * Math.sin(heading));
    }
  }
  expect(farthestM).toBeLessThan(4);
  expect(fastestMs).toBeLessThan(22);
  expect(backM).toBeGreaterThan(-0.02);
  // Within a second of the last fix, false also means that no error above 0.1 m was left to
  // correct.
  expect(glide.isMoving(59_000 + 999)).toBe(false);
});

test("without a signal the car rolls to a halt, and is set down where it is found again", () => {
  const glide = createGlide();
  const fix: Fix = { ...START, speedMs: 20, headingDeg: 0, atMs: 0 };
  glide.hear(fix, 0);
  const rest = glide.at(10_000);
  // 20 m in the first second, then 10 m while the speed falls evenly to zero.
  expect(((rest?.lat ?? 0) - START.lat) / METRE).toBeCloseTo(30, 0);
  // 0.1 degrees is about 11 km, beyond JUMP_M, so no error is carried over.
  const far = { ...fix, lat: START.lat + 0.1, speedMs: 0, atMs: 60_000 };
  glide.hear(far, 60_000);
  expect(glide.at(60_000)?.lat).toBe(far.lat);
});
