// What content people were shown or told, and what they skipped or finished. Rows wait in memory and go to the
// server together; those that wait when the app leaves the foreground are kept for the next run.
import * as v from "valibot";
import { entriesOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { lastFix } from "../../core/position";
import { logCoord } from "../../core/privacy";
import * as storage from "../../core/storage";
import { stored } from "../../core/stored";
import { appState } from "../../platform/appState";
import { journal } from "./api";

const BATCH_MAX = 40;
const SEND_AT = 20;
const SEND_DELAY_MS = 60_000;
const QUEUE_MAX = 200;
const KEPT_MAX = 300;

const orNull = <T>(schema: v.GenericSchema<unknown, T>) => v.fallback(v.nullable(schema), null);
const Row = v.object({
  t: v.picklist(["shown", "skip", "done"]),
  /** The content's id and category. */
  poi: orNull(v.string()),
  cat: orNull(v.string()),
  lat: orNull(v.number()),
  lon: orNull(v.number()),
  /** Where it happened: "voice" or "story". */
  sfc: orNull(v.string()),
  slot: orNull(v.string()),
  /** In seconds. */
  dur: orNull(v.number()),
  trip: orNull(v.string()),
  ts: v.number(),
  /** Tells rows apart on the phone. */
  i: v.string(),
});
export type ImpressionRow = v.InferOutput<typeof Row>;

export interface ImpressionDetails {
  poi?: string | number | null;
  cat?: string | null;
  /** Without them the last position counts. */
  lat?: number | null;
  lon?: number | null;
  sfc?: string | null;
  slot?: string | null;
  dur?: number | null;
}

const kept = stored<readonly ImpressionRow[]>(KEYS.journal, entriesOf(Row), []);

let queue: readonly ImpressionRow[] = [];
let count = 0;
let timer: ReturnType<typeof setTimeout> | undefined;
/** The store holds rows of this run. */
let isKept = false;

const degrees = (given: number | null | undefined, here: number | undefined): number | null => {
  const value = given ?? here;
  return value !== undefined && Number.isFinite(value) ? logCoord(value) : null;
};

export function push(t: ImpressionRow["t"], details: ImpressionDetails = {}): void {
  const { poi, cat, sfc, slot, dur } = details;
  const here = lastFix();
  const ts = Date.now();
  const trip = storage.peek(KEYS.tripId);
  // The other script context may have begun one: the next row will know.
  if (!trip) void storage.get(KEYS.tripId);
  const row: ImpressionRow = {
    t,
    poi: poi === null || poi === undefined ? null : String(poi),
    cat: cat || null,
    lat: degrees(details.lat, here?.lat),
    lon: degrees(details.lon, here?.lon),
    sfc: sfc || null,
    slot: slot || null,
    dur: typeof dur === "number" ? Math.round(dur) : null,
    trip: trip || null,
    ts,
    i: `${ts.toString(36)}_${(count++).toString(36)}`,
  };
  queue = [...queue, row];
  if (queue.length >= SEND_AT) void flush();
  else timer ??= setTimeout(flush, SEND_DELAY_MS);
}

/** Sends the oldest rows, as many as go into one request. */
export async function flush(): Promise<void> {
  clearTimeout(timer);
  timer = undefined;
  const batch = queue.slice(0, BATCH_MAX);
  if (batch.length === 0) return;
  queue = queue.slice(BATCH_MAX);
  if (!(await journal(batch.map(({ i, ...row }) => row)))) {
    if (queue.length < QUEUE_MAX) queue = [...batch, ...queue];
    return;
  }
  // The next run would send them again.
  const sent = new Set(batch.map(({ i }) => i));
  if (isKept) await kept.change((rows) => rows.filter(({ i }) => !sent.has(i)));
}

async function keep(): Promise<void> {
  if (queue.length === 0) return;
  isKept = true;
  const waiting = queue;
  await kept.change((rows) => {
    const byId = new Map([...rows, ...waiting].map((row) => [row.i, row]));
    return [...byId.values()].sort((a, b) => a.ts - b.ts).slice(-KEPT_MAX);
  });
}

async function takeUp(): Promise<void> {
  const left = await kept.read();
  if (left.length === 0) return;
  await kept.write([]);
  queue = [...left, ...queue].slice(-QUEUE_MAX);
  await flush();
}

let isStarted = false;

/** Takes up what the last run left. */
export function start(): void {
  if (isStarted) return;
  isStarted = true;
  void takeUp();
  appState.onChange((state) => {
    if (state === "active") return;
    // First: the app may end before an answer comes.
    void keep();
    void flush();
  });
}

export function onTripEnd(): void {
  void flush();
}
