/*
 * Checks that paced time keeps the order and the times of events at any pace. `program` sets paced
 * time over the faked clock and gives a `note` that logs each event with its paced time. The tests
 * then move the fake clock by real milliseconds and compare the logs.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createPacedTime } from "./pacedTime";

/** A program that writes down what happened, and about when by its own clock. */
function program(pace: number) {
  const time = createPacedTime({
    now: Date.now,
    setTimeout: (run, waitMs) => setTimeout(run, waitMs),
    clearTimeout: (alarm) => clearTimeout(alarm as number),
    afterWork: queueMicrotask,
  });
  time.setPace(pace);
  const happened: string[] = [];
  const note = (what: string) => () => happened.push(`${what} ${Math.round(time.now() / 10) * 10}`);
  return { time, happened, note };
}

beforeEach(() => {
  // Paced time starts from the real clock's reading, so from 0 the logged times are plain offsets.
  vi.useFakeTimers({ now: 0 });
});
afterEach(() => {
  vi.useRealTimers();
});

test("a program does the same at the same times, however fast they pass", async () => {
  const run = async (pace: number) => {
    vi.setSystemTime(0);
    const { time, happened, note } = program(pace);
    const speech = time.setInterval(note("speaks"), 700);
    time.setTimeout(note("never"), 900);
    const never = time.setTimeout(note("never"), 1000);
    // Ids count up by one, so this is the timer of 900 ms.
    time.clear(never - 1);
    time.setTimeout(() => {
      time.clear(never);
      note("turn")();
      // Due at 700 like the first "speaks", which was set earlier and so goes first.
      time.setTimeout(note("next turn"), 50);
      time.setTimeout(note("at once"), 0);
    }, 650);
    time.setTimeout(() => time.clear(speech), 2200);
    await vi.advanceTimersByTimeAsync(3000 / pace + 50);
    return happened;
  };
  const usual = await run(1);
  expect(usual).toEqual([
    "turn 650",
    "at once 650",
    "speaks 700",
    "next turn 700",
    "speaks 1400",
    "speaks 2100",
  ]);
  expect(await run(8)).toEqual(usual);
  expect(await run(16)).toEqual(usual);
});

test("a busy machine makes time pass slower, and misses nothing", async () => {
  const { time, happened, note } = program(16);
  time.setInterval(note("position"), 1000);
  time.setTimeout(note("gives up"), 2500);
  await vi.advanceTimersByTimeAsync(10);
  // Moves the clock without firing timers: 400 ms at pace 16 would be 6400, but the timer due at
  // 1000 holds it there.
  vi.setSystemTime(400);
  expect(time.now()).toBe(1000);
  await vi.advanceTimersByTimeAsync(200);
  expect(happened).toEqual(["position 1000", "position 2000", "gives up 2500", "position 3000"]);
});

test("an answer from outside takes no longer than it really does", async () => {
  const { time, happened, note } = program(8);
  time.setTimeout(note("gives up"), 2000);
  await vi.advanceTimersByTimeAsync(100);
  // 100 ms at pace 8 made 800; held, the next 1000 ms add just 1000.
  const answered = time.hold();
  await vi.advanceTimersByTimeAsync(1000);
  note("answer")();
  answered();
  await vi.advanceTimersByTimeAsync(100);
  expect(happened).toEqual(["answer 1800", "gives up 2000"]);
});
