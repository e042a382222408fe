/*
 * Works out the app's state from the page's visibility and full-screen events, and lets
 * appStateControls set it by hand. All of them go through become, which keeps the shared state and
 * tells the listeners.
 */
import type { AppState, AppStateName } from "./appState.types";
import { controls } from "./browser/phone";

const listeners = new Set<(state: AppStateName) => void>();
/**
 * Without a document the app starts as active.
 */
const visible = typeof document === "undefined" || document.visibilityState === "visible";
let state: AppStateName = visible ? "active" : "background";

function become(next: AppStateName): void {
  // Two sources may report the same state; listeners hear of changes only.
  if (next === state) return;
  state = next;
  // Goes through a copy, so a listener added meanwhile waits for the next change.
  for (const listener of [...listeners]) listener(next);
}

if (typeof document !== "undefined") {
  document.addEventListener("visibilitychange", () =>
    become(document.visibilityState === "visible" ? "active" : "background"),
  );
  // On Android a clip that fills the screen stands in a window of its own, before the app's.
  document.addEventListener("fullscreenchange", () =>
    become(document.fullscreenElement ? "background" : "active"),
  );
}

export const appStateControls = controls("app", {
  background: () => become("background"),
  foreground: () => become("active"),
});

export const appState: AppState = {
  current: () => state,
  onChange(listener) {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};
