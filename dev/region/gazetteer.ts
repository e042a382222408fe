// Finds what has a name by words that people type. Knows texts and nothing of the region: region.ts
// hands it the entries.
import { distanceM } from "./geo.ts";
import type { Lang, Names } from "./types.ts";

export type Found = {
  kind: "place" | "point" | "road" | "landform";
  id: string;
  name: string;
  /** The settlement or district that it belongs to. */
  detail: string;
  cat: string | null;
  lat: number;
  lon: number;
};

export type Entry = Omit<Found, "name" | "detail"> & {
  name: Names;
  detail: Names | undefined;
  /** As good as a name: the number of a road. */
  ref?: string;
  /** Other texts that lead to it: the kind of shop, an address. */
  also: readonly Names[];
  /** Its lead over things that fit as well. */
  weight: number;
};

export type Gazetteer = (
  query: string,
  lang: Lang,
  around?: { lat: number; lon: number } | null,
  limit?: number,
  /** What it does not know yet. */
  more?: readonly Entry[],
) => Found[];

const plain = (text: string) =>
  text
    .toLowerCase()
    .normalize("NFC")
    .replaceAll("ё", "е")
    .replace(/[^\p{L}\p{M}\p{N}]+/gu, " ")
    .trim();

const inAll = (name: Names | undefined): string[] =>
  name ? [plain(name.ru), plain(name.en), plain(name.th)] : [];

/** So many letters may be wrong, left out, doubled or swapped. */
const slipsIn = (word: string): number => (word.length < 3 ? 0 : word.length < 8 ? 1 : 2);

/**
 * The slips between a word and the best fitting beginning of a text. Thai has no blanks between words:
 * there the word may begin anywhere.
 */
function slips(word: string, text: string, most: number): number {
  const isThai = /\p{Script=Thai}/u.test(word);
  const wide = text.length + 1;
  let beforeLast: number[] = [];
  let last = Array.from({ length: wide }, (_, j) => (isThai ? 0 : j));
  for (let i = 1; i <= word.length; i++) {
    const row = [i];
    for (let j = 1; j < wide; j++) {
      const isSame = word[i - 1] === text[j - 1];
      let cost = Math.min(
        (last[j - 1] as number) + (isSame ? 0 : 1),
        (last[j] as number) + 1,
        (row[j - 1] as number) + 1,
      );
      if (i > 1 && j > 1 && word[i - 1] === text[j - 2] && word[i - 2] === text[j - 1])
        cost = Math.min(cost, (beforeLast[j - 2] as number) + 1);
      row.push(cost);
    }
    if (Math.min(...row) > most) return most + 1;
    beforeLast = last;
    last = row;
  }
  return Math.min(...last);
}

interface Indexed {
  entry: Entry;
  names: readonly string[];
  /** All its texts, each word behind a blank. */
  words: string;
  /** The words of its names, for what is misspelt. */
  nameWords: readonly string[];
}

/** Whole names, then beginnings, then words inside; last, words that name its kind or where it is, too. */
function fit({ names, words: all }: Indexed, wanted: string, words: readonly string[]): number {
  let best = words.every((word) => all.includes(` ${word}`)) ? 30 : 0;
  for (const name of names) {
    if (name === wanted) return 100;
    if (name.startsWith(wanted)) best = Math.max(best, 66);
    else if (name.includes(` ${wanted}`)) best = Math.max(best, 60);
    else if (words.every((word) => name.includes(word))) best = Math.max(best, 40);
  }
  return best;
}

/** Nearly a name, or words that are nearly its words; a right word still leads. */
function nearFit({ names, nameWords }: Indexed, wanted: string, words: readonly string[]): number {
  if (names.some((name) => slips(wanted, name, 1) <= Math.min(1, slipsIn(wanted)))) return 26;
  let wrong = 0;
  for (const word of words) {
    const most = slipsIn(word);
    let least = most + 1;
    for (const other of nameWords) {
      if (least === 0) break;
      least = Math.min(least, slips(word, other, most));
    }
    if (least > most) return 0;
    wrong += least;
  }
  return 28 - 4 * wrong;
}

/** The nearer, the better: a kilometre counts much for what is near, and little for what is far. */
const awayScore = (awayM: number): number => Math.min(34, 6 * Math.log2(1 + awayM / 1000));

function indexOf(entry: Entry): Indexed {
  const names = [...inAll(entry.name), ...(entry.ref ? [plain(entry.ref)] : [])];
  const words = [...names, ...entry.also.flatMap(inAll), ...inAll(entry.detail)];
  return {
    entry,
    names,
    words: ` ${words.join(" ")}`,
    nameWords: [...new Set(names.flatMap((name) => name.split(" ")))],
  };
}

export function createGazetteer(entries: readonly Entry[]): Gazetteer {
  const known = entries.map(indexOf);

  /** Best matches first; the nearer of equals wins. */
  return (query, lang, around = null, limit = 8, more = []) => {
    const wanted = plain(query);
    if (wanted === "") return [];
    const words = wanted.split(" ");
    const indexed = [...known, ...more.map(indexOf)];
    const find = (score: (one: Indexed) => number) =>
      indexed.flatMap((one) => {
        const fits = score(one);
        if (fits === 0) return [];
        const { lat, lon, weight } = one.entry;
        const away = around ? awayScore(distanceM(around.lat, around.lon, lat, lon)) : 0;
        return [{ entry: one.entry, score: fits + weight * 2 - away }];
      });
    const exact = find((one) => fit(one, wanted, words));
    // Only when nothing is spelt like that: to compare every name takes a few milliseconds.
    const hits = exact.length ? exact : find((one) => nearFit(one, wanted, words));
    return hits
      .sort((a, b) => b.score - a.score)
      .slice(0, limit)
      .map(({ entry: { kind, id, name, detail, cat, lat, lon } }) => ({
        kind,
        id,
        name: name[lang],
        detail: detail?.[lang] ?? "",
        cat,
        lat,
        lon,
      }));
  };
}
