// Which names and texts the voice of a language can read. The server sometimes knows a place by its local name
// alone, and a reply may come in the language that was spoken before.
import type { Lang } from "../core/language";
import type { NearbyReply } from "../guide/api";
import { translitCyr } from "../i18n/grammar";

const OWN_LETTERS: Readonly<Record<Lang, RegExp>> = {
  ru: /\p{Script=Cyrillic}/gu,
  en: /\p{Script=Latin}/gu,
  th: /\p{Script=Thai}/gu,
};
/** Every voice reads Latin letters, after the speech rewrite. */
const UNREAD: Readonly<Record<Lang, RegExp>> = {
  ru: /[^\p{Script=Cyrillic}\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]+/gu,
  en: /[^\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]+/gu,
  th: /[^\p{Script=Thai}\p{Script=Latin}\p{Script=Common}\p{Script=Inherited}]+/gu,
};

const countOf = (text: string, letters: RegExp): number => text.match(letters)?.length ?? 0;

/** Nobody listens to a longer name, and warnings would wait for its end. */
const NAME_MAX = 120;

/** The part of a name that the voice can read; empty when there is none. */
export function readableName(name: string, lang: Lang): string {
  if (name.length > NAME_MAX) return "";
  const latin = lang === "ru" ? name : translitCyr(name);
  const read = latin
    .replace(UNREAD[lang], " ")
    .replace(/\(\s*\)/g, "")
    .replace(/\s+/g, " ")
    .replace(/^[\s,/-]+|[\s,/-]+$/g, "");
  return countOf(read, /\p{L}/gu) < 2 ? "" : read;
}

/** A text as it is said: a voice would spell "(Thai: วัดโพธิ์)" letter by letter. */
export const readableText = (text: string, lang: Lang): string =>
  text
    .replace(/\s*\([^()]*\)/g, (remark) => (remark.search(UNREAD[lang]) < 0 ? remark : ""))
    .replace(UNREAD[lang], "");

/** Whether a whole text is in the language: a few foreign names in it do no harm. */
const isWrittenIn = (text: string, lang: Lang): boolean =>
  countOf(text, OWN_LETTERS[lang]) * 2 >= countOf(text, /[\p{L}\p{M}]/gu);

/** What of a reply the voice can tell: without the areas, places and stories that it cannot read. */
export function readableReply(
  { admin = {}, places = [], story, ...rest }: NearbyReply,
  lang: Lang,
): NearbyReply {
  const read = (name = "") => readableName(name, lang) || undefined;
  const { locality, district, province, pop } = admin;
  return {
    ...rest,
    admin: { locality: read(locality), district: read(district), province: read(province), pop },
    places: places.map((place) => ({ ...place, name: read(place.name) })),
    story: story?.text && isWrittenIn(story.text, lang) ? { ...story, title: read(story.title) } : undefined,
  };
}
