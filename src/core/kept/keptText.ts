// One text in the phone's key-value store, with what this script context knows of it. Whatever changes it
// waits in line. What the phone's store did not take is held, and brought in at the next occasion.
import type { KeyValue } from "../../platform/keyValue.types";
import { createLine } from "../line";

/**
 * Gives the new text for the old one; null for none. It may run again when the phone's store failed, so it
 * depends on nothing else and does nothing else.
 */
export type Change = (old: string | null) => string | null;

export interface KeptText {
  /** What this context last read or wrote, at once; null when that is nothing. */
  peek(): string | null;
  /** Told when that is another text; gives the function that ends it. */
  onChange(listener: () => void): () => void;
  /** Whether that is more than a stopgap for what could never be read. */
  isSure(): boolean;
  /** Null when there surely is nothing, undefined when the phone's store failed. */
  lookUp(): Promise<string | null | undefined>;
  /** Gives the new text, which a full phone may not have taken: `isStored` tells. */
  change(how: Change): Promise<string | null>;
  /** Whether the phone's store took whatever was changed. */
  isStored(): boolean;
  /** Null removes it. The phone's store keeps the old text until it took all of `after`. */
  replace(text: string | null, after?: KeptText): Promise<void>;
}

const RETRY_MS = 1000;
const RETRY_MAX_MS = 60_000;

/** One that fails on what it finds is lost; whoever asked for it is gone. */
function bringIn(text: string | null, change: Change): string | null {
  try {
    return change(text);
  } catch {
    return text;
  }
}

/** `isShared`: the other script context may change it, so it is read each time. */
export function createKeptText(store: KeyValue, key: string, isShared: boolean): KeptText {
  let value: string | null | undefined;
  let isSure = false;
  /** What the store held when it last answered; undefined before its first answer. */
  let inStore: string | null | undefined;
  /** How often this context replaced the value: a read that was overtaken by that is stale. */
  let replaced = 0;
  let changing = 0;
  let awaited: KeptText | undefined;
  let held: readonly Change[] = [];
  let retryMs = RETRY_MS;
  let retrying: ReturnType<typeof setTimeout> | undefined;
  const inTurn = createLine();
  const listeners = new Set<() => void>();

  function know(text: string | null | undefined): void {
    const before = value ?? null;
    value = text;
    if ((text ?? null) !== before) for (const tell of [...listeners]) tell();
  }

  const isKnown = (): boolean => isSure && !isShared && held.length === 0;

  async function write(text: string | null): Promise<boolean> {
    if (awaited && !awaited.isStored()) return false;
    try {
      await (text === null ? store.removeItem(key) : store.setItem(key, text));
      inStore = text;
      return true;
    } catch {
      return false;
    }
  }

  function taken(): void {
    held = [];
    retryMs = RETRY_MS;
  }

  function hold(changes: readonly Change[]): void {
    held = changes;
    if (retrying) return;
    retrying = setTimeout(() => {
      retrying = undefined;
      void inLine();
    }, retryMs);
    retryMs = Math.min(2 * retryMs, RETRY_MAX_MS);
  }

  /** Reads the text and writes it back with what is held and `how`. `since` counts the replacements before it. */
  async function settle(since: number, how?: Change): Promise<string | null | undefined> {
    const old = isKnown() ? value : await store.getItem(key).catch(() => undefined);
    const isStale = replaced !== since;
    const isAsBefore = old === undefined || (old === inStore && !isStale);
    if (old !== undefined) inStore = old;
    if (!how && isStale) return value ?? null;
    const changes = how ? [...held, how] : held;
    if (old === undefined && changes.length === 0) return undefined;

    // What this context knows has all that is held in it already. On a full phone that is more and more.
    const before = isAsBefore ? (value ?? null) : held.reduce(bringIn, old);
    const text = how ? how(before) : before;
    if (!isStale) {
      isSure ||= old !== undefined;
      know(text);
    }
    if (old !== undefined && (text === old || (await write(text)))) taken();
    else hold(changes);
    return text;
  }

  const inLine = (how?: Change): Promise<string | null | undefined> => {
    const since = replaced;
    return inTurn(() => settle(since, how));
  };

  return {
    peek: () => value ?? null,
    onChange(listener) {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
    isSure: () => isSure,
    async lookUp() {
      return isKnown() && changing === 0 ? value : inLine();
    },
    async change(how) {
      changing++;
      try {
        return (await inLine(how)) ?? null;
      } finally {
        changing--;
      }
    },
    isStored: () => held.length === 0,
    async replace(text, after) {
      replaced++;
      awaited = after;
      isSure = text !== null;
      know(text ?? undefined);
      await inTurn(async () => {
        const before = inStore;
        if (await write(text)) taken();
        // Later on it must not replace what the other context wrote meanwhile.
        else hold([(old) => (!isShared || before === undefined || old === before ? text : old)]);
      });
    },
  };
}
