// The dictionaries of the extra interface languages: they hold what was translated of both tables.
import { type ExtraLang, isExtra, type UiLang } from "../core/language";
import { baseTexts } from "./strings";
import { NATIVE, nativeTexts } from "./stringsNative";
import { type StringTable, table } from "./texts/rows";
import { serverNames } from "./texts/serverNames";

const translated = table([...baseTexts, ...nativeTexts, () => serverNames], ["hy", "az"]);

export const EXTRA: StringTable<ExtraLang> = {
  get hy() {
    return translated.hy;
  },
  get az() {
    return translated.az;
  },
  /** Spanish shows the English texts; numbers and dates are written its own way. */
  get es() {
    return NATIVE.en;
  },
};

/** Whether a voice of the language has texts that it can read. */
export const hasOwnTexts = (code: UiLang): code is ExtraLang => isExtra(code) && EXTRA[code] !== NATIVE.en;
