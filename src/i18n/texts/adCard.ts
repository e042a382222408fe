import type { TextRows } from "./rows";

/** The card on which an ad shows during the drive: its mark and its buttons. */
export const adCard = {
  ad_mark: {
    ru: "Реклама",
    en: "Ad",
    th: "โฆษณา",
    hy: "Գովազդ",
    az: "Reklam",
  },
  ad_go_via: {
    ru: "Заехать",
    en: "Stop by",
    th: "แวะ",
    hy: "Այցելել",
    az: "Baş çək",
  },
  ad_save: {
    ru: "Сохранить",
    en: "Save",
    th: "บันทึก",
    hy: "Պահպանել",
    az: "Yadda saxla",
  },
  // Makes the card large.
  ad_more: {
    ru: "Подробнее",
    en: "More",
    th: "ดูเพิ่มเติม",
    hy: "Ավելին",
    az: "Ətraflı",
  },
  // On the page of an ad the phone number follows.
  ad_call: {
    ru: "Позвонить",
    en: "Call",
    th: "โทร",
    hy: "Զանգել",
    az: "Zəng et",
  },
  ad_site: {
    ru: "Сайт",
    en: "Website",
    th: "เว็บไซต์",
    hy: "Կայք",
    az: "Sayt",
  },
  // Also stands before the code itself, with a colon between them.
  ad_promo: {
    ru: "Промокод",
    en: "Promo code",
    th: "โค้ดส่วนลด",
    hy: "Պրոմոկոդ",
    az: "Promokod",
  },
  ad_route: {
    ru: "Маршрут",
    en: "Route",
    th: "เส้นทาง",
    hy: "Երթուղի",
    az: "Marşrut",
  },
  sponsor_banner: {
    ru: "📣 Спонсор: Ostrel",
    en: "📣 Sponsor: Ostrel",
    th: "📣 ผู้สนับสนุน: Ostrel",
    hy: "📣 Հովանավոր՝ Ostrel",
    az: "📣 Sponsor: Ostrel",
  },
  // No screen shows the rows from here on, so they have no Armenian and Azerbaijani.
  sponsor_open: {
    ru: "Открыть сайт",
    en: "Open the website",
    th: "เปิดเว็บไซต์",
  },
  // The web address comes first.
  sponsor_desc: {
    ru: "ostrel.example: мобильный интернет в поездках, без замены сим-карты",
    en: "ostrel.example: mobile internet for your travels, no SIM card to swap",
    th: "ostrel.example: อินเทอร์เน็ตมือถือสำหรับเดินทาง ไม่ต้องเปลี่ยนซิม",
  },
  ad_invite: {
    ru: "Здесь может быть ваша реклама",
    en: "Your ad could be here",
    th: "ลงโฆษณาของคุณตรงนี้ได้",
  },
} satisfies TextRows;
