// The server's categories of points of interest, in the order in which lists show them.
import type { Names } from "../region/types.ts";
import { tri } from "../region/wordings.ts";

/**
 * One line of LIST with the section and group of its block copied in, so a category can be read
 * without looking up where it stood.
 */
export interface Category {
  /**
   * What identifies a category: no two in LIST share one. SEARCH_WORDS uses the same keys, but as
   * plain strings, so the compiler won't notice when a key is renamed in one place and not in the
   * other.
   */
  key: string;
  label: Names;
  /**
   * For show, not for telling categories apart: market and laundry have the same one, as do
   * government and business_center.
   */
  emoji: string;
  /** "stream": told along the way; "service": looked for nearby; "": neither by itself. */
  group: "stream" | "service" | "";
  /**
   * Doesn't settle the group. The shops section stands in LIST twice, as "service" with shop_food
   * and mall and as "" with shop and clothes, so whoever gathers categories by section gets both
   * groups together.
   */
  section: Names;
}

/** Section, group, then its categories as key, emoji and label. */
const LIST: readonly (readonly [section: string, group: Category["group"], categories: string])[] = [
  [
    "Природа|Nature|ธรรมชาติ",
    "stream",
    `national_park 🏞️ Национальные парки|National parks|อุทยานแห่งชาติ
     waterfall 💦 Водопады|Waterfalls|น้ำตก
     viewpoint 🔭 Смотровые площадки|Viewpoints|จุดชมวิว
     cave 🦇 Пещеры|Caves|ถ้ำ
     hot_spring ♨️ Горячие источники|Hot springs|บ่อน้ำพุร้อน
     beach 🏖️ Пляжи|Beaches|ชายหาด
     park 🌳 Парки|Parks|สวนสาธารณะ`,
  ],
  [
    "Достопримечательности|Sights|สถานที่ท่องเที่ยว",
    "stream",
    `temple 🛕 Храмы|Temples|วัด
     museum 🏛️ Музеи|Museums|พิพิธภัณฑ์
     historic 🏯 История|Historic places|โบราณสถาน
     attraction 🎡 Развлечения|Attractions|สถานที่น่าเที่ยว
     mosque 🕌 Мечети|Mosques|มัสยิด
     church ⛪ Церкви|Churches|โบสถ์`,
  ],
  [
    "Еда и напитки|Food and drink|อาหารและเครื่องดื่ม",
    "stream",
    `food 🍜 Рестораны|Restaurants|ร้านอาหาร
     coffee ☕ Кофейни|Coffee shops|ร้านกาแฟ
     market 🧺 Рынки|Markets|ตลาด`,
  ],
  [
    "В дороге|On the road|ระหว่างทาง",
    "service",
    `fuel ⛽ Заправки|Fuel stations|ปั๊มน้ำมัน
     charging 🔌 Зарядки|Charging stations|สถานีชาร์จ
     toilets 🚻 Туалеты|Toilets|ห้องน้ำ
     parking 🅿️ Парковки|Parking|ที่จอดรถ
     car_service 🔧 Автосервисы|Garages|อู่ซ่อมรถ
     car_wash 🧽 Автомойки|Car washes|ล้างรถ
     hotel 🛏️ Отели|Hotels|โรงแรม
     transport 🚌 Остановки|Stops and stations|ป้ายและสถานี`,
  ],
  [
    "Помощь и деньги|Help and money|ความช่วยเหลือและการเงิน",
    "service",
    `money 🏧 Банки и банкоматы|Banks and ATMs|ธนาคารและเอทีเอ็ม
     pharmacy 💊 Аптеки|Pharmacies|ร้านขายยา
     health 🏥 Больницы|Clinics and hospitals|คลินิกและโรงพยาบาล
     police 👮 Полиция|Police|ตำรวจ
     post 📮 Почта|Post offices|ไปรษณีย์
     laundry 🧺 Прачечные|Laundries|ร้านซักผ้า`,
  ],
  [
    "Магазины|Shops|ร้านค้า",
    "service",
    `shop_food 🛒 Продукты|Groceries|ร้านขายของชำ
     mall 🏬 Торговые центры|Shopping centres|ห้างสรรพสินค้า`,
  ],
  [
    "Магазины|Shops|ร้านค้า",
    "",
    `shop 🛍️ Другие магазины|Other shops|ร้านค้าอื่น ๆ
     clothes 👕 Одежда|Clothes|เสื้อผ้า`,
  ],
  [
    "Город|Around town|ในเมือง",
    "",
    `bars 🍹 Бары|Bars|บาร์
     beauty 💇 Красота|Beauty|ความงาม
     sport 🏟️ Спорт|Sport|กีฬา
     pet 🐾 Питомцы|Pets|สัตว์เลี้ยง
     education 🎓 Учёба|Education|การศึกษา
     government 🏢 Учреждения|Government|หน่วยงานราชการ
     community 🤝 Общественные центры|Community centres|ศูนย์ชุมชน
     residence 🏘️ Жильё|Housing|ที่พักอาศัย`,
  ],
  [
    "Работа и бизнес|Work and business|งานและธุรกิจ",
    "",
    `business 💼 Компании|Companies|บริษัท
     coworking 💻 Коворкинги|Coworking|โคเวิร์กกิ้ง
     business_center 🏢 Бизнес-центры|Business centres|ศูนย์ธุรกิจ
     office 🗄️ Офисы|Offices|สำนักงาน
     conference_hall 👥 Конференц-залы|Conference halls|ห้องประชุม
     industry 🏭 Производство|Industry|อุตสาหกรรม
     other 📍 Другое|Other|อื่น ๆ`,
  ],
];

/**
 * Blocks and their lines keep the order in which they are written, so moving a line in LIST moves
 * its category here too. Each line has to hold a category: a blank one, say after the last, would
 * not be skipped but become an entry with an empty key.
 */
export const CATEGORIES: readonly Category[] = LIST.flatMap(([section, group, categories]) =>
  categories.split("\n").map((line): Category => {
    // trim takes off the indentation that the lines have inside the template; without it the key
    // would be empty. The first two words are key and emoji, and the rest is the label, cut
    // wherever it has a space. Exactly one space may stand between key and emoji: with two, the
    // emoji would come out empty and the real one would slip into the label.
    const [key = "", emoji = "", ...label] = line.trim().split(" ");
    // Joining with a space restores what the split took apart: "National" and "parks" are one name
    // again before tri gets the whole label, with its bars between the languages.
    return { key, emoji, label: tri(label.join(" ")), group, section: tri(section) };
  }),
);

/** What people type who look for a kind of place, beyond its own names. */
export const SEARCH_WORDS: Readonly<Record<string, Names>> = {
  fuel: tri("заправка азс бензин топливо|gas station petrol fuel filling|ปั๊มน้ำมัน เติมน้ำมัน"),
  charging: tri("зарядка электромобиль|charger ev charging station|ชาร์จรถไฟฟ้า"),
  food: tri("ресторан еда поесть обед ужин|restaurant food eat lunch dinner|ร้านอาหาร กินข้าว"),
  coffee: tri("кофе кофейня кафе|coffee cafe|กาแฟ คาเฟ่"),
  hotel: tri("отель гостиница ночлег|hotel guesthouse hostel stay|โรงแรม ที่พัก"),
  money: tri("банкомат банк деньги обмен|atm bank cash exchange|เอทีเอ็ม ธนาคาร"),
  pharmacy: tri("аптека лекарства|pharmacy drugstore medicine|ร้านขายยา"),
  health: tri("больница госпиталь клиника врач|hospital clinic doctor|โรงพยาบาล คลินิก หมอ"),
  shop_food: tri(
    "магазин продукты минимаркет 7-eleven|minimart groceries supermarket 7-eleven|มินิมาร์ท 7-eleven เซเว่น",
  ),
  mall: tri("торговый центр молл|mall shopping centre|ห้าง"),
  toilets: tri("туалет уборная|toilet restroom wc|ห้องน้ำ สุขา"),
  parking: tri("парковка стоянка|parking car park|ที่จอดรถ"),
  car_service: tri("автосервис шиномонтаж ремонт|garage tyres repair mechanic|อู่ซ่อมรถ ปะยาง"),
  police: tri("полиция|police|ตำรวจ"),
  beach: tri("пляж море|beach sea|ชายหาด ทะเล"),
  temple: tri("храм ват|temple wat|วัด"),
  market: tri("рынок базар|market|ตลาด"),
};
