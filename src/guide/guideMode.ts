import { KEYS } from "../core/config";
import { storedWord } from "../core/kept/stored";

/** The companion tells all along the way, the guide on arrival and when asked. */
export type GuideMode = "guide" | "companion";

export const guideMode = storedWord<GuideMode>(KEYS.mode, ["companion"], "guide");
export const { read: getMode, write: setMode } = guideMode;
