// Counts which features people use: names wait in a queue and go to the server together.
import * as v from "valibot";
import { appState } from "../platform/appState";
import { listOf, parsed } from "./checked";
import { KEYS } from "./config";
import { ask } from "./server";
import * as storage from "./storage";

const SEND_AT = 20;
const SEND_DELAY_MS = 60_000;
const QUEUE_MAX = 300;

let queue: readonly string[] = [];
/** On their way to the server. */
let sending: readonly string[] = [];
let marksSinceSend = 0;
let sendTimer: ReturnType<typeof setTimeout> | undefined;
let hasStarted = false;
/** Nobody knows yet what the last run left in the store. */
let isLeftUnknown = false;
/** The store holds marks: those that this run still has, or had when it last wrote them. */
let isKept = false;
let isAway = false;

const newest = (marks: readonly string[]): readonly string[] => marks.slice(-QUEUE_MAX);

export function mark(name: string): void {
  if (!name) return;
  queue = newest([...queue, name]);
  marksSinceSend++;
  // Away from the foreground no timer may run any more: the end of a trip would wait there and be lost.
  if (marksSinceSend >= SEND_AT || isAway) void flush();
  else sendTimer ??= setTimeout(flush, SEND_DELAY_MS);
}

/** What the last run left joins the queue, and stays in the store until the server took it. */
async function takeUp(): Promise<void> {
  if (!isLeftUnknown) return;
  const text = await storage.lookUp(KEYS.features);
  if (text === undefined || !isLeftUnknown) return;
  isLeftUnknown = false;
  isKept = Boolean(text);
  queue = newest([...(parsed(listOf(v.string()), text) ?? []), ...queue]);
}

/** Leaves in the store what waits now, for the next run. */
async function keep(): Promise<void> {
  await takeUp();
  const waiting = newest([...sending, ...queue]);
  if (isLeftUnknown || (waiting.length === 0 && !isKept)) return;
  isKept = waiting.length > 0;
  await storage.set(KEYS.features, isKept ? JSON.stringify(waiting) : "");
}

/** The server takes names of features; any reply means taken. */
export const events = (features: readonly string[], extra?: object) =>
  ask(v.unknown(), { path: "/svc/event", fields: { features, ...extra } });

async function send(): Promise<void> {
  await takeUp();
  if (queue.length === 0) return;
  sending = queue;
  queue = [];
  const reply = await events(sending);
  if (reply === null) queue = newest([...sending, ...queue]);
  sending = [];
  if (isKept || isAway) await keep();
}

let last: Promise<void> = Promise.resolve();
let isNextDue = false;

/** Sends everything that waits. */
export function flush(): Promise<void> {
  clearTimeout(sendTimer);
  sendTimer = undefined;
  marksSinceSend = 0;
  // On a silent network the one that waits takes along what comes meanwhile.
  if (isNextDue) return last;
  isNextDue = true;
  last = last.then(() => {
    isNextDue = false;
    return send();
  });
  return last;
}

/** Takes up what the last run left. What waits when the app leaves the foreground is kept for the next one. */
export function start(): void {
  if (hasStarted) return;
  hasStarted = true;
  isLeftUnknown = true;
  void flush();
  appState.onChange((state) => {
    isAway = state !== "active";
    if (!isAway) return;
    void keep();
    void flush();
  });
}
