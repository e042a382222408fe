/*
 * Shrinks one line natively: at font scale 2, a `leastScale` of 0.8 becomes 0.4.
 */
import { PixelRatio, Text } from "react-native";
import type { FitTextProps } from "./FitText.types";

export function FitText({ leastScale, ...props }: FitTextProps) {
  const least = leastScale / Math.max(1, PixelRatio.getFontScale());
  return <Text {...props} numberOfLines={1} adjustsFontSizeToFit minimumFontScale={least} />;
}
