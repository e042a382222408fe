/*
 * Checks the one-line category summary in English, once from plain key lists and once from stored
 * text, against the same seven made-up categories. The language is set before the cases run, since
 * the expected lines are English words.
 */
import { beforeAll, expect, test } from "vitest";
import { setLang } from "../../core/language";
import { summarize, summarizeDef } from "./summary";

const CATS = [..."ABCDEFG"].map((label) => ({ key: label.toLowerCase(), label }));
const keys = CATS.map(({ key }) => key);

beforeAll(() => setLang("en"));

test.each([
  [keys, keys.slice(2), ["a"], "Voice: A, B, C, D and 3 more · Nearby: 5 categories · Map: 1 category"],
  [["b", "new"], [], keys, "Voice: B, new · Map: 7 categories"],
  [[], [], [], "Voice: nothing"],
])("%j, %j, %j", (voice, near, map, line) => {
  expect(summarizeDef({ voice, near, map }, CATS)).toBe(line);
});

test.each([
  ['{"b":{"v":true,"n":true,"m":false},"a":{"v":1}}', "Voice: B, A · Nearby: 1 category"],
  ["[oops", ""],
  [undefined, ""],
])("of stored switches %s", (cats, line) => {
  // Without text the key is left out altogether, so the last case is a set with no switches.
  const v: Record<string, string> = cats ? { qv_cats: cats } : {};
  expect(summarize({ id: "p", name: "P", at: 0, v }, CATS)).toBe(line);
});
