import { AccessibilityInfo } from "react-native";
import type { TakeReader } from "./readerFocus.types";

export const takeReader: TakeReader = (view) => {
  if (view) AccessibilityInfo.sendAccessibilityEvent(view, "focus");
  // The phone's reader finds its way back by itself.
  return () => {};
};
