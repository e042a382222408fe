import type { TextProps } from "react-native";

/** One line that is written smaller when it is too long, and cut off only below the least size. */
export interface FitTextProps extends Omit<TextProps, "numberOfLines"> {
  /** The least share of its font size, 0 to 1. */
  leastScale: number;
}
