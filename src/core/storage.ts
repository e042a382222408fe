// The one way in which the app keeps small values on the device: the phone's key-value store with
// a memory of what this script context read and wrote, so that many readers get their answer at once.
import { KEYS, keysWith } from "./config";
import { createLine } from "./line";
import { storeOf } from "./secrets";

const SHARED = keysWith("shared");
const AT_START = [...keysWith("atStart")];

/**
 * Gives the new text for the old one; null for none. It may run again when the phone's store failed, so it
 * depends on nothing else and does nothing else.
 */
export type Change = (old: string | null) => string | null;

interface Entry {
  /** What this context last read or wrote; null when there surely was nothing, undefined when nobody knows. */
  value?: string | null;
  /** The value is no stopgap for a record that could not be read. */
  isSure?: boolean;
  /** Changes that the phone's store has not taken yet, in their order. */
  held: readonly Change[];
  /** How often this context replaced the value: whatever a replacement overtook is stale. */
  replaced: number;
  inTurn: ReturnType<typeof createLine>;
}

const entries = new Map<string, Entry>();

function entryOf(key: string): Entry {
  const entry = entries.get(key) ?? { held: [], replaced: 0, inTurn: createLine() };
  entries.set(key, entry);
  return entry;
}

const succeeds = (write: Promise<void>): Promise<boolean> =>
  write.then(
    () => true,
    () => false,
  );

function write(key: string, text: string | null): Promise<boolean> {
  const store = storeOf(key);
  return succeeds(text === null ? store.removeItem(key) : store.setItem(key, text));
}

/** Undefined when the phone's store failed. */
const read = (key: string): Promise<string | null | undefined> =>
  storeOf(key)
    .getItem(key)
    .catch(() => undefined);

const RETRY_MS = 1000;
const RETRY_MAX_MS = 60_000;
let retryMs = RETRY_MS;
let retrying: ReturnType<typeof setTimeout> | undefined;

function hold(entry: Entry, changes: readonly Change[]): void {
  entry.held = changes;
  retrying ??= setTimeout(retry, retryMs);
}

async function retry(): Promise<void> {
  retrying = undefined;
  retryMs = Math.min(2 * retryMs, RETRY_MAX_MS);
  const waiting = [...entries].filter(([, { held }]) => held.length > 0);
  await Promise.all(waiting.map(([key]) => settle(key)));
  if (!retrying) retryMs = RETRY_MS;
}

/**
 * Reads a record and writes it back with what is held and `change`. Gives what it is now; undefined when the
 * phone's store failed and this context knows nothing of the record either.
 */
function settle(key: string, change?: Change): Promise<string | null | undefined> {
  const entry = entryOf(key);
  const { replaced } = entry;
  return entry.inTurn(async () => {
    const { held } = entry;
    const isKnown = entry.value !== undefined && !SHARED.has(key) && held.length === 0;
    const old = isKnown ? entry.value : await read(key);
    const changes = change ? [...held, change] : held;
    if (entry.replaced !== replaced && !change) return entry.value ?? null;
    if (old === undefined && changes.length === 0) return undefined;
    const text = changes.reduce((before, next) => next(before), old ?? null);
    if (entry.replaced === replaced) {
      entry.value = text;
      entry.isSure ||= old !== undefined;
    }
    if (old !== undefined && (text === old || (await write(key, text)))) entry.held = [];
    else hold(entry, changes);
    return text;
  });
}

/** What is stored: null when there surely is nothing, undefined when the phone's store failed. */
export async function lookUp(key: string): Promise<string | null | undefined> {
  const { value, held } = entryOf(key);
  return value !== undefined && !SHARED.has(key) && held.length === 0 ? value : settle(key);
}

/** The stored text, or null when there is none or it cannot be read. */
export const get = async (key: string): Promise<string | null> => (await lookUp(key)) ?? null;

/** What this context last read or wrote, at once; null when that is nothing. */
export const peek = (key: string): string | null => entries.get(key)?.value ?? null;

/**
 * Reads, changes and writes a record in one step, after all changes before it; gives the new text. When the
 * phone's store fails, the stored record stays as it is, and the change is made at the next occasion.
 */
export const change = async (key: string, how: Change): Promise<string | null> =>
  (await settle(key, how)) ?? null;

async function replace(key: string, text: string | null): Promise<void> {
  const entry = entryOf(key);
  const before = entry.value ?? null;
  entry.replaced++;
  entry.value = text ?? undefined;
  entry.isSure = text !== null;
  await entry.inTurn(async () => {
    if (await write(key, text)) entry.held = [];
    // Later on it must not replace what the other context wrote meanwhile.
    else hold(entry, [(old) => (!SHARED.has(key) || old === before ? text : old)]);
  });
}

export const set = (key: string, value: string): Promise<void> => replace(key, value);
export const remove = (key: string): Promise<void> => replace(key, null);

function newDeviceId(): string {
  const randomPart = (): string => Math.random().toString(36).slice(2);
  return (Date.now().toString(36) + randomPart() + randomPart()).replace(/[^a-z0-9]/g, "").slice(0, 32);
}

/**
 * The id by which the server knows this installation. A guest is known by nothing else, so a new one is
 * stored only when there surely was none; until the phone's store answers it serves as a stopgap.
 */
export async function deviceId(): Promise<string> {
  const known = await get(KEYS.deviceId);
  if (known) return known;
  const fresh = newDeviceId();
  return (await change(KEYS.deviceId, (old) => old || fresh)) || fresh;
}

const isSure = (key: string): boolean => entryOf(key).isSure === true;
const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

async function readAtStart(): Promise<boolean> {
  await Promise.all([deviceId(), ...AT_START.map(get)]);
  return AT_START.every(isSure);
}

const READ_AGAIN_MS = 250;
const PATIENCE_MS = 5000;
/** While something could not be read: the end of that, and the end of waiting for it. */
let trouble: { over: Promise<void>; waited: Promise<void> } | undefined;

async function readAgain(): Promise<void> {
  let waitMs = READ_AGAIN_MS;
  for (let waitedMs = 0; ; waitedMs += waitMs) {
    if (waitedMs >= PATIENCE_MS) waitMs = RETRY_MAX_MS;
    await pause(waitMs);
    if (await readAtStart()) break;
  }
  trouble = undefined;
}

/**
 * Reads what must be known at once later: who the user is, the language, the running trip. What could not be
 * read is read again until it can be; this waits for it, but no longer than 5 s.
 */
export async function warmUp(): Promise<void> {
  if (await readAtStart()) return;
  trouble ??= { over: readAgain(), waited: pause(PATIENCE_MS) };
  await Promise.race([trouble.over, trouble.waited]);
}

/** Brings who the user is up to date; both script contexts may change it. Waits as `warmUp` does. */
export async function readIdentity(): Promise<void> {
  await Promise.all([deviceId(), get(KEYS.ticket)]);
  if (![KEYS.deviceId, KEYS.ticket].every(isSure)) await warmUp();
}
