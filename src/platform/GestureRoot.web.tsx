import { useEffect } from "react";
import { View, type ViewProps } from "react-native";

/** What answers to a press. */
const ANSWERS = "[role], a, canvas, input, textarea";

const CLICK = ["mousedown", "mouseup", "click"] as const;

/** While the page is busy, the next finger may come down before the browser has clicked for the last one. */
const NEXT_MS = 1000;

/**
 * When a finger leaves, a browser clicks on whatever lies there by then. As on a phone, a touch is for what the
 * finger came down on, or for nobody.
 */
function keepTouchesInPlace(): () => void {
  let touched: readonly EventTarget[] = [];
  let touchedMs = Number.NEGATIVE_INFINITY;
  let isAside = false;
  const touch = (event: PointerEvent): void => {
    const isNext = event.timeStamp - touchedMs < NEXT_MS;
    touched = [...(isNext ? touched : []), ...event.composedPath()];
    touchedMs = event.timeStamp;
  };
  const click = (event: MouseEvent): void => {
    const { type, target, detail } = event;
    if (type === "mousedown" && target instanceof Element)
      isAside = touched.length > 0 && !touched.includes(target.closest(ANSWERS) ?? target);
    // Without a count it comes from the keyboard.
    if (isAside && detail > 0) event.stopPropagation();
    if (type === "click") touched = [];
  };
  window.addEventListener("pointerdown", touch, true);
  for (const type of CLICK) window.addEventListener(type, click, true);
  return () => {
    window.removeEventListener("pointerdown", touch, true);
    for (const type of CLICK) window.removeEventListener(type, click, true);
  };
}

/** Stands once around the whole app. */
export function GestureRoot(props: ViewProps) {
  useEffect(keepTouchesInPlace, []);
  return <View {...props} />;
}
