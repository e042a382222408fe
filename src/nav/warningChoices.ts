// Which warnings the driver wants to hear.
import { KEYS } from "../core/config";
import { storedWord } from "../core/kept/stored";

/** Warn of speed cameras when driving too fast, always or never. */
export type CamMode = "over" | "all" | "off";
export const camMode = storedWord<CamMode>(KEYS.camMode, ["off", "all"], "over");
export const { read: getCamMode, write: setCamMode } = camMode;

/** Warn of driving faster than the limit. */
export type SpdWarn = "on" | "off";
export const spdWarn = storedWord<SpdWarn>(KEYS.spdWarn, ["off"], "on");
export const getSpdWarn = spdWarn.read;
