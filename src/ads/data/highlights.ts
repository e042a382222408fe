// Points of interest that their owners let stand out on the map for some days.

import { failed, hasReason } from "../../core/asking/server";
import { isWithin } from "../../core/elapsed";
import { caught } from "../../core/navlog/record";
import { createState, type Source } from "../../core/state/state";
import { errorText } from "../../core/trouble/errorText";
import { poiHighlight, poiHighlights } from "../api";

const SYNC_AGAIN_MS = 60_000;
const DAY_MS = 86_400_000;

/** When each highlight ends; null until anybody knew. */
type Known = ReadonlyMap<string, number> | null;
const state = createState<Known>(null, caught("poiHighlights.emit"));
export const highlights: Source<Known> = state;

let syncedMs = 0;
let isSyncing = false;

export async function sync(force = false): Promise<void> {
  const now = Date.now();
  if (isSyncing || (!force && isWithin(SYNC_AGAIN_MS, syncedMs, now))) return;
  isSyncing = true;
  const reply = await poiHighlights();
  isSyncing = false;
  if (failed(reply)) return;
  syncedMs = Date.now();
  if (reply.items)
    state.set(new Map(reply.items.flatMap(({ id, until }) => (until > now ? [[id, until]] : []))));
}

export const isHighlighted = (id: string): boolean => (state.read()?.get(id) ?? 0) > Date.now();
/** Undefined until the list was loaded or changed here: the server's own mark of a point counts so long. */
export const knownHighlight = (id: string): boolean | undefined =>
  state.read() === null ? undefined : isHighlighted(id);

export type Outcome = { ok: true } | { ok: false; error: string };

async function change(where: string, poiId: string, days: number): Promise<Outcome> {
  try {
    const reply = await poiHighlight(poiId, days);
    if (failed(reply)) return { ok: false, error: hasReason(reply) ? reply.error : "failed" };
    const next = new Map(state.read());
    if (days > 0) next.set(poiId, reply.until ?? Date.now() + Math.round(days * DAY_MS));
    else next.delete(poiId);
    state.set(next);
    return { ok: true };
  } catch (error) {
    caught(where)(error);
    return { ok: false, error: errorText(error) };
  }
}

export const setHighlight = (poiId: string, days: number) =>
  change("poiHighlights.setHighlight", poiId, days);
export const removeHighlight = (poiId: string) => change("poiHighlights.removeHighlight", poiId, 0);
