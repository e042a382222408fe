import { useMemo } from "react";
import Svg, { Path, Rect } from "react-native-svg";
import { qrPath } from "./qrPath";

interface QrSvgProps {
  text: string;
  size: number;
  /** What a screen reader calls it. */
  label?: string;
}

/** A text as a QR code. One that stays the same is encoded once, however often its screen is drawn. */
export function QrSvg({ text, size, label }: QrSvgProps) {
  const { width, path } = useMemo(() => qrPath(text), [text]);
  return (
    <Svg width={size} height={size} viewBox={`0 0 ${width} ${width}`} aria-label={label}>
      <Rect width={width} height={width} fill="#fff" />
      <Path d={path} fill="#000" />
    </Svg>
  );
}
