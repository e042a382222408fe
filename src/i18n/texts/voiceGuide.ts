import type { TextRows } from "./rows";

/** What the voice guide says about the surroundings, its two modes and its button. */
export const voiceGuide = {
  // Button of the driving panel, said to the guide.
  narr_tell: {
    ru: "Расскажи",
    en: "Tell me",
    th: "เล่าให้ฟัง",
    hy: "Պատմիր",
    az: "Danış",
  },
  narr_next: {
    ru: "Дальше",
    en: "Next",
    th: "ต่อไป",
  },
  // Spoken.
  narr_nothing_here: {
    ru: "Пока рассказывать нечего.",
    en: "Nothing to tell here yet.",
    th: "ตรงนี้ยังไม่มีเรื่องให้เล่า",
    hy: "Այստեղ առայժմ պատմելու բան չկա։",
    az: "Hələlik danışmağa bir şey yoxdur.",
  },
  // Spoken when the button turns the places along the way on.
  poi_optin_ok: {
    ru: "Хорошо, показываю, что вокруг.",
    en: "Alright - here is what's around.",
    th: "ได้เลย มาดูกันว่ารอบตัวมีอะไรบ้าง",
    hy: "Լավ, ցույց եմ տալիս, թե ինչ կա շուրջը։",
    az: "Yaxşı, ətrafda nə olduğunu göstərirəm.",
  },
  // Spoken before up to four places, each with its distance.
  around_you: {
    ru: "Рядом:",
    en: "Around you:",
    th: "แถวนี้มี:",
    hy: "Մոտակայքում՝",
    az: "Yaxınlıqda:",
  },
  // The four sides are spoken between commas: "Cafe Orchid, on your right, 150 m".
  rel_ahead: {
    ru: "прямо по курсу",
    en: "straight ahead",
    th: "อยู่ข้างหน้า",
    hy: "ուղիղ առջևում",
    az: "düz qarşıda",
  },
  rel_behind: {
    ru: "позади",
    en: "behind you",
    th: "อยู่ข้างหลัง",
    hy: "հետևում",
    az: "arxada",
  },
  rel_right: {
    ru: "справа",
    en: "on your right",
    th: "อยู่ทางขวา",
    hy: "աջ կողմում",
    az: "sağda",
  },
  rel_left: {
    ru: "слева",
    en: "on your left",
    th: "อยู่ทางซ้าย",
    hy: "ձախ կողմում",
    az: "solda",
  },
  // Spoken; {pop} is the text of pop_say or nothing.
  say_entering: {
    ru: "Въезжаем в {name}{pop}",
    en: "Entering {name}{pop}",
    th: "กำลังเข้าเขต {name}{pop}",
    hy: "Մտնում ենք {name}{pop}",
    az: "Daxil oluruq: {name}{pop}",
  },
  note_entering: {
    ru: "Въезжаем в {name}",
    en: "Entering {name}",
    th: "กำลังเข้าเขต {name}",
    hy: "Մտնում ենք {name}",
    az: "Daxil oluruq: {name}",
  },
  // One item of the announcement above, both spoken and shown: "Entering Patong, Phuket province".
  say_in_province: {
    ru: "провинции {name}",
    en: "{name} province",
    th: "จังหวัด{name}",
    hy: "{name} նահանգ",
    az: "{name} əyaləti",
  },
  // Follows a name directly, so it begins with its own separator. {w} is the word for inhabitants.
  pop_say: {
    ru: ", {n} {w}",
    en: ", population {n}",
    th: " ประชากร {n} {w}",
    hy: ", {n} {w}",
    az: ", {n} {w}",
  },
  pop_sub: {
    ru: "{n} {w}",
    en: "population {n}",
    th: "ประชากร {n} {w}",
    hy: "{n} {w}",
    az: "{n} {w}",
  },
  say_go: {
    ru: "Поехали!",
    en: "Let's go!",
    th: "ออกเดินทางกันเลย",
  },
  say_bye: {
    ru: "До встречи в дороге!",
    en: "See you on the road!",
    th: "แล้วเจอกันทริปหน้า",
  },
  say_you_in: {
    ru: "вы в ",
    en: "you're in ",
    th: "ตอนนี้คุณอยู่ที่ ",
  },
  note_province: {
    ru: "Провинция {name}",
    en: "{name} province",
    th: "จังหวัด{name}",
  },
  note_district: {
    ru: "Район {name}",
    en: "{name} district",
    th: "อำเภอ{name}",
  },
  mode_guide: {
    ru: "Экскурсовод",
    en: "Guide",
    th: "ไกด์",
    hy: "Զբոսավար",
    az: "Bələdçi",
  },
  mode_guide_sub: {
    ru: "рассказ по прибытии",
    en: "program on arrival",
    th: "เล่าเมื่อไปถึง",
    hy: "պատմում է տեղում",
    az: "çatanda danışır",
  },
  mode_companion: {
    ru: "Попутчик",
    en: "Companion",
    th: "เพื่อนร่วมทาง",
    hy: "Ուղեկից",
    az: "Yol yoldaşı",
  },
  mode_companion_sub: {
    ru: "рассказ прямо в пути",
    en: "live as you go",
    th: "เล่าสดระหว่างทาง",
    hy: "պատմում է ճանապարհին",
    az: "yol boyu danışır",
  },
  // The next two are spoken when the mode is chosen.
  mode_guide_on: {
    ru: "Экскурсовод: рассказываю по прибытии и по кнопке, между - тихо.",
    en: "Guide: I speak on arrival and on the button, quiet in between.",
    th: "โหมดไกด์ จะเล่าเมื่อไปถึงและเมื่อกดปุ่ม ระหว่างนั้นจะเงียบ",
    hy: "Զբոսավար՝ պատմում եմ տեղ հասնելիս և կոճակով, մնացած ժամանակ լռում եմ։",
    az: "Bələdçi: çatanda və düyməni basanda danışıram, arada susuram.",
  },
  mode_companion_on: {
    ru: "Попутчик: комментирую объекты по пути.",
    en: "Companion: I point out places as we pass them.",
    th: "โหมดเพื่อนร่วมทาง จะเล่าถึงที่ต่างๆ ที่เราขับผ่าน",
    hy: "Ուղեկից՝ պատմում եմ այն վայրերի մասին, որոնց կողքով անցնում ենք։",
    az: "Yol yoldaşı: yanından keçdiyimiz məkanları göstərirəm.",
  },
} satisfies TextRows;
