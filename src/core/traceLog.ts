// A short account of what the app just did, for people to read: the last notes, newest first. What
// comes again and again within a minute is one entry with a count.
import * as v from "valibot";
import { listOf, parsed } from "./checked";
import { KEYS } from "./config";
import { createIds } from "./ids";
import { record } from "./navlog/record";
import { createState } from "./state";
import * as storage from "./storage";

const ENTRIES_MAX = 60;
const MERGE_MS = 60_000;
const SAVE_DELAY_MS = 1000;
const KIND_CHARS = 24;

const traceEntry = v.object({
  /** For a repeat: when it came last. */
  t: v.number(),
  m: v.string(),
  i: v.string(),
  /** A repeat's first time, count and key. */
  t0: v.optional(v.number()),
  n: v.optional(v.number()),
  k: v.optional(v.string()),
});
export type TraceEntry = v.InferOutput<typeof traceEntry>;

const state = createState<readonly TraceEntry[]>([]);
export const { read, onChange } = state;

const newId = createIds();
let isSaveDue = false;

async function stored(): Promise<readonly TraceEntry[]> {
  return parsed(listOf(traceEntry), await storage.get(KEYS.trace)) ?? [];
}

/** Both script contexts write the trace: each keeps the other's entries. */
function merged(mine: readonly TraceEntry[], theirs: readonly TraceEntry[]): readonly TraceEntry[] {
  const byId = new Map(mine.map((entry) => [entry.i, entry]));
  for (const entry of theirs) {
    const own = byId.get(entry.i);
    if (!own || (entry.n ?? 1) > (own.n ?? 1)) byId.set(entry.i, entry);
  }
  return [...byId.values()].sort((a, b) => b.t - a.t).slice(0, ENTRIES_MAX);
}

async function takeStored(): Promise<void> {
  const theirs = await stored();
  state.set(merged(read(), theirs));
}

async function save(): Promise<void> {
  await takeStored();
  await storage.set(KEYS.trace, JSON.stringify(read()));
}

function change(entries: readonly TraceEntry[]): void {
  state.set(entries.slice(0, ENTRIES_MAX));
  if (isSaveDue) return;
  isSaveDue = true;
  setTimeout(() => {
    isSaveDue = false;
    void save();
  }, SAVE_DELAY_MS);
}

let loaded: Promise<void> | undefined;

/** Reads the stored entries once per context. */
export async function load(): Promise<readonly TraceEntry[]> {
  loaded ??= takeStored();
  await loaded;
  return read();
}

/** The journal's kind for a note: its area before the colon, or its first word. */
function kindOf(text: string): string {
  const [area = ""] = /^[^:]+(?=:)|^[^ ]*/.exec(text) ?? [];
  const letters = area.toLowerCase().replace(/[^a-zа-яё0-9_-]/g, "");
  return letters.slice(0, KIND_CHARS) || "note";
}

export function note(text: string): void {
  if (!text) return;
  change([{ t: Date.now(), m: text, i: newId() }, ...read()]);
  record(kindOf(text), { m: text });
}

function recentBeat(key: string, now: number): TraceEntry | null {
  for (const entry of read()) {
    const elapsedMs = now - (entry.t0 ?? entry.t);
    if (elapsedMs >= MERGE_MS) return null;
    // After the clock was set back the newest entries lie in the future.
    if (entry.k === key && elapsedMs >= 0) return entry;
  }
  return null;
}

/** Notes something that repeats: within a minute of its first time one entry holds all of it. */
export function beat(key: string, text: string): void {
  if (!text) return;
  const now = Date.now();
  const current = recentBeat(key, now);
  if (current) {
    const next = { ...current, t: now, m: text, n: (current.n ?? 1) + 1 };
    change(read().map((entry) => (entry === current ? next : entry)));
    return;
  }
  change([{ t: now, m: text, i: newId(), t0: now, n: 1, k: key }, ...read()]);
  record(key.split(":", 1)[0] ?? key, { m: text });
}

export async function clear(): Promise<void> {
  state.set([]);
  await storage.set(KEYS.trace, "[]");
}

/** The local time of day, such as 08:05:30. */
export function clock(ms: number): string {
  const at = new Date(ms);
  return [at.getHours(), at.getMinutes(), at.getSeconds()].map((n) => String(n).padStart(2, "0")).join(":");
}

export function line({ m, n = 1, t, t0 = t }: TraceEntry): string {
  return n > 1 ? `${clock(t0)}-${clock(t)}  ${m} (x${n})` : `${clock(t)}  ${m}`;
}
