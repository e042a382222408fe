// Typed access to one stored record of JSON. Whatever is stored is checked when it is read: nothing, an old
// form or a damaged one give the fallback.
import type * as v from "valibot";
import { parsed } from "../checked";
import { caught } from "../navlog/record";
import type { Source } from "../state/state";
import * as storage from "./storage";

export interface Stored<T> {
  /** For screens: they are drawn anew whoever changes the record. */
  source: Source<T>;
  /** While the phone's store fails, it is what `peek` gives. */
  read(): Promise<T>;
  /** The same, but undefined when the phone's store failed: for who must tell that from an absent record. */
  lookUp(): Promise<T | undefined>;
  /** What this script context last read or wrote, at once. */
  peek(): T;
  write(value: T): Promise<void>;
  /**
   * Reads, changes and writes the record in one step, after all changes before it, and gives the new value.
   * The same value again writes nothing. `how` may run again when the phone's store failed, so it does
   * nothing else.
   */
  change(how: (old: T) => T): Promise<T>;
  remove(): Promise<void>;
}

const onFailure = caught("stored.notify");

/** What `peek` makes of a stored text, for who shows it. Listening has the text read. */
export const sourceOf = <T>(key: string, peek: () => T): Source<T> => ({
  read: peek,
  onChange(listener) {
    const end = storage.onChange(key, () => {
      try {
        listener(peek());
      } catch (error) {
        // It would keep the text from being stored, and others from hearing of it.
        onFailure(error);
      }
    });
    void storage.get(key);
    return end;
  },
});

/** `onError` hears of a stored text that is no JSON. */
export function stored<T>(
  key: string,
  schema: v.GenericSchema<unknown, T>,
  fallback: T,
  onError?: (error: unknown) => void,
): Stored<T> {
  let last: { text: string | null; value: T } = { text: null, value: fallback };

  /** The same text gives the same value, so that looking again costs nothing. */
  function valueIn(text: string | null): T {
    if (text !== last.text) last = { text, value: parsed(schema, text, onError) ?? fallback };
    return last.value;
  }
  function toText(value: T): string {
    const text = JSON.stringify(value);
    last = { text, value };
    return text;
  }

  const peek = (): T => valueIn(storage.peek(key));

  return {
    source: sourceOf(key, peek),
    read: async () => valueIn(await storage.getKnown(key)),
    async lookUp() {
      const text = await storage.lookUp(key);
      return text === undefined ? undefined : valueIn(text);
    },
    peek,
    write: (value) => storage.set(key, toText(value)),
    change: async (how) =>
      valueIn(
        await storage.change(key, (text) => {
          const old = valueIn(text);
          const next = how(old);
          return Object.is(next, old) ? text : toText(next);
        }),
      ),
    remove: () => storage.remove(key),
  };
}

/** One of a few words, stored as it is; whatever else is stored counts as `fallback`. */
export function storedWord<T extends string>(key: string, others: readonly T[], fallback: T) {
  const valueIn = (text: string | null): T => others.find((word) => word === text) ?? fallback;
  const peek = (): T => valueIn(storage.peek(key));
  return {
    source: sourceOf(key, peek),
    read: async (): Promise<T> => valueIn(await storage.getKnown(key)),
    peek,
    write: (value: T): Promise<void> => storage.set(key, value),
  };
}

/** A switch: `def` counts until one is stored. Screens show its `source`, which tells whoever changes it. */
export function storedFlag(key: string, def = false) {
  const valueIn = (text: string | null): boolean => (text === null ? def : text === "1");
  const peek = (): boolean => valueIn(storage.peek(key));
  return {
    source: sourceOf(key, peek),
    read: async (): Promise<boolean> => valueIn(await storage.getKnown(key)),
    peek,
    write: (on: boolean): Promise<void> => storage.set(key, on ? "1" : "0"),
  };
}
