// Clips that people upload. As with any server, one plays only a while after it came in.
import { inWorld } from "./world.ts";

export interface Clip {
  id: string;
  /** An account's id. */
  by: string;
  /** In pixels; 0 when unknown. */
  w: number;
  h: number;
  /** Null until it came in. */
  bytes: Buffer | null;
  /** When it can be played. */
  readyMs: number;
}

export const SECONDS_MAX = 60;
/** So long the server works on a clip. */
export const WORK_MS = 7000;

export const clipsOf = inWorld(() => new Map<string, Clip>());
