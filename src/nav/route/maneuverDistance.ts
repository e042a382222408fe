// Counts the distance to the next maneuver down between two positions, so that the number on the screen neither
// stands nor jumps.
import { record } from "../../core/navlog/record";
import { emit, getState, keep } from "../routeState";

interface Sample {
  distM: number;
  atMs: number;
  /**
   * Metres per second, unlike the milliseconds of atMs.
   */
  closingMs: number;
}

const TICK_MS = 500;
/** So long after a position its speed says something. */
const FRESH_MS = 6000;
const STEP_M = 5;
const CLOSING_MAX_MS = 60;
const NOTE_EVERY_M = 50;
const NOTE_EVERY_MS = 3000;

let last: Sample | null = null;
let noted: Sample | null = null;
let timer: ReturnType<typeof setInterval> | undefined;

function stop(): void {
  clearInterval(timer);
  timer = undefined;
}

function tick(): void {
  const { dest, manDist } = getState();
  const ageMs = last ? Date.now() - last.atMs : Number.POSITIVE_INFINITY;
  // The timer ends itself once nothing is left to count or the sample is over six seconds old; the
  // next setManDist starts it again.
  if (!last || !dest || manDist === null || ageMs > FRESH_MS) {
    stop();
    return;
  }
  // Reckoned from the last sample, not from the number shown, so ticks add up no error: 200 m at
  // 15 m/s gives 170 m after 2000 ms.
  const distM = Math.max(0, last.distM - (last.closingMs * ageMs) / 1000);
  if (Math.abs(distM - manDist) >= STEP_M) emit({ manDist: distM });
}

/**
 * Needs the sample before, so setManDist calls it before replacing last. From 240 m to 200 m in 2
 * s gives 20; a growing distance, as when the next maneuver takes over, gives 0 and the number
 * stands.
 */
function closingSpeed(distM: number, nowMs: number): number {
  const seconds = last ? (nowMs - last.atMs) / 1000 : 0;
  if (!last || seconds <= 0.2 || seconds >= 10) return 0;
  return Math.min(CLOSING_MAX_MS, Math.max(0, (last.distM - distM) / seconds));
}

/**
 * Without this the first distance on a new line would be compared with one from the old line.
 */
export function forgetManDist(): void {
  stop();
  last = null;
  noted = null;
}

/** `sinceFixMs`: how long ago the position before was. */
export function setManDist(distM: number, sinceFixMs: number | null): void {
  const atMs = Date.now();
  const sample = { distM, atMs, closingMs: closingSpeed(distM, atMs) };
  const isWorthNoting =
    !noted || Math.abs(distM - noted.distM) >= NOTE_EVERY_M || atMs - noted.atMs >= NOTE_EVERY_MS;
  if (isWorthNoting) {
    const { manIdx, maneuvers } = getState();
    record("man_dist", {
      distM: Math.round(distM),
      prevM: noted && Math.round(noted.distM),
      manIdx,
      manType: maneuvers[manIdx]?.type ?? "",
      sinceFixMs,
      closeMps: Math.round(sample.closingMs * 10) / 10,
    });
    noted = sample;
  }
  last = sample;
  keep({ manDist: distM });
  // A timer that already runs is kept, so frequent positions do not put off its next tick.
  timer ??= setInterval(tick, TICK_MS);
}
