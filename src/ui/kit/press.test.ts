/*
 * Drives `createPress` without a screen: first overlapping, failing and hushed work, then the
 * expiry of what was said, on fake timers.
 */
import { expect, test, vi } from "vitest";
import { createPress, type Said } from "./press";

test("a second press begins nothing, and a failure of any kind is told and ends the waiting", async () => {
  const press = createPress();
  // `run` calls `work` before its first await, so `end` already settles the current promise once
  // `run` has returned.
  let end: (said: Said) => void = () => {};
  const work = vi.fn(() => new Promise<Said>((resolve) => (end = resolve)));
  const first = press.run(work);
  await press.run(work);
  expect(work).toHaveBeenCalledTimes(1);
  end({ text: "Saved", tone: "good" });
  await first;
  expect(press.read()).toEqual({ isBusy: false, said: { text: "Saved", tone: "good" } });

  await press.run(() => Promise.reject(new Error("odd")));
  expect(press.read()).toMatchObject({ isBusy: false, said: { tone: "danger" } });

  // `hush` does not free the press: `isBusy` falls only when the work ends, and its result is then
  // dropped.
  const late = press.run(work);
  press.hush();
  end({ text: "For who left" });
  await late;
  expect(press.read()).toEqual({ isBusy: false, said: null });
});

test("what was said goes after its time, unless something else is said by then or it was a failure", async () => {
  vi.useFakeTimers();
  const press = createPress(3500);
  press.say({ text: "Saved" });
  await vi.advanceTimersByTimeAsync(2000);
  await press.run(async () => ({ text: "Saved again" }));
  // At 4000 ms the first timer, due at 3500, has fired but found another object in `said`; the
  // second text goes at 2000 + 3500 = 5500.
  await vi.advanceTimersByTimeAsync(2000);
  expect(press.read().said?.text).toBe("Saved again");
  await vi.advanceTimersByTimeAsync(1500);
  expect(press.read().said).toBeNull();
  press.say({ text: "Not saved", tone: "danger" });
  await vi.advanceTimersByTimeAsync(60_000);
  expect(press.read().said?.text).toBe("Not saved");
  vi.useRealTimers();
});
