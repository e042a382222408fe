// Counts small events that come many times a minute; the journal gets one summary of each count.
import * as v from "valibot";
import { parsed } from "../checked";
import { isWithin } from "../elapsed";
import * as storage from "../storage";
import { currentTrip, enqueue, getContext } from "./record";

const WINDOW_MS = 5 * 60_000;
const SAVE_DELAY_MS = 15_000;

const counterRecord = v.object({
  trip: v.string(),
  from: v.number(),
  to: v.number(),
  by: v.record(v.string(), v.number()),
});
type Counter = v.InferOutput<typeof counterRecord>;
const savedCounters = v.record(v.string(), v.fallback(v.nullable(counterRecord), null));

const open = new Map<string, Counter>();
let saveTimer: ReturnType<typeof setTimeout> | undefined;
/** The saved counters of the context's last run; where they lie is settled by the first count. */
let saved: { key: string; restored: Promise<void> } | undefined;

function emit(name: string, { by, from, to, trip }: Counter, why: string): void {
  const n = Object.values(by).reduce((sum, count) => sum + count, 0);
  if (n > 0) enqueue(`${name}_sum`, trip, { by, n, from, to, why, ctx: getContext() });
}

async function save(): Promise<void> {
  clearTimeout(saveTimer);
  saveTimer = undefined;
  if (!saved) return;
  // Before that the store still holds counts that nobody has read.
  await saved.restored;
  await storage.set(saved.key, JSON.stringify(Object.fromEntries(open)));
}

async function restore(key: string): Promise<void> {
  const counters = parsed(savedCounters, await storage.get(key)) ?? {};
  for (const [name, counter] of Object.entries(counters)) {
    if (!counter) continue;
    const current = open.get(name);
    if (current?.trip !== counter.trip) {
      emit(name, counter, "restore");
      continue;
    }
    for (const [key, count] of Object.entries(counter.by)) current.by[key] = (current.by[key] ?? 0) + count;
    current.from = Math.min(current.from, counter.from);
  }
}

/** Counts one occurrence of `key` under `name`. */
export function tally(name: string, key: string): void {
  if (!name) return;
  if (!saved) {
    const storeKey = `qv_navsum_${getContext()}`;
    saved = { key: storeKey, restored: restore(storeKey) };
    void save();
  }
  const now = Date.now();
  const trip = currentTrip();
  let counter = open.get(name);
  const isOther = counter && counter.trip !== trip;
  if (counter && isOther) emit(name, counter, "trip_change");
  if (!counter || isOther) counter = { trip, from: now, to: now, by: {} };
  open.set(name, counter);
  counter.by[key] = (counter.by[key] ?? 0) + 1;
  counter.to = now;
  const isDue = !isWithin(WINDOW_MS, counter.from, now);
  if (isDue) {
    emit(name, counter, "timer");
    open.delete(name);
  }
  // What was emitted leaves the store at once: the next run would count it a second time.
  if (isDue || isOther) void save();
  else saveTimer ??= setTimeout(save, SAVE_DELAY_MS);
}

/** Ends all counts of this context. */
export function flushSums(why = "flush"): void {
  if (open.size === 0) return;
  for (const [name, counter] of open) emit(name, counter, why);
  open.clear();
  void save();
}
