import { type ComponentRef, useLayoutEffect, useRef } from "react";
import { StyleSheet, Text } from "react-native";
import type { FitTextProps } from "./FitText.types";
import { textScale } from "./textScale.web";

function shrink(line: HTMLElement, fullSize: number, leastScale: number): void {
  line.style.fontSize = `${fullSize}px`;
  const [room, needed] = [line.clientWidth, line.scrollWidth];
  if (needed <= room || room === 0) return;
  // Widths are whole numbers here: a little less than the share that fits, or the last letter is cut.
  const scale = Math.max(leastScale, (room / needed) * 0.99);
  line.style.fontSize = `${fullSize * scale}px`;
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
    if (line.parentElement) observer.observe(line.parentElement);
    return () => observer.disconnect();
  });
  return <Text {...props} ref={ref} numberOfLines={1} />;
}
