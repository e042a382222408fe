import { AccessibilityInfo, Keyboard } from "react-native";
import type { TakeReader } from "./readerFocus.types";

export const takeReader: TakeReader = (view) => {
  Keyboard.dismiss();
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, "focus");
  // The phone's reader finds its way back by itself.
  return () => Keyboard.dismiss();
};
