// Every text that the app shows or speaks is looked up here.
import { isExtra, knownLang, type Lang, lang, uiLang } from "../core/language";
import { EXTRA } from "./extra";
import { EXTRA_GRAM, GRAM, type Gram } from "./grammar";
import { L } from "./strings";
import { NATIVE } from "./stringsNative";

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

const inTables = (code: Lang, key: string): string | undefined => NATIVE[code][key] ?? L[code][key];

function find(key: string): string | undefined {
  const ui = uiLang();
  if (!speaking && isExtra(ui)) {
    const text = EXTRA[ui][key];
    if (text !== undefined) return text;
  }
  return inTables(lang(), key) ?? inTables("en", key) ?? inTables("ru", key);
}

/** The text of a key with its "{name}" placeholders filled; the key itself when no table has it. */
export function t(key: string, params?: TextParams): string {
  let text = find(key) ?? key;
  if (params) {
    for (const name in params) text = text.replaceAll(`{${name}}`, () => String(params[name] ?? ""));
  }
  return text;
}

/** The text of a server object whose fields are named by language codes. */
export function pickLang<T>(
  record: Readonly<Record<string, T | null | undefined>> | null | undefined,
): T | null {
  return record?.[lang()] ?? record?.["en"] ?? record?.["ru"] ?? null;
}

/** Rewrites a text so that the content language's voice reads it well. */
export function speak(text: string): string {
  try {
    return GRAM[lang()].speak?.(text) ?? text;
  } catch {
    return text;
  }
}

/** How counts and numbers are written now. */
export function gram(): Gram {
  const ui = uiLang();
  return speaking || knownLang(ui) ? GRAM[lang()] : EXTRA_GRAM[ui];
}
