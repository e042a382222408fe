import type { ReactNode } from "react";
import { type StyleProp, Text, type TextProps, type TextStyle } from "react-native";
import { FitText } from "../../platform/FitText";
import { textScale } from "../../platform/textScale";
import { FS, font, type Palette, usePalette } from "../theme";

interface TxtProps extends Pick<TextProps, "role" | "aria-label" | "aria-live" | "selectable"> {
  children?: ReactNode;
  c?: Palette;
  size?: number;
  weight?: string;
  /** Instead of the colour of main or dimmed text. */
  color?: string;
  dim?: boolean;
  center?: boolean;
  numberOfLines?: number;
  /** One line that is written smaller, down to this share of its size, before it is cut off. */
  fit?: number;
  /** Keeps its size however large the phone writes texts: in a picture, on a small badge, or where it is large anyhow. */
  fixed?: boolean;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** A run of text. */
export function Txt({
  c: own,
  size = FS.base,
  weight,
  color,
  dim,
  center,
  numberOfLines,
  fit,
  fixed = false,
  style,
  ...rest
}: TxtProps) {
  const c = usePalette(own);
  const scale = fixed ? 1 : textScale;
  const look: StyleProp<TextStyle> = [
    font(weight),
    {
      color: color || (dim ? c.muted : c.ink),
      fontSize: size * scale,
      lineHeight: Math.round(size * 1.35 * scale),
      textAlign: center ? "center" : "left",
    },
    style,
  ];
  if (fit !== undefined) return <FitText {...rest} leastScale={fit} style={look} />;
  return <Text {...rest} allowFontScaling={!fixed} numberOfLines={numberOfLines} style={look} />;
}
