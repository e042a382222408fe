// The last part of a business's public address.
const TYPED_MAX = 40;
const DERIVED_MAX = 32;

const LATIN: Readonly<Record<string, string>> = {
  а: "a",
  б: "b",
  в: "v",
  г: "g",
  д: "d",
  е: "e",
  ё: "yo",
  ж: "zh",
  з: "z",
  и: "i",
  й: "y",
  к: "k",
  л: "l",
  м: "m",
  н: "n",
  о: "o",
  п: "p",
  р: "r",
  с: "s",
  т: "t",
  у: "u",
  ф: "f",
  х: "kh",
  ц: "ts",
  ч: "ch",
  ш: "sh",
  щ: "shch",
  ъ: "",
  ы: "y",
  ь: "",
  э: "e",
  ю: "yu",
  я: "ya",
};

/** What remains of an address as somebody types it. */
export const typedAddress = (text: string): string =>
  text
    .toLowerCase()
    .replace(/[^a-z0-9_-]/g, "")
    .slice(0, TYPED_MAX);

/** The address that a name gives; empty for one without a Latin or Russian letter. */
export const addressOf = (name: string): string =>
  name
    .trim()
    .toLowerCase()
    .replace(/[а-яё]/g, (letter) => LATIN[letter] ?? letter)
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/^-|-$/g, "")
    .slice(0, DERIVED_MAX);
