// Which languages the app speaks now. The interface language labels the screens; the content
// language is the one in which the server is asked and the voice speaks. Russian, English and Thai
// serve as both; the extra interface languages keep a fixed one of the three for their content.
// A new one begins in EXTRA_LANGS, and the compiler names most of what is missing. It does not name the button in
// settings/general/LanguageCard.tsx, the voice in drive/voice/itemPlayer.ts and that of dev/media/speech.ts.
import { device } from "../platform/device";
import { KEYS } from "./config";
import * as storage from "./kept/storage";
import { caught } from "./navlog/record";
import { createListeners } from "./state/listeners";
import type { Source } from "./state/state";

export const LANGS = ["ru", "en", "th"] as const;
export type Lang = (typeof LANGS)[number];

export const EXTRA_LANGS = ["hy", "az", "es"] as const;
export type ExtraLang = (typeof EXTRA_LANGS)[number];
export type UiLang = Lang | ExtraLang;

/** The name of each extra language in itself. */
export const EXTRA_LABEL: Readonly<Record<ExtraLang, string>> = {
  hy: "Հայերեն",
  az: "Azərbaycan",
  es: "Español",
};

export const CONTENT_FOR: Readonly<Record<ExtraLang, Lang>> = { hy: "ru", az: "ru", es: "en" };

export const knownLang = (code: unknown): code is Lang => LANGS.some((lang) => lang === code);
export const isExtra = (code: unknown): code is ExtraLang => EXTRA_LANGS.some((lang) => lang === code);
export const knownUiLang = (code: unknown): code is UiLang => knownLang(code) || isExtra(code);

export const contentLangOf = (code: UiLang): Lang => (isExtra(code) ? CONTENT_FOR[code] : code);

let interfaceLang: UiLang = "ru";
let contentLang: Lang = "ru";
const listeners = createListeners(caught("language.setLang.notify"));

export const uiLang = (): UiLang => interfaceLang;
export const lang = (): Lang => contentLang;
export const onLangChange = (listener: () => void): (() => void) => listeners.add(listener);
/** For what is made anew in another language. */
export const chosenLang: Source<UiLang> = {
  read: uiLang,
  onChange: (listener) => onLangChange(() => listener(uiLang())),
};

function take(code: UiLang): void {
  interfaceLang = code;
  contentLang = contentLangOf(code);
}

function systemLang(): UiLang {
  try {
    const code = device.locale().slice(0, 2).toLowerCase();
    return knownUiLang(code) ? code : "ru";
  } catch {
    return "ru";
  }
}

/** Takes the language that the user chose, else the phone's; gives the content language. */
export async function initLang(): Promise<Lang> {
  const stored = await storage.getKnown(KEYS.lang);
  take(knownUiLang(stored) ? stored : systemLang());
  return contentLang;
}

export async function setLang(code: UiLang): Promise<void> {
  if (code === interfaceLang) return;
  take(code);
  await storage.set(KEYS.lang, code);
  listeners.tell();
}

/** Takes over what was chosen in the other script context. */
export async function followLang(): Promise<void> {
  const stored = await storage.getKnown(KEYS.lang);
  if (!knownUiLang(stored) || stored === interfaceLang) return;
  take(stored);
  listeners.tell();
}
