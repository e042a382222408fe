// The user's name as the voice of each language should say it: in Russian letters for a Russian
// voice, in Latin letters for an English one, as the user writes it or in Latin letters for a Thai one.
import * as me from "../../account/me";
import { nameKey } from "../../core/config";
import { get, remove, set } from "../../core/kept/storage";
import { LANGS, type Lang } from "../../core/language";
import { translitCyr, translitLatin } from "../../i18n/grammar";

const CHARS_MAX = 30;
/** Cuts between characters, never through the middle of an emoji. */
const cut = (name: string): string => [...name].slice(0, CHARS_MAX).join("");

const stored = async (lang: Lang): Promise<string> => (await get(nameKey(lang))) ?? "";

/** Makes the form of a language from the others; empty when there is none to make it from. */
async function derived(lang: Lang): Promise<string> {
  const [ru, en] = await Promise.all([stored("ru"), stored("en")]);
  if (lang === "ru") return translitLatin(en);
  return (lang === "th" && en) || translitCyr(ru);
}

/** The name for a voice, empty when none is known. A missing form is made once and then kept. */
export async function nameFor(lang: Lang): Promise<string> {
  const known = await stored(lang);
  if (known) return known;
  const name = cut(await derived(lang));
  if (name) await set(nameKey(lang), name);
  return name;
}

/** The forms that a name gives by the script it is written in; a missing one cannot be made. */
function formsOf(name: string): Partial<Record<Lang, string>> {
  if (/[\u0400-\u04ff]/.test(name)) {
    const latin = cut(translitCyr(name));
    return { ru: name, en: latin, th: latin };
  }
  if (/[\u0e00-\u0e7f]/.test(name)) return { th: name };
  return { ru: cut(translitLatin(name)), en: name, th: name };
}

/** Takes over the profile's name; without one everything stays as it is. */
export async function syncFromProfile(name?: string | null): Promise<void> {
  const own = cut((name ?? "").trim());
  if (!own) return;
  const forms = formsOf(own);
  for (const lang of LANGS) {
    const form = forms[lang];
    await (form ? set(nameKey(lang), form) : remove(nameKey(lang)));
  }
}

/** Lets the voice call the user as the profile does. Gives the function that ends it. */
export function followProfile(): () => void {
  let known: string | undefined;
  return me.onChange((profile) => {
    const isRenamed = profile?.name !== known;
    known = profile?.name;
    if (isRenamed) void syncFromProfile(known);
  });
}
