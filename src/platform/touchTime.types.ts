import type { GestureResponderEvent } from "react-native";

/** The clock by which the phone notes what a finger does: a busy app hears of it late. */
export interface TouchTime {
  /** Not a number when no finger did it, but a keyboard or a screen reader. */
  of(event: Pick<GestureResponderEvent, "nativeEvent">): number;
  now(): number;
}
