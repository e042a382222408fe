// The usage journal: what happened on the device, and every error that a module caught. Events wait
// a moment in memory, then go together into the day's file and the upload queue. Uploading is
// another file's work; it hears of each write through `onWrite`.
import { appState } from "../../platform/appState";
import { build } from "../../platform/build";
import { KEYS } from "../config";
import { isWithin } from "../elapsed";
import { createIds } from "../ids";
import { peek } from "../kept/storage";
import { errorText } from "../trouble/errorText";
import { logCoord, mayBorrowLastFix } from "../whatLeaves";
import { tagNow } from "../who/whose";
import { append, dropDays } from "./dayFiles";
import { type NavlogEvent, queue } from "./queue";

const WRITE_DELAY_MS = 1500;
const MUTE_MS = 60_000;
const MESSAGE_CHARS = 200;

/** Values that JSON can hold. */
export type Payload = Readonly<Record<string, unknown>>;
export type JournalContext = "ui" | "bg";

interface Position {
  lat?: number | null;
  lon?: number | null;
}

export const versionText = build.buildCode ? `${build.versionName} (${build.buildCode})` : build.versionName;

let context: JournalContext = "ui";
export const setContext = (next: JournalContext): void => {
  context = next;
};
export const getContext = (): JournalContext => context;

let pending: NavlogEvent[] = [];
let writeTimer: ReturnType<typeof setTimeout> | undefined;

let afterWrite = (): void => {};
/** Says what happens after each write of events. */
export const onWrite = (then: () => void): void => {
  afterWrite = then;
};

const newId = createIds();

/** Queues an event as it is; `record` is the way in for everybody outside the journal. */
export function enqueue(kind: string, trip: string, p: Payload, position: Position = {}): void {
  const [lat, lon] = [position.lat, position.lon].map((degrees) =>
    Number.isFinite(degrees) ? logCoord(Number(degrees)) : undefined,
  );
  const by = tagNow();
  pending.push({
    i: newId(),
    ts: Date.now(),
    trip,
    kind,
    v: versionText,
    p,
    ...(by && { by }),
    ...(lat !== undefined && { lat }),
    ...(lon !== undefined && { lon }),
  });
  writeTimer ??= setTimeout(flush, WRITE_DELAY_MS);
}

export const currentTrip = (): string => peek(KEYS.tripId) ?? "";

function lastFix(): Position {
  try {
    return (JSON.parse(peek(KEYS.lastFix) ?? "null") as Position | null) ?? {};
  } catch {
    return {};
  }
}

/** Notes an event. Cheap, and never fails. */
export function record(kind: string, payload?: Payload | null, position?: Position | null): void {
  if (!kind) return;
  const p: Record<string, unknown> = { ...payload };
  p["ctx"] ||= context;
  p["screen"] ||= appState.current();
  enqueue(kind, currentTrip(), p, position ?? (mayBorrowLastFix(kind) ? lastFix() : {}));
}

/** Writes what waits. */
export function flush(): void {
  clearTimeout(writeTimer);
  writeTimer = undefined;
  const events: NavlogEvent[] = [];
  let lines = "";
  for (const event of pending) {
    try {
      lines += `${JSON.stringify({ ...event, by: undefined })}\n`;
      events.push(event);
    } catch {
      // A payload that JSON cannot hold costs its own event alone.
    }
  }
  pending = [];
  if (events.length === 0) return;
  append(lines);
  queue.put(events);
  afterWrite();
}

/** Leaves nothing of what happened so far on this phone, and sends nothing of it any more. */
export function eraseJournal(): void {
  pending = [];
  dropDays();
  queue.drop(new Set(queue.read().map(({ i }) => i)));
}

const mutes = new Map<string, { sinceMs: number; suppressed: number }>();

/**
 * Gives the handler for errors of one place in the code, such as "netusage.load". An error that comes
 * again and again is noted once a minute, with the number of those left out since.
 */
export function caught(where: string): (error?: unknown) => void {
  return (error) => {
    const mute = mutes.get(where);
    if (mute && isWithin(MUTE_MS, mute.sinceMs)) {
      mute.suppressed++;
      return;
    }
    mutes.set(where, { sinceMs: Date.now(), suppressed: 0 });
    const msg = errorText(error).slice(0, MESSAGE_CHARS);
    record("caught", { where, msg, ...(mute?.suppressed && { suppressed: mute.suppressed }) });
  };
}
