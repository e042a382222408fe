// How each language writes numbers, which noun follows a count, and how a text must be rewritten
// so that its voice reads it well.

import { sayRomanRu } from "./romanNumerals";

/** A number must not end a line before its end. */
const NO_BREAK = "\u00A0";

export interface Gram {
  /** Stands between groups of three digits. */
  thou: string;
  /** The decimal separator. */
  dec: string;
  people(n: number): string;
  days(n: number): string;
  cats(n: number): string;
  km(n: number): string;
  /** The speech rewrite; only languages that the app speaks have one. */
  speak?(text: string): string;
}

type Forms = readonly [one: string, few: string, many: string];

/** Halves go up: 0.5 is 1 and -1.5 is -1. */
const whole = (n: number): number => Math.abs(Math.round(n));

function russian(n: number, [one, few, many]: Forms): string {
  const count = Math.abs(n);
  const lastTwo = count % 100;
  const last = count % 10;
  if (lastTwo > 10 && lastTwo < 20) return many;
  if (last === 1) return one;
  return last > 1 && last < 5 ? few : many;
}

const always = (word: string) => (): string => word;
const singularAt1 =
  (one: string, more: string) =>
  (n: number): string =>
    n === 1 ? one : more;

const LATIN_WORD = /[A-Za-z][A-Za-z.'&-]*/g;
const LATIN_COMBINATIONS: readonly (readonly [string, string])[] = [
  ["shch", "щ"],
  ["sch", "щ"],
  ["sh", "ш"],
  ["ch", "ч"],
  ["ph", "ф"],
  ["th", "т"],
  ["kh", "х"],
  ["zh", "ж"],
  ["ya", "я"],
  ["yu", "ю"],
  ["yo", "ё"],
  ["ye", "е"],
  ["ee", "и"],
  ["oo", "у"],
  ["ck", "к"],
];
const letters = (from: string, to: string): ReadonlyMap<string, string> => {
  const written = to.split(" ");
  return new Map(from.split(" ").map((letter, index) => [letter, written[index] ?? ""]));
};
const LATIN_LETTERS = letters(
  "a b c d e f g h i j k l m n o p q r s t u v w x y z",
  "а б к д е ф г х и дж к л м н о п к р с т у в в кс и з",
);
const RUSSIAN_WORD = /[а-яё]+/gi;
const RUSSIAN_LETTERS = letters(
  "а б в г д е ё ж з и й к л м н о п р с т у ф х ц ч ш щ ъ ы э ю я ь",
  "a b v g d e e zh z i i k l m n o p r s t u f kh ts ch sh shch ie y e iu ia",
);

export const capitalised = (text: string): string => text.charAt(0).toUpperCase() + text.slice(1);
const beginsWithCapital = (word: string): boolean => word.charAt(0) !== word.charAt(0).toLowerCase();

function latinWordInRussian(word: string): string {
  const lower = word.toLowerCase();
  let written = "";
  let at = 0;
  while (at < lower.length) {
    const combination = LATIN_COMBINATIONS.find(([latin]) => lower.startsWith(latin, at));
    if (combination) {
      written += combination[1];
      at += combination[0].length;
    } else {
      const letter = lower.charAt(at);
      written += LATIN_LETTERS.get(letter) ?? letter;
      at += 1;
    }
  }
  return beginsWithCapital(word) ? capitalised(written) : written;
}

/** Latin words in Russian letters, for a Russian voice. */
export const translitLatin = (text: string): string => text.replace(LATIN_WORD, latinWordInRussian);

/** Russian words in Latin letters. */
export const translitCyr = (text: string): string =>
  text.replace(RUSSIAN_WORD, (word) => {
    const written = [...word.toLowerCase()].map((letter) => RUSSIAN_LETTERS.get(letter) ?? "").join("");
    return beginsWithCapital(word) ? capitalised(written) : written;
  });

/** Thai names spelled in Russian letters are spoken with plain п, т and к: Пхукет as Пукет. */
export const sayThaiRu = (text: string): string =>
  text.replace(/(?<![А-Яа-яЁё])[А-ЯЁ][А-Яа-яЁё]+/g, (name) => name.replace(/([птк])х/gi, "$1"));

const UNIT = "\\s?(?:к?м(?![а-яё])|(?:кило)?метр)";
/** From when until when: "9.00–18.00", "с 9.00 до 18.00". */
const HOURS = new RegExp(
  `(?<![\\d.])(\\d{1,2})\\.([0-5]\\d)( ?[-–—] ?| до )(\\d{1,2})\\.([0-5]\\d)(?!\\.?\\d|${UNIT})`,
  "g",
);
/** The point in "4.9" and "1.25 км", but not in "7.15". */
const DECIMAL_POINT = new RegExp(`(?<![\\d.])(\\d+)\\.(?=\\d+(?!\\.?\\d))(?![0-5]\\d(?!\\d|${UNIT}))`, "g");

/** A voice reads "78 400" as two numbers and "4.9" as two with a full stop; a date keeps its points, and so does 7.15. */
const joinedDigits = (text: string): string =>
  text
    .replace(HOURS, "$1:$2$3$4:$5")
    .replace(/(?<!\d)\d{1,3}(?:[ \u00A0\u202F]\d{3})+(?!\d)/g, (number) => number.replace(/\D/g, ""))
    .replace(DECIMAL_POINT, "$1,");

/** A Russian voice spells "é" and "ü" out. */
const withoutAccents = (text: string): string =>
  text.replace(/[À-ɏḀ-ỿ]/g, (letter) => letter.normalize("NFD").charAt(0));

const speakRussian = (text: string): string =>
  sayThaiRu(
    translitLatin(
      sayRomanRu(joinedDigits(withoutAccents(text)))
        .replaceAll("Trovik", "Тровик")
        .replace(/(\d)\s*км(?![a-zа-яё])/gi, "$1 километра")
        .replace(/(\d)\s*м(?![a-zа-яё])/gi, "$1 метров"),
    ),
  );

const speakEnglish = (text: string): string =>
  text.replace(/(\d)\s*km\b/gi, "$1 kilometers").replace(/(\d)\s*m\b/gi, "$1 meters");

/** In an address the letter for metres stands before a number: "99 ม.3" is house 99 in village 3. */
const speakThai = (text: string): string =>
  text
    .replace(/(\d)\s*กม\./g, "$1 กิโลเมตร")
    .replace(/(?<![\p{L}\p{M}])ม\.\s*(?=\d)/gu, "หมู่ ")
    .replace(/(\d)\s*ม\./g, "$1 เมตร");

export const GRAM: Readonly<Record<"ru" | "en" | "th", Gram>> = {
  ru: {
    thou: NO_BREAK,
    dec: ",",
    people: (n) => russian(n, ["житель", "жителя", "жителей"]),
    days: (n) => russian(n, ["день", "дня", "дней"]),
    cats: (n) => russian(n, ["рубрика", "рубрики", "рубрик"]),
    km: (n) => russian(whole(n), ["километр", "километра", "километров"]),
    speak: speakRussian,
  },
  en: {
    thou: ",",
    dec: ".",
    people: always("people"),
    days: singularAt1("day", "days"),
    cats: singularAt1("category", "categories"),
    km: (n) => (whole(n) === 1 ? "kilometer" : "kilometers"),
    speak: speakEnglish,
  },
  th: {
    thou: ",",
    dec: ".",
    people: always("คน"),
    days: always("วัน"),
    cats: always("หมวด"),
    km: always("กิโลเมตร"),
    speak: speakThai,
  },
};

export const EXTRA_GRAM: Readonly<Record<"hy" | "az" | "es", Gram>> = {
  hy: {
    thou: NO_BREAK,
    dec: ",",
    people: always("բնակիչ"),
    days: always("օր"),
    cats: always("կատեգորիա"),
    km: always("կիլոմետր"),
  },
  az: {
    thou: NO_BREAK,
    dec: ",",
    people: always("sakin"),
    days: always("gün"),
    cats: always("kateqoriya"),
    km: always("kilometr"),
  },
  // Its counts stand in English texts.
  es: { ...GRAM.en, thou: ".", dec: "," },
};
