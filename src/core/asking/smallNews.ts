// Small news for the server, such as which features were used: they wait and go there together. What waits
// when the app leaves the foreground is left in the store until the server took it, for the next run.
import * as v from "valibot";
import { appState } from "../../platform/appState";
import { entriesOf, parsed } from "../checked";
import * as storage from "../kept/storage";
import { createLine } from "../line";
import { NOBODY, type Person } from "../who/identity";
import { isMine, tagNow } from "../who/whose";
import { createPatience } from "./patience";

const SEND_AT = 20;
const SEND_DELAY_MS = 60_000;
const WAITING_MAX = 300;
/** More would crowd out what the user needs. */
const STORED_MAX = 300;

export interface SmallNews<T> {
  add(entry: T): void;
  /** Sends what waits, as much as goes into one request. */
  flush(): Promise<void>;
  /** Takes up what the last run left. For the interface alone. */
  start(): void;
}

interface Options<T> {
  /** The stored record of what waits. */
  key: string;
  entry: v.GenericSchema<unknown, T>;
  batchMax?: number;
  /** So many wait at most; the oldest go first. */
  waitingMax?: number;
  /** So many new ones go out without waiting longer. */
  sendAt?: number;
  /** So long the first one waits for others. */
  delayMs?: number;
  /**
   * Gives whether the server took them. With `who` they go under that name: what was done with an earlier account is
   * nobody's any more.
   */
  send(entries: readonly T[], who?: Person): Promise<boolean>;
}

/** An entry, and whose it is. */
type Owned<T> = readonly [by: string, entry: T];

/** A script context that the phone began for a background task alone always is. */
const isAway = (): boolean => appState.current() !== "active";

/** The list without one entry for each of `others`. */
function without(all: readonly string[], others: readonly string[]): string[] {
  const rest = [...all];
  for (const one of others) {
    const index = rest.indexOf(one);
    if (index >= 0) rest.splice(index, 1);
  }
  return rest;
}

export function createSmallNews<T>({
  key,
  entry,
  waitingMax = WAITING_MAX,
  batchMax = waitingMax,
  sendAt = SEND_AT,
  delayMs = SEND_DELAY_MS,
  send,
}: Options<T>): SmallNews<T> {
  const owned = v.tuple([v.string(), entry]);
  const entriesIn = (text: string | null): readonly Owned<T>[] => parsed(entriesOf(owned), text) ?? [];
  const textsOf = (entries: readonly Owned<T>[]): string[] => entries.map((one) => JSON.stringify(one));
  const newest = <E>(entries: readonly E[], most = waitingMax): readonly E[] => entries.slice(-most);
  const patience = createPatience(delayMs);

  let queue: readonly Owned<T>[] = [];
  /** On their way to the server. */
  let sending: readonly Owned<T>[] = [];
  let addedSinceSend = 0;
  let stopWaiting: (() => void) | undefined;
  let hasStarted = false;
  /** Nobody knows yet what the last run left in the store. */
  let isLeftUnknown = false;
  /** What lies in the store on behalf of this run. */
  let kept: readonly string[] = [];

  /** What the last run left joins the queue, and stays in the store until the server took it. */
  async function takeUp(): Promise<void> {
    const text = isLeftUnknown ? await storage.lookUp(key) : undefined;
    if (text === undefined || !isLeftUnknown) return;
    isLeftUnknown = false;
    const all = textsOf(entriesIn(text));
    // Without the screens this context may have left some itself.
    const left = without(all, kept);
    kept = all;
    queue = newest([...entriesIn(`[${left.join(",")}]`), ...queue]);
  }

  /** Brings the store in line with what waits now; the other script context may have left something there, too. */
  async function keep(): Promise<void> {
    await takeUp();
    const waiting = newest(textsOf([...sending, ...queue]), STORED_MAX);
    if (isLeftUnknown || (waiting.length === 0 && kept.length === 0)) return;
    const before = kept;
    kept = waiting;
    await storage.change(key, (text) => {
      const all = newest([...without(textsOf(entriesIn(text)), before), ...waiting], STORED_MAX);
      return all.length > 0 ? `[${all.join(",")}]` : "";
    });
  }

  async function sendBatch(): Promise<void> {
    await takeUp();
    if (queue.length === 0) return;
    await storage.readIdentity();
    const hasOwn = isMine(queue[0]?.[0]);
    const end = queue.findIndex(([by]) => isMine(by) !== hasOwn);
    sending = queue.slice(0, Math.min(batchMax, end < 0 ? queue.length : end));
    queue = queue.slice(sending.length);
    const entries = sending.map(([, one]) => one);
    const isTaken = await (hasOwn ? send(entries) : send(entries, NOBODY));
    patience.note(isTaken);
    if (!isTaken) queue = newest([...sending, ...queue]);
    sending = [];
    if (queue.length > 0) sendSoon();
    if (isAway() || kept.length > 0) await keep();
  }

  function sendSoon(): void {
    stopWaiting ??= patience.again(flush, delayMs);
  }

  const inTurn = createLine();
  /** The one that waits. On a silent network it takes along what comes meanwhile. */
  let next: Promise<void> | undefined;

  function flush(): Promise<void> {
    stopWaiting?.();
    stopWaiting = undefined;
    addedSinceSend = 0;
    next ??= inTurn(() => {
      next = undefined;
      return sendBatch();
    });
    return next;
  }

  /** The app may end before an answer comes, and no timer may run any more. */
  function sendAway(): void {
    void keep();
    if (!patience.isResting()) void flush();
  }

  return {
    flush,
    add(entry) {
      queue = newest([...queue, [tagNow(), entry]]);
      addedSinceSend++;
      if (isAway()) sendAway();
      else if (addedSinceSend >= sendAt && !patience.isResting()) void flush();
      else sendSoon();
    },
    start() {
      if (hasStarted) return;
      hasStarted = true;
      isLeftUnknown = true;
      void flush();
      appState.onChange(() => {
        if (isAway()) sendAway();
      });
    },
  };
}
