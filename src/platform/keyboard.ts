/*
 * Reduces React Native's keyboard events and measures to a single height, with 0 for hidden.
 */
import { Keyboard as Native } from "react-native";
import type { Keyboard } from "./keyboard.types";

export const keyboard: Keyboard = {
  read: () => (Native.isVisible() ? (Native.metrics()?.height ?? 0) : 0),
  onChange(listener) {
    const shown = Native.addListener("keyboardDidShow", ({ endCoordinates }) =>
      listener(endCoordinates.height),
    );
    // Both subscriptions belong to one listener, so the function returned below has to remove
    // both.
    const hidden = Native.addListener("keyboardDidHide", () => listener(0));
    return () => {
      shown.remove();
      hidden.remove();
    };
  },
  dismiss: () => Native.dismiss(),
};
