import type { ViewProps } from "react-native";

/** Props of a view that neither finger, keyboard nor screen reader shall reach, with all that it holds. */
export const outOfReach = (isOut: boolean): ViewProps => ({
  pointerEvents: isOut ? "none" : "auto",
  importantForAccessibility: isOut ? "no-hide-descendants" : "auto",
});
