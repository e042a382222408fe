import { useSyncExternalStore } from "react";
import { View } from "react-native";
import type { AboveKeyboardProps } from "./AboveKeyboard.types";
import { controls } from "./browser/phone";

// A phone's browser shows the keyboard over the page and tells how much of the page is left in sight;
// where there is no such keyboard, a test can put one up.
let simulatedHeight = 0;
const listeners = new Set<() => void>();

function showKeyboard(height: number): void {
  simulatedHeight = height;
  for (const listener of [...listeners]) listener();
}

controls("keyboard", { show: (height = 300) => showKeyboard(height), hide: () => showKeyboard(0) });

function subscribe(listener: () => void): () => void {
  listeners.add(listener);
  window.visualViewport?.addEventListener("resize", listener);
  return () => {
    listeners.delete(listener);
    window.visualViewport?.removeEventListener("resize", listener);
  };
}

function coveredHeight(): number {
  const sight = window.visualViewport;
  const covered = sight ? window.innerHeight - sight.height * sight.scale : 0;
  return Math.max(simulatedHeight, Math.round(covered));
}

export function AboveKeyboard({ bottomInset, style, children }: AboveKeyboardProps) {
  const covered = useSyncExternalStore(subscribe, coveredHeight, () => 0);
  return <View style={[style, { paddingBottom: Math.max(0, covered - bottomInset) }]}>{children}</View>;
}
