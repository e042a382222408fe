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

export function createGazetteer(entries: readonly Entry[]): Gazetteer {
  const indexed = entries.map((entry) => {
    const names = [...inAll(entry.name), ...(entry.ref ? [entry.ref] : [])];
    const words = [...names, ...entry.also.flatMap(inAll), ...inAll(entry.detail)];
    return { entry, names, words: ` ${words.join(" ")}` };
  });

  /** Whole names, then beginnings, then words inside; last, words that name its kind or where it is, too. */
  function fit(names: readonly string[], all: string, wanted: string, words: readonly string[]): number {
    let best = words.every((word) => all.includes(` ${word}`)) ? 30 : 0;
    for (const name of names) {
      if (name === wanted) return 100;
      if (name.startsWith(wanted)) best = Math.max(best, 70);
      else if (name.includes(` ${wanted}`)) best = Math.max(best, 55);
      else if (words.every((word) => name.includes(word))) best = Math.max(best, 40);
    }
    return best;
  }

  /** Best matches first; the nearer of equals wins. */
  return (query, lang, around = null, limit = 8) => {
    const wanted = plain(query);
    if (wanted === "") return [];
    const words = wanted.split(" ");
    const hits: { entry: Entry; score: number }[] = [];
    for (const { entry, names, words: all } of indexed) {
      const score = fit(names, all, wanted, words);
      if (score === 0) continue;
      const awayKm = around ? distanceM(around.lat, around.lon, entry.lat, entry.lon) / 1000 : 0;
      hits.push({ entry, score: score + entry.weight * 2 - Math.min(20, awayKm / 2) });
    }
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
