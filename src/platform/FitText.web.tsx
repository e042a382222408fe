import { type ComponentRef, useLayoutEffect, useRef } from "react";
import { StyleSheet, Text } from "react-native";
import type { FitTextProps } from "./FitText.types";
import { textScale } from "./textScale.web";

function shrink(line: HTMLElement, fullSize: number, leastScale: number): void {
  let scale = 1;
  line.style.fontSize = `${fullSize}px`;
  while (line.scrollWidth > line.clientWidth && line.clientWidth > 0 && scale > leastScale) {
    // Browsers round the widths of letters: what ought to fit may still be a little too long.
    scale = Math.max(leastScale, (scale * 0.99 * line.clientWidth) / line.scrollWidth);
    line.style.fontSize = `${fullSize * scale}px`;
  }
}

export function FitText({ leastScale, ...props }: FitTextProps) {
  const ref = useRef<ComponentRef<typeof Text>>(null);
  const fullSize = StyleSheet.flatten(props.style)?.fontSize ?? 14;
  // Measured before the browser paints, so that the line is never seen at its full size.
  useLayoutEffect(() => {
    const line = ref.current as unknown as HTMLElement;
    const fitLine = () => shrink(line, fullSize, leastScale / Math.max(1, textScale));
    fitLine();
    const observer = new ResizeObserver(fitLine);
    // Its own room changes with its neighbours, too.
    observer.observe(line);
    if (line.parentElement) observer.observe(line.parentElement);
    return () => observer.disconnect();
  });
  return <Text {...props} ref={ref} numberOfLines={1} />;
}
