/*
 * Checks that `inParts` gives back long texts unharmed and clears their old parts, on a store in
 * memory with a phone's limits. Each call of `inParts` on the same store stands for another script
 * context, with its own memory of which keys are short.
 */
import { expect, test } from "vitest";
import { inParts } from "./longTexts";

/** As Android's: an entry above 2 MB can be written, but not read. */
function phone() {
  const entries = new Map<string, string>();
  const store = {
    async getItem(key: string) {
      const text = entries.get(key) ?? null;
      if (text && new TextEncoder().encode(text).length > 2_000_000) throw new Error("Row too big");
      return text;
    },
    async setItem(key: string, text: string) {
      // Encoding and decoding spoils half of a surrogate pair, so a text cut in the wrong place
      // comes back different.
      entries.set(key, new TextDecoder().decode(new TextEncoder().encode(text)));
    },
    async multiSet(all: [string, string][]) {
      for (const [key, text] of all) await store.setItem(key, text);
    },
    async multiRemove(keys: readonly string[]) {
      for (const key of keys) entries.delete(key);
    },
  };
  return { entries, store };
}

test("long texts come back whole, and leave nothing behind", async () => {
  const { entries, store } = phone();
  // The "x" shifts each 🚗 to an odd index: a cut at 500,000 would split the pair at 499,999, so
  // the first part must end one unit earlier.
  const long = (letter: string) => `x${letter.repeat(1_200_000)}`;
  await inParts(store).setItem("a", long("ก"));
  const context = inParts(store);
  expect((await context.getItem("a")) === long("ก")).toBe(true);
  await context.setItem("a", long("🚗"));
  expect((await inParts(store).getItem("a")) === long("🚗")).toBe(true);

  await inParts(store).setItem("a", "short");
  expect([...entries]).toEqual([["a", "short"]]);
  await context.setItem("a", long("b"));
  await inParts(store).removeItem("a");
  expect([...entries]).toEqual([]);
});

test("a text that the other script context replaces while it is read is read again", async () => {
  const { store } = phone();
  const [ui, task] = [inParts(store), inParts(store)];
  const texts = ["a", "b"].map((letter) => letter.repeat(600_000));
  await ui.setItem("k", texts[0] ?? "");
  const reading = task.getItem("k");
  // Both texts take two parts. The reader may get either one, but never a mixture or null.
  await ui.setItem("k", texts[1] ?? "");
  expect(texts).toContain(await reading);
});
