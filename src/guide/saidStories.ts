// Which stories and sights were told in the last month: they are not told again, also after a restart or by
// the other script context.
import * as v from "valibot";
import { recordOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";

const STORY_TTL_MS = 30 * 24 * 60 * 60_000;

type Times = Readonly<Record<string, number>>;

const kept = stored<Times>(KEYS.saidStories, recordOf(v.pipe(v.number(), v.finite())), {});
let times: Times = {};

/** After the clock was set back, what was just told lies in the future. */
const isRecent = (atMs: number | undefined, nowMs: number): boolean =>
  atMs !== undefined && Math.abs(nowMs - atMs) < STORY_TTL_MS;

function merged(a: Times, b: Times): Times {
  const now = Date.now();
  const all: Record<string, number> = {};
  for (const [key, atMs] of [...Object.entries(a), ...Object.entries(b)]) {
    if (isRecent(atMs, now)) all[key] = Math.max(atMs, all[key] ?? 0);
  }
  return all;
}

let lastRead: Times | undefined;

/** Learns what the other script context told. */
export async function loadSaidStories(): Promise<void> {
  const read = await kept.read();
  if (read !== lastRead) times = merged(times, read);
  lastRead = read;
}

/**
 * Marks a story or sight as told, before it is; gives whether this script context may tell it. When both come to
 * it at the same moment, the later mark stays, and only whose mark it is speaks.
 */
export async function claimStory(keys: readonly string[]): Promise<boolean> {
  // Never the same in two contexts.
  const mark = Date.now() + Math.random();
  const own = Object.fromEntries(keys.filter(Boolean).map((key) => [key, mark]));
  times = { ...times, ...own };
  const isTaken = (old: Times) =>
    Object.keys(own).some((key) => isRecent(old[key], mark) && old[key] !== mark);
  await kept.change((old) => (isTaken(old) ? old : merged(old, own)));
  const stored = await kept.lookUp();
  return !stored || !isTaken(stored);
}

/** They say where somebody has been, and are new to whoever listens next. */
export async function forgetStories(): Promise<void> {
  times = {};
  await kept.remove();
}

export const hasRecentStory = (key: string): boolean => isRecent(times[key], Date.now());

/** Titles that differ only in case, blanks and marks are one story. */
export const storyNorm = (text: string): string =>
  text
    .toLowerCase()
    .replaceAll("ё", "е")
    .replace(/[^a-zа-я0-9\u0e00-\u0e7f]/g, "");

/** The key that a story and a sight of the same name share; empty when the name says too little. */
export function sightNameKey(name: string): string {
  const norm = storyNorm(name);
  return norm.length < 3 ? "" : `sightname:${norm}`;
}
