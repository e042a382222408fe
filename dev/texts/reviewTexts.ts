// What people say of a place, whatever it is. Each writes in their own language, and none translates another.
import type { Names } from "../region/types.ts";

/**
 * Supplies ready-made review texts in two groups, and the group's key is the only thing that says
 * how favourable a text is, as no score is stored with it. A reader first chooses the group, then
 * an entry, then one language of that entry. The groups differ in length, six texts against four,
 * so an index has to be bounded by the length of the group it is used on. Some favourable texts
 * carry a small caveat and some poor ones a kind word, so mood can't be worked out from the
 * wording. The object is shared and read-only by type.
 */
export const REVIEWS: Readonly<Record<"good" | "poor", readonly Names[]>> = {
  good: [
    {
      ru: "Заехали случайно, остались на полдня. Парковка под деревьями, машина не раскалилась.",
      en: "We stopped by chance and stayed half the day. You can park under the trees, so the car kept cool.",
      th: "แวะโดยบังเอิญแต่อยู่ครึ่งวัน จอดรถใต้ต้นไม้ได้ รถไม่ร้อน",
    },
    {
      ru: "Чисто, спокойно, есть вода и туалет. Утром почти никого.",
      en: "Clean and quiet, with water and a toilet. Nearly empty in the morning.",
      th: "สะอาด เงียบ มีน้ำและห้องน้ำ ตอนเช้าแทบไม่มีคน",
    },
    {
      ru: "Бываю здесь каждую неделю и ни разу не пожалел.",
      en: "I am here every week and was never sorry.",
      th: "มาทุกอาทิตย์ ไม่เคยผิดหวัง",
    },
    {
      ru: "Последний поворот легко проехать: смотрите на синий указатель. А дальше всё прекрасно.",
      en: "The last turn is easy to miss: look for the blue sign. After that everything is lovely.",
      th: "ทางเลี้ยวสุดท้ายเลยง่าย ให้มองป้ายสีน้ำเงิน ที่เหลือดีหมด",
    },
    {
      ru: "Люди добрые, никто не торопит. С детьми можно.",
      en: "Kind people, nobody hurries you. Fine with children.",
      th: "คนใจดี ไม่มีใครเร่ง พาเด็กมาได้",
    },
    { ru: "Лучшее место на этой дороге.", en: "The best place on this road.", th: "ดีที่สุดบนถนนเส้นนี้" },
  ],
  poor: [
    {
      ru: "В выходные лучше не ехать: машины стоят вдоль дороги в два ряда.",
      en: "Better not at the weekend: cars stand two deep along the road.",
      th: "เสาร์อาทิตย์อย่ามาเลย รถจอดริมถนนสองแถว",
    },
    {
      ru: "Неплохо, но после дождя подъезд превращается в реку.",
      en: "Not bad, but after rain the way in turns into a river.",
      th: "ก็ดี แต่หลังฝนทางเข้ากลายเป็นแม่น้ำ",
    },
    {
      ru: "Закрылись на час раньше, чем написано на двери.",
      en: "They closed an hour earlier than the door says.",
      th: "ปิดก่อนเวลาที่เขียนไว้หน้าประตูหนึ่งชั่วโมง",
    },
    { ru: "Ожидал большего.", en: "I had hoped for more.", th: "คาดหวังไว้มากกว่านี้" },
  ],
};
