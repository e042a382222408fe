/*
 * Checks the noun forms after a count, the rewriting of texts for each voice, and the change
 * between Latin and Russian letters.
 */
import { expect, test } from "vitest";
import { EXTRA_GRAM, GRAM, translitCyr, translitLatin } from "./grammar";

test("the noun agrees with its count", () => {
  const { ru, en } = GRAM;
  // 112 takes the form for many because its last two digits lie between 10 and 20. 1.5 is not
  // rounded and falls between 1 and 5, so it takes the form for few.
  expect([1, 2, 5, 11, 21, 112, 1.5].map(ru.people)).toEqual(
    "житель жителя жителей жителей житель жителей жителя".split(" "),
  );
  expect([0.6, 11.4, 22].map(ru.km)).toEqual(["километр", "километров", "километра"]);
  expect([1, -1, 0].map(en.days)).toEqual(["day", "days", "days"]);
  // Kilometres are rounded before the noun is chosen, halves upwards: -1.5 becomes -1 and counts
  // as one. Days are not, so there -1 is plural.
  expect([0.6, 1.4, -1.5, 2].map(en.km)).toEqual(["kilometer", "kilometer", "kilometer", "kilometers"]);
  expect([1, 5].map(EXTRA_GRAM.es.days)).toEqual(["day", "days"]);
});

// The steps lean on each other: hours get their colon before decimal points become commas, and a
// unit behind the second number tells a range of distances from opening hours. So 18.30 becomes
// 18:30, but 1.50 км becomes 1,50, while a lone 7.15 may be a time and keeps its point. Numerals
// are read before Latin letters are rewritten, or XIX would turn into Russian letters.
test.each([
  ["5 км", "5 километра"],
  ["10км", "10 километра"],
  ["300 м", "300 метров"],
  ["5 мин", "5 мин"],
  ["5 м/с", "5 метров/с"],
  ["5 km", "5 км"],
  ["78 400 жителей, 1 234 567", "78400 жителей, 1234567"],
  ["4.9 км, рейтинг 4.5.", "4,9 километра, рейтинг 4,5."],
  ["12.05.2026, дом 12 3456", "12.05.2026, дом 12 3456"],
  ["ещё 1\u00A0000 км", "ещё 1000 километра"],
  ["с 9.00 до 18.30 можно, 10.00–21.00.", "с 9:00 до 18:30 можно, 10:00–21:00."],
  ["в 7.15, 1.25 км, 1.20 – 1.50 км, 4.75", "в 7.15, 1,25 километра, 1.20 – 1,50 километра, 4,75"],
  ["Пхукет, Тхонг Сала, пхо", "Пукет, Тонг Сала, пхо"],
  ["С Trovik до Coffee Shop", "С Тровик до Коффи Шоп"],
  ["Café Müller, йод", "Кафе Муллер, йод"],
  ["в XIX\u00A0веке, XVIII–XIX вв.", "в девятнадцатом веке, восемнадцатого–девятнадцатого веков"],
  ["с III по XXI век, в ХVI-м в.", "с третьего по двадцать первый век, в шестнадцатом веке"],
  ["В XX в. Краби, конец XX в. Вход", "В двадцатом веке Краби, конец двадцатого века. Вход"],
  ["III столетие, при короле Раме V", "третье столетие, при короле Раме пятом"],
  ["Рама IX, памятник Раме V, Рамой II", "Рама девятый, памятник Раме пятому, Рамой вторым"],
  ["Пётр I, Екатерины II, Николая II", "Пётр первый, Екатерины второй, Николая второго"],
  ["II мировая война, глава IV, I Love Pizza", "вторая мировая война, глава 4, И Лове Пизза"],
])("the Russian voice reads %s as %s", (text, spoken) => {
  expect(GRAM.ru.speak?.(text)).toBe(spoken);
});

test("the voices read units in full", () => {
  expect(GRAM.th.speak?.("1.2 กม., 300 ม.")).toBe("1.2 กิโลเมตร, 300 เมตร");
  // The village rule must run before the one for metres, or "99 ม.3" would become 99 metres.
  expect(GRAM.th.speak?.("99 ม.3, ครัวสมใจ ม. 12, 300 ม.")).toBe("99 หมู่ 3, ครัวสมใจ หมู่ 12, 300 เมตร");
  expect(GRAM.en.speak?.("2 km, 300 m, 5 min")).toBe("2 kilometers, 300 meters, 5 min");
});

test("names change their letters word by word", () => {
  expect(["Coffee Shop", "Ph.D.", "Нет"].map(translitLatin)).toEqual(["Коффи Шоп", "Ф.д.", "Нет"]);
  // The letter ї is outside the Russian range, so it stays and splits the word in two.
  expect(["Юла", "Щука", "Київ"].map(translitCyr)).toEqual(["Iula", "Shchuka", "Kiїv"]);
});
