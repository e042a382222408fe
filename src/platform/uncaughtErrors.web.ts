import { controls } from "./browser/phone";
import type { UncaughtErrors, UncaughtHandler } from "./uncaughtErrors.types";

let current: UncaughtHandler | null = null;

if (typeof document !== "undefined") {
  window.addEventListener("error", (event) => current?.(event.error ?? event.message, true));
  window.addEventListener("unhandledrejection", (event) => current?.(event.reason, false));
}

export const uncaughtErrorControls = controls("errors", {
  /** As if code of the app had thrown it and nobody had caught it. */
  raise: (error: unknown, isFatal = true) => current?.(error, isFatal),
});

export const uncaughtErrors: UncaughtErrors = {
  getHandler: () => current,
  setHandler(handler) {
    current = handler;
  },
};
