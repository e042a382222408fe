// Ready-made sets of settings for different drives.
import type { BuiltinPreset } from "../../src/settings/api.ts";
import type { Operations } from "../operation.ts";
import { langOf } from "../query.ts";
import type { Names } from "../region/types.ts";

type Preset = Omit<BuiltinPreset, "name" | "hint"> & { name: Names; hint: Names };

const NATURE = ["national_park", "waterfall", "viewpoint", "cave", "hot_spring", "beach"];
const CULTURE = ["temple", "museum", "historic"];
const FOOD = ["food", "coffee", "market"];
const ON_THE_WAY = ["fuel", "charging", "toilets", "car_service", "police"];

const PRESETS: readonly Preset[] = [
  {
    id: "trip",
    emoji: "🚗",
    name: { ru: "Путешествие", en: "Road trip", th: "เที่ยวทางรถ" },
    hint: { ru: "Всё, ради чего стоит остановиться", en: "All that is worth a stop", th: "ทุกที่ที่น่าแวะ" },
    voice: [...NATURE, ...CULTURE, "market", "coffee"],
    near: [...ON_THE_WAY, "food", "coffee", "hotel"],
    map: [...NATURE, ...CULTURE, "food", "coffee", "fuel", "toilets"],
    mode: "companion",
    vehicle: "car",
  },
  {
    id: "sights",
    emoji: "🏯",
    name: { ru: "Достопримечательности", en: "Sightseeing", th: "เที่ยวชมเมืองเก่า" },
    hint: {
      ru: "Храмы, музеи и старина",
      en: "Temples, museums and old places",
      th: "วัด พิพิธภัณฑ์ และโบราณสถาน",
    },
    voice: [...CULTURE, "viewpoint", "attraction"],
    near: ["food", "coffee", "toilets", "parking"],
    map: [...CULTURE, "viewpoint", "attraction", "coffee", "parking"],
    mode: "companion",
  },
  {
    id: "beach",
    emoji: "🏖️",
    name: { ru: "На пляж", en: "To the beach", th: "ไปทะเล" },
    hint: {
      ru: "Море, виды и где перекусить",
      en: "The sea, views and a bite to eat",
      th: "ทะเล วิว และของกิน",
    },
    voice: ["beach", "viewpoint", "food"],
    near: ["food", "coffee", "shop_food", "toilets", "parking"],
    map: ["beach", "viewpoint", "food", "coffee", "toilets", "parking"],
    mode: "companion",
    mapStyle: "light",
  },
  {
    id: "city",
    emoji: "🏙️",
    name: { ru: "По городу", en: "Around town", th: "ในเมือง" },
    hint: {
      ru: "Парковки, банкоматы и магазины",
      en: "Parking, cash and shops",
      th: "ที่จอดรถ เอทีเอ็ม และร้านค้า",
    },
    voice: [],
    near: ["parking", "money", "pharmacy", "mall", "shop_food", "food", "coffee"],
    map: ["parking", "money", "mall", "market", "coffee", "transport"],
    mode: "guide",
    cam: "all",
  },
  {
    id: "food",
    emoji: "🍜",
    name: { ru: "Вкусная дорога", en: "Good food", th: "สายกิน" },
    hint: {
      ru: "Рестораны, кофейни и рынки",
      en: "Restaurants, coffee and markets",
      th: "ร้านอาหาร กาแฟ และตลาด",
    },
    voice: FOOD,
    near: [...FOOD, "bars", "parking"],
    map: [...FOOD, "bars"],
    mode: "companion",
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
  {
    id: "work",
    emoji: "💼",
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
    id: "night",
    emoji: "🌙",
    name: { ru: "Ночная дорога", en: "Night drive", th: "ขับกลางคืน" },
    hint: { ru: "Тёмная карта и меньше слов", en: "A dark map and fewer words", th: "แผนที่มืดและพูดน้อยลง" },
    voice: ["fuel", "police"],
    near: [...ON_THE_WAY, "coffee", "hotel", "shop_food"],
    map: ["fuel", "charging", "toilets", "hotel"],
    mode: "guide",
    cam: "all",
    mapStyle: "night",
  },
];

export const presets = {
  "GET /presets": ({ query }) => {
    const lang = langOf(query.get("lang"));
    return {
      items: PRESETS.map(({ name, hint, ...preset }) => ({ ...preset, name: name[lang], hint: hint[lang] })),
    };
  },
} satisfies Operations;
