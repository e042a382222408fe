import type { ReactNode } from "react";
import type { StyleProp, ViewStyle } from "react-native";

/** A view that ends at the window's foot, and above the on-screen keyboard while that is up. */
export interface AboveKeyboardProps {
  /** What its content leaves free for the system's bar: the keyboard covers the bar, and may cover this. */
  bottomInset: number;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
}
