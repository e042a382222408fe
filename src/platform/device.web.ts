/*
 * Describes the browser as if it were a phone. Locale and font scale lie in controls that start
 * options can preset, while the window's size is read anew on each call. Without a document, fixed
 * values such as 412 by 915 stand in.
 */
import { controls, startOption } from "./browser/phone";
import type { Device } from "./device.types";

const inBrowser = typeof document !== "undefined";

export const deviceControls = controls("device", {
  /** The system's language, read when the app starts and the user has chosen none. */
  locale: startOption("locale") ?? (inBrowser ? navigator.language : "ru_RU"),
  fontScale: Number(startOption("fontScale") ?? 1),
});

export const device: Device = {
  osRelease: () => undefined,
  osVersion: () => "browser",
  apiLevel: () => 0,
  brand: () => undefined,
  model: () => "browser",
  window: () => ({
    width: inBrowser ? window.innerWidth : 412,
    height: inBrowser ? window.innerHeight : 915,
    pixelRatio: inBrowser ? window.devicePixelRatio : 1,
    fontScale: deviceControls.fontScale,
  }),
  locale: () => deviceControls.locale.replace("-", "_"),
};
