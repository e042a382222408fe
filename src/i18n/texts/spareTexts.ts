import type { TextRows } from "./rows";

/**
 * Texts that no screen asks for at present. They are kept complete in the three native languages,
 * so that a screen can take them up; translate them last.
 */
export const spareTexts = {
  act_save: {
    ru: "Сохранить",
    en: "Save",
    th: "บันทึก",
  },
  rename: {
    ru: "Переименовать",
    en: "Rename",
    th: "เปลี่ยนชื่อ",
  },
  share_link: {
    ru: "Поделиться ссылкой",
    en: "Share the link",
    th: "แชร์ลิงก์",
  },
  more_group: {
    ru: "Ещё",
    en: "More",
    th: "เพิ่มเติม",
  },
  on_map: {
    ru: "На карте",
    en: "On the map",
    th: "บนแผนที่",
  },
  sw_on: {
    ru: "Вкл.",
    en: "On",
    th: "เปิด",
  },
  sw_off: {
    ru: "Выкл.",
    en: "Off",
    th: "ปิด",
  },
  speed_unit: {
    ru: "км/ч",
    en: "km/h",
    th: "กม./ชม.",
  },
  // The last two items of a spoken list are joined by it, with a blank on either side.
  list_and: {
    ru: "и",
    en: "and",
    th: "และ",
  },
  // The word after a number of days: 1, 2 to 4, 5 and more.
  day1: {
    ru: "день",
    en: "day",
    th: "วัน",
  },
  day2_4: {
    ru: "дня",
    en: "days",
    th: "วัน",
  },
  day5: {
    ru: "дней",
    en: "days",
    th: "วัน",
  },

  // Getting to know the user.
  ob_title: {
    ru: "Давайте знакомиться",
    en: "Let's get to know each other",
    th: "มาทำความรู้จักกัน",
  },
  ob_name_ph: {
    ru: "Как вас зовут?",
    en: "What is your name?",
    th: "คุณชื่ออะไร",
  },
  name_placeholder: {
    ru: "Ваше имя",
    en: "Your name",
    th: "ชื่อของคุณ",
    hy: "Ձեր անունը",
    az: "Adınız",
  },
  ob_i_am: {
    ru: "Обращаться ко мне как",
    en: "Address me as",
    th: "เรียกฉันแบบ",
  },
  ob_male: {
    ru: "к мужчине",
    en: "a man",
    th: "ผู้ชาย",
  },
  ob_female: {
    ru: "к женщине",
    en: "a woman",
    th: "ผู้หญิง",
  },
  ob_go: {
    ru: "Поехали",
    en: "Let's go",
    th: "ไปกันเลย",
  },
  google_sign_in: {
    ru: "Вход через Google",
    en: "Sign in via Google",
    th: "เข้าสู่ระบบด้วย Google",
  },
  google_signed_in: {
    ru: "Вы вошли через Google",
    en: "Signed in via Google",
    th: "เข้าสู่ระบบด้วย Google แล้ว",
  },
  google_fail: {
    ru: "Не удалось войти через Google",
    en: "Google sign-in did not work",
    th: "เข้าสู่ระบบด้วย Google ไม่สำเร็จ",
  },

  // The notification while a trip runs.
  bg_title: {
    ru: "Trovik рассказывает",
    en: "Trovik is narrating",
    th: "Trovik กำลังเล่าเรื่อง",
  },
  bg_message: {
    ru: "Поездка идёт, экран можно выключить",
    en: "The trip is running, you can turn the screen off",
    th: "ทริปยังไปต่อ ปิดหน้าจอได้เลย",
  },
  media_artist: {
    ru: "Голос в дороге",
    en: "Voice on the road",
    th: "เสียงระหว่างทาง",
  },
  nsetup_title: {
    ru: "Чтобы голос не замолкал",
    en: "Keep the voice talking",
    th: "ให้เสียงเล่าต่อไม่เงียบ",
  },
  nsetup_body: {
    ru: "Телефон может усыпить приложение, когда экран погаснет.\n1. Откройте настройки приложения.\n2. Выберите «Батарея».\n3. Снимите ограничения.",
    en: "The phone may put the app to sleep once the screen goes dark.\n1. Open the app's settings.\n2. Choose “Battery”.\n3. Take the restrictions off.",
    th: "โทรศัพท์อาจพักแอปเมื่อหน้าจอดับ\n1. เปิดการตั้งค่าของแอป\n2. เลือก “แบตเตอรี่”\n3. ยกเลิกข้อจำกัด",
  },
  nsetup_open: {
    ru: "Открыть настройки",
    en: "Open settings",
    th: "เปิดการตั้งค่า",
  },
  nsetup_later: {
    ru: "Позже",
    en: "Later",
    th: "ไว้ทีหลัง",
  },
  resume_title: {
    ru: "Продолжить поездку?",
    en: "Continue the trip?",
    th: "เดินทางต่อไหม",
  },
  resume_btn: {
    ru: "Продолжить",
    en: "Continue",
    th: "ไปต่อ",
  },

  // Lines of the driving panel.
  banner_ready: {
    ru: "Готов рассказывать",
    en: "Ready to tell",
    th: "พร้อมเล่าเรื่อง",
  },
  banner_pause: {
    ru: "Пауза",
    en: "Paused",
    th: "หยุดชั่วคราว",
  },
  banner_listening: {
    ru: "Слушаю дорогу",
    en: "Listening to the road",
    th: "คอยดูทางให้อยู่",
  },
  drive_status: {
    ru: "В пути",
    en: "On the road",
    th: "กำลังเดินทาง",
  },
  drive_pause: {
    ru: "Стоим",
    en: "Standing still",
    th: "จอดอยู่",
  },
  muted_banner: {
    ru: "Звук выключен",
    en: "Sound is off",
    th: "ปิดเสียงอยู่",
  },
  sound_on_banner: {
    ru: "Звук включён",
    en: "Sound is on",
    th: "เปิดเสียงแล้ว",
  },
  no_geo: {
    ru: "Нет геопозиции",
    en: "No location",
    th: "ไม่มีตำแหน่ง",
  },
  geo_unavailable: {
    ru: "Геопозиция недоступна",
    en: "Location is unavailable",
    th: "ใช้ตำแหน่งไม่ได้",
  },
  geo_err: {
    ru: "Не удалось определить геопозицию",
    en: "Could not get your location",
    th: "หาตำแหน่งไม่สำเร็จ",
  },
  services_nearest: {
    ru: "Ближайшее",
    en: "Nearest",
    th: "ใกล้ที่สุด",
  },
  services_none: {
    ru: "Рядом ничего не нашлось",
    en: "Nothing found nearby",
    th: "ไม่พบอะไรใกล้ๆ",
  },
  services_nothing_short: {
    ru: "пусто",
    en: "nothing",
    th: "ไม่มี",
  },
  wiki_link: {
    ru: "Читать в Википедии",
    en: "Read on Wikipedia",
    th: "อ่านในวิกิพีเดีย",
  },
  routes_found: {
    ru: "Найдено маршрутов: {n}",
    en: "Routes found: {n}",
    th: "พบเส้นทาง: {n}",
  },
  routes_pick: {
    ru: "Выберите маршрут",
    en: "Pick a route",
    th: "เลือกเส้นทาง",
  },
  back_to_route: {
    ru: "К маршруту",
    en: "Back to the route",
    th: "กลับไปที่เส้นทาง",
  },
  edit_route: {
    ru: "Изменить маршрут",
    en: "Edit the route",
    th: "แก้ไขเส้นทาง",
  },
  via_near: {
    ru: "по пути",
    en: "on the way",
    th: "ระหว่างทาง",
  },
  via_far: {
    ru: "в стороне от маршрута",
    en: "off the route",
    th: "นอกเส้นทาง",
  },

  // Medals, rewards and days in a row.
  congrats: {
    ru: "Поздравляем!",
    en: "Congratulations!",
    th: "ยินดีด้วย!",
  },
  // The reward's name follows at once.
  reward_prefix: {
    ru: "Награда: ",
    en: "Reward: ",
    th: "รางวัล: ",
  },
  next_badge: {
    ru: "Следующий значок",
    en: "Next badge",
    th: "เหรียญต่อไป",
  },
  // {dayword} is the word "days" in the form that the number asks for; streak_best may follow at once.
  streak: {
    ru: "{n} {dayword} подряд",
    en: "{n} {dayword} in a row",
    th: "{n} {dayword}ติดต่อกัน",
  },
  streak_best: {
    ru: " · рекорд {best}",
    en: " · best {best}",
    th: " · สูงสุด {best}",
  },
  award_roadhelp: {
    ru: "+{pts} за помощь на дороге",
    en: "+{pts} for helping on the road",
    th: "+{pts} จากการช่วยเหลือบนถนน",
  },
  award_referral: {
    ru: "+{pts} за приглашённого друга",
    en: "+{pts} for the friend you invited",
    th: "+{pts} จากเพื่อนที่คุณชวน",
  },
  award_referral_gift: {
    ru: "Подарок по приглашению",
    en: "A gift with your invitation",
    th: "ของขวัญจากคำเชิญ",
  },

  // The choice of a voice.
  voice_prefix: {
    ru: "Голос",
    en: "Voice",
    th: "เสียง",
  },
  eng_gemini: {
    ru: "Gemini",
    en: "Gemini",
    th: "Gemini",
  },
  eng_yandex: {
    ru: "Яндекс",
    en: "Yandex",
    th: "Yandex",
  },
  eng_google: {
    ru: "Google",
    en: "Google",
    th: "Google",
  },
  eng_phone: {
    ru: "Телефон",
    en: "Phone",
    th: "โทรศัพท์",
  },
  voice_gemini_m: {
    ru: "Gemini, мужской",
    en: "Gemini, male",
    th: "Gemini ผู้ชาย",
  },
  voice_gemini_f: {
    ru: "Gemini, женский",
    en: "Gemini, female",
    th: "Gemini ผู้หญิง",
  },
  voice_yandex_m: {
    ru: "Яндекс, мужской",
    en: "Yandex, male",
    th: "Yandex ผู้ชาย",
  },
  voice_yandex_f: {
    ru: "Яндекс, женский",
    en: "Yandex, female",
    th: "Yandex ผู้หญิง",
  },
  // Spoken to try out a male and a female voice.
  preview_m: {
    ru: "Здравствуйте! Я готов рассказывать о дороге.",
    en: "Hello! I am ready to tell you about the road.",
    th: "สวัสดี พร้อมเล่าเรื่องระหว่างทางแล้ว",
  },
  preview_f: {
    ru: "Здравствуйте! Я готова рассказывать о дороге.",
    en: "Hello! I am ready to tell you about the road.",
    th: "สวัสดี พร้อมเล่าเรื่องระหว่างทางแล้ว",
  },
  vhint_manual: {
    ru: "Голос выбран вручную",
    en: "You chose this voice yourself",
    th: "คุณเลือกเสียงนี้เอง",
  },
  // {lang} is one of the three texts lang_of_.
  vhint_no_voice: {
    ru: "В телефоне нет {lang} голоса",
    en: "The phone has no {lang} voice",
    th: "โทรศัพท์ไม่มีเสียง{lang}",
  },
  lang_of_ru: {
    ru: "русского",
    en: "Russian",
    th: "ภาษารัสเซีย",
  },
  lang_of_en: {
    ru: "английского",
    en: "English",
    th: "ภาษาอังกฤษ",
  },
  lang_of_th: {
    ru: "тайского",
    en: "Thai",
    th: "ภาษาไทย",
  },
  vhint_phone_pro: {
    ru: "Голос телефона работает и без интернета",
    en: "The phone's voice works without internet too",
    th: "เสียงของโทรศัพท์ใช้ได้แม้ไม่มีเน็ต",
  },
  // Empty on purpose: this voice needs no hint.
  vhint_gemini: {
    ru: "",
    en: "",
    th: "",
  },
  vhint_yandex: {
    ru: "Нужен интернет",
    en: "Needs internet",
    th: "ต้องใช้เน็ต",
  },
  vhint_google: {
    ru: "Нужен интернет",
    en: "Needs internet",
    th: "ต้องใช้เน็ต",
  },

  update_available: {
    ru: "Есть обновление",
    en: "An update is available",
    th: "มีอัปเดตใหม่",
  },
  apply_update: {
    ru: "Обновить",
    en: "Update",
    th: "อัปเดต",
  },

  // A list of the settings that differ from the defaults.
  dif_intro: {
    ru: "Чем ваши настройки отличаются от исходных",
    en: "How your settings differ from the defaults",
    th: "การตั้งค่าของคุณต่างจากค่าเริ่มต้นตรงไหน",
  },
  dif_none: {
    ru: "Всё как в начале",
    en: "Everything is set to default",
    th: "ทุกอย่างเป็นค่าเริ่มต้น",
  },
  dif_none_hint: {
    ru: "Измените что-нибудь в настройках, и оно появится здесь.",
    en: "Change something in the settings and it shows up here.",
    th: "เปลี่ยนอะไรในการตั้งค่า ก็จะแสดงที่นี่",
  },
  dif_sect_set: {
    ru: "Настройки",
    en: "Settings",
    th: "การตั้งค่า",
  },
  dif_sect_cats: {
    ru: "Рубрики",
    en: "Categories",
    th: "หมวด",
  },
  dif_mode: {
    ru: "Режим рассказчика",
    en: "Guide mode",
    th: "โหมดไกด์",
  },
  dif_mapstyle: {
    ru: "Стиль карты",
    en: "Map style",
    th: "สไตล์แผนที่",
  },
  dif_follow: {
    ru: "Поворот карты по курсу",
    en: "Map turns with your heading",
    th: "แผนที่หมุนตามทิศที่ไป",
  },
  dif_cat_v_on: {
    ru: "голос включён",
    en: "voice on",
    th: "เปิดเสียง",
  },
  dif_cat_v_off: {
    ru: "голос выключен",
    en: "voice off",
    th: "ปิดเสียง",
  },
  dif_cat_n_on: {
    ru: "есть в «Рядом»",
    en: "shown in Nearby",
    th: "แสดงใน “ใกล้เคียง”",
  },
  dif_cat_n_off: {
    ru: "нет в «Рядом»",
    en: "hidden in Nearby",
    th: "ไม่แสดงใน “ใกล้เคียง”",
  },
  dif_cat_m_on: {
    ru: "есть на карте",
    en: "shown on the map",
    th: "แสดงบนแผนที่",
  },
  dif_cat_m_off: {
    ru: "нет на карте",
    en: "hidden on the map",
    th: "ไม่แสดงบนแผนที่",
  },
  dif_revert: {
    ru: "Вернуть",
    en: "Revert",
    th: "คืนค่า",
  },
  dif_revert_all: {
    ru: "Вернуть всё",
    en: "Revert all",
    th: "คืนค่าทั้งหมด",
  },
  dif_again: {
    ru: "Нажмите ещё раз, чтобы вернуть",
    en: "Tap again to revert",
    th: "แตะอีกครั้งเพื่อคืนค่า",
  },
  dif_cancel: {
    ru: "Отмена",
    en: "Cancel",
    th: "ยกเลิก",
  },

  // Help when the microphone does not work: numbered steps, one to a line.
  mic_title: {
    ru: "Микрофон не слышит",
    en: "The microphone can't hear you",
    th: "ไมโครโฟนไม่ได้ยิน",
  },
  mic_prime: {
    ru: "Чтобы говорить с приложением, разрешите микрофон.",
    en: "To talk to the app, allow the microphone.",
    th: "อนุญาตไมโครโฟนเพื่อพูดกับแอป",
  },
  mic_hint: {
    ru: "Сделайте это на стоянке, не за рулём.",
    en: "Do this while parked, not while driving.",
    th: "ทำตอนจอดรถ ไม่ใช่ระหว่างขับ",
  },
  mic_steps_app: {
    ru: "1. Откройте настройки телефона.\n2. Найдите Trovik среди приложений.\n3. Разрешите микрофон.",
    en: "1. Open the phone's settings.\n2. Find Trovik among the apps.\n3. Allow the microphone.",
    th: "1. เปิดการตั้งค่าโทรศัพท์\n2. หา Trovik ในรายการแอป\n3. อนุญาตไมโครโฟน",
  },
  mic_steps_system: {
    ru: "1. Откройте настройки телефона.\n2. Проверьте, что доступ к микрофону включён для всего телефона.\n3. Вернитесь в Trovik.",
    en: "1. Open the phone's settings.\n2. Check that microphone access is on for the whole phone.\n3. Come back to Trovik.",
    th: "1. เปิดการตั้งค่าโทรศัพท์\n2. ดูว่าเปิดการเข้าถึงไมโครโฟนของเครื่องแล้ว\n3. กลับมาที่ Trovik",
  },
  mic_steps_web: {
    ru: "1. Откройте настройки сайта в браузере.\n2. Разрешите микрофон.\n3. Обновите страницу.",
    en: "1. Open the site settings in the browser.\n2. Allow the microphone.\n3. Reload the page.",
    th: "1. เปิดการตั้งค่าเว็บไซต์ในเบราว์เซอร์\n2. อนุญาตไมโครโฟน\n3. โหลดหน้าใหม่",
  },
  mic_steps_chrome: {
    ru: "1. Нажмите на значок слева от адреса.\n2. Разрешите микрофон.\n3. Обновите страницу.",
    en: "1. Tap the icon to the left of the address.\n2. Allow the microphone.\n3. Reload the page.",
    th: "1. แตะไอคอนทางซ้ายของที่อยู่เว็บ\n2. อนุญาตไมโครโฟน\n3. โหลดหน้าใหม่",
  },
  mic_steps_ios: {
    ru: "1. Откройте настройки телефона.\n2. Выберите браузер.\n3. Включите микрофон.",
    en: "1. Open the phone's settings.\n2. Choose the browser.\n3. Turn the microphone on.",
    th: "1. เปิดการตั้งค่าโทรศัพท์\n2. เลือกเบราว์เซอร์\n3. เปิดไมโครโฟน",
  },
  mic_steps_reset: {
    ru: "1. Сбросьте разрешения в настройках сайта.\n2. Обновите страницу.\n3. На вопрос о микрофоне ответьте «Разрешить».",
    en: "1. Reset the permissions in the site settings.\n2. Reload the page.\n3. Answer “Allow” when asked for the microphone.",
    th: "1. รีเซ็ตสิทธิ์ในการตั้งค่าเว็บไซต์\n2. โหลดหน้าใหม่\n3. เมื่อถามเรื่องไมโครโฟน ให้ตอบ “อนุญาต”",
  },
  mic_steps_nomic: {
    ru: "Микрофон не найден. Подключите гарнитуру или попробуйте другой телефон.",
    en: "No microphone found. Connect a headset or try another phone.",
    th: "ไม่พบไมโครโฟน ลองต่อหูฟังหรือใช้โทรศัพท์เครื่องอื่น",
  },
  mic_check: {
    ru: "Проверить ещё раз",
    en: "Check again",
    th: "ตรวจอีกครั้ง",
  },
  mic_open_browser: {
    ru: "Открыть в браузере",
    en: "Open in the browser",
    th: "เปิดในเบราว์เซอร์",
  },
  mic_copy: {
    ru: "Скопировать адрес",
    en: "Copy the address",
    th: "คัดลอกที่อยู่",
  },
  mic_copied: {
    ru: "Адрес скопирован",
    en: "Address copied",
    th: "คัดลอกที่อยู่แล้ว",
  },
  mic_close: {
    ru: "Закрыть",
    en: "Close",
    th: "ปิด",
  },
} satisfies TextRows;
