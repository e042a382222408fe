// Ready-made sets of settings for different drives.
import type { BuiltinPreset, builtinPresets } from "../../src/settings/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { langOf } from "../query.ts";
import type { Names } from "../region/types.ts";
import { tri } from "../region/wordings.ts";

/**
 * Answers one request with the list of ready-made settings, worded in the caller's language. Each
 * preset is kept once with its name and hint in Russian, English and Thai, and the category lists
 * it shares with others are spread in from the constants below. The handler reads the language
 * from the query and swaps both wordings for a single text. Nothing is written, so the same
 * constants serve each call.
 */
type Preset = Omit<BuiltinPreset, "name" | "hint"> & { name: Names; hint: Names };

/**
 * Taken whole by the road trip only. The motorbike preset names its three places itself, because
 * it leaves out the parks, caves and hot springs.
 */
const NATURE = ["national_park", "waterfall", "viewpoint", "cave", "hot_spring", "beach"];
const CULTURE = ["temple", "museum", "historic"];
/**
 * The food preset uses this very array as its voice list, not a copy, so changing it in place
 * would change that preset for later replies.
 */
const FOOD = ["food", "coffee", "market"];
/**
 * Goes whole into near lists only. Where a voice or map list wants some of these, it names them
 * one by one, as the night drive does with fuel and police.
 */
const ON_THE_WAY = ["fuel", "charging", "toilets", "car_service", "police"];

/**
 * The reply keeps this order. An empty voice list is a valid value, and settings that a preset
 * doesn't name, such as vehicle or cam, stay absent from the reply instead of getting a default
 * here.
 */
const PRESETS: readonly Preset[] = [
  {
    id: "trip",
    emoji: "🚗",
    name: tri("Путешествие|Road trip|เที่ยวทางรถ"),
    hint: tri("Всё, ради чего стоит остановиться|All that is worth a stop|ทุกที่ที่น่าแวะ"),
    voice: [...NATURE, ...CULTURE, "market", "coffee"],
    near: [...ON_THE_WAY, "food", "coffee", "hotel"],
    map: [...NATURE, ...CULTURE, "food", "coffee", "fuel", "toilets"],
    mode: "companion",
    vehicle: "car",
  },
  {
    id: "sights",
    emoji: "🏯",
    name: tri("Достопримечательности|Sightseeing|เที่ยวชมเมืองเก่า"),
    hint: tri("Храмы, музеи и старина|Temples, museums and old places|วัด พิพิธภัณฑ์ และโบราณสถาน"),
    voice: [...CULTURE, "viewpoint", "attraction"],
    near: ["food", "coffee", "toilets", "parking"],
    map: [...CULTURE, "viewpoint", "attraction", "coffee", "parking"],
    mode: "companion",
  },
  {
    id: "beach",
    emoji: "🏖️",
    name: tri("На пляж|To the beach|ไปทะเล"),
    hint: tri("Море, виды и где перекусить|The sea, views and a bite to eat|ทะเล วิว และของกิน"),
    voice: ["beach", "viewpoint", "food"],
    near: ["food", "coffee", "shop_food", "toilets", "parking"],
    map: ["beach", "viewpoint", "food", "coffee", "toilets", "parking"],
    mode: "companion",
    mapStyle: "light",
  },
  {
    id: "city",
    emoji: "🏙️",
    name: tri("По городу|Around town|ในเมือง"),
    hint: tri("Парковки, банкоматы и магазины|Parking, cash and shops|ที่จอดรถ เอทีเอ็ม และร้านค้า"),
    voice: [],
    near: ["parking", "money", "pharmacy", "mall", "shop_food", "food", "coffee"],
    map: ["parking", "money", "mall", "market", "coffee", "transport"],
    mode: "guide",
    cam: "all",
  },
  {
    id: "food",
    emoji: "🍜",
    name: tri("Вкусная дорога|Good food|สายกิน"),
    hint: tri("Рестораны, кофейни и рынки|Restaurants, coffee and markets|ร้านอาหาร กาแฟ และตลาด"),
    voice: FOOD,
    near: [...FOOD, "bars", "parking"],
    map: [...FOOD, "bars"],
    mode: "companion",
  },
  {
    id: "moto",
    emoji: "🏍️",
    name: tri("На мотоцикле|On a motorbike|ขี่มอเตอร์ไซค์"),
    hint: tri("Виды, кофе и бензин|Views, coffee and petrol|วิว กาแฟ และน้ำมัน"),
    voice: ["viewpoint", "beach", "waterfall", "coffee"],
    near: ["fuel", "car_service", "coffee", "pharmacy"],
    map: ["viewpoint", "beach", "waterfall", "coffee", "fuel", "car_service"],
    mode: "companion",
    vehicle: "moto",
  },
  {
    id: "work",
    emoji: "💼",
    name: tri("По делам|At work|ขับทำงาน"),
    hint: tri("Только дорога и предупреждения|The road and its warnings, no more|เฉพาะถนนและคำเตือน"),
    voice: [],
    near: [...ON_THE_WAY, "food", "money"],
    map: ["fuel", "parking", "toilets", "car_wash"],
    mode: "guide",
    vehicle: "car",
  },
  {
    id: "night",
    emoji: "🌙",
    name: tri("Ночная дорога|Night drive|ขับกลางคืน"),
    hint: tri("Тёмная карта и меньше слов|A dark map and fewer words|แผนที่มืดและพูดน้อยลง"),
    voice: ["fuel", "police"],
    near: [...ON_THE_WAY, "coffee", "hotel", "shop_food"],
    map: ["fuel", "charging", "toilets", "hotel"],
    mode: "guide",
    cam: "all",
    mapStyle: "night",
  },
];

export const presets = {
  "GET /presets": ({ query }): ReplyOf<typeof builtinPresets> => {
    const lang = langOf(query.get("lang"));
    // Name and hint are taken out before the rest is spread, then put back as plain strings. With
    // "en" the first item gets the name "Road trip", and the objects in PRESETS stay as they are.
    return {
      items: PRESETS.map(({ name, hint, ...preset }) => ({ ...preset, name: name[lang], hint: hint[lang] })),
    };
  },
} satisfies Operations;
