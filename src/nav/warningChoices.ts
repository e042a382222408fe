// Which warnings the driver wants to hear.
import { KEYS } from "../core/config";
import { storedWord } from "../core/stored";

/** Warn of speed cameras when driving too fast, always or never. */
export type CamMode = "over" | "all" | "off";
export const { read: getCamMode, write: setCamMode } = storedWord<CamMode>(
  KEYS.camMode,
  ["off", "all"],
  "over",
);

/** Warn of driving faster than the limit. */
export type SpdWarn = "on" | "off";
export const { read: getSpdWarn, write: setSpdWarn } = storedWord<SpdWarn>(KEYS.spdWarn, ["off"], "on");
