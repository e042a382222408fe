// The points that the guide's scans brought: what can be told between two scans, and without a network.
import * as v from "valibot";
import { entriesOf, parsed } from "../core/checked";
import { bearingTo, haversine, isBehind, NARR_RANGE, shouldAnnounce } from "../core/here/geo";
import { isSpeakablePoi } from "../drive/placeNames";
import { NearbyPoint } from "./api";

const Entry = v.object({
  ...v.omit(NearbyPoint, ["emoji", "dist"]).entries,
  /** When it first came. */
  addedAt: v.fallback(v.number(), 0),
});
/** Its `m` and `bearing` are seen from where the server was asked. */
export type PoiBufferEntry = v.InferOutput<typeof Entry>;

/** As the driver sees it now. */
export interface Candidate extends PoiBufferEntry {
  distM: number;
  bearing: number;
}

type Told = ReadonlySet<string>;

export const MAX_BUFFER_SIZE = 100;
const PRUNE_BEHIND_M = 300;

/** In the order in which they first came. */
const buffer = new Map<string, PoiBufferEntry>();

export const size = (): number => buffer.size;
export const clear = (): void => buffer.clear();

const isSpeakable = ({ name, label, cat }: NearbyPoint): boolean => isSpeakablePoi(name || label, cat);

const merged = (old: PoiBufferEntry | undefined, item: NearbyPoint): PoiBufferEntry => ({
  id: item.id,
  lat: item.lat,
  lon: item.lon,
  cat: item.cat || old?.cat,
  name: item.name || old?.name,
  label: item.label || old?.label,
  what: item.what || old?.what,
  m: item.m ?? old?.m,
  bearing: item.bearing ?? old?.bearing,
  dir: item.dir || old?.dir,
  addedAt: old?.addedAt ?? Date.now(),
});

/** Takes in what a scan at the given position brought; gives the number of new points. */
export function ingest(
  items: readonly NearbyPoint[] | null | undefined,
  lat: number,
  lon: number,
  heading: number | null,
  told: Told,
): number {
  let added = 0;
  for (const item of items ?? []) {
    if (!item.id || !Number.isFinite(item.lat) || !Number.isFinite(item.lon)) continue;
    if (told.has(item.id)) continue;
    const old = buffer.get(item.id);
    // Most points come again and again, and to look at a name costs more than all the rest.
    const isKnown = old && old.name === item.name && old.label === item.label && old.cat === item.cat;
    if (!isKnown && !isSpeakable(item)) continue;
    if (!old) added++;
    buffer.set(item.id, merged(old, item));
  }
  if (buffer.size > MAX_BUFFER_SIZE) pruneToCapacity(lat, lon, heading, told);
  return added;
}

/** Lets go first of what was told, then of what lies behind, then of the farthest. */
function pruneToCapacity(lat: number, lon: number, heading: number | null, told: Told): void {
  const all = [...buffer.values()].map((entry) => ({
    id: entry.id,
    distM: haversine(lat, lon, entry.lat, entry.lon),
    isBehind: isBehind(bearingTo(lat, lon, entry.lat, entry.lon), heading),
  }));
  const leaving = [
    ...all.filter(({ id }) => told.has(id)),
    ...all.filter((entry) => entry.isBehind && entry.distM > PRUNE_BEHIND_M),
    ...all.sort((a, b) => b.distM - a.distM),
  ];
  for (const { id } of leaving) {
    if (buffer.size <= MAX_BUFFER_SIZE) return;
    buffer.delete(id);
  }
}

/** What is due to be told now, nearest first. */
export function getCandidates(
  lat: number,
  lon: number,
  heading: number | null,
  speedMs: number,
  told: Told,
): Candidate[] {
  const due: Candidate[] = [];
  for (const entry of buffer.values()) {
    if (told.has(entry.id)) continue;
    const distM = haversine(lat, lon, entry.lat, entry.lon);
    if (distM > NARR_RANGE) continue;
    const bearing = bearingTo(lat, lon, entry.lat, entry.lon);
    if (isBehind(bearing, heading)) continue;
    if (!shouldAnnounce({ distM, bearing, heading, speedMs, alreadySaid: false })) continue;
    // Names of areas may have become known since the point came.
    if (isSpeakable(entry)) due.push({ ...entry, distM, bearing });
  }
  return due.sort((a, b) => a.distM - b.distM);
}

export const serialize = (): string => JSON.stringify([...buffer.values()]);

/** Puts back what `serialize` gave; the result is the number of points. */
export function restore(text: string | null): number {
  const entries = parsed(entriesOf(Entry), text) ?? [];
  for (const entry of entries) buffer.set(entry.id, entry);
  return entries.length;
}
