// The one way in which the app keeps small values on the device: the phone's key-value store with a memory of
// what this script context read and wrote, so that many readers get their answer at once. No operation fails.
import { KEYS, keysWith } from "../config";
import { type Change, createKeptText, type KeptText } from "./keptText";
import { storeOf } from "./secrets";

const SHARED = keysWith("shared");
const AT_START = [...keysWith("atStart")];

const texts = new Map<string, KeptText>();

function textAt(key: string): KeptText {
  const text = texts.get(key) ?? createKeptText(storeOf(key), key, SHARED.has(key));
  texts.set(key, text);
  return text;
}

/** What is stored: null when there surely is nothing, undefined when the phone's store failed. */
export const lookUp = (key: string): Promise<string | null | undefined> => textAt(key).lookUp();

/** The stored text, or null when there is none or it cannot be read. */
export const get = async (key: string): Promise<string | null> => (await lookUp(key)) ?? null;

/** The same, but while the phone's store fails, it is what this context last knew. */
export async function getKnown(key: string): Promise<string | null> {
  const text = await lookUp(key);
  return text === undefined ? peek(key) : text;
}

/** What this context last read or wrote, at once; null when that is nothing. */
export const peek = (key: string): string | null => texts.get(key)?.peek() ?? null;

/** Told when `peek` gives another text; gives the function that ends it. */
export const onChange = (key: string, listener: () => void): (() => void) => textAt(key).onChange(listener);

export const set = (key: string, value: string): Promise<void> => textAt(key).replace(value);

/**
 * `after`: what is stored under that key replaces this one. Until the phone's store took it, which a full phone does
 * not, the next run still finds this one.
 */
export const remove = (key: string, after?: string): Promise<void> =>
  textAt(key).replace(null, after === undefined ? undefined : textAt(after));

/**
 * Reads, changes and writes a record in one step, after all changes before it; gives the new text. When the
 * phone's store fails, the stored record stays as it is, and the change is made at the next occasion.
 */
export const change = (key: string, how: Change): Promise<string | null> => textAt(key).change(how);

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

const isSure = (key: string): boolean => textAt(key).isSure();
const pause = (ms: number): Promise<void> => new Promise((resolve) => setTimeout(resolve, ms));

async function readAtStart(): Promise<boolean> {
  await Promise.all([deviceId(), ...AT_START.map(get)]);
  return AT_START.every(isSure);
}

const READ_AGAIN_MS = 250;
const READ_AGAIN_LATE_MS = 30_000;
const PATIENCE_MS = 5000;
/** While something could not be read: the end of that, and the end of waiting for it. */
let trouble: { over: Promise<void>; waited: Promise<void> } | undefined;

async function readAgain(): Promise<void> {
  let waitMs = READ_AGAIN_MS;
  for (let waitedMs = 0; ; waitedMs += waitMs) {
    if (waitedMs >= PATIENCE_MS) waitMs = READ_AGAIN_LATE_MS;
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
