// Which stories and sights were told in the last month: they are not told again, also after a restart or by
// the other script context.
import * as v from "valibot";
import { recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/stored";

export const STORY_TTL_MS = 30 * 24 * 60 * 60_000;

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

export function markStorySaid(keys: readonly string[]): void {
  const now = Date.now();
  times = { ...times, ...Object.fromEntries(keys.filter(Boolean).map((key) => [key, now])) };
  void kept.change((old) => merged(old, times));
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
