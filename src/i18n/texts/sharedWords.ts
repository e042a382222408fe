import type { TextRows } from "./rows";

/** Words that many screens share, durations, units and locale codes. */
export const sharedWords = {
  ok: {
    ru: "ОК",
    en: "OK",
    th: "ตกลง",
    hy: "Լավ",
    az: "Oldu",
  },
  cancel: {
    ru: "Отмена",
    en: "Cancel",
    th: "ยกเลิก",
    hy: "Չեղարկել",
    az: "Ləğv et",
  },
  close: {
    ru: "Закрыть",
    en: "Close",
    th: "ปิด",
    hy: "Փակել",
    az: "Bağla",
  },
  // In an empty field whose words were said not to have been sent.
  sent_after_all: {
    ru: "То, что вы отправили раньше, дошло.",
    en: "What you sent before got through.",
    th: "สิ่งที่คุณส่งก่อนหน้านี้ส่งถึงแล้ว",
    hy: "Նախկինում ուղարկածը տեղ է հասել։",
    az: "Əvvəl göndərdiyiniz çatıb.",
  },
  sheet_back: {
    ru: "Назад",
    en: "Back",
    th: "กลับ",
    hy: "Հետ",
    az: "Geri",
  },
  // Above the buttons that reach a person or a business.
  contact_title: {
    ru: "Связь:",
    en: "Contact:",
    th: "ติดต่อ:",
    hy: "Կապ՝",
    az: "Əlaqə:",
  },
  contact_site: {
    ru: "Сайт",
    en: "Website",
    th: "เว็บไซต์",
    hy: "Կայք",
    az: "Sayt",
  },
  // Lower case in every language.
  delete: {
    ru: "удалить",
    en: "delete",
    th: "ลบ",
    hy: "ջնջել",
    az: "sil",
  },
  loading: {
    ru: "Загрузка…",
    en: "Loading…",
    th: "กำลังโหลด…",
    hy: "Բեռնվում է…",
    az: "Yüklənir…",
  },
  select_all: {
    ru: "Выбрать все / снять",
    en: "Select all / clear",
    th: "เลือกทั้งหมด / ล้าง",
    hy: "Ընտրել բոլորը / հանել",
    az: "Hamısını seç / təmizlə",
  },
  dur_lt_min: {
    ru: "меньше минуты",
    en: "less than a minute",
    th: "ไม่ถึง 1 นาที",
    hy: "մեկ րոպեից պակաս",
    az: "bir dəqiqədən az",
  },
  dur_min: {
    ru: "{n} мин",
    en: "{n} min",
    th: "{n} นาที",
    hy: "{n} ր",
    az: "{n} dəq",
  },
  // Whole hours without minutes.
  dur_h: {
    ru: "{h} ч",
    en: "{h}h",
    th: "{h} ชม.",
    hy: "{h} ժ",
    az: "{h} saat",
  },
  dur_hour: {
    ru: "час",
    en: "hour",
    th: "ชั่วโมง",
  },
  dur_day: {
    ru: "день",
    en: "day",
    th: "วัน",
  },
  // Heads a group of trips or messages, beside "Today".
  day_yesterday: {
    ru: "Вчера",
    en: "Yesterday",
    th: "เมื่อวาน",
    hy: "Երեկ",
    az: "Dünən",
  },
  // Follows a number and a blank. The Russian speech turns "м" and "км" into whole words.
  unit_m: {
    ru: "м",
    en: "m",
    th: "ม.",
    hy: "մ",
    az: "m",
  },
  unit_km: {
    ru: "км",
    en: "km",
    th: "กม.",
    hy: "կմ",
    az: "km",
  },
  // On the profile, after the mileage level: "1000+ km".
  unit_km_word: {
    ru: "км",
    en: "km",
    th: "กม.",
    hy: "կմ",
    az: "km",
  },
  kmh: {
    ru: "км/ч",
    en: "km/h",
    th: "กม./ชม.",
    hy: "կմ/ժ",
    az: "km/saat",
  },
  locale_date: {
    ru: "ru-RU",
    en: "en-GB",
    th: "th-TH",
  },
  // Language that the voice commands are listened for in; Armenian drivers are understood in Russian.
  locale_speech: {
    ru: "ru-RU",
    en: "en-US",
    th: "th-TH",
    az: "az-AZ",
  },
} satisfies TextRows;
