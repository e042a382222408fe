import { useSyncExternalStore } from "react";
import { View } from "react-native";
import type { AboveKeyboardProps } from "./AboveKeyboard.types";
import { controls } from "./browser/phone";

// A phone's browser shows the keyboard over the page and tells how much of the page is left in sight;
// where there is no such keyboard, a test can put one up.
let coveredHeight = 0;
const listeners = new Set<() => void>();

function cover(height: number): void {
  coveredHeight = Math.max(0, Math.round(height));
  for (const listener of [...listeners]) listener();
}

const sight = typeof window === "undefined" ? null : window.visualViewport;
// Only when it changes: to ask for these measures makes the browser lay out the page at once.
sight?.addEventListener("resize", () => cover(window.innerHeight - sight.height * sight.scale));

controls("keyboard", { show: (height = 300) => cover(height), hide: () => cover(0) });

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  return () => listeners.delete(listener);
}

export function AboveKeyboard({ bottomInset, style, children }: AboveKeyboardProps) {
  const covered = useSyncExternalStore(subscribe, () => coveredHeight);
  return <View style={[style, { paddingBottom: Math.max(0, covered - bottomInset) }]}>{children}</View>;
}
