import type { TextRows } from "./rows";

/**
 * The owner's screen "Analytics": what the outside services cost, the app's own traffic and its log.
 * The names of the services (Yandex, Gemini, Google, Mapbox, MapTiler, ORS) stay as they are.
 */
export const usage = {
  an_title: {
    ru: "Аналитика",
    en: "Analytics",
    th: "สถิติการใช้งาน",
  },
  an_load_fail: {
    ru: "Не удалось загрузить расход.",
    en: "Couldn't load usage right now.",
    th: "ตอนนี้โหลดข้อมูลการใช้งานไม่ได้",
    hy: "Հիմա չհաջողվեց բեռնել ծախսը։",
    az: "İstifadə məlumatını yükləmək alınmadı.",
  },
  // {reset} is the text in an_reset_default unless the server names a time.
  an_intro: {
    ru: "Расход за день относительно наших лимитов (Mapbox: за месяц, относительно лимита провайдера). Дневной счёт обнуляется: {reset}.",
    en: "Daily usage against our caps (Mapbox: monthly, against the provider limit). Daily resets at {reset}.",
    th: "การใช้งานรายวันเทียบกับโควตาของเรา (Mapbox: รายเดือน เทียบกับโควตาของผู้ให้บริการ) ยอดรายวันเริ่มนับใหม่ {reset}",
    hy: "Օրական ծախսը մեր սահմանաչափերի համեմատ (Mapbox՝ ամսական, մատակարարի սահմանաչափի համեմատ)։ Օրական հաշվարկը զրոյանում է {reset}։",
    az: "Günlük istifadə bizim limitlərə görə (Mapbox: aylıq, provayderin limitinə görə). Günlük hesab sıfırlanır: {reset}.",
  },
  an_reset_default: {
    ru: "в полночь по UTC",
    en: "UTC midnight",
    th: "เที่ยงคืน UTC",
    hy: "կեսգիշերին (UTC)",
    az: "gecəyarısı (UTC)",
  },
  an_row_say_all: {
    ru: "Синтез речи (Yandex/Gemini), все пользователи",
    en: "Voice synthesis (Yandex/Gemini), all users",
    th: "สังเคราะห์เสียง (Yandex/Gemini) ผู้ใช้ทั้งหมด",
    hy: "Խոսքի սինթեզ (Yandex/Gemini), բոլոր օգտատերերը",
    az: "Nitq sintezi (Yandex/Gemini), bütün istifadəçilər",
  },
  an_row_say_you: {
    ru: "Синтез речи, вы",
    en: "Voice synthesis - you",
    th: "สังเคราะห์เสียง เฉพาะคุณ",
    hy: "Խոսքի սինթեզ, դուք",
    az: "Nitq sintezi, siz",
  },
  an_row_gemini: {
    ru: "Gemini TTS, собственный дневной лимит Google",
    en: "Gemini TTS - Google's own daily limit",
    th: "Gemini TTS โควตารายวันของ Google เอง",
    hy: "Gemini TTS, Google-ի սեփական օրական սահմանաչափը",
    az: "Gemini TTS, Google-un öz günlük limiti",
  },
  an_row_route_all: {
    ru: "Маршруты по дорогам (ORS), все пользователи",
    en: "Road routes (ORS), all users",
    th: "เส้นทางถนน (ORS) ผู้ใช้ทั้งหมด",
    hy: "Ճանապարհային երթուղիներ (ORS), բոլոր օգտատերերը",
    az: "Yol marşrutları (ORS), bütün istifadəçilər",
  },
  an_row_route_you: {
    ru: "Маршруты по дорогам, вы",
    en: "Road routes - you",
    th: "เส้นทางถนน เฉพาะคุณ",
    hy: "Ճանապարհային երթուղիներ, դուք",
    az: "Yol marşrutları, siz",
  },
  // {month} is the month as the server names it; it may be empty.
  an_row_mbx: {
    ru: "Mapbox Directions, месяц {month}",
    en: "Mapbox Directions - month {month}",
    th: "Mapbox Directions รายเดือน {month}",
    hy: "Mapbox Directions, ամիս {month}",
    az: "Mapbox Directions, ay {month}",
  },
  // The units follow "used / cap" and a number left.
  an_unit_req: {
    ru: "запр.",
    en: "req",
    th: "คำขอ",
    hy: "հարցում",
    az: "sorğu",
  },
  an_unit_synth: {
    ru: "синт.",
    en: "synths",
    th: "คลิปเสียง",
    hy: "սինթեզ",
    az: "sintez",
  },
  an_unit_calls: {
    ru: "выз.",
    en: "calls",
    th: "ครั้ง",
    hy: "կանչ",
    az: "çağırış",
  },
  an_left_today: {
    ru: "Осталось сегодня: {n} {unit}",
    en: "Left today: {n} {unit}",
    th: "วันนี้เหลือ {n} {unit}",
    hy: "Այսօր մնացել է {n} {unit}",
    az: "Bu gün qalıb: {n} {unit}",
  },
  an_left_month: {
    ru: "Осталось в этом месяце: {n} {unit}",
    en: "Left this month: {n} {unit}",
    th: "เดือนนี้เหลือ {n} {unit}",
    hy: "Այս ամիս մնացել է {n} {unit}",
    az: "Bu ay qalıb: {n} {unit}",
  },

  // The traffic categories are also written in one line on the driving panel:
  // "Trip traffic: map 1.2 MB · voice 300 KB - total 1.5 MB".
  net_head: {
    ru: "Трафик поездки",
    en: "Trip traffic",
    th: "เน็ตที่ใช้ในทริป",
    hy: "Ուղևորության տրաֆիկը",
    az: "Səfərin trafiki",
  },
  net_map: {
    ru: "карта",
    en: "map",
    th: "แผนที่",
    hy: "քարտեզ",
    az: "xəritə",
  },
  net_voice: {
    ru: "голос",
    en: "voice",
    th: "เสียง",
    hy: "ձայն",
    az: "səs",
  },
  net_poi: {
    ru: "места",
    en: "places",
    th: "สถานที่",
    hy: "վայրեր",
    az: "məkanlar",
  },
  net_route: {
    ru: "маршрут",
    en: "route",
    th: "เส้นทาง",
    hy: "երթուղի",
    az: "marşrut",
  },
  net_ad: {
    ru: "реклама",
    en: "ads",
    th: "โฆษณา",
    hy: "գովազդ",
    az: "reklam",
  },
  net_other: {
    ru: "проч.",
    en: "other",
    th: "อื่นๆ",
    hy: "այլ",
    az: "digər",
  },
  net_total: {
    ru: "всего",
    en: "total",
    th: "รวม",
    hy: "ընդամենը",
    az: "cəmi",
  },
  net_note_app: {
    ru: "Бесплатные слои карты загружает сам движок карты, мимо этого счёта. Здесь только то, что приложение запросило само.",
    en: "In the app the free map layers are fetched by the map engine itself, past this count. What you see here is what the app asked for on its own.",
    th: "ชั้นแผนที่ฟรีถูกโหลดโดยระบบแผนที่เอง เลยไม่รวมในยอดนี้ ที่เห็นตรงนี้คือข้อมูลที่แอปเรียกเอง",
    hy: "Քարտեզի անվճար շերտերը բեռնում է հենց քարտեզի շարժիչը, այս հաշվարկից դուրս։ Այստեղ միայն այն է, ինչ հավելվածն ինքն է պահանջել։",
    az: "Xəritənin pulsuz qatlarını xəritə mühərriki özü yükləyir və bu hesaba düşmür. Burada yalnız tətbiqin özünün istədiyi trafik göstərilir.",
  },
  net_reset: {
    ru: "Обнулить счётчик",
    en: "Reset the count",
    th: "เริ่มนับใหม่",
    hy: "Զրոյացնել հաշվարկը",
    az: "Hesabı sıfırla",
  },

  trace_head: {
    ru: "Чем занималось приложение",
    en: "What the app has been doing",
    th: "แอปทำอะไรไปบ้าง",
    hy: "Ինչ է արել հավելվածը",
    az: "Tətbiq nə edib",
  },
  trace_empty: {
    ru: "Пока пусто: журнал заполнится в дороге.",
    en: "Empty so far: the log fills up on the road.",
    th: "ยังว่างอยู่ บันทึกจะเพิ่มขึ้นระหว่างขับ",
    hy: "Դեռ դատարկ է. մատյանը լրանում է ճանապարհին։",
    az: "Hələ boşdur: jurnal yolda dolur.",
  },
  trace_clear: {
    ru: "Очистить журнал",
    en: "Clear the log",
    th: "ล้างบันทึก",
    hy: "Մաքրել մատյանը",
    az: "Jurnalı təmizlə",
  },

  an_prov_head: {
    ru: "О провайдерах",
    en: "Provider notes",
    th: "หมายเหตุผู้ให้บริการ",
    hy: "Մատակարարների մասին",
    az: "Provayderlər haqqında",
  },
  // These two stand after "Gemini TTS: ".
  an_gem_ok: {
    ru: "доступен",
    en: "available",
    th: "ใช้ได้",
    hy: "հասանելի է",
    az: "əlçatandır",
  },
  an_gem_dead: {
    ru: "исчерпан (перешли на Yandex)",
    en: "exhausted (fell back to Yandex)",
    th: "หมดแล้ว (เปลี่ยนไปใช้ Yandex)",
    hy: "սպառված է (անցել ենք Yandex-ի)",
    az: "bitib (Yandex-ə keçilib)",
  },
  // A number follows.
  an_yandex_today: {
    ru: "Синтезов Yandex сегодня:",
    en: "Yandex synths today:",
    th: "Yandex สังเคราะห์วันนี้:",
    hy: "Yandex-ի սինթեզներն այսօր՝",
    az: "Bu gün Yandex sintezləri:",
  },
  an_note_yandex: {
    ru: "Премиум-грант Yandex действует до 29.09. Остаток в рублях у провайдеров приложению не виден, здесь показан наш собственный дневной лимит.",
    en: "Yandex premium grant runs to 29.09; per-provider ruble balance isn't exposed to the app - shown here is our own daily cap.",
    th: "สิทธิ์พรีเมียมของ Yandex ใช้ได้ถึง 29.09 แอปไม่เห็นยอดเงินรูเบิลของแต่ละผู้ให้บริการ ที่แสดงคือโควตารายวันของเราเอง",
    hy: "Yandex-ի պրեմիում դրամաշնորհը գործում է մինչև 29.09-ը։ Մատակարարների ռուբլային մնացորդը հավելվածին տեսանելի չէ, այստեղ մեր օրական սահմանաչափն է։",
    az: "Yandex-in premium qrantı 29.09-dək qüvvədədir. Provayderlərdəki rubl qalığını tətbiq görmür, burada öz günlük limitimiz göstərilir.",
  },
  an_note_maptiler: {
    ru: "Тайлы MapTiler считаются только на платных слоях карты, бесплатные слои без ключа в счёт не идут.",
    en: "MapTiler tiles are metered on the paid map layers; keyless (Free) layers don't count.",
    th: "ไทล์ของ MapTiler นับเฉพาะชั้นแผนที่แบบเสียเงิน ชั้นฟรีที่ไม่ใช้คีย์ไม่นับ",
    hy: "MapTiler-ի սալիկները հաշվվում են միայն քարտեզի վճարովի շերտերում, առանց բանալու անվճար շերտերը չեն հաշվվում։",
    az: "MapTiler limiti yalnız ödənişli xəritə qatlarına aiddir, açarsız pulsuz qatlar sayılmır.",
  },
} satisfies TextRows;
