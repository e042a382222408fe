// What lies beyond the region, for the map alone: nobody drives there. All but the names comes from make/world.ts.
import { type Line, roundRing } from "./geo.ts";
import { COARSE, readRows, unpackLine } from "./pack.ts";
import type { Names } from "./types.ts";
import { tri } from "./wordings.ts";

/**
 * One row of "world" as the map gets it. The stored row differs only in its rings, which are
 * packed numbers there and plain degrees here, longitude before latitude as in every Line. The
 * kind also decides whether the rings are rounded.
 */
export interface FarThing {
  kind: "land" | "border" | "forest" | "field" | "motorway" | "trunk" | "primary" | "secondary";
  /** The number of a road. */
  ref?: string;
  /** A surface's outline and holes, or a single open line. */
  rings: Line[];
}

/**
 * Undefined until farThings is first called; from then on it holds the unpacked rows for as long
 * as the module lives.
 */
let known: readonly FarThing[] | undefined;

/**
 * Reads and unpacks on the first call and hands out the same array on every later one. The rings
 * inside are not readonly, so a caller that changes one changes it for all the others: copy before
 * editing. If reading throws, nothing is kept and the next call tries again.
 */
export function farThings(): readonly FarThing[] {
  // The row is spread first and its rings are replaced after, so the packed numbers never get out.
  known ??= readRows<Omit<FarThing, "rings"> & { rings: number[][] }>("world").map((row) => ({
    ...row,
    rings: row.rings.map((ring) => {
      const line = unpackLine(ring, COARSE);
      // roundRing joins the last point to the first, which would turn an open road or border into
      // a loop, so only forests and fields go through it, holes included. An edge from longitude
      // 100 to 104 gives points at 101 and 103. A closed square of 5 points becomes 9 after the
      // first round and 17 after the second.
      return row.kind === "forest" || row.kind === "field" ? roundRing(line) : line;
    }),
  }));
  return known;
}

/**
 * A name at a single position, in degrees. Latitude stands before longitude here, the other way
 * round than in a Line.
 */
export interface FarPlace {
  kind: "country" | "city" | "town" | "sea";
  name: Names;
  lat: number;
  lon: number;
  /** The lower, the sooner it shows. */
  rank: number;
}

/**
 * Takes the rank before the position, and latitude before longitude: all three are numbers, so the
 * compiler notices no swap. The text holds the Russian, English and Thai names in that order,
 * parted by bars.
 */
const place = (kind: FarPlace["kind"], rank: number, lat: number, lon: number, text: string): FarPlace => ({
  kind,
  rank,
  lat,
  lon,
  name: tri(text),
});

/**
 * Built once, when the module loads. South and west are negative, as for Brazil at -10.5, -52.5.
 * The list goes by kind and not by rank: seas of rank 3 stand before oceans of rank 1, so whoever
 * needs the order of ranks must sort. Kinds may share a rank, as Bangkok and Bangladesh do with 2.
 */
export const FAR_PLACES: readonly FarPlace[] = [
  place("country", 1, 15.6, 101.1, "Таиланд|Thailand|ประเทศไทย"),
  place("country", 1, 12.7, 104.9, "Камбоджа|Cambodia|กัมพูชา"),
  place("country", 1, 14.2, 108.2, "Вьетнам|Vietnam|เวียดนาม"),
  place("country", 1, 18.6, 103.6, "Лаос|Laos|ลาว"),
  place("country", 1, 20.6, 96.2, "Мьянма|Myanmar|เมียนมา"),
  place("country", 1, 4.2, 102.2, "Малайзия|Malaysia|มาเลเซีย"),
  place("country", 1, -1.2, 113.6, "Индонезия|Indonesia|อินโดนีเซีย"),
  place("country", 1, 13.2, 122.6, "Филиппины|Philippines|ฟิลิปปินส์"),
  place("country", 1, 34.5, 104, "Китай|China|จีน"),
  place("country", 1, 22.5, 79.4, "Индия|India|อินเดีย"),
  place("country", 2, 24, 90.3, "Бангладеш|Bangladesh|บังกลาเทศ"),
  place("country", 1, 36.6, 138.4, "Япония|Japan|ญี่ปุ่น"),
  place("country", 1, -24.8, 134, "Австралия|Australia|ออสเตรเลีย"),
  place("country", 1, 62, 98, "Россия|Russia|รัสเซีย"),
  place("country", 1, 48.2, 67, "Казахстан|Kazakhstan|คาซัคสถาน"),
  place("country", 1, 24, 45, "Саудовская Аравия|Saudi Arabia|ซาอุดีอาระเบีย"),
  place("country", 1, 39, 35.2, "Турция|Türkiye|ตุรกี"),
  place("country", 1, 47, 2.5, "Франция|France|ฝรั่งเศส"),
  place("country", 1, 51.1, 10.3, "Германия|Germany|เยอรมนี"),
  place("country", 1, 27, 30, "Египет|Egypt|อียิปต์"),
  place("country", 1, -29.5, 24, "ЮАР|South Africa|แอฟริกาใต้"),
  place("country", 1, 39.5, -98.5, "США|United States|สหรัฐอเมริกา"),
  place("country", 1, 60, -108, "Канада|Canada|แคนาดา"),
  place("country", 1, 23.8, -102.5, "Мексика|Mexico|เม็กซิโก"),
  place("country", 1, -10.5, -52.5, "Бразилия|Brazil|บราซิล"),
  place("country", 1, -35.5, -65, "Аргентина|Argentina|อาร์เจนตินา"),
  place("sea", 3, 10.2, 101.3, "Сиамский залив|Gulf of Thailand|อ่าวไทย"),
  place("sea", 3, 10.5, 95.6, "Андаманское море|Andaman Sea|ทะเลอันดามัน"),
  place("sea", 2, 14, 113.5, "Южно-Китайское море|South China Sea|ทะเลจีนใต้"),
  place("sea", 1, -22, 78, "Индийский океан|Indian Ocean|มหาสมุทรอินเดีย"),
  place("sea", 1, 8, 165, "Тихий океан|Pacific Ocean|มหาสมุทรแปซิฟิก"),
  place("sea", 1, 28, -42, "Атлантический океан|Atlantic Ocean|มหาสมุทรแอตแลนติก"),
  place("city", 2, 13.75, 100.5, "Бангкок|Bangkok|กรุงเทพมหานคร"),
  place("city", 3, 11.56, 104.92, "Пномпень|Phnom Penh|พนมเปญ"),
  place("city", 3, 10.78, 106.7, "Хошимин|Ho Chi Minh City|โฮจิมินห์"),
  place("city", 3, 17.97, 102.61, "Вьентьян|Vientiane|เวียงจันทน์"),
  place("city", 3, 21.03, 105.85, "Ханой|Hanoi|ฮานอย"),
  place("city", 3, 16.8, 96.16, "Янгон|Yangon|ย่างกุ้ง"),
  place("city", 3, 3.14, 101.69, "Куала-Лумпур|Kuala Lumpur|กัวลาลัมเปอร์"),
  place("city", 4, 18.79, 98.99, "Чиангмай|Chiang Mai|เชียงใหม่"),
  place("city", 4, 14.98, 102.1, "Накхонратчасима|Nakhon Ratchasima|นครราชสีมา"),
  place("city", 4, 16.44, 102.83, "Кхонкэн|Khon Kaen|ขอนแก่น"),
  place("city", 5, 7.89, 98.4, "Пхукет|Phuket|ภูเก็ต"),
  place("city", 5, 7.01, 100.47, "Хатъяй|Hat Yai|หาดใหญ่"),
  place("city", 5, 13.36, 103.86, "Сиемреап|Siem Reap|เสียมราฐ"),
  place("city", 5, 12.93, 100.88, "Паттайя|Pattaya|พัทยา"),
  place("town", 7, 13.36, 100.98, "Чонбури|Chon Buri|ชลบุรี"),
  place("town", 7, 12.68, 101.28, "Районг|Rayong|ระยอง"),
  place("town", 7, 12.24, 102.52, "Трат|Trat|ตราด"),
  place("town", 7, 13.82, 102.06, "Сакэу|Sa Kaeo|สระแก้ว"),
  place("town", 7, 13.69, 101.07, "Чаченгсау|Chachoengsao|ฉะเชิงเทรา"),
  place("town", 7, 12.57, 99.96, "Хуахин|Hua Hin|หัวหิน"),
  place("town", 8, 12.85, 102.61, "Пайлин|Pailin|ไพลิน"),
  place("town", 8, 13.1, 103.2, "Баттамбанг|Battambang|พระตะบอง"),
  place("town", 8, 11.61, 102.98, "Кахконг|Koh Kong|เกาะกง"),
  place("town", 8, 12.05, 102.33, "Ко Чанг|Ko Chang|เกาะช้าง"),
];
