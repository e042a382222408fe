// The words around the names that the guide tells. They are built in the language of the moment: in
// `inSpeech` that of the voice, otherwise that of the screens.

import { ADMIN_WORDS, THAI_ADMIN_PREFIX } from "../drive/placeNames";
import { gram, t } from "../i18n/engine";
import { capitalised } from "../i18n/grammar";
import { fmtMeters, fmtNum } from "../i18n/numberTexts";

const LEADING = new RegExp(`^${ADMIN_WORDS}[\\s,.-]+`, "i");
const TRAILING = new RegExp(`[\\s,.-]+${ADMIN_WORDS}$`, "i");

/** A name with the word for its kind in front, which a Russian sentence needs in another case. */
export function withKind(kind: string | undefined, name: string, forSpeech: boolean): string {
  const bare = name.trim().replace(LEADING, "").replace(TRAILING, "").replace(THAI_ADMIN_PREFIX, "").trim();
  const word = (kind ?? "").trim();
  if (!word || bare.toLowerCase().startsWith(word.toLowerCase())) return bare;
  if (!forSpeech) return `${capitalised(word)} ${bare}`;
  const declined = /[а-яё]/i.test(word) ? word.replace(/я$/, "ю").replace(/а$/, "у") : word;
  return `${declined} ${bare}`;
}

function population(key: "pop_say" | "pop_sub", pop: number | undefined): string {
  if (!pop) return "";
  const { thou, people } = gram();
  return t(key, { n: fmtNum(pop, thou), w: people(pop) });
}

/** Follows a spoken name directly. */
export const popSay = (pop: number | undefined): string => population("pop_say", pop);
export const popSub = (pop: number | undefined): string => population("pop_sub", pop);

export const distanceText = (distanceM: number | undefined): string =>
  fmtMeters(distanceM, t("unit_m"), t("unit_km"));

/** A card's second line. */
export const noteOf = (...parts: readonly (string | undefined)[]): string =>
  parts.filter(Boolean).join(" · ");
