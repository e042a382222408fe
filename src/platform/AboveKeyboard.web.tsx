/*
 * Pads its content by what the keyboard store says is covered, and scrolls the focused field into
 * sight when that changes.
 */
import { type ComponentRef, useLayoutEffect, useRef, useSyncExternalStore } from "react";
import { View } from "react-native";
import type { AboveKeyboardProps } from "./AboveKeyboard.types";
import { keyboard } from "./keyboard.web";

export function AboveKeyboard({ bottomInset, style, children }: AboveKeyboardProps) {
  const area = useRef<ComponentRef<typeof View>>(null);
  const covered = useSyncExternalStore(keyboard.onChange, keyboard.read);
  // Runs once the new padding is in the page but before it is painted, so the scroll reckons with
  // the space that is left.
  useLayoutEffect(() => {
    const field = document.activeElement as HTMLElement;
    const isInside = (area.current as unknown as HTMLElement).contains(field);
    if (covered === 0 || !isInside) return;
    // A phone brings what is being written in back into sight by itself.
    field.style.scrollMargin = "16px";
    // "nearest" scrolls no further than needed, and not at all for a field already in sight.
    field.scrollIntoView({ block: "nearest" });
  }, [covered]);
  // The inset is already free, so 300 covered with an inset of 34 adds 266. Without a keyboard the
  // difference is negative and counts as 0.
  return (
    <View ref={area} style={[style, { paddingBottom: Math.max(0, covered - bottomInset) }]}>
      {children}
    </View>
  );
}
