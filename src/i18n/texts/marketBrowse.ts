import type { TextRows } from "./rows";

/** The market as a buyer meets it: search and filters, tiles, the listing's card, saved listings. */
export const marketBrowse = {
  mk_title: {
    ru: "Объявления",
    en: "Listings",
    th: "ประกาศซื้อขาย",
  },
  mk_sell: {
    ru: "Продать или сдать",
    en: "Sell or rent out",
    th: "ลงขายหรือให้เช่า",
  },
  mk_mine: {
    ru: "Мои",
    en: "Mine",
    th: "ของฉัน",
  },
  mk_favs: {
    ru: "Избранное",
    en: "Saved",
    th: "ที่บันทึกไว้",
  },
  mk_search_ph: {
    ru: "Что вы ищете",
    en: "What are you looking for",
    th: "กำลังหาอะไรอยู่",
  },
  mk_filters: {
    ru: "Фильтры",
    en: "Filters",
    th: "ตัวกรอง",
  },
  mk_find: {
    ru: "Найти",
    en: "Search",
    th: "ค้นหา",
  },
  // The first of the category chips.
  mk_all: {
    ru: "Все",
    en: "All",
    th: "ทั้งหมด",
  },
  mk_radius: {
    ru: "Радиус",
    en: "Radius",
    th: "รัศมี",
    hy: "Շառավիղ",
    az: "Radius",
  },
  mk_radius_km: {
    ru: "{n} км",
    en: "{n} km",
    th: "{n} กม.",
    hy: "{n} կմ",
    az: "{n} km",
  },
  mk_radius_all: {
    ru: "Вся страна",
    en: "All country",
    th: "ทั่วประเทศ",
    hy: "Ամբողջ երկիրը",
    az: "Bütün ölkə",
  },
  mk_sort_new: {
    ru: "Новые",
    en: "Newest",
    th: "ล่าสุด",
  },
  mk_sort_price_asc: {
    ru: "Дешевле",
    en: "Cheapest",
    th: "ถูกสุด",
  },
  mk_sort_price_desc: {
    ru: "Дороже",
    en: "Most expensive",
    th: "แพงสุด",
  },
  mk_sort_near: {
    ru: "Рядом",
    en: "Nearby",
    th: "ใกล้ฉัน",
  },

  mk_price: {
    ru: "Цена",
    en: "Price",
    th: "ราคา",
  },
  // Placeholders of two number fields side by side: a price, a year, a mileage.
  mk_from: {
    ru: "от",
    en: "from",
    th: "ตั้งแต่",
  },
  mk_to: {
    ru: "до",
    en: "to",
    th: "ถึง",
  },
  mk_cond: {
    ru: "Состояние",
    en: "Condition",
    th: "สภาพ",
  },
  // The chip that leaves a filter open: a condition, a fuel, yes or no.
  mk_any: {
    ru: "Не важно",
    en: "Any",
    th: "ทั้งหมด",
  },
  mk_yes: {
    ru: "Да",
    en: "Yes",
    th: "ใช่",
  },
  mk_no: {
    ru: "Нет",
    en: "No",
    th: "ไม่ใช่",
  },
  mk_filters_cat: {
    ru: "Выберите категорию, и появятся её фильтры: год, пробег, число комнат и другие.",
    en: "Pick a category to filter by its fields: year, mileage, rooms and more.",
    th: "เลือกหมวดเพื่อกรองตามรายละเอียด เช่น ปี เลขไมล์ จำนวนห้อง",
  },
  mk_apply: {
    ru: "Применить",
    en: "Apply",
    th: "ใช้ตัวกรอง",
  },
  mk_reset: {
    ru: "Сбросить",
    en: "Reset",
    th: "ล้างตัวกรอง",
  },
  mk_empty: {
    ru: "Пока ничего нет. Попробуйте другую категорию или сбросьте фильтры.",
    en: "Nothing here yet. Try another category or clear the filters.",
    th: "ยังไม่มีประกาศ ลองเปลี่ยนหมวดหรือล้างตัวกรองดู",
  },

  mk_dist: {
    ru: "{n} км от вас",
    en: "{n} km from you",
    th: "ห่าง {n} กม.",
  },
  // {p} is a price with its currency sign.
  mk_price_from: {
    ru: "от {p}",
    en: "from {p}",
    th: "เริ่มต้น {p}",
  },
  mk_photos_n: {
    ru: "{n} фото, листайте дальше",
    en: "{n} photos, swipe to see more",
    th: "มี {n} รูป ปัดเพื่อดูต่อ",
  },
  mk_place_own: {
    ru: "Точное место видите только вы. Остальные видят примерный район.",
    en: "Only you see the exact location. Others see an approximate area.",
    th: "มีแค่คุณที่เห็นตำแหน่งจริง คนอื่นเห็นแค่บริเวณโดยประมาณ",
  },
  mk_place_public: {
    ru: "Место указано примерно. Точный адрес сообщит продавец.",
    en: "The location is approximate. The seller will share the exact address.",
    th: "นี่เป็นตำแหน่งโดยประมาณ ผู้ขายจะแจ้งที่อยู่จริงให้",
  },
  mk_seller: {
    ru: "Продавец",
    en: "Seller",
    th: "ผู้ขาย",
  },
  mk_seller_hidden: {
    ru: "Профиль продавца закрыт, но написать ему можно.",
    en: "The seller's profile is private, but you can still message them.",
    th: "ผู้ขายปิดโปรไฟล์ไว้ แต่ยังส่งข้อความหาได้",
  },
  mk_write_seller: {
    ru: "Написать продавцу",
    en: "Message the seller",
    th: "ส่งข้อความถึงผู้ขาย",
  },
  // The star button, before and after the tap.
  mk_fav: {
    ru: "В избранное",
    en: "Save",
    th: "บันทึก",
  },
  mk_fav_on: {
    ru: "В избранном",
    en: "Saved",
    th: "บันทึกแล้ว",
  },
  mk_report: {
    ru: "Пожаловаться",
    en: "Report",
    th: "รายงาน",
  },
  mk_report_why: {
    ru: "Что не так с этим объявлением?",
    en: "What's wrong with this listing?",
    th: "ประกาศนี้มีปัญหาอะไร",
  },
  mk_rr_spam: {
    ru: "Спам",
    en: "Spam",
    th: "สแปม",
  },
  mk_rr_fraud: {
    ru: "Мошенничество",
    en: "Scam",
    th: "หลอกลวง",
  },
  mk_rr_prohibited: {
    ru: "Запрещённый товар",
    en: "Prohibited item",
    th: "สินค้าต้องห้าม",
  },
  mk_rr_wrong: {
    ru: "Неверная категория или цена",
    en: "Wrong category or price",
    th: "หมวดหรือราคาไม่ถูกต้อง",
  },
  mk_rr_other: {
    ru: "Другое",
    en: "Other",
    th: "อื่นๆ",
  },
  mk_report_ok: {
    ru: "Спасибо, жалоба отправлена. Мы всё проверим.",
    en: "Thanks, your report has been sent. We'll take a look.",
    th: "ขอบคุณ ส่งรายงานแล้ว เราจะตรวจสอบให้",
  },
  mk_report_again: {
    ru: "Вы уже пожаловались на это объявление.",
    en: "You've already reported this listing.",
    th: "คุณรายงานประกาศนี้ไปแล้ว",
  },

  mk_favs_empty: {
    ru: "Пока пусто. Отмечайте звёздочкой объявления, к которым хотите вернуться.",
    en: "Nothing saved yet. Tap the star on listings you want to come back to.",
    th: "ยังไม่มีประกาศที่บันทึกไว้ แตะดาวที่ประกาศที่อยากกลับมาดูอีก",
  },
  // On a saved listing whose price has changed since.
  mk_price_was: {
    ru: "Цена при сохранении: {p}",
    en: "Price when you saved it: {p}",
    th: "ราคาตอนที่บันทึกไว้: {p}",
  },
} satisfies TextRows;
