// What stands in the feed from the start: short and long, with pictures of every shape and without any.
import type { Shown, Visibility } from "../../src/social/feed/api.ts";
import { view } from "../media/pictures.ts";

/**
 * Hand-written feed entries, kept as plain data with no logic beyond arithmetic on ages and a
 * helper for pictures. Each entry names its author and commenters by handle and gives its age in
 * minutes rather than a date, so the reader has to subtract that age from a clock of its own.
 * Optional fields are simply left out where an entry has no pictures, videos, comments, slug or
 * explicit visibility. Pictures go through one helper that ties the requested size to the declared
 * one, while the single video states its id and size directly.
 */
interface Said {
  /** Whose it is, and who answered, by their handles. */
  by: string;
  slug?: string;
  /**
   * Counted back from whatever moment the reader takes as now, so a larger number means an older
   * post: 2 * HOUR + 10 is 130 minutes.
   */
  minutesAgo: number;
  /**
   * Left out in most entries; a reader has to tell a missing value from 0, which one entry sets on
   * purpose.
   */
  vis?: Visibility;
  body: string;
  photos?: readonly Shown[];
  videos?: readonly Shown[];
  /**
   * Position alone tells the two strings apart, so a swapped pair still compiles and would show
   * the text as the handle.
   */
  comments?: readonly (readonly [by: string, body: string])[];
}

/**
 * The same w and h go into the id and into the declared size, so the two can't drift apart.
 */
const photo = (n: number, w: number, h: number): Shown => ({ id: view(n, w, h), w, h });

const HOUR = 60;
/**
 * In minutes too: 1440, which makes 3 * DAY + 5 * HOUR 4620.
 */
const DAY = 24 * HOUR;

/**
 * Not sorted by age: the last two entries, 3 and 20 hours old, follow one of 15 days.
 */
export const SAID: readonly Said[] = [
  {
    by: "anton",
    minutesAgo: 25,
    body: "Туман сел прямо на дорогу к маяку. Ехал двадцать минут за фонарями рыбацкой телеги и ни разу не пожалел.",
    photos: [photo(1, 1200, 900)],
    comments: [
      ["nui", "Телега моего дяди. Он говорит, ты сигналил ему «спасибо» три раза 😄"],
      ["emma", "Sounds like the best tailback on the coast."],
      ["nok", "Завтра обещают солнце. Берегите туман."],
    ],
  },
  {
    by: "nui",
    minutesAgo: 2 * HOUR + 10,
    slug: "rak-thale-resort",
    vis: 3,
    body: "คืนนี้ห้องริมทะเลว่างหนึ่งห้อง นกแก้วบอกว่าวิวดีที่สุดในเก้าห้อง",
  },
  {
    by: "emma",
    minutesAgo: 5 * HOUR,
    body: "Counted reef fish off the north pier this morning. Lost count at three hundred and four, which is a personal record. The water was so clear that the boat seemed to hang in the air, and its shadow lay on the sand like a second boat that had gone down on purpose.\n\nIf you come by car: the last two kilometres are gravel, there is shade for about six cars, and the lady with the green umbrella sells the best iced coffee between here and the ferry. Bring small notes. Bring a hat. Don't bring a drone, the gulls have opinions.",
    photos: [photo(2, 1600, 500)],
  },
  {
    by: "nok",
    minutesAgo: 8 * HOUR,
    body: "Яму у моста засыпали! Автобус теперь проходит, не расплёскивая чай.",
    comments: [["anton", "Буду скучать. По ней я узнавал, что почти дома."]],
  },
  {
    by: "anton",
    minutesAgo: 26 * HOUR,
    body: "🌅",
    photos: [photo(4, 700, 1900)],
  },
  {
    by: "kate_on_wheels",
    minutesAgo: 30 * HOUR,
    body: "Термос, карта без интернета и один очень настойчивый петух.",
    photos: [photo(5, 1000, 1000)],
  },
  {
    by: "nui",
    minutesAgo: 2 * DAY + HOUR,
    body: "เรือของลุงออกทะเลตอนเช้า คลื่นเบาเหมือนหายใจ",
    videos: [{ id: "waves", w: 360, h: 640 }],
  },
  { by: "nok", minutesAgo: 3 * DAY, vis: 0, body: "Не забыть: поменять щётки до сезона дождей." },
  {
    by: "emma",
    minutesAgo: 3 * DAY + 5 * HOUR,
    vis: 1,
    body: "A turtle crossed the island road. Four cars, two motorbikes and a monk waited. Nobody was late for anything.",
    photos: [photo(6, 900, 1200)],
    comments: [["nui", "The turtle is called Boss."]],
  },
  {
    by: "anton",
    minutesAgo: 4 * DAY,
    body: "Кто знает, до скольких открыта заправка за вторым перевалом? Спрашиваю за друга, у которого мигает лампочка.",
    comments: [
      ["nok", "До десяти. Другу привет 😉"],
      ["nui", "После десяти есть бабушка с бутылками бензина напротив храма"],
    ],
  },
  {
    by: "nui",
    minutesAgo: 5 * DAY,
    body: "มะม่วงหน้าที่พักสุกแล้ว แวะเก็บได้เลย ไม่ต้องถาม",
    photos: [photo(8, 1200, 800)],
  },
  { by: "emma", minutesAgo: 6 * DAY, body: "Ferry at 7:40, not 7:30. You are welcome." },
  { by: "anton", minutesAgo: 8 * DAY, body: "Шестая зима здесь. Лыжи так и не распаковал." },
  {
    by: "nok",
    minutesAgo: 9 * DAY,
    body: "Сегодня в автобусе ехали: двенадцать школьников, гитара, мешок лаймов и невеста.",
    photos: [photo(9, 1200, 900)],
  },
  { by: "nui", minutesAgo: 12 * DAY, body: "ใครลืมหมวกสีเหลืองไว้ นกแก้วใส่อยู่นะ" },
  { by: "emma", minutesAgo: 15 * DAY, body: "Low tide at noon: you can walk to the little island and back." },
  {
    by: "james",
    minutesAgo: 3 * HOUR,
    body: "Plank forty-one of one hundred and ten. Still floats on paper.",
  },
  { by: "ton", minutesAgo: 20 * HOUR, body: "คลื่นเมตรครึ่งที่แหลม ลมเบา มาเร็ว" },
];
