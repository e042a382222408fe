// Counts what comes of a highlighted point: seen on the map, opened, chosen as a destination, reached.

import * as v from "valibot";
import { failed } from "../../core/asking/server";
import { createSmallNews } from "../../core/asking/smallNews";
import { KEYS } from "../../core/config";
import { localDay } from "../../core/localDay";
import { hlEvents } from "../api";
import { isHighlighted } from "./highlights";

const KINDS = ["show", "open", "route", "arrive"] as const;
export type HighlightKind = (typeof KINDS)[number];
const BATCH = 200;

const events = createSmallNews({
  key: KEYS.highlightEvents,
  entry: v.object({ id: v.string(), t: v.picklist(KINDS), ts: v.number() }),
  batchMax: BATCH,
  waitingMax: 2000,
  sendAt: BATCH,
  send: async (batch, who) => !failed(await hlEvents(batch, who)),
});
export const { flush, start } = events;

/** The day on which each point was last counted as seen: once a day is enough. */
const seenOn = new Map<string, string>();

export function mark(id: string, t: HighlightKind): void {
  if (!isHighlighted(id)) return;
  if (t === "show") {
    const today = localDay();
    if (seenOn.get(id) === today) return;
    seenOn.set(id, today);
  }
  events.add({ id, t, ts: Date.now() });
}
