// What the app shows people before they drive: a few cards a day, and ready-made sets of settings.
import type { Stories } from "../../src/settings/api.ts";
import type { Operations } from "../operation.ts";
import { langOf } from "../query.ts";
import * as region from "../region/region.ts";

const CARD_MS = 5000;
const CARDS = 3;

const FIRST: readonly { icon: string; h: region.Names; t: region.Names }[] = [
  {
    icon: "map",
    h: { ru: "Дорога, которая рассказывает", en: "A road that tells stories", th: "ถนนที่เล่าเรื่องได้" },
    t: {
      ru: "Во время поездки вы слышите, что вокруг: деревни, виды, истории.",
      en: "As you drive you hear what lies around you: villages, views, stories.",
      th: "ระหว่างขับรถ คุณจะได้ฟังว่ารอบตัวมีอะไร ทั้งหมู่บ้าน วิว และเรื่องเล่า",
    },
  },
  {
    icon: "volume",
    h: { ru: "Глаза на дороге", en: "Eyes on the road", th: "ตามองถนน" },
    t: {
      ru: "О поворотах, камерах и ямах предупреждает голос.",
      en: "A voice warns of turns, cameras and potholes.",
      th: "เสียงจะเตือนทางเลี้ยว กล้อง และหลุมบ่อ",
    },
  },
];

const daysSince1970 = (day: unknown): number => {
  const ms = Date.parse(String(day));
  return Number.isFinite(ms) ? Math.floor(ms / 86_400_000) : 0;
};

/** Another few of the region's stories each day, cut after their first sentence. */
function cardsOf(lang: region.Lang, isFirst: boolean, day: unknown): Stories {
  const all = region.stories();
  const today = Array.from({ length: CARDS }, (_, i) => all[(daysSince1970(day) * CARDS + i) % all.length]);
  const told = today.flatMap((story) => {
    if (!story) return [];
    const text = story.text[lang];
    const [sentence = text] = /^.+?[.!?…](?=\s|$)/s.exec(text) ?? [text.slice(0, 140)];
    return [{ id: story.id, h: story.title[lang], t: sentence, icon: "map-pin", ms: CARD_MS }];
  });
  const first = FIRST.map(({ icon, h, t }, i) => ({
    id: `first:${i}`,
    h: h[lang],
    t: t[lang],
    icon,
    ms: CARD_MS,
  }));
  return { items: isFirst ? first : told, splashMs: 2500 };
}

const SIGHTS = [
  "national_park",
  "waterfall",
  "viewpoint",
  "cave",
  "hot_spring",
  "beach",
  "temple",
  "museum",
  "historic",
];
const ON_THE_WAY = ["fuel", "charging", "toilets", "car_service", "police"];

const PRESETS: readonly {
  id: string;
  emoji: string;
  name: region.Names;
  hint: region.Names;
  voice: string[];
  near: string[];
  map: string[];
  mode: "guide" | "companion";
  vehicle: string;
}[] = [
  {
    id: "trip",
    emoji: "🏝️",
    name: { ru: "Путешествие", en: "Road trip", th: "เที่ยวทางรถ" },
    hint: { ru: "Всё, ради чего стоит остановиться", en: "All that is worth a stop", th: "ทุกที่ที่น่าแวะ" },
    voice: [...SIGHTS, "market", "coffee"],
    near: [...ON_THE_WAY, "food", "coffee", "hotel"],
    map: [...SIGHTS, "food", "coffee", "fuel", "toilets"],
    mode: "companion",
    vehicle: "car",
  },
  {
    id: "work",
    emoji: "🚕",
    name: { ru: "По делам", en: "At work", th: "ขับทำงาน" },
    hint: {
      ru: "Только дорога и предупреждения",
      en: "The road and its warnings, no more",
      th: "เฉพาะถนนและคำเตือน",
    },
    voice: [],
    near: [...ON_THE_WAY, "food", "money"],
    map: ["fuel", "parking", "toilets", "car_wash"],
    mode: "guide",
    vehicle: "car",
  },
  {
    id: "moto",
    emoji: "🏍️",
    name: { ru: "На мотоцикле", en: "On a motorbike", th: "ขี่มอเตอร์ไซค์" },
    hint: { ru: "Виды, кофе и бензин", en: "Views, coffee and petrol", th: "วิว กาแฟ และน้ำมัน" },
    voice: ["viewpoint", "beach", "waterfall", "coffee"],
    near: ["fuel", "car_service", "coffee", "pharmacy"],
    map: ["viewpoint", "beach", "waterfall", "coffee", "fuel", "car_service"],
    mode: "companion",
    vehicle: "moto",
  },
];

export const welcome = {
  "POST /svc/stories": ({ body }): Stories =>
    cardsOf(langOf(String(body["lang"])), body["first"] === true, body["d"]),
  "GET /stories": ({ query }): Stories =>
    cardsOf(langOf(query.get("lang")), query.get("first") === "1", query.get("d")),
  "GET /presets": ({ query }) => {
    const lang = langOf(query.get("lang"));
    return {
      items: PRESETS.map(({ name, hint, ...preset }) => ({ ...preset, name: name[lang], hint: hint[lang] })),
    };
  },
} satisfies Operations;
