import { type ComponentRef, useLayoutEffect, useRef } from "react";
import { Text } from "react-native";
import type { FitTextProps } from "./FitText.types";

/** Measured before the browser paints, so that the line is never seen at its full size. */
function shrink(line: HTMLElement, leastScale: number): void {
  line.style.removeProperty("font-size");
  const [room, needed] = [line.clientWidth, line.scrollWidth];
  if (needed <= room || room === 0) return;
  const size = Number.parseFloat(getComputedStyle(line).fontSize);
  line.style.fontSize = `${size * Math.max(leastScale, (room / needed) * 0.995)}px`;
}

export function FitText({ leastScale, ...props }: FitTextProps) {
  const ref = useRef<ComponentRef<typeof Text>>(null);
  useLayoutEffect(() => {
    const line = ref.current as unknown as HTMLElement;
    shrink(line, leastScale);
    const parent = line.parentElement;
    if (!parent) return;
    const observer = new ResizeObserver(() => shrink(line, leastScale));
    observer.observe(parent);
    return () => observer.disconnect();
  });
  return <Text {...props} ref={ref} numberOfLines={1} />;
}
