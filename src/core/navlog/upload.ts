// Sends the journal's queue to the server, in batches and sparing the user's mobile data. There is no
// timer of its own: what failed to go out waits for the next occasion.
import * as v from "valibot";
import { network } from "../../platform/network";
import type { NetworkReport } from "../../platform/network.types";
import { createPatience } from "../asking/patience";
import { ask } from "../asking/server";
import { flag, listOf } from "../checked";
import { KEYS } from "../config";
import { isWithin } from "../elapsed";
import * as storage from "../kept/storage";
import { readIdentity } from "../kept/storage";
import { hasExpired } from "../who/expired";
import { NOBODY, type Person, whoActs } from "../who/identity";
import { isMine, tripAlone } from "../who/whose";
import { queue } from "./queue";
import { flush } from "./record";

export const CELLULAR_GAP_MS = 10 * 60_000;
const THROTTLE_MS = 30_000;
const BATCH_EVENTS = 200;
const NEXT_BATCH_MS = 1000;
const FORCED_SEND_MS = 1200;

const patience = createPatience(THROTTLE_MS);
let isSending = false;
let lastStartMs = 0;

export const isUnmetered = ({ type }: NetworkReport): boolean => type === "wifi" || type === "ethernet";

const TakenReply = v.object({ ok: flag, accepted: listOf(v.string()) });

/** The reply names the ids that the server took. */
export const navlogSend = (events: readonly object[], who?: Person) =>
  ask(TakenReply, { path: "/svc/navlog", fields: { events }, gzip: true, as: who });

/**
 * The next events of one person, and under whose name they go: those of an earlier account, or of a sign-in that has
 * expired, under nobody's.
 */
async function nextBatch(): Promise<{ ids: string[]; events: readonly object[]; who?: Person }> {
  await readIdentity();
  const waiting = queue.read();
  const hasOwn = isMine(waiting[0]?.by);
  const end = waiting.findIndex(({ by }) => isMine(by) !== hasOwn);
  const batch = waiting.slice(0, Math.min(BATCH_EVENTS, end < 0 ? waiting.length : end));
  const isNamed = hasOwn && !hasExpired(whoActs());
  const events = batch.map(({ by: _, ...event }) =>
    isNamed ? event : { ...event, trip: tripAlone(event.trip) },
  );
  return { ids: batch.map(({ i }) => i), events, ...(!isNamed && { who: NOBODY }) };
}

/** Gives whether the next batch may follow. */
async function sendBatch(force: boolean): Promise<boolean> {
  if (patience.isResting() || (!force && isWithin(THROTTLE_MS, lastStartMs))) return false;
  const report = await network.fetch();
  if (!report.isConnected) return false;
  const unmetered = isUnmetered(report);
  if (!unmetered && !force) {
    const lastMs = Number(await storage.get(KEYS.lastCellularSend));
    if (isWithin(CELLULAR_GAP_MS, lastMs)) return false;
  }
  const { ids, events, who } = await nextBatch();
  if (ids.length === 0) return false;
  lastStartMs = Date.now();
  if (unmetered) void storage.set(KEYS.lastWifiSend, String(lastStartMs));
  const reply = await navlogSend(events, who);
  if (!who && hasExpired(whoActs())) return true;
  patience.note(reply.ok === true);
  if (reply.ok !== true) return false;
  if (!unmetered) void storage.set(KEYS.lastCellularSend, String(Date.now()));

  const taken = new Set(reply.accepted?.length ? reply.accepted : ids);
  queue.drop(taken);
  // A server that names none of these events would be sent the same batch again and again.
  return ids.some((id) => taken.has(id)) && queue.read().length > 0;
}

/** One attempt. A forced one neither waits after the last one nor spares mobile data. */
export async function trySend(force = false): Promise<void> {
  if (isSending) return;
  isSending = true;
  try {
    if (await sendBatch(force)) setTimeout(() => void trySend(true), NEXT_BATCH_MS);
  } catch {
    // The phone cannot tell its network state.
  } finally {
    isSending = false;
  }
}

let forcedTimer: ReturnType<typeof setTimeout> | undefined;

/** Writes what waits at once; with `send` it goes out soon after the last such call, too. */
export function flushNow(send = false): void {
  flush();
  if (!send) return;
  clearTimeout(forcedTimer);
  forcedTimer = setTimeout(() => void trySend(true), FORCED_SEND_MS);
}

export function onTripEnd(): void {
  void trySend(true);
  // It takes the queue only later. With the app away no timer would write the trip's last events any more.
  flush();
}
