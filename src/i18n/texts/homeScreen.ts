import type { TextRows } from "./rows";

/** The home screen over the map: destination search, banners, chips and the driving panel. */
export const homeScreen = {
  // `ex` is one of the examples below, a new one each time.
  dest_placeholder_eg: {
    ru: "Например, {ex}",
    en: "For example, {ex}",
    th: "เช่น {ex}",
    hy: "Օրինակ՝ {ex}",
    az: "Məsələn, {ex}",
  },
  // Four examples, separated by commas without blanks.
  dest_examples: {
    ru: "заправка,кофе,аптека,7-Eleven",
    en: "gas station,coffee,pharmacy,7-Eleven",
    th: "ปั๊มน้ำมัน,กาแฟ,ร้านขายยา,7-Eleven",
    hy: "բենզալցակայան,սուրճ,դեղատուն,7-Eleven",
    az: "yanacaq,qəhvə,aptek,7-Eleven",
  },
  dest_clear_recents: {
    ru: "Очистить историю",
    en: "Clear history",
    th: "ล้างประวัติ",
    hy: "Մաքրել պատմությունը",
    az: "Tarixçəni təmizlə",
  },
  dest_near_title: {
    ru: "Рядом",
    en: "Nearby",
    th: "ใกล้เคียง",
    hy: "Մոտակայքում",
    az: "Yaxınlıqda",
  },
  dest_near_count: {
    ru: "В радиусе {km} км найдено: {n}",
    en: "Within {km} km: {n} found",
    th: "ในระยะ {km} กม. พบ {n} แห่ง",
    hy: "{km} կմ շառավղում գտնվել է՝ {n}",
    az: "{km} km radiusda tapıldı: {n}",
  },
  dest_none_near: {
    ru: "В радиусе {km} км ничего нет, вот что есть дальше",
    en: "Nothing within {km} km - here is what is farther away",
    th: "ในระยะ {km} กม. ไม่มี ลองดูที่ไกลออกไป",
    hy: "{km} կմ շառավղում ոչինչ չկա, ահա թե ինչ կա ավելի հեռու",
    az: "{km} km radiusda heç nə yoxdur, daha uzaqda bunlar var",
  },
  dest_empty: {
    ru: "Ничего не найдено. Попробуйте другое название",
    en: "Nothing found. Try a different name",
    th: "หาไม่เจอ ลองใช้ชื่ออื่น",
    hy: "Ոչինչ չի գտնվել։ Փորձեք այլ անվանում",
    az: "Heç nə tapılmadı. Başqa adla axtarın",
  },
  // On the map's long-press panel, when a destination is already set.
  dest_change_q: {
    ru: "Сменить цель?",
    en: "Change destination?",
    th: "เปลี่ยนปลายทางไหม",
    hy: "Փոխե՞լ նպատակակետը",
    az: "Təyinat yeri dəyişsin?",
  },
  gmaps_paste: {
    ru: "Вставить ссылку Google Maps",
    en: "Paste a Google Maps link",
    th: "วางลิงก์ Google Maps",
    hy: "Տեղադրել Google Maps-ի հղում",
    az: "Google Maps linkini yapışdır",
  },
  gmaps_route: {
    ru: "Ехать по ссылке Google Maps",
    en: "Go by Google Maps link",
    th: "ไปตามลิงก์ Google Maps",
    hy: "Գնալ Google Maps-ի հղումով",
    az: "Google Maps linki ilə get",
  },
  gmaps_busy: {
    ru: "Читаю ссылку…",
    en: "Reading the link…",
    th: "กำลังอ่านลิงก์…",
    hy: "Հղումը կարդացվում է…",
    az: "Link oxunur…",
  },
  gmaps_clip_none: {
    ru: "В буфере обмена нет ссылки Google Maps. Скопируйте её в чате и нажмите ещё раз",
    en: "No Google Maps link in the clipboard. Copy it in the chat and tap again",
    th: "ไม่มีลิงก์ Google Maps ในคลิปบอร์ด คัดลอกจากแชทแล้วแตะอีกครั้ง",
    hy: "Սեղմատախտակում Google Maps-ի հղում չկա։ Պատճենեք այն զրույցից և նորից սեղմեք",
    az: "Mübadilə buferində Google Maps linki yoxdur. Onu söhbətdən kopyalayıb yenidən toxunun",
  },
  gmaps_not_found: {
    ru: "Не удалось найти место по этой ссылке",
    en: "Couldn't find the place from this link",
    th: "หาสถานที่จากลิงก์นี้ไม่พบ",
    hy: "Այս հղումով վայր չգտնվեց",
    az: "Bu linkdəki məkan tapılmadı",
  },
  // Banners.
  loc_seek_t: {
    ru: "Определяю, где вы",
    en: "Finding your location",
    th: "กำลังหาตำแหน่งของคุณ",
    hy: "Որոշում ենք ձեր տեղադրությունը",
    az: "Yeriniz müəyyən edilir",
  },
  loc_denied_t: {
    ru: "Нет доступа к геопозиции",
    en: "No access to your location",
    th: "ไม่ได้รับอนุญาตให้ใช้ตำแหน่ง",
    hy: "Տեղադրության թույլտվություն չկա",
    az: "Yerinizi görməyə icazə yoxdur",
  },
  loc_denied_btn: {
    ru: "Разрешить",
    en: "Allow",
    th: "อนุญาต",
    hy: "Թույլատրել",
    az: "İcazə ver",
  },
  loc_off_t: {
    ru: "Геолокация выключена",
    en: "Location is turned off",
    th: "ปิดตำแหน่งอยู่",
    hy: "Տեղորոշումն անջատված է",
    az: "Geolokasiya söndürülüb",
  },
  loc_off_btn: {
    ru: "Включить",
    en: "Turn on",
    th: "เปิด",
    hy: "Միացնել",
    az: "Yandır",
  },
  net_off_t: {
    ru: "Нет связи",
    en: "No connection",
    th: "ไม่มีเน็ต",
    hy: "Կապ չկա",
    az: "Əlaqə yoxdur",
  },
  net_off_sub: {
    ru: "Часть данных могла устареть",
    en: "Some data may be outdated",
    th: "ข้อมูลบางส่วนอาจเก่าแล้ว",
    hy: "Որոշ տվյալներ կարող են հնացած լինել",
    az: "Bəzi məlumatlar köhnəlmiş ola bilər",
  },
  // Shown all over the app when a request did not get through.
  net_err: {
    ru: "Нет связи с сервером, попробуйте ещё раз",
    en: "No connection to the server, please try again",
    th: "เชื่อมต่อเซิร์ฟเวอร์ไม่ได้ ลองอีกครั้ง",
    hy: "Սերվերի հետ կապ չկա, նորից փորձեք",
    az: "Serverlə əlaqə yoxdur, yenidən cəhd edin",
  },
  perm_bg_partial: {
    ru: "Запись маршрута может прерваться, когда экран выключен. Разрешите геопозицию в фоне.",
    en: "Route tracking may stop when screen is off. Enable background location.",
    th: "การบันทึกเส้นทางอาจหยุดเมื่อปิดหน้าจอ เปิดให้ใช้ตำแหน่งในเบื้องหลัง",
    hy: "Երթուղու գրանցումը կարող է ընդհատվել, երբ էկրանն անջատված է։ Թույլատրեք տեղադրությունը ֆոնային ռեժիմում։",
    az: "Ekran sönəndə marşrutun yazılması dayana bilər. Geolokasiyaya arxa fonda icazə verin.",
  },
  perm_open_settings: {
    ru: "Открыть настройки",
    en: "Open settings",
    th: "เปิดการตั้งค่า",
    hy: "Բացել կարգավորումները",
    az: "Ayarları aç",
  },
  // Chips: the number of points follows after a blank.
  chip_points: {
    ru: "Баллы",
    en: "Points",
    th: "คะแนน",
    hy: "Միավորներ",
    az: "Xallar",
  },
  chip_coupons: {
    ru: "Купоны",
    en: "Coupons",
    th: "คูปอง",
    hy: "Կուպոններ",
    az: "Kuponlar",
  },
  // The driving panel.
  hud_start_hold: {
    ru: "Удерживайте, чтобы начать поездку",
    en: "Hold to start the trip",
    th: "กดค้างเพื่อเริ่มทริป",
    hy: "Ուղևորությունը սկսելու համար սեղմած պահեք",
    az: "Səfərə başlamaq üçün basıb saxlayın",
  },
  narr_stop: {
    ru: "Прервать рассказ",
    en: "Stop story",
    th: "หยุดเล่า",
    hy: "Ընդհատել",
    az: "Hekayəni kəs",
  },
  // Also spoken when the driver switches to this sound level.
  snd_alerts: {
    ru: "Только подсказки",
    en: "Alerts only",
    th: "เฉพาะเสียงนำทางและเตือน",
    hy: "Միայն հուշումներ",
    az: "Yalnız xəbərdarlıqlar",
  },
  snd_alerts_hint: {
    ru: "Рассказы о местах выключены, подсказки по маршруту остаются",
    en: "Place stories are off, route guidance stays on",
    th: "ปิดเรื่องเล่าสถานที่แล้ว แต่ยังบอกเส้นทางต่อ",
    hy: "Վայրերի պատմություններն անջատված են, երթուղու հուշումները մնում են",
    az: "Məkan hekayələri söndürülüb, marşrut göstərişləri qalır",
  },
  // `n` is the accuracy in metres.
  gps_weak: {
    ru: "Слабый GPS, {n} м",
    en: "Weak GPS, {n} m",
    th: "GPS อ่อน {n} ม.",
    hy: "Թույլ GPS, {n} մ",
    az: "Zəif GPS, {n} m",
  },
  // Asked when the car has stood still for a long while during a trip.
  idle_trip_title: {
    ru: "Вы ещё в пути?",
    en: "Still on the road?",
    th: "ยังเดินทางอยู่ไหม",
    hy: "Դեռ ճանապարհի՞ն եք",
    az: "Hələ yoldasınız?",
  },
  idle_trip_ok: {
    ru: "Да, еду",
    en: "Yes, driving",
    th: "ใช่ ยังขับอยู่",
    hy: "Այո, ճանապարհին եմ",
    az: "Bəli, yoldayam",
  },
  idle_trip_stop: {
    ru: "Завершить",
    en: "Stop",
    th: "จบทริป",
    hy: "Ավարտել",
    az: "Bitir",
  },
  // After the first press of the phone's back key.
  // Stands for a screen that is not built yet.
  comes_later: {
    ru: "Этот раздел скоро появится",
    en: "This part is on its way",
    th: "ส่วนนี้กำลังจะมา",
  },
  comes_later_hint: {
    ru: "Мы ещё работаем над ним. Всё, что нужно в дороге, уже здесь.",
    en: "We are still building it. Everything you need on the road is here already.",
    th: "เรากำลังทำอยู่ ทุกอย่างที่ต้องใช้ระหว่างขับรถมีพร้อมแล้ว",
  },
  back_exit_hint: {
    ru: "Нажмите «Назад» ещё раз, чтобы свернуть: поездка продолжится",
    en: "Press Back again to minimize - the trip keeps going",
    th: "กดย้อนกลับอีกครั้งเพื่อย่อแอป ทริปยังไปต่อ",
    hy: "Ծալելու համար նորից սեղմեք «Հետ». ուղևորությունը կշարունակվի",
    az: "Yığmaq üçün “Geri” düyməsini yenidən basın, səfər davam edəcək",
  },
  back_exit_hint_idle: {
    ru: "Нажмите «Назад» ещё раз, чтобы выйти",
    en: "Press Back again to exit",
    th: "กดย้อนกลับอีกครั้งเพื่อออก",
    hy: "Դուրս գալու համար նորից սեղմեք «Հետ»",
    az: "Çıxmaq üçün “Geri” düyməsini yenidən basın",
  },
} satisfies TextRows;
