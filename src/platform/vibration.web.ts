import { happened } from "./browser/phone";
import type { Vibrate } from "./vibration.types";

export const vibrate: Vibrate = (durationMs) => {
  happened("vibrated", { durationMs });
  if (typeof navigator !== "undefined") navigator.vibrate?.(durationMs);
};
