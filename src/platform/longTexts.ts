// Keeps long texts in several entries: Android cannot read one above 2 MB, and what cannot be read is lost.
import type { KeyValue } from "./keyValue.types";

/** A store of entries, as the phone's is; `multiSet` writes all of them or none. */
export interface Entries {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  multiSet(entries: [key: string, text: string][]): Promise<void>;
  multiRemove(keys: readonly string[]): Promise<void>;
}

/** A letter takes up to three bytes. */
const PART_CHARS = 500_000;
const TRIES = 3;

/** Stands in place of a long text: which of two sets of entries holds it, and how many they are. */
const HEAD = /^trovik-parts:([ab]):(\d+)$/;
const partKeys = (key: string, set: string, count: number): string[] =>
  Array.from({ length: count }, (_, index) => `${key}#${set}${index}`);

function partKeysOf(key: string, head: string | null): string[] {
  const [, set, count] = head?.match(HEAD) ?? [];
  return set ? partKeys(key, set, Number(count)) : [];
}

function partsOf(text: string): string[] {
  const parts: string[] = [];
  for (let start = 0; start < text.length; ) {
    let end = start + PART_CHARS;
    // A character of two units stays in one piece: alone, neither half can be stored.
    if (/[\uD800-\uDBFF]/.test(text.charAt(end - 1))) end--;
    parts.push(text.slice(start, end));
    start = end;
  }
  return parts;
}

export function inParts(store: Entries): KeyValue {
  /** Keys whose text was in one entry when this script context last saw it. */
  const whole = new Set<string>();

  async function oldParts(key: string): Promise<string[]> {
    return partKeysOf(key, await store.getItem(key).catch(() => null));
  }

  return {
    async getItem(key) {
      for (let tries = 0; tries < TRIES; tries++) {
        const head = await store.getItem(key);
        const keys = partKeysOf(key, head);
        if (keys.length === 0) {
          whole.add(key);
          return head;
        }
        whole.delete(key);
        const parts = await Promise.all(keys.map((part) => store.getItem(part)));
        if (!parts.includes(null)) return parts.join("");
        // The other script context has just replaced it.
      }
      return null;
    },
    async setItem(key, text) {
      const isShort = text.length <= PART_CHARS;
      const old = isShort && whole.has(key) ? [] : await oldParts(key);
      if (isShort) {
        await store.setItem(key, text);
        whole.add(key);
      } else {
        const parts = partsOf(text);
        // Whoever reads the old text meanwhile still finds it.
        const set = old[0]?.startsWith(`${key}#a`) ? "b" : "a";
        const keys = partKeys(key, set, parts.length);
        const entries = parts.map((part, index): [string, string] => [keys[index] ?? "", part]);
        await store.multiSet([[key, `trovik-parts:${set}:${parts.length}`], ...entries]);
        whole.delete(key);
      }
      if (old.length > 0) await store.multiRemove(old);
    },
    async removeItem(key) {
      await store.multiRemove([key, ...(whole.has(key) ? [] : await oldParts(key))]);
    },
  };
}
