// What may leave the device, and how precisely: rounded positions, and a name for the device that
// changes every day.
import { sha256 } from "@noble/hashes/sha2.js";
import { bytesToHex, utf8ToBytes } from "@noble/hashes/utils.js";

/** About 11 m: the journal and the identity of requests. */
export const LOG_COORD_DIGITS = 4;
/** About 1 km: services that need no more than the area. */
export const OUT_COORD_DIGITS = 2;

/** Frequent journal events of little value: the first to go when the journal's queue is full. */
export const GLUE_KINDS: ReadonlySet<string> = new Set(["coords", "fix", "track", "man_dist"]);
/** Journal events that say where the device was: without a position they take the last fix's. */
export const COORD_KINDS: ReadonlySet<string> = new Set(["coords", "fix", "track"]);

const CRASH_SALT = "tvk-crash|";
const CRASH_KEY_DIGITS = 24;

export function coarseCoord(degrees: number, digits: number = OUT_COORD_DIGITS): number {
  const factor = 10 ** digits;
  // Adding 0 turns a negative zero into a plain one.
  return Math.round(degrees * factor) / factor + 0;
}

export const logCoord = (degrees: number): number => coarseCoord(degrees, LOG_COORD_DIGITS);

export const mayBorrowLastFix = (kind: string): boolean => COORD_KINDS.has(kind);

/** The UTC calendar date, such as 2024-03-05. */
export const utcDay = (timeMs: number = Date.now()): string => new Date(timeMs).toISOString().slice(0, 10);

/** Stands for the device in crash reports: the same throughout a UTC day, another one the next day. */
export function crashDevKey(deviceId: string, day: string = utcDay()): string {
  if (!deviceId) return "";
  return bytesToHex(sha256(utf8ToBytes(`${CRASH_SALT}${day}|${deviceId}`))).slice(0, CRASH_KEY_DIGITS);
}
