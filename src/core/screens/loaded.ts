// What the server says for a screen. It keeps what was seen before, at first from a copy on the phone, and
// says how old that is; only the newest answer counts, and none that was meant for another account.

import { createLatest } from "../asking/latest";
import { failed, isAnswer, type Refusal } from "../asking/server";
import { chosenLang, type UiLang } from "../language";
import { caught } from "../navlog/record";
import { derive } from "../state/derive";
import { type Source, setFields } from "../state/state";
import { createAccountState, sameAccount } from "../who/accountState";

export interface Loaded<T> {
  /** Null until there is something to show. */
  value: T | null;
  /** When the server said it. */
  atMs: number | null;
  /** The last load brought it, in the language that the user speaks now. Otherwise one is due. */
  isFresh: boolean;
  isLoading: boolean;
  /** Why the last load brought nothing. What was there stays. */
  error: Refusal | null;
}

export interface Seen<T> {
  value: T;
  atMs: number;
}

/** What outlives the app. */
export interface Copy<T> {
  read(): Promise<Seen<T> | null>;
  write(seen: Seen<T>): Promise<unknown>;
}

export interface Loader<T> extends Source<Loaded<T>> {
  load(): Promise<void>;
  /**
   * Shows at once what the user did, such as a row less. An answer under way may not know of it yet, so it
   * is asked for again.
   */
  change(how: (value: T) => T): void;
  /** Adds what else the server said, such as a next page. */
  add(how: (value: T) => T): void;
  /** What is shown, or on its way, is not true any more. */
  forget(): void;
}

interface Options<T> {
  ask: () => Promise<T | Refusal>;
  copy?: Copy<T>;
  /** Makes what is shown of what was shown and the newest answer; otherwise that takes its place. */
  join?: (shown: T | null, answer: T) => T;
}

export function createLoader<T extends object>({ ask, copy, join }: Options<T>): Loader<T> {
  const nothing = { isFresh: false, isLoading: false, error: null };
  const UNKNOWN = { value: null, atMs: null, ...nothing };
  const state = createAccountState<Loaded<T> & { in?: UiLang }>(
    UNKNOWN,
    // Whoever signs in to press a button finds it where it was, and the rest a moment later.
    (guests) => ({ ...guests, ...nothing }),
  );
  const spoken = derive([state, chosenLang], ({ in: its, ...all }, now) =>
    its === now ? all : { ...all, isFresh: false },
  );
  const latest = createLatest();

  async function showCopy(isWanted: () => boolean): Promise<void> {
    const seen = await copy?.read().catch(caught("loaded.copy"));
    if (seen && isWanted() && state.read().value === null) setFields(state, seen);
  }

  async function load(): Promise<void> {
    const [isNewest, isSame] = [latest.begin(), sameAccount()];
    const isWanted = () => isNewest() && isSame();
    const { value: shown, error } = state.read();
    const asked = chosenLang.read();
    // Where there is nothing else to see, the user sees that it is tried again.
    setFields(state, { isLoading: true, error: shown && error });
    void showCopy(isWanted);
    const answer = await ask().catch((error: unknown): Refusal => {
      caught("loaded.ask")(error);
      return { error: "bad_json" };
    });
    if (!isWanted()) return;
    if (failed(answer)) return setFields(state, { isFresh: false, isLoading: false, error: answer });
    const value = join ? join(state.read().value, answer as T) : (answer as T);
    state.set({ value, atMs: Date.now(), isFresh: true, isLoading: false, error: null, in: asked });
    keep();
  }

  function keep(): void {
    const { value, atMs } = state.read();
    if (value && atMs) void copy?.write({ value, atMs }).catch(caught("loaded.keep"));
  }

  function add(how: (value: T) => T): void {
    const { value } = state.read();
    if (value) setFields(state, { value: how(value) });
  }

  return {
    ...spoken,
    load,
    add,
    forget() {
      latest.end();
      state.set(UNKNOWN);
    },
    change(how) {
      add(how);
      keep();
      if (state.read().isLoading) void load();
    },
  };
}

/**
 * Why something was not done, or null. Without an answer it may have been done all the same: then what the server says
 * of `seen` tells.
 */
export async function refusalUnless<T>(
  reply: { readonly error?: string | undefined },
  seen: Pick<Loader<T>, "load" | "read">,
  isDone: (value: T) => boolean,
): Promise<Refusal | null> {
  if (!failed(reply)) return null;
  if (isAnswer(reply)) return reply;
  await seen.load();
  const { value, isFresh } = seen.read();
  return isFresh && value !== null && isDone(value) ? null : reply;
}
