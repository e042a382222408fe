// Tells the server what became of each ad on this phone: heard, seen, closed, pressed.
import * as v from "valibot";
import { failed } from "../../core/asking/server";
import { createSmallNews } from "../../core/asking/smallNews";
import { number, record, text } from "../../core/checked";
import { KEYS } from "../../core/config";
import { ANY_AGE_MS, here as hereNow } from "../../core/here/here";
import { coarseCoord } from "../../core/whatLeaves";
import { adEvents, type DriveAd } from "../api";

/**
 * One list gives both the type and the check in the entry's schema, so the two cannot drift apart.
 */
const KINDS = ["play", "view", "close", "click", "via", "save"] as const;
export type AdEventKind = (typeof KINDS)[number];

const events = createSmallNews({
  key: KEYS.adEvents,
  entry: v.object({
    t: v.picklist(KINDS),
    c: text,
    cr: text,
    ts: v.number(),
    lat: number,
    lon: number,
    meta: record({ a: text }),
  }),
  waitingMax: 200,
  delayMs: 6000,
  // True tells the queue that the batch arrived; a failed reply gives false.
  send: async (batch, who) => !failed(await adEvents(batch, who)),
});
export const { flush, start } = events;

/** `action`: which button was pressed. */
export function log(t: AdEventKind, { c, id: cr }: DriveAd, action?: string): void {
  // However old the last position is, it will do, and it is coarsened below. With none at all the
  // event is still logged, without lat and lon.
  const here = hereNow(ANY_AGE_MS);
  events.add({
    t,
    c,
    cr,
    ts: Date.now(),
    lat: here ? coarseCoord(here.lat) : undefined,
    lon: here ? coarseCoord(here.lon) : undefined,
    meta: action === undefined ? undefined : { a: action },
  });
}
