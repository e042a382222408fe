// How many bytes the app's own requests brought, by what they were for. Both script contexts count: each
// adds what it counted to the stored totals.
import * as v from "valibot";
import { recordOf } from "../checked";
import { KEYS } from "../config";
import { stored } from "../kept/stored";
import { createLine } from "../line";
import { caught } from "../navlog/record";
import { createListeners } from "../state/listeners";

/** In the order in which screens show them. */
export const CATS = ["map", "voice", "poi", "route", "ad", "other"] as const;
export type NetCategory = (typeof CATS)[number];
export type NetUsageCounters = Readonly<Record<NetCategory, number>>;

const SAVE_AFTER_MS = 900;
const NOTHING: NetUsageCounters = { map: 0, voice: 0, ad: 0, poi: 0, route: 0, other: 0 };

type Counts = Readonly<Partial<Record<string, number>>>;
const totals = stored<Counts>(
  KEYS.netUsage,
  recordOf(v.pipe(v.number(), v.finite())),
  NOTHING,
  caught("netusage.load"),
);

function sum(one: Counts, other: Counts, sign = 1): NetUsageCounters {
  const result = { ...NOTHING };
  for (const cat of CATS) result[cat] = (one[cat] ?? 0) + sign * (other[cat] ?? 0);
  return result;
}

/** The stored totals as this context last saw them, with what it has counted since. */
let counters = NOTHING;
let unsaved = NOTHING;
let isSaveDue = false;
const inTurn = createLine();
const listeners = createListeners(caught("netusage.saveLater.notify"));

export const read = (): NetUsageCounters => counters;
export const total = (): number => CATS.reduce((bytes, cat) => bytes + counters[cat], 0);
/** Told after every save and after `reset`. */
export const onChange = (listener: () => void): (() => void) => listeners.add(listener);

/** Changes the stored totals; they are the same when nothing was counted. */
const save = (): Promise<void> =>
  inTurn(async () => {
    const counted = unsaved;
    const hasCounted = CATS.some((cat) => counted[cat] > 0);
    const stored = await totals.change((before) => (hasCounted ? sum(before, counted) : before));
    unsaved = sum(unsaved, counted, -1);
    counters = sum(stored, unsaved);
  });

/** Brings in the stored totals. */
export async function load(): Promise<NetUsageCounters> {
  await save();
  listeners.tell();
  return counters;
}

export function add(category: NetCategory, bytes: number | null | undefined): void {
  if (!bytes || !(bytes > 0)) return;
  const counted = { ...NOTHING, [category]: bytes };
  counters = sum(counters, counted);
  unsaved = sum(unsaved, counted);
  if (isSaveDue) return;
  isSaveDue = true;
  setTimeout(async () => {
    isSaveDue = false;
    await save();
    listeners.tell();
  }, SAVE_AFTER_MS);
}

export async function reset(): Promise<void> {
  await inTurn(async () => {
    counters = NOTHING;
    unsaved = NOTHING;
    await totals.write(NOTHING);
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
