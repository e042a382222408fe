// Every text that the app shows or speaks is looked up here.
import {
  contentLangOf,
  type ExtraLang,
  isExtra,
  knownLang,
  type Lang,
  lang,
  type UiLang,
  uiLang,
} from "../core/language";
import { EXTRA_GRAM, GRAM, type Gram } from "./grammar";
import { texts } from "./texts";
import type { PartRows, TextRow } from "./texts/rows";
import { serverNames } from "./texts/serverNames";

type KeyOf<Table> = Table extends () => infer Rows ? keyof Rows : never;
/** The key of any text of the app. */
export type TextKey = KeyOf<(typeof texts)[number]>;
/**
 * What `t` takes: a key, or a text that is only known when the app runs, such as `pl_cui_${cuisine}`. Those
 * tell themselves apart from a misspelt key in that a record of them may be empty.
 */
type Asked<Key extends string> = Key extends TextKey
  ? Key
  : Record<never, 1> extends Record<Key, 1>
    ? Key
    : TextKey;

export type TextParams = Readonly<Record<string, string | number | null | undefined>>;

let speaking = false;

/**
 * Looks texts up as they will be spoken: in the content language, whatever the screens show.
 * Covers only what `make` does before it returns, not what it awaits.
 */
export function inSpeech<T>(make: () => T): T {
  const before = speaking;
  speaking = true;
  try {
    return make();
  } finally {
    speaking = before;
  }
}

const TABLES: readonly (() => PartRows)[] = [...texts, () => serverNames];
const found = new Map<string, Partial<TextRow>>();

function rowOf(key: string): Partial<TextRow> | undefined {
  const known = found.get(key);
  if (known) return known;
  const table = TABLES.find((rows) => Object.hasOwn(rows(), key));
  const row = table?.()[key];
  if (row) found.set(key, row);
  return row;
}

/** Whether an extra language has texts that its voice can read; Spanish shows the English ones. */
export const hasOwnTexts = (code: UiLang): code is Exclude<ExtraLang, "es"> => isExtra(code) && code !== "es";

/** What a language itself has for a key. */
export const ownText = (code: UiLang, key: string): string | undefined =>
  code === "es" ? undefined : rowOf(key)?.[code];

/** What the screens show for a key in a language, placeholders and all; nothing when no table has it. */
export function textIn(code: UiLang, key: string): string | undefined {
  const row = rowOf(key);
  return ownText(code, key) ?? row?.[contentLangOf(code)] ?? row?.en ?? row?.ru;
}

/** The text of a key with its "{name}" placeholders filled; the key itself when no table has it. */
export function t<Key extends string>(key: Asked<Key>, params?: TextParams): string {
  let text = textIn(speaking ? lang() : uiLang(), key) ?? key;
  if (params) {
    for (const name in params) text = text.replaceAll(`{${name}}`, () => String(params[name] ?? ""));
  }
  return text;
}

/** What a record holds for the content language, or else for another one. */
export function pickLang<T extends {}>(record: Readonly<Record<Lang, T>>): T;
export function pickLang<T>(
  record: Readonly<Record<string, T | null | undefined>> | null | undefined,
): T | null;
export function pickLang<T>(
  record: Readonly<Record<string, T | null | undefined>> | null | undefined,
): T | null {
  return record?.[lang()] ?? record?.["en"] ?? record?.["ru"] ?? null;
}

/** A voice says "palm tree" for one of them, in the middle of a name. */
const PICTURES =
  /\s*(?:\p{Extended_Pictographic}|\p{Emoji_Modifier}|\p{Regional_Indicator}|\uFE0F|\u200D)+/gu;

/** Rewrites a text so that the voice of the content language, or of another one, reads it well. */
export function speak(text: string, code: Lang = lang()): string {
  try {
    const words = text.replace(PICTURES, "");
    return GRAM[code].speak?.(words) ?? words;
  } catch {
    return text;
  }
}

/** How counts and numbers are written now. */
export function gram(): Gram {
  const ui = uiLang();
  return speaking || knownLang(ui) ? GRAM[lang()] : EXTRA_GRAM[ui];
}
