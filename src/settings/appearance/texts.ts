// What the appearance screen says. Like the names of the themes it speaks the content language.
import { pickLang } from "../../i18n/engine";

const APPEARANCE_TITLE = { ru: "Оформление", en: "Appearance", th: "สีและธีม" };
/**
 * A function and not a constant, so the language is looked up at each call and not once when the
 * module loads.
 */
export const appearanceTitle = (): string => pickLang(APPEARANCE_TITLE);

/**
 * The keys here are the ones `text` accepts, as its parameter type is read off this object. Each
 * entry needs all three languages. `reset` is the one text with a `{name}` to fill.
 */
const TEXTS = {
  surface: {
    ru: "Фон в светлой теме",
    en: "Background in the light theme",
    th: "พื้นหลังในธีมสว่าง",
  },
  sWhite: { ru: "Белый", en: "White", th: "สีขาว" },
  sClassic: { ru: "Как раньше", en: "As before", th: "แบบเดิม" },
  presets: { ru: "Готовые наборы", en: "Ready-made sets", th: "ชุดสีสำเร็จรูป" },
  custom: { ru: "Свой цвет", en: "Your own colour", th: "สีของคุณเอง" },
  one: { ru: "Один цвет", en: "One colour", th: "สีเดียว" },
  two: { ru: "Два цвета", en: "Two colours", th: "สองสี" },
  oneHint: {
    ru: "Кнопки и маршрут одним цветом",
    en: "Buttons and route in one colour",
    th: "ปุ่มและเส้นทางเป็นสีเดียวกัน",
  },
  twoHint: {
    ru: "Выберите, что красите, и нажмите цвет",
    en: "Choose what to paint, then tap a colour",
    th: "เลือกว่าจะเปลี่ยนสีส่วนไหน แล้วแตะสี",
  },
  tButtons: { ru: "Кнопки", en: "Buttons", th: "ปุ่ม" },
  tRoute: { ru: "Маршрут", en: "Route", th: "เส้นทาง" },
  shiftNight: {
    ru: "В тёмной теме кнопки сделаны светлее, иначе их плохо видно",
    en: "Buttons are a bit lighter in the dark theme so they stay readable",
    th: "ในธีมมืดปุ่มจะสว่างขึ้นเล็กน้อยเพื่อให้มองเห็นชัด",
  },
  shiftDay: {
    ru: "В светлой теме кнопки сделаны темнее, иначе их плохо видно",
    en: "Buttons are a bit darker in the light theme so they stay readable",
    th: "ในธีมสว่างปุ่มจะเข้มขึ้นเล็กน้อยเพื่อให้มองเห็นชัด",
  },
  reset: { ru: "Сбросить: {name}", en: "Reset: {name}", th: "รีเซ็ต: {name}" },
};

/**
 * The name is given by a function because `replace` reads signs such as `$&` in a plain string as
 * patterns; this way it goes in exactly as it is. In English, `text("reset", "Sand")` gives
 * "Reset: Sand". Texts without the mark ignore the name.
 */
export const text = (key: keyof typeof TEXTS, name = ""): string =>
  pickLang(TEXTS[key]).replace("{name}", () => name);
