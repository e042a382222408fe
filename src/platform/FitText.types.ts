import type { TextProps } from "react-native";

/** One line that is written smaller when it is too long, and cut off only below the least size. */
export interface FitTextProps extends Omit<TextProps, "numberOfLines"> {
  /** The least share of its font size, 0 to 1, before the user's enlargement of texts: better small than cut. */
  leastScale: number;
}
