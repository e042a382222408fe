import type { TextRows } from "./rows";

/** Choosing a picture for a profile or a business, and what a post asks leave for. */
export const attachments = {
  // Titles of the sheet; it also serves a business's logo and banner.
  photo_change_avatar: {
    ru: "Сменить фото",
    en: "Change picture",
    th: "เปลี่ยนรูป",
    hy: "Փոխել նկարը",
    az: "Şəkli dəyiş",
  },
  photo_add_gallery: {
    ru: "Добавить фото в галерею",
    en: "Add a photo to the gallery",
    th: "เพิ่มรูปในแกลเลอรี",
  },
  photo_change_cover: {
    ru: "Сменить обложку",
    en: "Change cover",
    th: "เปลี่ยนรูปปก",
    hy: "Փոխել շապիկը",
    az: "Üz qabığını dəyiş",
  },
  photo_from_gallery: {
    ru: "Выбрать из галереи",
    en: "Choose from gallery",
    th: "เลือกจากแกลเลอรี",
    hy: "Ընտրել պատկերասրահից",
    az: "Qalereyadan seç",
  },
  photo_preset_gallery: {
    ru: "Готовые картинки",
    en: "Ready-made pictures",
    th: "รูปสำเร็จรูป",
    hy: "Պատրաստի նկարներ",
    az: "Hazır şəkillər",
  },
  // Why a photo or the position could not be attached to a post.
  photo_perm_need: {
    ru: "Разрешите доступ к галерее.",
    en: "Allow access to your gallery.",
    th: "อนุญาตให้เข้าถึงแกลเลอรีก่อน",
    hy: "Թույլատրեք օգտագործել պատկերասրահը։",
    az: "Qalereyaya girişə icazə verin.",
  },
  loc_perm_need: {
    ru: "Разрешите доступ к геопозиции.",
    en: "Allow access to your location.",
    th: "อนุญาตให้เข้าถึงตำแหน่งก่อน",
    hy: "Թույլատրեք օգտագործել տեղադրությունը։",
    az: "Geolokasiyaya girişə icazə verin.",
  },
} satisfies TextRows;
