/*
 * Presses the sound button and switches the guide mode, then compares what the controls show with
 * what the voice queue and the store hold.
 */
import { expect, test, vi } from "vitest";
import { isMuted, soundLevel } from "../../drive/voice/voiceQueue";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import * as notes from "../../ui/kit/note";
import { cycleSound, read, setGuideMode } from "./voiceControls";

emptyPhone();

test("the sound button goes from everything to alerts to silence and back", async () => {
  // The level starts at "all", so the third press comes back to it.
  const heard = [0, 1, 2].map(() => {
    cycleSound();
    return [read().level, soundLevel(), isMuted(), notes.read() !== ""];
  });
  expect(heard.map(([level]) => level)).toEqual(["alerts", "off", "all"]);
  expect(heard[0]).toEqual(["alerts", "alerts", false, true]);
  expect(heard[1]?.[2]).toBe(true);
  await vi.advanceTimersByTimeAsync(3000);
  expect(notes.read()).toBe("");
});

test("the guide mode is kept, and follows when another screen changes it", async () => {
  await setGuideMode("companion");
  expect(webStorage().getItem("kv:qv_mode")).toBe("companion");
  // Goes past setGuideMode, as another screen would.
  const { setMode } = await import("../../guide/guideMode");
  await setMode("guide");
  expect(read().mode).toBe("guide");
  // This would return early and store nothing if read() still said "companion" from before.
  await setGuideMode("companion");
  expect(webStorage().getItem("kv:qv_mode")).toBe("companion");
});
