import { Vibration } from "react-native";
import type { Vibrate } from "./vibration.types";

export const vibrate: Vibrate = (durationMs) => {
  try {
    Vibration.vibrate(typeof durationMs === "number" ? durationMs : [...durationMs]);
  } catch {
    // Some devices have no motor, and some forbid its use.
  }
};
