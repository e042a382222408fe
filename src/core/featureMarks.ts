// Counts which features people use: names wait in a queue and go to the server together.
import * as v from "valibot";
import { appState } from "../platform/appState";
import { events } from "./api/trips";
import { listOf, parsed } from "./checked";
import { KEYS } from "./config";
import * as storage from "./storage";

const SEND_AT = 20;
const SEND_DELAY_MS = 60_000;
const QUEUE_MAX = 300;

let queue: readonly string[] = [];
let marksSinceSend = 0;
let sendTimer: ReturnType<typeof setTimeout> | undefined;
let identityRead: Promise<void> | undefined;
/** What the last run left is in the queue. */
let takenUp: Promise<void> | undefined;
/** The store holds a copy of marks that this run still has. */
let isKept = false;
let isAway = false;

export function mark(name: string): void {
  if (!name) return;
  queue = [...queue, name].slice(-QUEUE_MAX);
  marksSinceSend++;
  // Away from the foreground no timer may run any more: the end of a trip would wait there and be lost.
  if (marksSinceSend >= SEND_AT || isAway) void flush();
  else sendTimer ??= setTimeout(flush, SEND_DELAY_MS);
}

/** Leaves in the store what waits now, for the next run. */
async function keep(): Promise<void> {
  if (queue.length === 0 && !isKept) return;
  isKept = queue.length > 0;
  await storage.set(KEYS.features, isKept ? JSON.stringify(queue) : "");
}

/** Sends everything that waits. */
export async function flush(): Promise<void> {
  clearTimeout(sendTimer);
  sendTimer = undefined;
  marksSinceSend = 0;
  await takenUp;
  // Without it the server would not know whose marks these are, and take them all the same.
  identityRead ??= storage.warmUp();
  await identityRead;
  if (queue.length === 0) return;
  const batch = queue;
  queue = [];
  const reply = await events(batch);
  if (reply === null) queue = [...batch, ...queue].slice(-QUEUE_MAX);
  // Away from the foreground the app may end at any moment; and what the store still holds of a
  // batch that was sent would be sent again at the next start.
  if (isAway || isKept) await keep();
}

async function takeUp(): Promise<void> {
  const text = await storage.get(KEYS.features);
  if (!text) return;
  await storage.set(KEYS.features, "");
  queue = [...(parsed(listOf(v.string()), text) ?? []), ...queue].slice(-QUEUE_MAX);
}

/** Takes up what the last run left. Marks that wait when the app leaves the foreground are kept. */
export function start(): void {
  if (takenUp) return;
  takenUp = takeUp();
  void flush();
  appState.onChange((state) => {
    isAway = state !== "active";
    if (isAway) void flush();
  });
}
