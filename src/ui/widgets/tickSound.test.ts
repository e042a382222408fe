/*
 * Checks, through the phone's log of sounds and vibrations, how one click deals with the player of
 * the click before.
 */
import { expect, test, vi } from "vitest";
import { audio } from "../../platform/audio";
import { phoneLog } from "../../platform/browser/phone";
import { tick } from "./tickSound";

test("a click cuts the last one short, and sounds even when that one cannot be ended", () => {
  tick();
  tick({ vibrate: false });
  expect(phoneLog("vibrated")).toMatchObject([{ durationMs: 30 }]);
  expect(phoneLog("played")).toMatchObject([{ how: "removed", volume: 0.9 }, { how: "loading" }]);

  // The first click below gets this player, which is not logged; the second must survive its throw
  // to bring the log from 2 to 3.
  vi.spyOn(audio, "play").mockReturnValueOnce({
    remove() {
      throw new Error("The player is gone");
    },
  });
  tick();
  tick();
  expect(phoneLog("played")).toHaveLength(3);
});
