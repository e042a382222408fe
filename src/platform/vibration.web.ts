/*
 * Records each vibration and passes it to the browser where it can vibrate; [0, 200, 100, 200]
 * goes on as [200, 100, 200].
 */
import { happened } from "./browser/phone";
import type { Vibrate } from "./vibration.types";

export const vibrate: Vibrate = (durationMs) => {
  happened("vibrated", { durationMs });
  // A browser's pattern begins with vibrating.
  const pattern = typeof durationMs === "number" ? durationMs : durationMs.slice(1);
  if (typeof navigator !== "undefined") navigator.vibrate?.(pattern);
};
