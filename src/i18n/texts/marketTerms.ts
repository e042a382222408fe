import type { TextRows } from "./rows";

/** The words in which a listing describes itself: status, price type, condition, category fields. */
export const marketTerms = {
  mk_st_draft: {
    ru: "Черновик",
    en: "Draft",
    th: "ฉบับร่าง",
  },
  mk_st_pending: {
    ru: "На проверке",
    en: "Under review",
    th: "รอตรวจสอบ",
  },
  mk_st_live: {
    ru: "Активно",
    en: "Live",
    th: "เผยแพร่อยู่",
  },
  mk_st_reserved: {
    ru: "Забронировано",
    en: "Reserved",
    th: "ติดจอง",
  },
  mk_st_sold: {
    ru: "Продано",
    en: "Sold",
    th: "ขายแล้ว",
  },
  mk_st_expired: {
    ru: "Срок истёк",
    en: "Expired",
    th: "หมดอายุ",
  },
  mk_st_removed: {
    ru: "Удалено",
    en: "Removed",
    th: "ลบแล้ว",
  },
  mk_st_hidden: {
    ru: "Скрыто до проверки",
    en: "Hidden pending review",
    th: "ซ่อนไว้รอตรวจสอบ",
  },

  mk_pt_fixed: {
    ru: "Без торга",
    en: "Fixed price",
    th: "ราคาตายตัว",
  },
  // Also stands behind a price: "1,500 ฿ · Negotiable".
  mk_pt_negotiable: {
    ru: "Торг уместен",
    en: "Negotiable",
    th: "ต่อรองได้",
  },
  mk_pt_from: {
    ru: "Цена от",
    en: "Starting at",
    th: "เริ่มต้นที่",
  },
  mk_pt_free: {
    ru: "Бесплатно",
    en: "Free",
    th: "ฟรี",
  },

  mk_cond_new: {
    ru: "Новое",
    en: "New",
    th: "ใหม่",
  },
  mk_cond_like_new: {
    ru: "Как новое",
    en: "Like new",
    th: "เหมือนใหม่",
  },
  mk_cond_good: {
    ru: "Хорошее",
    en: "Good",
    th: "ดี",
  },
  mk_cond_fair: {
    ru: "Среднее",
    en: "Fair",
    th: "พอใช้",
  },
  mk_cond_parts: {
    ru: "На запчасти",
    en: "For parts",
    th: "ขายเป็นอะไหล่",
  },

  // The field names may be followed by a comma and the unit: "Mileage, km".
  mk_a_rooms: {
    ru: "Число комнат",
    en: "Rooms",
    th: "จำนวนห้อง",
  },
  mk_a_area_m2: {
    ru: "Площадь",
    en: "Area",
    th: "พื้นที่",
  },
  mk_a_furnished: {
    ru: "Мебель",
    en: "Furniture",
    th: "เฟอร์นิเจอร์",
  },
  mk_a_deposit: {
    ru: "Залог",
    en: "Deposit",
    th: "เงินประกัน",
  },
  mk_a_min_term_months: {
    ru: "Минимальный срок, месяцев",
    en: "Minimum term, months",
    th: "เช่าขั้นต่ำ (เดือน)",
  },
  mk_a_pets: {
    ru: "Можно с животными",
    en: "Pets allowed",
    th: "เลี้ยงสัตว์ได้",
  },
  mk_a_brand: {
    ru: "Марка",
    en: "Brand",
    th: "ยี่ห้อ",
  },
  mk_a_model: {
    ru: "Модель",
    en: "Model",
    th: "รุ่น",
  },
  mk_a_year: {
    ru: "Год выпуска",
    en: "Year",
    th: "ปี",
  },
  mk_a_mileage_km: {
    ru: "Пробег",
    en: "Mileage",
    th: "เลขไมล์",
  },
  mk_a_transmission: {
    ru: "Коробка передач",
    en: "Transmission",
    th: "เกียร์",
  },
  mk_a_fuel: {
    ru: "Топливо",
    en: "Fuel",
    th: "เชื้อเพลิง",
  },
  mk_a_engine_cc: {
    ru: "Объём двигателя",
    en: "Engine size",
    th: "ขนาดเครื่องยนต์",
  },
  mk_a_storage_gb: {
    ru: "Память",
    en: "Storage",
    th: "ความจุ",
  },
  mk_u_m2: {
    ru: "м²",
    en: "m²",
    th: "ตร.ม.",
  },
  mk_u_km: {
    ru: "км",
    en: "km",
    th: "กม.",
  },
  mk_u_cc: {
    ru: "см³",
    en: "cc",
    th: "ซีซี",
  },
  mk_u_gb: {
    ru: "ГБ",
    en: "GB",
    th: "GB",
  },

  // Behind the label "Furniture".
  mk_v_furnished_yes: {
    ru: "Есть",
    en: "Furnished",
    th: "มีครบ",
  },
  mk_v_furnished_partial: {
    ru: "Частично",
    en: "Partly",
    th: "มีบางส่วน",
  },
  mk_v_furnished_no: {
    ru: "Нет",
    en: "Unfurnished",
    th: "ไม่มี",
  },
  mk_v_transmission_auto: {
    ru: "Автомат",
    en: "Automatic",
    th: "อัตโนมัติ",
  },
  mk_v_transmission_manual: {
    ru: "Механика",
    en: "Manual",
    th: "ธรรมดา",
  },
  mk_v_fuel_petrol: {
    ru: "Бензин",
    en: "Petrol",
    th: "เบนซิน",
  },
  mk_v_fuel_diesel: {
    ru: "Дизель",
    en: "Diesel",
    th: "ดีเซล",
  },
  mk_v_fuel_hybrid: {
    ru: "Гибрид",
    en: "Hybrid",
    th: "ไฮบริด",
  },
  mk_v_fuel_ev: {
    ru: "Электро",
    en: "Electric",
    th: "ไฟฟ้า",
  },
  mk_v_fuel_lpg: {
    ru: "Газ",
    en: "LPG",
    th: "แก๊ส LPG",
  },
} satisfies TextRows;
