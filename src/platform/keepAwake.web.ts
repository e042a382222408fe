import { begun } from "./browser/phone";
import type { KeepAwake } from "./keepAwake.types";

export const keepAwake: KeepAwake = () => {
  const event = begun("kept awake");
  let lock: WakeLockSentinel | undefined;
  let isOver = false;
  // A browser takes it back whenever the page is hidden, and gives it only while the page is seen.
  const ask = async () => {
    if (document.visibilityState !== "visible") return;
    lock = await navigator.wakeLock?.request("screen").catch(() => undefined);
    if (isOver) await lock?.release();
  };
  document.addEventListener("visibilitychange", ask);
  void ask();
  return () => {
    isOver = true;
    event["end"] = "let sleep";
    document.removeEventListener("visibilitychange", ask);
    void lock?.release();
  };
};
