// Clips that people upload. As with any server, one plays only a while after it came in.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { type Film, filmOf } from "../films/fragments.ts";
import { accountBy } from "../people/accounts.ts";
import { inWorld, type World } from "../world.ts";
import { view } from "./pictures.ts";

export interface Clip {
  id: string;
  /** An account's id. */
  by: string;
  /** In pixels; 0 when unknown. */
  w: number;
  h: number;
  /** Null until it came in. */
  file: Buffer | null;
  /** As it can be streamed; null for a file that only plays whole. */
  film: Film | null;
  /** When it can be played. */
  readyMs: number;
}

export const SECONDS_MAX = 60;
/** So long the server works on a clip. */
const WORK_MS = 7000;

const [W, H] = [360, 640];
/** One that is there from the start. */
export const WAVES = { id: "waves", w: W, h: H, still: view(7, W, H) };

export const clipsOf = inWorld((world) => {
  const waves = emptyClip(WAVES.id, accountBy(world, "handle", "nui")?.id ?? "");
  try {
    fill(world, waves, readFileSync(join(import.meta.dirname, "../films/waves.mp4")));
  } catch {
    // It is just being filmed.
  }
  return new Map([[waves.id, Object.assign(waves, { readyMs: 0 })]]);
});

export const emptyClip = (id: string, by: string): Clip => ({
  id,
  by,
  w: 0,
  h: 0,
  file: null,
  film: null,
  readyMs: 0,
});

/** The file came in. */
export function fill(world: World, clip: Clip, file: Buffer): void {
  const film = filmOf(file);
  Object.assign(clip, { file, film, w: film?.w ?? 0, h: film?.h ?? 0, readyMs: world.nowMs() + WORK_MS });
}

const [MP4, WEBM] = ["ftyp", "\x1aE\xdf\xa3"] as const;

/** "error" for a file that is no clip. */
export function stateOf({ nowMs }: World, { file, readyMs }: Clip): "empty" | "working" | "ready" | "error" {
  if (!file) return "empty";
  if (readyMs > nowMs()) return "working";
  const isClip = file.toString("latin1", 4, 8) === MP4 || file.toString("latin1", 0, 4) === WEBM;
  return isClip ? "ready" : "error";
}
