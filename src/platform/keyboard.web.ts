import { controls } from "./browser/phone";
import type { Keyboard } from "./keyboard.types";

// A phone's browser shows the keyboard over the page and tells how much of the page is left in sight;
// where there is no such keyboard, a test can put one up.
let coveredHeight = 0;
const listeners = new Set<(height: number) => void>();

function cover(height: number): void {
  coveredHeight = Math.max(0, Math.round(height));
  for (const listener of [...listeners]) listener(coveredHeight);
}

const sight = typeof window === "undefined" ? null : window.visualViewport;
// Only when it changes: to ask for these measures makes the browser lay out the page at once.
sight?.addEventListener("resize", () => cover(window.innerHeight - sight.height * sight.scale));

controls("keyboard", { show: (height = 300) => cover(height), hide: () => cover(0) });

export const keyboard: Keyboard = {
  read: () => coveredHeight,
  onChange(listener) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
  dismiss() {
    if (sight && document.activeElement instanceof HTMLElement) document.activeElement.blur();
    cover(0);
  },
};
