import type { TextRows } from "./rows";

/** Route variants, stops along the way, and what is spoken when no route can be found. */
export const routes = {
  // Names of the variants on the map: chips, so short.
  route_fast: {
    ru: "Быстрый",
    en: "Fastest",
    th: "เร็วที่สุด",
    hy: "Ամենաարագը",
    az: "Ən sürətli",
  },
  route_alt1: {
    ru: "Вариант 1",
    en: "Option 1",
    th: "ทางเลือก 1",
    hy: "Տարբերակ 1",
    az: "Variant 1",
  },
  route_alt2: {
    ru: "Вариант 2",
    en: "Option 2",
    th: "ทางเลือก 2",
    hy: "Տարբերակ 2",
    az: "Variant 2",
  },
  route_alt3: {
    ru: "Вариант 3",
    en: "Option 3",
    th: "ทางเลือก 3",
    hy: "Տարբերակ 3",
    az: "Variant 3",
  },
  route_nohwy: {
    ru: "Без автострад",
    en: "No highway",
    th: "เลี่ยงทางหลวง",
    hy: "Առանց մայրուղու",
    az: "Magistralsız",
  },
  route_notoll: {
    ru: "Без платных",
    en: "No tolls",
    th: "เลี่ยงค่าผ่านทาง",
    hy: "Առանց վճարի",
    az: "Ödənişsiz",
  },
  route_alt_faster: {
    ru: "на {n} мин быстрее",
    en: "{n} min faster",
    th: "เร็วกว่า {n} นาที",
    hy: "{n} րոպեով արագ",
    az: "{n} dəq tez",
  },
  route_alt_slower: {
    ru: "на {n} мин дольше",
    en: "{n} min slower",
    th: "ช้ากว่า {n} นาที",
    hy: "{n} րոպեով երկար",
    az: "{n} dəq gec",
  },
  route_alt_same: {
    ru: "столько же",
    en: "same time",
    th: "ใช้เวลาเท่ากัน",
  },
  route_switched: {
    ru: "Маршрут изменён",
    en: "Route changed",
    th: "เปลี่ยนเส้นทางแล้ว",
  },
  route_overview: {
    ru: "Весь маршрут",
    en: "Overview",
    th: "ดูทั้งเส้นทาง",
  },
  // Followed by a clock time: "arrive 14:30".
  route_arrive: {
    ru: "в",
    en: "arrive",
    th: "ถึง",
    hy: "ժամը",
    az: "saat",
  },
  // Shown in place of the arrival time when there is no road route.
  route_straight_line: {
    ru: "по прямой",
    en: "straight line",
    th: "เส้นตรง",
    hy: "ուղիղ գծով",
    az: "düz xətlə",
  },
  // Spoken.
  route_failed_straight: {
    ru: "Маршрут построить не получается. Веду по прямой",
    en: "Can't build a route. Heading straight there",
    th: "หาเส้นทางไม่เจอ จะนำทางเป็นเส้นตรงแทน",
    hy: "Չի հաջողվում երթուղի կազմել։ Տանում եմ ուղիղ գծով",
    az: "Marşrut qurmaq alınmır. Düz xətlə aparıram",
  },
  // Spoken.
  reroute_failed: {
    ru: "Не получается перестроить маршрут. Веду по прежнему",
    en: "Can't rebuild the route. Sticking to the old one",
    th: "หาเส้นทางใหม่ไม่เจอ ไปตามทางเดิมก่อน",
    hy: "Չի հաջողվում նոր երթուղի կազմել։ Տանում եմ նախկինով",
    az: "Marşrutu yenidən qurmaq alınmır. Əvvəlki ilə aparıram",
  },
  // The name of the offline map pack along the route.
  nav_route: {
    ru: "Коридор маршрута",
    en: "Along the route",
    th: "แผนที่ตามเส้นทาง",
    hy: "Երթուղու երկայնքով",
    az: "Marşrut boyu",
  },
  stop_search: {
    ru: "Остановка по пути",
    en: "Stop along the way",
    th: "แวะระหว่างทาง",
    hy: "Կանգառ ճանապարհին",
    az: "Yolüstü dayanacaq",
  },
  stop_pick: {
    ru: "Выберите рубрику",
    en: "Pick a category",
    th: "เลือกหมวด",
    hy: "Ընտրեք կատեգորիա",
    az: "Kateqoriya seçin",
  },
  stop_none: {
    ru: "Рядом с маршрутом ничего не нашлось",
    en: "Nothing found near the route",
    th: "ไม่พบอะไรใกล้เส้นทาง",
    hy: "Երթուղու մոտ ոչինչ չգտնվեց",
    az: "Marşrutun yaxınlığında heç nə tapılmadı",
  },
  stop_detour: {
    ru: "крюк около {n} мин",
    en: "about {n} min detour",
    th: "อ้อมประมาณ {n} นาที",
    hy: "շեղում՝ մոտ {n} ր",
    az: "təxminən {n} dəq əlavə yol",
  },
  stop_add: {
    ru: "добавит {n} мин к поездке",
    en: "adds {n} min to the trip",
    th: "ใช้เวลาเดินทางเพิ่ม {n} นาที",
    hy: "ուղևորությունը կերկարի {n} րոպեով",
    az: "səfərə {n} dəq əlavə edir",
  },
  stop_add_fast: {
    ru: "добавит {n} мин к самому быстрому маршруту, поедем по нему через остановку",
    en: "adds {n} min to the fastest route, we will take it via the stop",
    th: "เส้นทางที่เร็วที่สุดจะใช้เวลาเพิ่ม {n} นาที และจะผ่านจุดแวะนี้",
    hy: "ամենաարագ երթուղին կերկարի {n} րոպեով, կգնանք դրանով՝ կանգ առնելով",
    az: "ən sürətli marşrut dayanacaqla {n} dəq uzanır, onunla gedəcəyik",
  },
  stop_go: {
    ru: "Заехать сюда",
    en: "Stop here",
    th: "แวะที่นี่",
    hy: "Կանգնել այստեղ",
    az: "Burada dayan",
  },
  stop_remove: {
    ru: "Убрать остановку",
    en: "Remove stop",
    th: "ลบจุดแวะ",
    hy: "Հեռացնել կանգառը",
    az: "Dayanacağı sil",
  },
  stop_preview_failed: {
    ru: "Не удалось рассчитать крюк, попробуйте ещё раз",
    en: "Could not work out the detour, try again",
    th: "คำนวณทางอ้อมไม่ได้ ลองอีกครั้ง",
    hy: "Չհաջողվեց հաշվել շեղումը, նորից փորձեք",
    az: "Əlavə yolu hesablamaq alınmadı, yenidən cəhd edin",
  },
} satisfies TextRows;
