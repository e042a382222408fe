/*
 * Plays whole trips on fake timers and compares what the phone logged with the expected moments,
 * clips, volumes and vibration patterns. Each trip notes the log length and the clock before it
 * starts, so its entries stand apart from those of the trip before and its times count from zero.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { phoneLog } from "../../platform/browser/phone";
import { playStart, playStop } from "./engineSounds";
import { setSoundLevel } from "./voiceQueue";

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  return () => vi.useRealTimers();
});

test("the vehicle is heard at both ends of a trip, whatever the sound level", async () => {
  setSoundLevel("off");
  const trip = async (vehicle: string, stopTwiceAfterMs?: number) => {
    const before = phoneLog().length;
    const sinceMs = Date.now();
    playStart(vehicle);
    await vi.advanceTimersByTimeAsync(5000);
    playStop(vehicle);
    if (stopTwiceAfterMs) {
      await vi.advanceTimersByTimeAsync(stopTwiceAfterMs);
      playStop(vehicle);
    }
    await vi.advanceTimersByTimeAsync(5000);
    return phoneLog()
      .slice(before)
      .flatMap(({ what, atMs, durationMs, source, volume }) => {
        const name = /([\w-]+)\.mp3/.exec(String(source))?.[1];
        const said = what === "vibrated" ? String(durationMs) : `${name} ${volume}`;
        return what === "audio mode" ? [] : `${atMs - sinceMs}: ${said}`;
      });
  };
  expect(await trip("bike")).toEqual(["0: 120", "0: engine-car 1", "5000: 0,90,60,90", "5000: stop-car 1"]);
  // The first stop, at 5000, would switch the engine off at 6800. The second, at 6000, clears that
  // timer, so the clip comes once, at 6000 + 1800 = 7800.
  expect(await trip("moto", 1000)).toEqual([
    "0: 120",
    "0: engine-moto 1",
    "5000: 0,90,60,90",
    "5000: stop-moto-arrive 0.65",
    "6000: 0,90,60,90",
    "6000: stop-moto-arrive 0.65",
    "7800: stop-moto-off 0.85",
  ]);
});
