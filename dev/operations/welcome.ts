// What the app shows people before they drive: a few cards a day.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Stories } from "../../src/settings/api.ts";
import { type Operations, Reply } from "../operation.ts";
import { langOf } from "../query.ts";
import * as region from "../region/region.ts";

const CARD_MS = 5000;
const CARDS = 3;

/** For who is new: each on a picture of its own, which `posters/make.ts` draws. */
const FIRST: readonly { picture: string; h: region.Names; t: region.Names }[] = [
  {
    picture: "coast",
    h: { ru: "Дорога, которая рассказывает", en: "A road that tells stories", th: "ถนนที่เล่าเรื่องได้" },
    t: {
      ru: "Во время поездки вы слышите, что вокруг: деревни, виды, истории.",
      en: "As you drive you hear what lies around you: villages, views, stories.",
      th: "ระหว่างขับรถ คุณจะได้ฟังว่ารอบตัวมีอะไร ทั้งหมู่บ้าน วิว และเรื่องเล่า",
    },
  },
  {
    picture: "night",
    h: { ru: "Глаза на дороге", en: "Eyes on the road", th: "ตามองถนน" },
    t: {
      ru: "О поворотах, камерах и ямах предупреждает голос.",
      en: "A voice warns of turns, cameras and potholes.",
      th: "เสียงจะเตือนทางเลี้ยว กล้อง และหลุมบ่อ",
    },
  },
  {
    picture: "hills",
    h: { ru: "Каждый километр в копилку", en: "Every kilometre counts", th: "ทุกกิโลเมตรมีค่า" },
    t: {
      ru: "За поездки копятся баллы, а они открывают голоса и стили карты.",
      en: "Driving earns points, and points unlock voices and map styles.",
      th: "ขับรถแล้วได้แต้ม ใช้ปลดล็อกเสียงและสไตล์แผนที่",
    },
  },
];

/**
 * Whole UTC days: "1970-01-03" gives 2. A missing or unreadable day counts as 0, so cards still
 * come.
 */
const daysSince1970 = (day: unknown): number => {
  const ms = Date.parse(String(day));
  return Number.isFinite(ms) ? Math.floor(ms / 86_400_000) : 0;
};

/** Another few of the region's stories each day, cut after their first sentence. */
function daily(lang: region.Lang, day: unknown): Stories["items"] {
  const all = region.stories();
  // Each day moves on by three and wraps around: with 7 stories, day 2 starts at 6 and shows 6, 0
  // and 1. Fewer than three stories repeat within a day. An empty list makes the index NaN, and
  // the check below drops those cards.
  const today = Array.from({ length: CARDS }, (_, i) => all[(daysSince1970(day) * CARDS + i) % all.length]);
  return today.flatMap((story) => {
    if (!story) return [];
    const text = story.text[lang];
    // The shortest run up to a closing mark that a space or the end follows, so "3.5 km" is not
    // cut at its point. The `s` flag lets a sentence run over line breaks. Text without such a
    // mark is cut to 140 characters.
    const [sentence = text] = /^.+?[.!?…](?=\s|$)/s.exec(text) ?? [text.slice(0, 140)];
    return [{ id: story.id, h: story.title[lang], t: sentence, icon: "map-pin", ms: CARD_MS }];
  });
}

/**
 * Image links are absolute, built on the request's host, or on localhost when it sent none. Their
 * file names are those that "GET /story/" accepts.
 */
const greeting = (lang: region.Lang, host = "localhost"): Stories["items"] =>
  FIRST.map(({ picture, h, t }) => ({
    id: `first:${picture}`,
    h: h[lang],
    t: t[lang],
    img: `http://${host}/story/${picture}.webp`,
    ms: CARD_MS,
  }));

/**
 * The day matters only for the daily cards; newcomers get the same greeting whatever day they
 * send.
 */
const cardsOf = (lang: region.Lang, isFirst: boolean, day: unknown, host?: string): Stories => ({
  items: isFirst ? greeting(lang, host) : daily(lang, day),
  splashMs: 2500,
});

/**
 * The two ways to ask for cards differ in how they say "first": the body needs a real `true`, the
 * query the text "1", and anything else brings the daily cards. A picture's name must equal one in
 * `FIRST` before it becomes part of a path, so no other file is read.
 */
export const welcome = {
  "POST /svc/stories": ({ body, headers }): Stories =>
    cardsOf(langOf(String(body["lang"])), body["first"] === true, body["d"], headers.host),
  "GET /stories": ({ query, headers }): Stories =>
    cardsOf(langOf(query.get("lang")), query.get("first") === "1", query.get("d"), headers.host),
  "GET /story/": ({ rest }) =>
    FIRST.some(({ picture }) => rest === `${picture}.webp`)
      ? new Reply(200, readFileSync(join(import.meta.dirname, "../posters", rest)), "image/webp")
      : new Reply(404, { error: "not_found" }),
} satisfies Operations;
