import type { TextRows } from "./rows";

/** Choosing a destination, home and work, and what is spoken on the way there. */
export const destination = {
  dest_placeholder: {
    ru: "Цель: название, ссылка или координаты",
    en: "Destination: place name, link or coordinates",
    th: "ปลายทาง: ชื่อสถานที่ ลิงก์ หรือพิกัด",
    hy: "Նպատակակետ՝ անուն, հղում կամ կոորդինատներ",
    az: "Təyinat yeri: ad, link və ya koordinatlar",
  },
  dest_searching: {
    ru: "Ищу место…",
    en: "Looking for the place…",
    th: "กำลังค้นหาสถานที่…",
  },
  dest_not_understood: {
    ru: "Не удалось понять, куда едем",
    en: "Couldn't understand where to go",
    th: "ไม่เข้าใจว่าจะไปที่ไหน",
  },
  dest_accepted: {
    ru: "Цель: {name}",
    en: "Destination: {name}",
    th: "ปลายทาง: {name}",
  },
  // Stands for a destination without a name, also inside dest_almost.
  dest_generic: {
    ru: "Цель",
    en: "Destination",
    th: "ปลายทาง",
    hy: "Նպատակակետ",
    az: "Təyinat yeri",
  },
  dest_map_point: {
    ru: "Точка на карте",
    en: "Map point",
    th: "จุดบนแผนที่",
    hy: "Կետ քարտեզի վրա",
    az: "Xəritədə nöqtə",
  },
  // Accessibility label of the cross that drops the destination.
  dest_reset: {
    ru: "сбросить",
    en: "reset",
    th: "ล้าง",
    hy: "չեղարկել",
    az: "təmizlə",
  },
  dest_hold_hint: {
    ru: "Удерживайте, чтобы сбросить маршрут",
    en: "Hold to clear the route",
    th: "กดค้างเพื่อล้างเส้นทาง",
    hy: "Երթուղին ջնջելու համար սեղմած պահեք",
    az: "Marşrutu silmək üçün basıb saxlayın",
  },
  tap_lead_here: {
    ru: "Веди сюда",
    en: "Lead here",
    th: "นำทางไปที่นี่",
    hy: "Տանել այստեղ",
    az: "Bura apar",
  },
  tap_to_update: {
    ru: "Нажмите, чтобы обновить",
    en: "Tap to update",
    th: "แตะเพื่ออัปเดต",
  },
  // Spoken. {kmword} is the word for kilometres, {tail} one of the two texts below.
  dest_left: {
    ru: "До цели{tail} {n} {kmword}",
    en: "{n} {kmword} to go{tail}",
    th: "เหลืออีก {n} {kmword}{tail}",
    hy: "Մինչև նպատակակետը{tail} մնաց {n} {kmword}",
    az: "Mənzilə{tail} {n} {kmword} qaldı",
  },
  // Both follow a word directly, so they begin with a blank.
  dest_via_road: {
    ru: " по дороге",
    en: " by road",
    th: " ตามเส้นทาง",
    hy: " ճանապարհով",
    az: " yolla",
  },
  dest_via_straight: {
    ru: " по прямой",
    en: " straight-line",
    th: " วัดเป็นเส้นตรง",
    hy: " ուղիղ գծով",
    az: " düz xətlə",
  },
  // Spoken.
  dest_almost: {
    ru: "Ты почти на месте. {name} рядом",
    en: "You're almost there. {name} is close",
    th: "ใกล้ถึงแล้ว {name} อยู่ไม่ไกล",
    hy: "Գրեթե տեղ եք հասել։ Մոտակայքում է՝ {name}",
    az: "Az qaldı. {name} yaxındadır",
  },
  // Spoken.
  dest_arrived: {
    ru: "Вы приехали. Спасибо!",
    en: "You have arrived. Thank you!",
    th: "ถึงแล้ว ขอบคุณที่เดินทางด้วยกัน",
    hy: "Դուք տեղ հասաք։ Շնորհակալություն։",
    az: "Mənzilə çatdınız. Təşəkkür edirik!",
  },
  dest_label: {
    ru: "Цель",
    en: "Destination",
    th: "ปลายทาง",
  },
  dest_leading: {
    ru: "Веду к цели",
    en: "Leading the way",
    th: "กำลังนำทาง",
  },
  dest_going: {
    ru: "Едем",
    en: "On the way",
    th: "กำลังเดินทาง",
  },
  dest_road_eta: {
    ru: "{km} км, ~{dur}",
    en: "{km} km, ~{dur}",
    th: "{km} กม. ~{dur}",
  },
  dest_via_road_eta: {
    ru: " · ~{dur}",
    en: " · ~{dur}",
    th: " · ~{dur}",
  },
  dest_left_banner: {
    ru: "Осталось {n} {unit}",
    en: "{n} {unit} to go",
    th: "เหลืออีก {n} {unit}",
  },
  dest_show_map: {
    ru: "Показать на карте",
    en: "Show on the map",
    th: "ดูบนแผนที่",
  },
  dest_set_goal: {
    ru: "Сделать целью",
    en: "Set as destination",
    th: "ตั้งเป็นปลายทาง",
  },
  dest_close_hud: {
    ru: "Закрыть панель",
    en: "Close the panel",
    th: "ปิดแผง",
  },
  hw_home: {
    ru: "Дом",
    en: "Home",
    th: "บ้าน",
  },
  hw_work: {
    ru: "Работа",
    en: "Work",
    th: "ที่ทำงาน",
  },
  // Shown in place of "Home" and "Work" while none is saved.
  hw_set_home: {
    ru: "Указать дом",
    en: "Set home",
    th: "เพิ่มบ้าน",
    hy: "Նշել տունը",
    az: "Evi qeyd et",
  },
  hw_set_work: {
    ru: "Указать работу",
    en: "Set work",
    th: "เพิ่มที่ทำงาน",
    hy: "Նշել աշխատանքը",
    az: "İşi qeyd et",
  },
  hw_home_placeholder: {
    ru: "Дом: найдите адрес или место",
    en: "Home: find an address or place",
    th: "บ้าน: ค้นหาที่อยู่หรือสถานที่",
    hy: "Տուն՝ գտեք հասցե կամ վայր",
    az: "Ev: ünvan və ya məkan tapın",
  },
  hw_work_placeholder: {
    ru: "Работа: найдите адрес или место",
    en: "Work: find an address or place",
    th: "ที่ทำงาน: ค้นหาที่อยู่หรือสถานที่",
    hy: "Աշխատանք՝ գտեք հասցե կամ վայր",
    az: "İş: ünvan və ya məkan tapın",
  },
  hw_make_home: {
    ru: "Сохранить как дом",
    en: "Set as home",
    th: "ตั้งเป็นบ้าน",
    hy: "Նշել որպես տուն",
    az: "Ev kimi saxla",
  },
  hw_make_work: {
    ru: "Сохранить как работу",
    en: "Set as work",
    th: "ตั้งเป็นที่ทำงาน",
    hy: "Նշել որպես աշխատանք",
    az: "İş kimi saxla",
  },
  hw_home_saved: {
    ru: "Адрес дома сохранён",
    en: "Home saved",
    th: "บันทึกบ้านแล้ว",
    hy: "Տունը նշված է",
    az: "Ev yadda saxlanıldı",
  },
  hw_work_saved: {
    ru: "Адрес работы сохранён",
    en: "Work saved",
    th: "บันทึกที่ทำงานแล้ว",
    hy: "Աշխատանքը նշված է",
    az: "İş yadda saxlanıldı",
  },
  hw_change: {
    ru: "Изменить",
    en: "Change",
    th: "เปลี่ยน",
  },
  hw_reset: {
    ru: "Очистить",
    en: "Clear",
    th: "ล้าง",
  },
  hw_remove_home: {
    ru: "Удалить адрес дома",
    en: "Remove home",
    th: "ลบบ้าน",
    hy: "Հեռացնել տունը",
    az: "Evi sil",
  },
  hw_remove_work: {
    ru: "Удалить адрес работы",
    en: "Remove work",
    th: "ลบที่ทำงาน",
    hy: "Հեռացնել աշխատանքը",
    az: "İşi sil",
  },
  hw_home_removed: {
    ru: "Адрес дома удалён",
    en: "Home removed",
    th: "ลบบ้านแล้ว",
    hy: "Տունը հեռացված է",
    az: "Ev silindi",
  },
  hw_work_removed: {
    ru: "Адрес работы удалён",
    en: "Work removed",
    th: "ลบที่ทำงานแล้ว",
    hy: "Աշխատանքը հեռացված է",
    az: "İş silindi",
  },
} satisfies TextRows;
