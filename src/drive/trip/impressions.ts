// What content people were shown or told, and what they skipped or finished.
import * as v from "valibot";
import { createSmallNews } from "../../core/asking/smallNews";
import { KEYS } from "../../core/config";
import { here as hereNow } from "../../core/here/here";
import * as storage from "../../core/kept/storage";
import { logCoord } from "../../core/whatLeaves";
import { tripAlone } from "../../core/who/whose";
import { journal } from "./api";

const BATCH_MAX = 40;
const HERE_MS = 60_000;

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

const rows = createSmallNews({
  key: KEYS.journal,
  entry: Row,
  batchMax: BATCH_MAX,
  send: (batch, who) =>
    journal(
      batch.map(({ i, ...row }) => (who && row.trip ? { ...row, trip: tripAlone(row.trip) } : row)),
      who,
    ),
});
export const { flush, start } = rows;

let count = 0;

const degrees = (given: number | null | undefined, here: number | undefined): number | null => {
  const value = given ?? here;
  return value !== undefined && Number.isFinite(value) ? logCoord(value) : null;
};

export function push(t: ImpressionRow["t"], details: ImpressionDetails = {}): void {
  const { poi, cat, sfc, slot, dur } = details;
  const here = hereNow(HERE_MS);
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
  rows.add(row);
}

export function onTripEnd(): void {
  void flush();
}
