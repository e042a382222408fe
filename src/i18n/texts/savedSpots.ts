import type { TextRows } from "./rows";

/** Saved spots: dropping a pin on the map, the list of favorites, taking one off it. */
export const savedSpots = {
  fav_dropping: {
    ru: "Ставлю метку…",
    en: "Dropping a pin…",
    th: "กำลังปักหมุด…",
    hy: "Նշանը դրվում է…",
    az: "Nişan qoyulur…",
  },
  fav_dropped_named: {
    ru: "Метка: {name} ✓",
    en: "Pin: {name} ✓",
    th: "หมุด: {name} ✓",
    hy: "Նշան՝ {name} ✓",
    az: "Nişan: {name} ✓",
  },
  fav_dropped_generic: {
    ru: "Метка поставлена ✓",
    en: "Pin dropped ✓",
    th: "ปักหมุดแล้ว ✓",
    hy: "Նշանը դրված է ✓",
    az: "Nişan qoyuldu ✓",
  },
  fav_drop_failed: {
    ru: "Не удалось поставить метку",
    en: "Couldn't drop the pin",
    th: "ปักหมุดไม่ได้",
    hy: "Չհաջողվեց դնել նշանը",
    az: "Nişanı qoymaq alınmadı",
  },
  fav_drop_failed_net: {
    ru: "Не удалось поставить метку: нет связи",
    en: "Couldn't drop the pin: no connection",
    th: "ปักหมุดไม่ได้ เพราะไม่มีเน็ต",
  },
  // The name that a spot gets when it has none.
  fav_default_label: {
    ru: "место",
    en: "spot",
    th: "จุดที่บันทึกไว้",
    hy: "վայր",
    az: "məkan",
  },
  // An ad or a place could not be added to the favorites.
  fav_save_failed: {
    ru: "Не удалось сохранить",
    en: "Couldn't save it",
    th: "บันทึกไม่ได้",
    hy: "Չհաջողվեց պահպանել",
    az: "Yadda saxlamaq alınmadı",
  },
  fav_load_failed: {
    ru: "Не удалось загрузить",
    en: "Couldn't load",
    th: "โหลดไม่ได้",
    hy: "Չհաջողվեց բեռնել",
    az: "Yükləmək alınmadı",
  },
  fav_empty: {
    ru: "Пока пусто. Сохраняйте в дороге места, куда хочется вернуться.",
    en: "Nothing here yet. On the road, save the spots you want to come back to.",
    th: "ยังไม่มีอะไรที่นี่ ระหว่างทางเจอที่ไหนอยากกลับไปอีก บันทึกไว้ได้เลย",
    hy: "Դեռ դատարկ է։ Ճանապարհին պահպանեք այն վայրերը, ուր ուզում եք վերադառնալ։",
    az: "Hələ boşdur. Yolda qayıtmaq istədiyiniz məkanları yadda saxlayın.",
  },
  fav_pin_remove: {
    ru: "Убрать из избранного",
    en: "Remove from saved",
    th: "เลิกบันทึก",
    hy: "Հեռացնել ընտրյալներից",
    az: "Seçilmişlərdən sil",
  },
  fav_removed: {
    ru: "Убрано из избранного.",
    en: "Removed from saved.",
    th: "เลิกบันทึกแล้ว",
    hy: "Հեռացված է ընտրյալներից։",
    az: "Seçilmişlərdən silindi.",
  },
  fav_list_title: {
    ru: "Сохранённые места",
    en: "Saved spots",
    th: "จุดที่บันทึกไว้",
  },
  fav_saving: {
    ru: "Сохраняю…",
    en: "Saving…",
    th: "กำลังบันทึก…",
  },
  fav_saved_named: {
    ru: "Сохранено: {name}",
    en: "Saved: {name}",
    th: "บันทึกแล้ว: {name}",
  },
  fav_saved_generic: {
    ru: "Место сохранено",
    en: "Spot saved",
    th: "บันทึกจุดนี้แล้ว",
  },
  fav_saved_banner: {
    ru: "Место в избранном",
    en: "Spot added to favorites",
    th: "เพิ่มในรายการโปรดแล้ว",
  },
  fav_already: {
    ru: "Это место уже сохранено",
    en: "This spot is already saved",
    th: "บันทึกจุดนี้ไว้แล้ว",
  },
  fav_save_failed_net: {
    ru: "Не удалось сохранить: нет связи",
    en: "Couldn't save it: no connection",
    th: "บันทึกไม่ได้ เพราะไม่มีเน็ต",
  },
  fav_need_geo: {
    ru: "Чтобы сохранить место, нужен доступ к геопозиции",
    en: "Saving a spot needs access to your location",
    th: "อนุญาตให้เข้าถึงตำแหน่งก่อน แล้วบันทึกจุดได้เลย",
  },
  fav_clear_all: {
    ru: "Очистить список",
    en: "Clear the list",
    th: "ล้างรายการ",
  },
  fav_clear_confirm: {
    ru: "Убрать все сохранённые места?",
    en: "Remove all saved spots?",
    th: "ลบจุดที่บันทึกไว้ทั้งหมดไหม",
  },
  fav_cleared: {
    ru: "Список очищен",
    en: "List cleared",
    th: "ล้างรายการแล้ว",
  },
} satisfies TextRows;
