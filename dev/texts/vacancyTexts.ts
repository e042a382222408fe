// What the businesses of the region look for, as their owners would write it.
import type { Vacancy } from "../../src/business/api.ts";
import { chance } from "../region/make/chance.ts";
import type { Business, Lang, Names } from "../region/types.ts";

/**
 * Turns a fixed list of job templates into the open vacancies of one business. Templates are
 * matched by the category of the business, the first match is kept, and each later one depends on
 * a draw tied to that business. Title and description are then reduced to the requested language,
 * while category, schedule and skills pass through as written. Pay is held in thousands and
 * multiplied on the way out.
 */
interface Wanted {
  /** Of the business. */
  cat: string;
  title: Names;
  description: Names;
  category: string;
  /** Thousands of baht a month; 0 for none named. */
  pay: readonly [from: number, to: number];
  /**
   * Free text; the mechanic has an empty one, so a reader can't count on hours being there.
   */
  schedule: string;
  skills: readonly string[];
}

/**
 * Order matters within a category: the first template is the one a matching business can't miss,
 * and positions end up in vacancy ids. Putting a new one before others of its category renumbers
 * those.
 */
const WANTED: readonly Wanted[] = [
  {
    cat: "food",
    title: { ru: "Повар", en: "Cook", th: "พ่อครัว" },
    description: {
      ru: "Лапша, карри и море в ста метрах от кухни. Обучим своим рецептам, острое пробуем вместе.",
      en: "Noodles, curry, and the sea a hundred metres from the kitchen. We teach our recipes.",
      th: "ก๋วยเตี๋ยว แกง และทะเลห่างจากครัวแค่ร้อยเมตร เราสอนสูตรให้",
    },
    category: "Кухня / Общепит",
    pay: [18, 25],
    schedule: "6/1, 10:00-20:00",
    skills: ["Wok", "Som tam"],
  },
  {
    cat: "food",
    title: { ru: "Официант", en: "Waiter", th: "พนักงานเสิร์ฟ" },
    description: {
      ru: "Вечерняя смена. Улыбка обязательна, тайский желателен.",
      en: "Evening shift. A smile is a must, some Thai is welcome.",
      th: "กะเย็น ยิ้มเก่ง พูดอังกฤษได้บ้าง",
    },
    category: "Обслуживание / Сервис",
    pay: [0, 15],
    schedule: "5/2, 16:00-23:00",
    skills: [],
  },
  {
    cat: "hotel",
    title: { ru: "Водитель трансфера", en: "Transfer driver", th: "คนขับรถรับส่ง" },
    description: {
      ru: "Встречать гостей на автостанции и довозить без приключений.",
      en: "Meet our guests at the bus station and bring them here without adventures.",
      th: "รับแขกจากสถานีขนส่งมาส่งที่พักอย่างปลอดภัย",
    },
    category: "Вождение / Логистика",
    pay: [22, 28],
    schedule: "3/3",
    skills: ["Минивэн", "English"],
  },
  {
    cat: "hotel",
    title: { ru: "Администратор", en: "Receptionist", th: "พนักงานต้อนรับ" },
    description: {
      ru: "Ночные заезды, утренний кофе, двести ключей.",
      en: "Late arrivals, morning coffee, two hundred keys.",
      th: "เช็กอินดึก กาแฟเช้า กุญแจสองร้อยดอก",
    },
    category: "Обслуживание / Сервис",
    pay: [20, 0],
    schedule: "2/2",
    skills: ["English", "ไทย"],
  },
  {
    cat: "coffee",
    title: { ru: "Пекарь", en: "Baker", th: "คนทำขนมปัง" },
    description: {
      ru: "Начинаем в четыре утра, к восьми всё продано.",
      en: "We begin at four in the morning and are sold out by eight.",
      th: "เริ่มตีสี่ แปดโมงขายหมด",
    },
    category: "Кухня / Общепит",
    pay: [17, 22],
    schedule: "04:00-11:00",
    skills: ["Sourdough"],
  },
  {
    cat: "car_service",
    title: { ru: "Механик", en: "Mechanic", th: "ช่างซ่อมรถ" },
    description: {
      ru: "Мотоциклы и пикапы. Инструмент наш, музыка ваша.",
      en: "Motorbikes and pickups. The tools are ours, the music is yours.",
      th: "มอเตอร์ไซค์และกระบะ เครื่องมือของเรา เพลงของคุณ",
    },
    category: "Строительство / Ремонт",
    pay: [0, 0],
    schedule: "",
    skills: ["Diesel"],
  },
];

/**
 * The index n counts matches after the filter, not places in WANTED: the receptionist is fourth in
 * the list but n = 1 for a hotel, giving the id "<hotel id>-1". A category without templates
 * yields an empty list.
 */
export const vacanciesAt = ({ id, cat }: Business, lang: Lang): Vacancy[] =>
  WANTED.filter((wanted) => wanted.cat === cat).flatMap(({ title, description, pay, skills, ...rest }, n) => {
    // The label holds both the index and the business id, so two businesses, or two templates of
    // one business, don't share a label.
    const draw = chance(`vacancy ${n} of ${id}`);
    // Short-circuits for n = 0, so the first match takes no number from the draw before its
    // employment type is picked; flatMap drops the empty array.
    if (n > 0 && draw.next() < 0.5) return [];
    // Zero survives the multiplication and still means unnamed: [20, 0] becomes 20000 and 0, so
    // the maximum may be below the minimum.
    const [from, to] = pay;
    // The skills array is the template's own, not a copy, so changing it in place would alter
    // every vacancy made from that template.
    return {
      id: `${id}-${n}`,
      title: title[lang],
      description: description[lang],
      category: rest.category,
      schedule: rest.schedule,
      employmentType: draw.pick(["Полная занятость", "Частичная занятость", "Сезонная работа"]),
      salaryMin: from * 1000,
      salaryMax: to * 1000,
      currency: "THB",
      skills,
      status: "open",
    } as Vacancy;
  });
