// What kinds of places there are in town, how many of each, what they are called and when they open.

import { tri } from "../wordings.ts";
import type { Names } from "./names.ts";

/** How many stand in: the city, a town, the beach town, a village, and along the highways in all. */
export type Counts = { city?: number; town?: number; beach?: number; village?: number; highway?: number };

/**
 * One entry is one kind of place, not one place. Text for people is held in three languages, while
 * cat, cuisine, props and where are plain codes. The optional fields are absent when an entry does
 * not set them, so a reader has to handle undefined for brands, cuisine, price, props and where.
 */
export type Trade = {
  /**
   * Not a unique key. "food" stands in five entries and "hotel" in three, so looking a trade up by
   * cat alone finds only the first of them. Adding the kind's name does not settle it either: two
   * entries are both food and "restaurant", and differ in cuisine, hours, prices and patterns.
   */
  cat: string;
  /**
   * The kind of place as a common noun, written as Russian, English and Thai parted by "|" and
   * taken apart by tri. It is separate from the patterns, which make the name of a single place.
   */
  what: Names;
  /**
   * Many values are fractions, such as 0.2 restaurants for a village or 0.5 business centres for
   * the beach town, so they cannot be used as a loop limit as they stand. A kind of settlement
   * that is left out has no number at all: bottled petrol lists villages only, and seafood
   * restaurants list neither villages nor highways. Read a missing key as 0 before doing sums with
   * it.
   */
  counts: Counts;
  /**
   * Alternatives, each a whole week's schedule in the style of OpenStreetMap's opening_hours. A
   * semicolon stays inside one schedule: "Mo-Fr 10:00-18:00; Sa 10:00-16:00" is a single choice.
   * Day ranges may run over the end of the week, as We-Mo does, and times over midnight, as
   * 17:00-01:00 does, so an end smaller than its start is no mistake. The list can be empty, so
   * check its length before picking from it.
   */
  hours: string[];
  /**
   * Name templates with slots in braces. All three languages of a pattern use the same slots,
   * though their order may differ: "Отель {p} {w}" goes with "{w} {p} Hotel". Keep that when
   * adding one, or the same place would carry different facts in different languages. The slot {b}
   * appears only in entries that have brands, and there in every pattern.
   */
  patterns: Names[];
  /**
   * Goes together with the slot {b}. An entry that uses {b} without giving brands would have
   * nothing to fill it with, and brands without {b} would not show in any name. The names must
   * already have gone through tri, since trade passes this list on as it is.
   */
  brands?: Names[];
  /**
   * Set on the food entries alone: "thai" for three of them, "seafood" and "european" for one
   * each. It is what tells the two kinds of plain restaurant apart.
   */
  cuisine?: string;
  /**
   * The lower bound comes first, and in each entry it is smaller than the upper one. The pairs run
   * from 30 to 120 for a bakery up to 1400 to 6500 for a resort. No unit is stored with the
   * numbers. Entries without a price, such as banks or schools, leave the field out and do not use
   * 0.
   */
  price?: [lo: number, hi: number];
  /**
   * Codes for what a place of this kind offers, such as "wifi" or "parking". "cards" and
   * "cash_only" exclude each other, and no entry lists both; keep it so when adding to a list.
   */
  props?: string[];
  /** Prefers big roads, the centre, or the edge of town. */
  where?: "main" | "centre" | "edge" | "sea";
};

/**
 * Turns the compact notation of the table into a Trade. Hours are split at a slash with a space on
 * both sides, so "24/7 / Mo-Su 05:00-22:00" gives "24/7" and "Mo-Su 05:00-22:00", and the slash
 * within 24/7 survives. An empty string is caught first, as split would return a list with one
 * empty schedule. The extras are spread last and would override what stands before them; the type
 * therefore keeps what, hours and patterns out of them. cat and counts are not kept out, so giving
 * either there would replace the argument.
 */
const trade = (
  cat: string,
  what: string,
  counts: Counts,
  hours: string,
  patterns: string[],
  more: Omit<Partial<Trade>, "patterns" | "hours" | "what"> = {},
): Trade => ({
  cat,
  what: tri(what),
  counts,
  hours: hours === "" ? [] : hours.split(" / "),
  patterns: patterns.map(tri),
  ...more,
});

/**
 * Shared by the fuel stations and the charging stations, so a brand added here turns up in both.
 * Both entries hold the same array, not copies, so changing it through one changes the other. This
 * list and the two below must stand above TRADES, which reads them while the module loads; a const
 * used before its line throws. As map also hands over the index, tri would receive it if it ever
 * took a second parameter.
 */
const FUEL = ["Ваю|Wayu|วายุ", "Пхлангнам|Phlangnam|พลังน้ำ", "Орион Ойл|Orion Oil|โอไรออน ออยล์"].map(tri);
/**
 * Shared by the bank branches and the cash machines. The English names contain the word Bank
 * themselves, so the patterns do not add it: "{b} ATM" becomes "Sap Udom Bank ATM". A new name
 * without the word would leave a branch that does not say in English what it is.
 */
const BANKS = [
  "Банк Сап Удом|Sap Udom Bank|ธนาคารทรัพย์อุดม",
  "Банк Кхван Нгён|Khwan Ngoen Bank|ธนาคารขวัญเงิน",
  "Народная касса Раттаны|Rattana People's Bank|ธนาคารประชารัตน",
].map(tri);
/**
 * For the convenience stores only. The grocery entry has the same cat, "shop_food", but builds its
 * names without a brand. The store patterns add no word for the kind of shop, so each name here
 * has to work as a shop's name by itself.
 */
const MINIMARTS = [
  "Мини Сабай|Mini Sabai|มินิสบาย",
  "Рунг 24|Rung 24|รุ่ง 24",
  "Кхонг Дии|Khong Di|ของดีมินิมาร์ท",
].map(tri);

/**
 * The whole table, grouped by what people come for. Several entries may share a cat, and their
 * counts add up: the city gets 34 + 22 + 9 + 16 + 8 = 89 places under "food". A change to one
 * entry therefore shifts the balance within its cat as well as the total. For a new kind of place,
 * add an entry with at least one pattern; leave out of counts the settlements where it should not
 * occur, and give extras only where they apply. Highway numbers such as the 26 fuel stations cover
 * all highways together, so they do not compare with the numbers per town.
 */
export const TRADES: Trade[] = [
  // eating and drinking
  trade(
    "food",
    "ресторан|restaurant|ร้านอาหาร",
    { city: 34, town: 6, beach: 14, village: 0.2, highway: 5 },
    "Mo-Su 10:00-22:00 / Tu-Su 11:00-21:30 / Mo-Su 10:30-14:30,17:00-22:00",
    [
      "Кухня тётушки {n}|Auntie {n}'s Kitchen|ครัวป้า{n}",
      "Стол дядюшки {n}|Uncle {n}'s Table|โต๊ะลุง{n}",
      "{w}|{w} Restaurant|ร้านอาหาร{w}",
      "Сад {w}|{w} Garden|สวนอาหาร{w}",
      "Кхруа {w}|Khrua {w}|ครัว{w}",
    ],
    { cuisine: "thai", price: [120, 450], props: ["dine_in", "parking", "cards"] },
  ),
  trade(
    "food",
    "лапшичная|noodle shop|ร้านก๋วยเตี๋ยว",
    { city: 22, town: 6, beach: 4, village: 0.5, highway: 3 },
    "Mo-Su 07:00-15:00 / Mo-Sa 08:00-16:00 / 07:30-14:00",
    [
      "Лодочная лапша {n}|{n} Boat Noodles|ก๋วยเตี๋ยวเรือ{n}",
      "Лапша бабушки {n}|Grandma {n}'s Noodles|ก๋วยเตี๋ยวยาย{n}",
      "Суп с уткой у {n}|{n}'s Duck Noodles|ก๋วยเตี๋ยวเป็ด{n}",
      "Лапша у {p}|{p} Noodles|ก๋วยเตี๋ยว{p}",
    ],
    { cuisine: "thai", price: [45, 90], props: ["dine_in", "takeaway", "cash_only"] },
  ),
  trade(
    "food",
    "рыбный ресторан|seafood restaurant|ร้านอาหารทะเล",
    { city: 9, town: 2.2, beach: 13 },
    "Mo-Su 11:00-22:00 / Mo-Su 10:00-21:00 / We-Mo 11:00-21:30",
    [
      "Морская кухня {n}|{n} Seafood|{n}ซีฟู้ด",
      "Крабы и креветки {n}|{n}'s Crab & Prawn|ปูกุ้ง{n}",
      "Рыбный двор {w}|{w} Seafood|{w}ซีฟู้ด",
      "Сети дядюшки {n}|Uncle {n}'s Nets|อวนลุง{n}",
    ],
    {
      cuisine: "seafood",
      price: [250, 900],
      props: ["dine_in", "terrace", "parking", "cards"],
      where: "sea",
    },
  ),
  trade(
    "food",
    "закусочная|eatery|ร้านข้าวแกง",
    { city: 16, town: 4, beach: 4, village: 0.55, highway: 4 },
    "Mo-Su 06:00-14:00 / Mo-Sa 06:30-13:30",
    [
      "Рис и карри у {n}|{n}'s Rice & Curry|ข้าวแกง{n}",
      "Курица с рисом {n}|{n} Chicken Rice|ข้าวมันไก่{n}",
      "Сом-там сестрицы {n}|Sister {n}'s Som Tam|ส้มตำเจ๊{n}",
      "Каша на углу, {n}|{n}'s Corner Congee|โจ๊กหัวมุม{n}",
    ],
    { cuisine: "thai", price: [40, 90], props: ["takeaway", "cash_only"] },
  ),
  trade(
    "food",
    "ресторан|restaurant|ร้านอาหาร",
    { city: 8, town: 0.6, beach: 8 },
    "Mo-Su 12:00-23:00 / Tu-Su 16:00-23:00",
    [
      "Паста и базилик {n}|{n}'s Pasta & Basil|พาสต้า{n}",
      "Гриль {w}|{w} Grill|{w}กริลล์",
      "Пловная {n}|{n}'s Pilaf House|ข้าวอบ{n}",
      "Кимчи и соджу {n}|{n}'s Kimchi House|กิมจิ{n}",
    ],
    { cuisine: "european", price: [180, 700], props: ["dine_in", "alcohol", "wifi", "cards"] },
  ),
  trade(
    "coffee",
    "кофейня|coffee shop|ร้านกาแฟ",
    { city: 34, town: 7, beach: 14, village: 0.45, highway: 6 },
    "Mo-Su 07:00-17:00 / Mo-Su 08:00-18:00 / Tu-Su 08:30-17:30",
    [
      "Кофе {n}|{n} Coffee|กาแฟ{n}",
      "{w} Кафе|{w} Cafe|{w}คาเฟ่",
      "Чай и кофе у {n}|{n}'s Tea & Coffee|ชากาแฟ{n}",
      "Кафе в саду {w}|{w} Garden Cafe|คาเฟ่สวน{w}",
    ],
    { price: [50, 140], props: ["wifi", "takeaway", "terrace"] },
  ),
  trade(
    "coffee",
    "пекарня|bakery|ร้านเบเกอรี่",
    { city: 10, town: 1.4, beach: 3 },
    "Mo-Sa 07:00-18:00 / Tu-Su 07:30-16:00",
    [
      "Булочная {n}|{n}'s Bakery|เบเกอรี่{n}",
      "Хлеб и кокос {n}|{n}'s Bread & Coconut|ขนมปังมะพร้าว{n}",
      "Сладости {w}|{w} Sweets|ขนมไทย{w}",
    ],
    { price: [30, 120], props: ["takeaway"] },
  ),
  trade(
    "bars",
    "бар|bar|บาร์",
    { city: 14, town: 1.6, beach: 16 },
    "Mo-Su 17:00-01:00 / We-Mo 18:00-24:00 / Fr,Sa 18:00-02:00; Su,Tu-Th 18:00-24:00",
    [
      "Бар {w}|{w} Bar|{w}บาร์",
      "Живая музыка у {n}|{n}'s Live Music|{n}ดนตรีสด",
      "Пиво и сети {n}|{n}'s Beer & Nets|เบียร์{n}",
    ],
    { price: [90, 350], props: ["alcohol", "live_music", "terrace"], where: "centre" },
  ),
  // staying
  trade(
    "hotel",
    "гостиница|hotel|โรงแรม",
    { city: 15, town: 2.4, beach: 13, highway: 3 },
    "24/7",
    ["{w} Отель|{w} Hotel|โรงแรม{w}", "Отель {p} {w}|{w} {p} Hotel|โรงแรม{w}{p}"],
    { price: [700, 2800], props: ["wifi", "parking", "breakfast", "cards"], where: "main" },
  ),
  trade(
    "hotel",
    "гостевой дом|guesthouse|เกสต์เฮาส์",
    { city: 10, town: 1.6, beach: 13, village: 0.2 },
    "24/7",
    [
      "Дом {n}|{n}'s House|บ้าน{n}",
      "Комнаты у {n}|{n}'s Rooms|ห้องพัก{n}",
      "Хомстей {w}|{w} Homestay|{w}โฮมสเตย์",
    ],
    { price: [350, 1100], props: ["wifi"] },
  ),
  trade(
    "hotel",
    "курортный отель|resort|รีสอร์ท",
    { city: 2, town: 1, beach: 12, village: 0.12 },
    "24/7",
    ["Курорт {w}|{w} Resort|{w}รีสอร์ท", "Бунгало {w}|{w} Bungalows|{w}บังกะโล"],
    { price: [1400, 6500], props: ["wifi", "parking", "breakfast", "cards", "kids"], where: "sea" },
  ),
  // daily needs
  trade(
    "fuel",
    "заправка|fuel station|ปั๊มน้ำมัน",
    { city: 5, town: 1.6, beach: 2, village: 0.05, highway: 26 },
    "24/7 / Mo-Su 05:00-22:00",
    ["{b} {p}|{b} {p}|{b} {p}"],
    { brands: FUEL, props: ["cards"], where: "main" },
  ),
  trade(
    "fuel",
    "бензин в бутылках|bottled petrol|น้ำมันขวด",
    { village: 0.16 },
    "Mo-Su 06:00-20:00",
    ["Бензин у {n}|{n}'s Petrol Stand|น้ำมัน{n}"],
    { props: ["cash_only"] },
  ),
  trade(
    "charging",
    "зарядная станция|charging station|สถานีชาร์จรถไฟฟ้า",
    { city: 6, town: 0.7, beach: 2, highway: 7 },
    "24/7",
    ["Зарядка {b} {p}|{b} Charge {p}|{b} ชาร์จ {p}"],
    { brands: FUEL, props: ["cards"], where: "main" },
  ),
  trade(
    "shop_food",
    "магазин у дома|convenience store|ร้านสะดวกซื้อ",
    { city: 22, town: 4, beach: 8, village: 0.35, highway: 8 },
    "24/7 / Mo-Su 06:00-23:00",
    ["{b} {p}|{b} {p}|{b} {p}", "{b}, {s}|{b} {s}|{b} {s}"],
    { brands: MINIMARTS, props: ["cards"], where: "main" },
  ),
  trade(
    "shop_food",
    "лавка|grocery|ร้านขายของชำ",
    { city: 12, town: 3, beach: 2, village: 1.1 },
    "Mo-Su 06:30-20:00 / Mo-Sa 07:00-19:00",
    [
      "Лавка тётушки {n}|Auntie {n}'s Shop|ร้านป้า{n}",
      "Овощи и рис {n}|{n}'s Greens & Rice|ผักสด{n}",
      "Припасы {w}|{w} Stores|{w}พาณิชย์",
    ],
    { props: ["cash_only"] },
  ),
  trade(
    "market",
    "рынок|market|ตลาด",
    { city: 5, town: 1.4, beach: 2, village: 0.22 },
    "Mo-Su 04:00-11:00 / Mo-Su 05:00-12:00 / Mo-Su 15:00-21:00",
    [
      "Рынок {w}|{w} Market|ตลาด{w}",
      "Рынок {p}|{p} Market|ตลาด{p}",
      "Вечерний рынок {p}|{p} Evening Market|ตลาดเย็น{p}",
    ],
    { where: "centre" },
  ),
  trade(
    "money",
    "банк|bank|ธนาคาร",
    { city: 12, town: 1.8, beach: 3 },
    "Mo-Fr 08:30-15:30 / Mo-Fr 10:00-18:00; Sa 10:00-16:00",
    ["{b}, {p}|{b}, {p}|{b} สาขา{p}", "{b}, {s}|{b}, {s}|{b} {s}"],
    { brands: BANKS, where: "main" },
  ),
  trade(
    "money",
    "банкомат|ATM|ตู้เอทีเอ็ม",
    { city: 10, town: 2, beach: 6, village: 0.06, highway: 2 },
    "24/7",
    ["Банкомат {b}|{b} ATM|ตู้เอทีเอ็ม{b}"],
    { brands: BANKS, where: "main" },
  ),
  trade(
    "pharmacy",
    "аптека|pharmacy|ร้านขายยา",
    { city: 14, town: 2, beach: 4, village: 0.08 },
    "Mo-Su 08:00-20:00 / Mo-Sa 08:30-19:00",
    ["Аптека {w}|{w} Pharmacy|ร้านยา{w}", "Лекарства доктора {n}|Dr {n}'s Pharmacy|ร้านยาหมอ{n}"],
    { props: ["cards"] },
  ),
  trade(
    "health",
    "клиника|clinic|คลินิก",
    { city: 12, town: 1.5, beach: 2 },
    "Mo-Fr 17:00-20:00; Sa,Su 09:00-12:00 / Mo-Sa 09:00-19:00",
    ["Клиника доктора {n}|Dr {n} Clinic|คลินิกหมอ{n}", "Зубной кабинет {w}|{w} Dental Clinic|{w}ทันตแพทย์"],
  ),
  trade("health", "амбулатория|health station|โรงพยาบาลส่งเสริมสุขภาพ", { village: 0.26 }, "Mo-Fr 08:30-16:30", [
    "Амбулатория {p}|{p} Health Station|อนามัย{p}",
  ]),
  trade(
    "toilets",
    "туалет|toilets|ห้องน้ำ",
    { city: 8, town: 1.4, beach: 4, highway: 9 },
    "24/7 / Mo-Su 06:00-20:00",
    ["Туалеты у рынка {p}|{p} Market Toilets|ห้องน้ำตลาด{p}", "Туалеты, {s}|Toilets, {s}|ห้องน้ำ {s}"],
    { where: "centre" },
  ),
  trade(
    "parking",
    "парковка|parking|ที่จอดรถ",
    { city: 13, town: 1.6, beach: 5, highway: 2 },
    "24/7 / Mo-Su 05:00-22:00",
    ["Парковка {w}|{w} Parking|ที่จอดรถ{w}", "Стоянка, {s}|Car Park, {s}|ลานจอดรถ {s}"],
    { where: "centre" },
  ),
  trade("laundry", "прачечная|laundry|ร้านซักรีด", { city: 9, town: 1, beach: 6 }, "24/7 / Mo-Sa 08:00-19:00", [
    "Прачечная {n}|{n}'s Laundry|ซักรีด{n}",
    "Стирка у {n}|Wash & Dry {n}|{n}ซักอบ",
  ]),
  trade(
    "post",
    "почта|post office|ที่ทำการไปรษณีย์",
    { city: 3, town: 1, beach: 1, village: 0.05 },
    "Mo-Fr 08:30-16:30; Sa 09:00-12:00",
    ["Почта {p}|{p} Post Office|ไปรษณีย์{p}", "Почта, {s}|Post Office, {s}|ไปรษณีย์ {s}"],
  ),
  // cars
  trade(
    "car_service",
    "автосервис|garage|อู่ซ่อมรถ",
    { city: 15, town: 3, beach: 2, village: 0.3, highway: 9 },
    "Mo-Sa 08:00-18:00 / Mo-Sa 08:30-17:30",
    [
      "Мастерская {n}|{n}'s Garage|อู่ช่าง{n}",
      "Шиномонтаж {n}|{n} Tyres|{n}การยาง",
      "Мотоциклы {n}|{n} Motorbike Repair|{n}มอเตอร์ไซค์",
      "Автоэлектрик {n}|{n} Auto Electric|{n}ไดนาโม",
    ],
    { props: ["cash_only"], where: "edge" },
  ),
  trade(
    "car_wash",
    "автомойка|car wash|คาร์แคร์",
    { city: 8, town: 1.4, beach: 2, highway: 2 },
    "Mo-Su 08:00-18:00",
    ["Мойка {n}|{n} Car Care|{n}คาร์แคร์", "Пена и воск {n}|{n}'s Foam & Wax|ล้างรถ{n}"],
    { where: "edge" },
  ),
  // buying
  trade(
    "shop",
    "магазин|shop|ร้านค้า",
    { city: 20, town: 3, beach: 7, village: 0.1, highway: 2 },
    "Mo-Sa 08:30-18:30 / Mo-Su 09:00-20:00",
    [
      "Инструменты {n}|{n} Hardware|{n}วัสดุก่อสร้าง",
      "Телефоны {n}|{n} Mobile|{n}โมบาย",
      "Мебель {w}|{w} Furniture|เฟอร์นิเจอร์{w}",
      "Подарки {w}|{w} Gifts|ของฝาก{w}",
      "Снасти {n}|{n}'s Fishing Tackle|อุปกรณ์ตกปลา{n}",
    ],
  ),
  trade(
    "clothes",
    "одежда|clothes shop|ร้านเสื้อผ้า",
    { city: 13, town: 1.4, beach: 6 },
    "Mo-Su 10:00-20:00 / Tu-Su 11:00-20:00",
    [
      "Ткани {w}|{w} Textiles|ผ้าไทย{w}",
      "Ателье {n}|{n} Tailor|ห้องเสื้อ{n}",
      "Рубашки и саронги {n}|{n}'s Shirts & Sarongs|โสร่ง{n}",
    ],
  ),
  trade(
    "beauty",
    "салон|salon|ร้านเสริมสวย",
    { city: 16, town: 2.6, beach: 7, village: 0.14 },
    "Tu-Su 09:00-19:00 / Mo-Su 10:00-20:00",
    [
      "Салон {n}|{n} Salon|{n}ซาลอน",
      "Парикмахер {n}|{n} the Barber|{n}บาร์เบอร์",
      "Массаж {w}|{w} Massage|นวดไทย{w}",
    ],
  ),
  trade(
    "mall",
    "торговый центр|shopping centre|ศูนย์การค้า",
    { city: 3, town: 0.3, beach: 1 },
    "Mo-Su 10:00-21:00",
    ["{w} Плаза|{w} Plaza|{w}พลาซ่า", "{p} Молл|{p} Mall|{p}มอลล์"],
    { props: ["parking", "wifi", "cards", "kids", "wheelchair"], where: "main" },
  ),
  trade(
    "pet",
    "ветеринар|vet|คลินิกสัตว์",
    { city: 6, town: 0.8, beach: 1 },
    "Mo-Sa 09:00-19:00; Su 10:00-14:00",
    ["Ветеринар {n}|{n} Vet|สัตวแพทย์{n}", "Кошки и собаки {n}|{n}'s Cats & Dogs|หมาแมว{n}"],
  ),
  // work and public life
  trade(
    "government",
    "ведомство|government office|สำนักงานราชการ",
    { city: 9, town: 2, beach: 1, village: 0.14 },
    "Mo-Fr 08:30-16:30",
    [
      "Управа {p}|{p} Municipal Office|เทศบาล{p}",
      "Паспортный стол {p}|{p} Registry Office|สำนักทะเบียน{p}",
      "Управление водой {p}|{p} Waterworks|การประปา{p}",
      "Энергосеть {p}|{p} Electricity Authority|การไฟฟ้า{p}",
    ],
    { where: "centre" },
  ),
  trade(
    "police",
    "полиция|police station|สถานีตำรวจ",
    { city: 2, town: 1, beach: 1, highway: 3 },
    "24/7",
    [
      "Полиция {p}|{p} Police Station|สถานีตำรวจ{p}",
      "Дорожная полиция, {s}|Highway Police, {s}|ตำรวจทางหลวง {s}",
    ],
    { where: "main" },
  ),
  trade(
    "education",
    "школа|school|โรงเรียน",
    { city: 11, town: 2, beach: 1, village: 0.42 },
    "Mo-Fr 08:00-16:00",
    [
      "Школа {p}|{p} School|โรงเรียน{p}",
      "Школа {w}|{w} School|โรงเรียน{w}",
      "Детский сад {w}|{w} Kindergarten|อนุบาล{w}",
    ],
  ),
  trade(
    "sport",
    "спорт|sports ground|สนามกีฬา",
    { city: 9, town: 1.6, beach: 3, village: 0.12 },
    "Mo-Su 06:00-20:00 / Mo-Fr 10:00-21:00; Sa,Su 08:00-20:00",
    [
      "Стадион {p}|{p} Stadium|สนามกีฬา{p}",
      "Муай-тай {n}|{n} Muay Thai|ค่ายมวย{n}",
      "Футбольное поле {w}|{w} Football Ground|สนามฟุตบอล{w}",
      "Спортзал {n}|{n} Gym|{n}ยิม",
    ],
  ),
  trade(
    "transport",
    "остановка|bus stop|ป้ายรถ",
    { city: 9, town: 1, beach: 2, village: 0.1 },
    "Mo-Su 05:30-19:00",
    ["Остановка {s}|{s} Stop|ป้ายรถ {s}", "Сонгтео до {p}|{p} Songthaew Stop|คิวสองแถว{p}"],
    { where: "main" },
  ),
  trade("business", "фирма|company|บริษัท", { city: 10, town: 1, beach: 2 }, "Mo-Fr 09:00-18:00", [
    "{w} Трейдинг|{w} Trading|{w}เทรดดิ้ง",
    "Туры {n}|{n} Travel|{n}ทราเวล",
    "Недвижимость {w}|{w} Property|{w}พร็อพเพอร์ตี้",
  ]),
  trade(
    "coworking",
    "коворкинг|coworking|โคเวิร์กกิ้ง",
    { city: 4, beach: 3 },
    "Mo-Fr 08:00-20:00; Sa 09:00-17:00 / 24/7",
    ["Коворкинг {w}|{w} Coworking|{w}โคเวิร์ก", "Столы у моря {n}|{n}'s Sea Desks|โต๊ะริมเล{n}"],
    { props: ["wifi"], price: [120, 350] },
  ),
  trade(
    "business_center",
    "бизнес-центр|business centre|ศูนย์ธุรกิจ",
    { city: 3, beach: 0.5 },
    "Mo-Fr 08:00-18:00",
    ["Бизнес-центр {w}|{w} Business Centre|ศูนย์ธุรกิจ{w}"],
    { where: "main" },
  ),
  trade("office", "контора|office|สำนักงาน", { city: 12, town: 1, beach: 1.5 }, "Mo-Fr 08:30-17:00", [
    "Адвокат {n}|{n} Law Office|ทนาย{n}",
    "Бухгалтерия {n}|{n} Accounting|บัญชี{n}",
    "Страхование {w}|{w} Insurance|{w}ประกันภัย",
  ]),
  trade(
    "conference_hall",
    "зал собраний|conference hall|หอประชุม",
    { city: 3, town: 0.4, beach: 1 },
    "Mo-Sa 08:00-21:00",
    ["Зал {w}|{w} Hall|หอประชุม{w}"],
    { where: "centre" },
  ),
  trade(
    "community",
    "клуб|community centre|ศูนย์ชุมชน",
    { city: 5, town: 1, beach: 1, village: 0.24 },
    "Mo-Sa 09:00-17:00",
    ["Общинный дом {p}|{p} Community House|ศาลาประชาคม{p}", "Библиотека {w}|{w} Library|ห้องสมุด{w}"],
  ),
  trade("residence", "жилой дом|apartments|อพาร์ตเมนต์", { city: 10, town: 0.6, beach: 5 }, "", [
    "Апартаменты {w}|{w} Apartments|{w}อพาร์ตเมนต์",
    "Кондо {w}|{w} Condo|{w}คอนโด",
  ]),
  trade(
    "industry",
    "завод|factory|โรงงาน",
    { city: 5, town: 1.2, village: 0.12, highway: 3 },
    "Mo-Sa 08:00-17:00",
    [
      "Лёд {w}|{w} Ice Works|โรงน้ำแข็ง{w}",
      "Рыбный соус {n}|{n} Fish Sauce|น้ำปลา{n}",
      "Каучук {w}|{w} Rubber|{w}ยางพารา",
      "Сушёные фрукты {n}|{n} Dried Fruit|ผลไม้อบ{n}",
    ],
    { where: "edge" },
  ),
  trade("temple", "храм|temple|วัด", { city: 9, town: 1.6, beach: 1, village: 0.62 }, "Mo-Su 06:00-18:00", [
    "Ват {w}|Wat {w}|วัด{w}",
  ]),
  trade(
    "temple",
    "китайское святилище|Chinese shrine|ศาลเจ้า",
    { city: 3, town: 0.7, beach: 1 },
    "Mo-Su 06:00-19:00",
    ["Святилище {w}|{w} Shrine|ศาลเจ้า{w}"],
  ),
  trade("mosque", "мечеть|mosque|มัสยิด", { city: 2, town: 0.3, village: 0.04 }, "Mo-Su 04:30-21:00", [
    "Мечеть {p}|{p} Mosque|มัสยิด{p}",
    "Мечеть, {s}|Mosque on {s}|มัสยิด {s}",
  ]),
  trade("church", "церковь|church|โบสถ์", { city: 2, town: 0.2, beach: 1 }, "Su 08:00-12:00; We 18:00-20:00", [
    "Церковь {p}|{p} Church|โบสถ์{p}",
    "Часовня на {s}|Chapel on {s}|วัดน้อย {s}",
  ]),
  trade("park", "парк|park|สวนสาธารณะ", { city: 7, town: 1, beach: 2 }, "Mo-Su 05:00-20:00", [
    "Парк {w}|{w} Park|สวน{w}",
    "Сквер {w}|{w} Green|ลาน{w}",
  ]),
  trade(
    "attraction",
    "место отдыха|attraction|สถานที่ท่องเที่ยว",
    { city: 3, town: 0.4, beach: 4 },
    "Mo-Su 09:00-18:00 / We-Su 10:00-20:00",
    [
      "Кинотеатр {w}|{w} Cinema|โรงหนัง{w}",
      "Каяки {n}|{n}'s Kayaks|คายัค{n}",
      "Кулинарный класс {n}|{n}'s Cooking Class|เรียนทำอาหาร{n}",
    ],
    { price: [150, 1200] },
  ),
  trade("other", "прочее|other|อื่นๆ", { city: 4, town: 0.6, beach: 1, village: 0.1 }, "", [
    "Водонапорная башня {p}|{p} Water Tower|หอถังน้ำ{p}",
    "Часы, {s}|Clock on {s}|หอนาฬิกา {s}",
  ]),
];
