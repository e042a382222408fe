// Every text that the app shows or speaks is looked up here.
import { contentLangOf, knownLang, type Lang, lang, type UiLang, uiLang } from "../core/language";
import { EXTRA_GRAM, GRAM, type Gram } from "./grammar";
import { baseTexts } from "./strings";
import { nativeTexts } from "./stringsNative";
import { catalog } from "./texts/catalog";
import { destination } from "./texts/destination";
import { homeScreen } from "./texts/homeScreen";
import { mapAndRoute } from "./texts/mapAndRoute";
import { mapScreen } from "./texts/mapScreen";
import { menuAndUpdate } from "./texts/menuAndUpdate";
import { messages } from "./texts/messages";
import { roadReports } from "./texts/roadReports";
import type { PartRows, TextRow } from "./texts/rows";
import { savedSpots } from "./texts/savedSpots";
import { serverNames } from "./texts/serverNames";
import { sharedWords } from "./texts/sharedWords";
import { trips } from "./texts/trips";
import { tripsAndMedals } from "./texts/tripsAndMedals";

type KeyOf<Table> = Table extends () => infer Rows ? keyof Rows : never;
/** The key of any text of the app. */
export type TextKey = KeyOf<(typeof baseTexts | typeof nativeTexts)[number]>;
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

/** Where a key is looked for, in this order. What the first screen says stands first: the other tables run later. */
const TABLES: readonly (() => PartRows)[] = [
  () => homeScreen,
  () => mapScreen,
  () => mapAndRoute,
  () => sharedWords,
  () => menuAndUpdate,
  () => trips,
  () => roadReports,
  () => savedSpots,
  () => destination,
  () => catalog,
  () => messages,
  () => tripsAndMedals,
  ...nativeTexts,
  ...baseTexts,
  () => serverNames,
];
const found = new Map<string, Partial<TextRow>>();

function rowOf(key: string): Partial<TextRow> | undefined {
  const known = found.get(key);
  if (known) return known;
  const table = TABLES.find((rows) => Object.hasOwn(rows(), key));
  const row = table?.()[key];
  if (row) found.set(key, row);
  return row;
}

/** What the screens show for a key in a language, placeholders and all; nothing when no table has it. */
export function textIn(code: UiLang, key: string): string | undefined {
  const row = rowOf(key);
  // Spanish shows the English texts.
  const own = code === "es" ? undefined : row?.[code];
  return own ?? row?.[contentLangOf(code)] ?? row?.en ?? row?.ru;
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
