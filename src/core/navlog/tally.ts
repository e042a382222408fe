// Counts small events that come many times a minute; the journal gets one summary of each count.
import * as v from "valibot";
import { KEYS } from "../config";
import { isWithin } from "../elapsed";
import { type Stored, stored } from "../kept/stored";
import { createLine } from "../line";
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
/** Where this context saves them; settled by the first count. */
let saved: Stored<v.InferOutput<typeof savedCounters>> | undefined;
/** The store still holds counts of the last run. */
let isLeft = true;
const inTurn = createLine();

function emit(name: string, { by, from, to, trip }: Counter, why: string): void {
  const n = Object.values(by).reduce((sum, count) => sum + count, 0);
  if (n > 0) enqueue(`${name}_sum`, trip, { by, n, from, to, why, ctx: getContext() });
}

/** The last run's counts of the same trip go on, all others are summed up. */
function restore(counters: v.InferOutput<typeof savedCounters>): void {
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

const save = (): Promise<void> =>
  inTurn(async () => {
    clearTimeout(saveTimer);
    saveTimer = undefined;
    const left = isLeft ? await saved?.lookUp() : {};
    if (left) {
      isLeft = false;
      restore(left);
      await saved?.write(Object.fromEntries(open));
    } else saveTimer ??= setTimeout(save, SAVE_DELAY_MS);
  });

/** Counts one occurrence of `key` under `name`. */
export function tally(name: string, key: string): void {
  if (!name) return;
  if (!saved) {
    saved = stored(KEYS.navSumPrefix + getContext(), savedCounters, {});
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
