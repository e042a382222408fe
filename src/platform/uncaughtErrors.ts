import type { UncaughtErrors, UncaughtHandler } from "./uncaughtErrors.types";

interface ErrorUtils {
  getGlobalHandler(): UncaughtHandler | null;
  setGlobalHandler(handler: UncaughtHandler): void;
}

/** React Native puts it on the global object before any of our code runs. */
const utils = (globalThis as unknown as { ErrorUtils: ErrorUtils }).ErrorUtils;

export const uncaughtErrors: UncaughtErrors = {
  getHandler: () => utils.getGlobalHandler(),
  setHandler: (handler) => utils.setGlobalHandler(handler),
};
