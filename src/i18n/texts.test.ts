/*
 * Checks the app's texts as data: key format and uniqueness, placeholders, script, list lengths,
 * separators at the edges and font coverage. The tables are flattened once, when the module loads,
 * into one entry per key and then one per key and language, and the tests only read these. Many
 * checks search for the first offender and expect undefined, so a failure shows the offending
 * entry.
 */
import { Resvg } from "@resvg/resvg-js";
import { expect, test } from "vitest";
import { texts as files } from "./texts";
import type { TextRow } from "./texts/rows";

const groups = files.map((file) => file());
/**
 * Kept as a list of pairs, not merged into one object, so a key that two files share appears twice
 * and can be caught.
 */
const rows: readonly (readonly [key: string, row: TextRow])[] = groups.flatMap((group) =>
  Object.entries(group),
);
/**
 * A language left out of a row gives no entry, but one set to undefined becomes "" and fails the
 * check for empty texts.
 */
const texts = rows.flatMap(([key, row]) =>
  Object.entries(row).map(([code, text]) => ({ key, code, text: text ?? "" })),
);
const textsOf = (key: string): string[] => texts.filter((text) => text.key === key).map(({ text }) => text);

/** The placeholders of a text, sorted; callers pass the population's count word, which English drops. */
function placeholders(key: string, code: string, text: string): string {
  const names = [...text.matchAll(/\{(\w+)\}/g)].map((match) => match[1]);
  // Adding the dropped name lets the English text compare equal to the Russian one.
  if (code === "en" && (key === "pop_say" || key === "pop_sub")) names.push("w");
  return names.sort().join();
}

/** The first text that breaks a rule, so that a failing check names it. */
const firstWrong = (isWrong: (text: (typeof texts)[number]) => boolean) => texts.find(isWrong);

test("every key is well-formed and stands in one place", () => {
  const keys = rows.map(([key]) => key);
  expect(keys.find((key) => !/^[a-z][a-z0-9]*(_[a-z0-9]+)*$/.test(key))).toBeUndefined();
  expect(keys.find((key, index) => keys.indexOf(key) !== index)).toBeUndefined();
});

test("the languages of a key hold the same placeholders, each once", () => {
  const russian = new Map(rows.map(([key, row]) => [key, placeholders(key, "ru", row.ru)]));
  expect(
    firstWrong(({ key, code, text }) => placeholders(key, code, text) !== russian.get(key)),
  ).toBeUndefined();
  // Checking Russian is enough, since the other languages have just been found equal to it. A
  // repeated {n} gives "n,n": two names but a set of one. No placeholders gives one empty name,
  // which passes.
  expect(
    [...russian].find(([, names]) => new Set(names.split(",")).size !== names.split(",").length),
  ).toBeUndefined();
});

test("every text says something in its own language", () => {
  // Callers take a text that equals its key for a missing one; nobody builds the key "delete".
  expect(
    firstWrong(
      ({ key, text }) => (text === key && key !== "delete") || (text === "" && key !== "vhint_gemini"),
    ),
  ).toBeUndefined();
  const scripts: Readonly<Record<string, RegExp>> = { ru: /[а-яё]/i, th: /[ก-๛]/, hy: /[ա-և]/i };
  const english = new Map(rows.map(([key, row]) => [key, row.en]));
  // Languages without an entry in scripts are skipped. A Thai text in Latin letters passes only if
  // it equals the English or has no three Latin letters in a row.
  const foreign = firstWrong(
    ({ key, code, text }) =>
      /[a-z]{3}/i.test(text) && scripts[code]?.test(text) === false && text !== english.get(key),
  );
  expect(foreign).toBeUndefined();
  // Only Azerbaijani has voice commands of its own besides the native languages.
  const half = rows.find(
    ([key, { hy, az }]) => (hy === undefined) !== (az === undefined) && key !== "locale_speech",
  );
  expect(half).toBeUndefined();
});

test.each([
  ["bday_months", 12],
  ["bday_months_full", 12],
  ["pl_days", 7],
  ["days_short", 7],
  ["dest_examples", 4],
])("%s is a list of %i", (key, count) => {
  // Without this, a misspelt key would find no texts and the next check would pass on an empty
  // list.
  expect(textsOf(key).length).toBeGreaterThan(2);
  expect(textsOf(key).filter((text) => text.split(",").length !== count)).toEqual([]);
});

test("texts that callers append begin or end with their separator, and no other", () => {
  const begins: Readonly<Record<string, RegExp>> = {
    trips_count: /^ · /,
    streak_best: /^ · /,
    dest_via_road: /^ \S/,
    dest_via_straight: /^ \S/,
    dest_via_road_eta: /^ · /,
    pop_say: /^(, | )/,
  };
  const ends: Readonly<Record<string, RegExp>> = { reward_prefix: /\S $/, say_you_in: /\S $/ };
  const wrong = firstWrong(({ key, text }) => {
    const begin = begins[key] ?? /^(\S|$)/;
    // The `^` lets an empty text pass here; emptiness is judged in another test.
    const end = ends[key] ?? (key.startsWith("rep_ahead_") ? /, $/ : /(\S|^)$/);
    return !begin.test(text) || !end.test(text);
  });
  expect(wrong).toBeUndefined();
});

test("the app's own face has every letter that the texts are written in", () => {
  const face = { fontFiles: ["assets/fonts/Manrope_700Bold.ttf"], loadSystemFonts: false };
  // With system fonts off, no other font can fill in for a missing letter.
  const drawn = (letter: string) =>
    new Resvg(`<svg xmlns="http://www.w3.org/2000/svg"><text>${letter}</text></svg>`, {
      font: face,
    }).toString();
  // A private-use character stands in for a letter the font lacks; any letter drawn the same
  // counts as missing.
  const missing = drawn("\ue000");
  const letters = new Set(texts.flatMap(({ text }) => text.match(/[\p{L}\p{M}\p{N}]/gu) ?? []));
  expect([...letters].filter((letter) => drawn(letter) === missing)).toEqual([]);
});
