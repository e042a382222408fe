// A short account of what the app just did, for people to read: the last notes, newest first. What
// comes again and again within a minute is one entry with a count. It tells where somebody drove and what they heard,
// so it goes with them.
import * as v from "valibot";
import { entriesOf } from "../checked";
import { KEYS } from "../config";
import { isWithin } from "../elapsed";
import { createIds } from "../ids";
import { stored } from "../kept/stored";
import { record } from "../navlog/record";
import { twoDigits } from "../twoDigits";
import { createAccountState } from "../who/accountState";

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

const trace = stored<readonly TraceEntry[]>(KEYS.trace, entriesOf(traceEntry), []);
/** Newest first: in the order in which they came, whatever the clock said. */
const state = createAccountState<readonly TraceEntry[]>([]);
export const { read, onChange } = state;

const newId = createIds();
/** Ids of entries that the store does not have yet, or not as they are now. */
let unsaved = new Set<string>();
let isSaveDue = false;

/** Both script contexts write the trace: new entries come before the stored ones, and neither sets the other back. */
function merged(fresh: readonly TraceEntry[], all: readonly TraceEntry[]): readonly TraceEntry[] {
  const known = new Map(all.map((entry) => [entry.i, entry]));
  const latest = fresh.map((entry) => {
    const other = known.get(entry.i);
    return other && (other.n ?? 1) > (entry.n ?? 1) ? other : entry;
  });
  const ids = new Set(fresh.map(({ i }) => i));
  return [...latest, ...all.filter(({ i }) => !ids.has(i))].slice(0, ENTRIES_MAX);
}
const stillUnsaved = (): readonly TraceEntry[] => read().filter(({ i }) => unsaved.has(i));

async function save(): Promise<void> {
  isSaveDue = false;
  const fresh = stillUnsaved();
  unsaved = new Set();
  const all = await trace.change((before) => merged(fresh, before));
  state.set(merged(stillUnsaved(), all));
}

/** Puts an entry on top, in place of the one that it continues. */
function put(entry: TraceEntry): void {
  unsaved.add(entry.i);
  state.set(merged([entry], read()));
  if (isSaveDue) return;
  isSaveDue = true;
  setTimeout(() => void save(), SAVE_DELAY_MS);
}

let isLoaded = false;

/** Reads the stored entries once per context. */
export async function load(): Promise<readonly TraceEntry[]> {
  const all = isLoaded ? undefined : await trace.lookUp();
  if (all) {
    isLoaded = true;
    state.set(merged(stillUnsaved(), all));
  }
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
  put({ t: Date.now(), m: text, i: newId() });
  record(kindOf(text), { m: text });
}

function recentBeat(key: string, now: number): TraceEntry | null {
  for (const entry of read()) {
    // After the clock was set back, older entries seem to be of this minute again.
    if (!isWithin(MERGE_MS, entry.t0 ?? entry.t, now)) return null;
    if (entry.k === key) return entry;
  }
  return null;
}

/** Notes something that repeats: within a minute of its first time one entry holds all of it. */
export function beat(key: string, text: string): void {
  if (!text) return;
  const now = Date.now();
  const current = recentBeat(key, now);
  if (current) {
    put({ ...current, t: now, m: text, n: (current.n ?? 1) + 1 });
    return;
  }
  put({ t: now, m: text, i: newId(), t0: now, n: 1, k: key });
  record(key.split(":", 1)[0] ?? key, { m: text });
}

export async function clear(): Promise<void> {
  unsaved = new Set();
  state.set([]);
  await trace.write([]);
}

/** The local time of day, such as 08:05:30. */
export function clock(ms: number): string {
  const at = new Date(ms);
  return [at.getHours(), at.getMinutes(), at.getSeconds()].map(twoDigits).join(":");
}

export function line({ m, n = 1, t, t0 = t }: TraceEntry): string {
  return n > 1 ? `${clock(t0)}-${clock(t)}  ${m} (x${n})` : `${clock(t)}  ${m}`;
}
