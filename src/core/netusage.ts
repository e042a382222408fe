// How many bytes the app's own requests brought, by what they were for. Only a context that has read
// the totals may write them. One that has not (the background task's) leaves what it counted under a
// second key, from where `load` adds it to the totals.
import * as v from "valibot";
import { parsed, recordOf } from "./checked";
import { KEYS } from "./config";
import { createLine } from "./line";
import { createListeners } from "./listeners";
import { caught } from "./navlog/record";
import * as storage from "./storage";

/** In the order in which screens show them. */
export const CATS = ["map", "voice", "poi", "route", "ad", "other"] as const;
export type NetCategory = (typeof CATS)[number];
export type NetUsageCounters = Readonly<Record<NetCategory, number>>;

const NOTHING: NetUsageCounters = { map: 0, voice: 0, ad: 0, poi: 0, route: 0, other: 0 };
const StoredCounters = recordOf(v.pipe(v.number(), v.finite()));
const SAVE_AFTER_MS = 900;

let counters = NOTHING;
/** The part of `counters` that already lies under the second key. */
let left = NOTHING;
let knowsTotals = false;
let saving: ReturnType<typeof setTimeout> | undefined;
const inTurn = createLine();
const listeners = createListeners(caught("netusage.saveLater.notify"));

export const read = (): NetUsageCounters => counters;
export const total = (): number => CATS.reduce((sum, cat) => sum + counters[cat], 0);
/** Told after every save and after `reset`. */
export const onChange = (listener: () => void): (() => void) => listeners.add(listener);

const combine = (of: (cat: NetCategory) => number): NetUsageCounters => {
  const result = { ...NOTHING };
  for (const cat of CATS) result[cat] = of(cat);
  return result;
};

const stored = async (key: string): Promise<NetUsageCounters> => {
  const counts = parsed(StoredCounters, await storage.get(key), caught("netusage.load"));
  return combine((cat) => counts?.[cat] ?? 0);
};

async function save(): Promise<void> {
  if (knowsTotals) return storage.set(KEYS.netUsage, JSON.stringify(counters));
  const before = await stored(KEYS.netUsageLeft);
  const all = combine((cat) => before[cat] + counters[cat] - left[cat]);
  left = counters;
  await storage.set(KEYS.netUsageLeft, JSON.stringify(all));
}

async function takeStored(): Promise<void> {
  const totals = knowsTotals ? NOTHING : await stored(KEYS.netUsage);
  const others = await stored(KEYS.netUsageLeft);
  counters = combine((cat) => totals[cat] + others[cat] + counters[cat] - left[cat]);
  left = NOTHING;
  knowsTotals = true;
  if (CATS.every((cat) => others[cat] === 0)) return;
  await save();
  await storage.remove(KEYS.netUsageLeft);
}

/** Brings in the stored totals and what contexts without them counted. For the interface alone. */
export async function load(): Promise<NetUsageCounters> {
  await inTurn(takeStored);
  return counters;
}

export function add(category: NetCategory, bytes: number | null | undefined): void {
  if (!bytes || !(bytes > 0)) return;
  counters = { ...counters, [category]: counters[category] + bytes };
  if (saving) return;
  saving = setTimeout(() => {
    saving = undefined;
    void inTurn(save);
    listeners.tell();
  }, SAVE_AFTER_MS);
}

export async function reset(): Promise<void> {
  await inTurn(async () => {
    counters = NOTHING;
    left = NOTHING;
    knowsTotals = true;
    await save();
    await storage.remove(KEYS.netUsageLeft);
  });
  listeners.tell();
}

const POI_PATHS = ["/nearby", "/geocode", "/pois-box", "/geo-labels"];
const ROUTE_PATHS = ["/route", "/route-steps", "/routes"];

/** What a request is for, by its path; a query does not matter. */
export function catOf(path?: string | null): NetCategory {
  const bare = path?.split("?", 1)[0] ?? "";
  if (bare === "/say") return "voice";
  if (bare === "/ad") return "ad";
  if (POI_PATHS.includes(bare)) return "poi";
  if (ROUTE_PATHS.includes(bare)) return "route";
  return bare.startsWith("/mtile/") || bare.startsWith("/ttile/") ? "map" : "other";
}

function utf8Length(text: string): number {
  let bytes = 0;
  for (let i = 0; i < text.length; i++) {
    const unit = text.charCodeAt(i);
    // A surrogate pair, four bytes, counts as two units of two.
    const isSurrogate = unit >= 0xd800 && unit <= 0xdfff;
    bytes += unit < 0x80 ? 1 : unit < 0x800 || isSurrogate ? 2 : 3;
  }
  return bytes;
}

/** The size of a reply: what its header says, otherwise that of its text. */
export function sizeOf(headers: Pick<Headers, "get"> | null, text?: string | null): number {
  const announced = Number.parseInt(headers?.get("content-length") ?? "", 10);
  return announced >= 0 ? announced : utf8Length(text ?? "");
}

const KB = 1024;
const MB = KB * KB;

export function fmtBytes(n: number): string {
  if (n < KB) return `${n} B`;
  return n < MB ? `${Math.round(n / KB)} KB` : `${(n / MB).toFixed(1)} MB`;
}
