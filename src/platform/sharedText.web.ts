/*
 * Plays the app that shares a text: brings this one to the foreground and tells the listeners, or
 * keeps the text for the first to come.
 */
import { appStateControls } from "./appState.web";
import { controls, startOption } from "./browser/phone";
import type { SharedText } from "./sharedText.types";

const listeners = new Set<(text: string) => void>();
let waiting = startOption("shared");

/** Another app shares a text with this one. */
controls("share", (text: string): void => {
  appStateControls.foreground();
  // One text waits at most; a newer one replaces it.
  if (!listeners.size) waiting = text;
  for (const listener of [...listeners]) listener(text);
});

export const sharedText: SharedText = {
  onText(listener) {
    listeners.add(listener);
    // Runs after onText has returned, and skips a listener removed meanwhile.
    queueMicrotask(() => {
      if (waiting === null || !listeners.has(listener)) return;
      const text = waiting;
      waiting = null;
      listener(text);
    });
    return () => listeners.delete(listener);
  },
};
