/*
 * Runs the knob's click with a stubbed sound session and player, and reads from the simulated
 * phone's log what vibrated and played.
 */
import { expect, test, vi } from "vitest";
import { audio } from "../../platform/audio";
import { phoneLog } from "../../platform/browser/phone";
import { tick } from "./tickSound";

const settled = () => new Promise((resolve) => setTimeout(resolve));

test("a click waits until other apps' music may go on, cuts the last one short, and sounds even when that one cannot be ended", async () => {
  const { promise, resolve } = Promise.withResolvers<void>();
  vi.spyOn(audio, "setMode").mockReturnValue(promise);
  tick();
  tick({ vibrate: false });
  // Both clicks still wait for the mode, but the vibration does not wait for it.
  await settled();
  expect(phoneLog("vibrated")).toMatchObject([{ durationMs: 30 }]);
  expect(phoneLog("played")).toEqual([]);
  resolve();
  await settled();
  expect(phoneLog("played")).toMatchObject([{ how: "removed", volume: 0.9 }, { volume: 0.9 }]);

  vi.spyOn(audio, "play").mockReturnValueOnce({
    remove() {
      throw new Error("The player is gone");
    },
  });
  tick();
  // The stub logs nothing and its `remove` throws here, yet this click still plays: two entries
  // become three.
  tick();
  await settled();
  expect(phoneLog("played")).toHaveLength(3);
});
