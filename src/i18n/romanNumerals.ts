// Russian stories count centuries and kings in Roman numerals. A voice spells those out, or reads them in English:
// for it they become words, which agree with what they count.

const STEMS = (
  "перв втор трет четвёрт пят шест седьм восьм девят десят одиннадцат двенадцат тринадцат четырнадцат пятнадцат " +
  "шестнадцат семнадцат восемнадцат девятнадцат двадцат"
).split(" ");
const TENS = ["", "", "двадцать", "тридцать"];
/** "Второй", not "вторый". */
const STRESSED: ReadonlySet<number> = new Set([2, 6, 7, 8]);
/** What stands for the ending of the others in "третий". */
const THIRD: Readonly<Record<string, string>> = {
  ый: "ий",
  ого: "ьего",
  ому: "ьему",
  ым: "ьим",
  ом: "ьем",
  ое: "ье",
  ая: "ья",
  ой: "ьей",
  ую: "ью",
};

function ordinal(n: number, ending: string): string {
  if (n === 30) return `тридцат${ending}`;
  if (n > 20) return `${TENS[Math.floor(n / 10)]} ${ordinal(n % 10, ending)}`;
  const stem = STEMS[n - 1] ?? "";
  if (n === 3) return stem + (THIRD[ending] ?? ending);
  return stem + (ending === "ый" && STRESSED.has(n) ? "ой" : ending);
}

const VALUES: Readonly<Record<string, number>> = { I: 1, V: 5, X: 10 };

/** 0 for letters that are no number. People also write the Russian letter that looks like ten. */
function numberOf(written: string): number {
  const roman = written.replaceAll("Х", "X");
  if (!/^X{0,3}(?:IX|IV|V?I{0,3})$/.test(roman) || !/[IVX]/.test(written)) return 0;
  const values = [...roman].map((letter) => VALUES[letter] ?? 0);
  return values.reduce((sum, value, at) => sum + (value < (values[at + 1] ?? 0) ? -value : value), 0);
}

const NUMBER = "(?<![\\p{L}\\d])([IVXХ]+)(?![\\p{L}\\d])";

const CENTURY: Readonly<Record<string, string>> = {
  век: "ый",
  века: "ого",
  веку: "ому",
  веком: "ым",
  веке: "ом",
  веков: "ого",
  веках: "ом",
  столетие: "ое",
  столетия: "ого",
  столетию: "ому",
  столетием: "ым",
  столетии: "ом",
};
/** "В XIX веке", "XIX-го века", "XVIII-XIX вв.", "с XV по XVII век". */
const CENTURIES = new RegExp(
  `((?<!\\p{L})[Вв]о?\\s)?(?:${NUMBER}(\\s?[-–—]\\s?|\\s(?:и|по|до)\\s))?${NUMBER}(?:-[а-я]{1,2})?\\s(${Object.keys(CENTURY).join("|")}|вв?\\.)(?!\\p{L})(?=(\\s\\p{Lu})?)`,
  "gu",
);

function sayCenturies(
  all: string,
  inside: string | undefined,
  from: string | undefined,
  link: string | undefined,
  to: string,
  word: string,
  capital: string | undefined,
): string {
  const [first, last] = [numberOf(from ?? ""), numberOf(to)];
  if (!last || (from && !first)) return all;
  const shortened = inside ? { "в.": "веке", "вв.": "веках" } : { "в.": "века", "вв.": "веков" };
  const century = shortened[word as keyof typeof shortened] ?? word;
  const ending = CENTURY[century] ?? "ый";
  const begin = first ? ordinal(first, link?.trim() === "по" ? "ого" : ending) + link : "";
  // "В XIX в. Бангкок рос", but "Храм конца XIX в. Вход с юга": there the point ends a sentence, too.
  const stop = capital && word.endsWith(".") && !inside?.startsWith("В") ? "." : "";
  return `${inside ?? ""}${begin}${ordinal(last, ending)} ${century}${stop}`;
}

/** "В конце XIX — начале двадцатого века", "в XIX и начале двадцатого века". */
const EARLIER = new RegExp(
  "((?<!\\p{L})(?:[Вв]о?|[Сс]о?|[Дд]о|[Оо]т|(?:[Нн]ачал|[Кк]он(?:ец|ц)|[Сс]ередин|[Пп]оловин|четверт|трет)\\p{L}*)\\s)" +
    `${NUMBER}(?=(?:\\s?[-–—]\\s?|,\\s|\\s(?:и|или|по|до)\\s)(?:[а-яё]+,?\\s){1,5}(?:век|столет))`,
  "gu",
);

function sayEarlier(all: string, before: string, number: string): string {
  const n = numberOf(number);
  return n ? before + ordinal(n, /^[Вв]/.test(before) ? "ом" : "ого") : all;
}

type Endings = Readonly<Record<string, string>>;
const KING: Endings = {
  "": "ый",
  й: "ый",
  а: "ого",
  я: "ого",
  у: "ому",
  ю: "ому",
  ом: "ым",
  ем: "ым",
  е: "ом",
};
const QUEEN: Endings = { а: "ая", я: "ая", ы: "ой", и: "ой", е: "ой", у: "ую", ю: "ую", ой: "ой", ей: "ой" };
/** The kings of Thailand, declined like queens. */
const RAMA: Endings = { а: "ый", ы: "ого", е: "ому", у: "ого", ой: "ым" };
const RULERS: readonly (readonly [names: string, endings: Endings])[] = [
  // "При Раме", but "памятник Раме".
  ["(?<=(?:[Пп]ри|[Оо]|короле)\\s)Рам", { е: "ом" }],
  ["Рам", RAMA],
  ["Екатерин|Елизавет|Изабелл|Маргарит|Анн|Мари|Виктори", QUEEN],
  [
    "П[её]тр|Павел|Павл|Никола|Александр|Иван|Иоанн|Людовик|Людвиг|Георг|Эдуард|Карл|Генрих|Филипп|Вильгельм|Фридрих|" +
      "Франциск|Леопольд|Наполеон|Бенедикт",
    KING,
  ],
];
const NAMED = RULERS.map(([names, endings]) => {
  const cases = Object.keys(endings).join("|");
  return { endings, found: new RegExp(`(?<!\\p{L})((?:${names})(${cases}))\\s${NUMBER}`, "gu") };
});

/** "II мировая война": an adjective behind the number has its ending. */
const BEFORE_ADJECTIVE = new RegExp(
  `${NUMBER}(?=\\s\\p{Script=Cyrillic}+(ая|ой|ую|ый|ого|ому|ым)(?!\\p{L}))`,
  "gu",
);
/** "Rama IX Road", as Thailand's roads are called after its kings. Behind other Latin words one letter may be "I". */
const BEHIND_LATIN = new RegExp(
  `(?:(?<=(?<!\\p{L})(?:Rama?|RAMA?)\\s)|(?<=[A-Za-z][.,]?\\s)(?=[IVXХ]{2}))${NUMBER}`,
  "gu",
);
/** "II", "II-III". Between Latin words it may be "I", in one of them a letter, and alone the ten is an unknown. */
const ALONE = new RegExp(
  `(?<![A-Za-z](?:[.,]?\\s|['&.-]))${NUMBER}(?:-${NUMBER})?(?!['&.-]?[A-Za-z]|\\s[A-Za-z])`,
  "gu",
);

export function sayRomanRu(text: string): string {
  if (!/[IVX]/.test(text)) return text;
  const named = NAMED.reduce(
    (done, { found, endings }) =>
      done.replace(found, (all, name: string, its: string, number: string) => {
        const n = numberOf(number);
        return n ? `${name} ${ordinal(n, endings[its] ?? "ый")}` : all;
      }),
    text.replace(CENTURIES, sayCenturies).replace(EARLIER, sayEarlier),
  );
  const inDigits = (number: string) => String(numberOf(number) || number);
  return named
    .replace(BEHIND_LATIN, inDigits)
    .replace(BEFORE_ADJECTIVE, (all, number: string, ending: string) => {
      const n = numberOf(number);
      return n ? ordinal(n, ending) : all;
    })
    .replace(ALONE, (all) => (all === "X" ? all : all.split("-").map(inDigits).join("-")));
}
