// How the server writes names and distances.
import type { Lang, Names } from "./types.ts";

/** Takes a name in Russian, English and Thai, parted by "|". */
export function tri(text: string): Names {
  const [ru, en, th, more] = text.split("|").map((part) => part.trim());
  if (!ru || !en || !th || more !== undefined) throw new Error(`not three names: ${text}`);
  return { ru, en, th };
}

const UNITS = { ru: ["м", "км"], en: ["m", "km"], th: ["ม.", "กม."] } as const satisfies Record<
  Lang,
  readonly [string, string]
>;

/** "350 m", "1.2 km", "14 km". */
export function distanceText(metres: number, lang: Lang): string {
  const [m, km] = UNITS[lang];
  if (metres < 950) return `${Math.max(10, Math.round(metres / 10) * 10)} ${m}`;
  const text =
    metres < 9950 ? (metres / 1000).toFixed(1).replace(/\.0$/, "") : String(Math.round(metres / 1000));
  return `${lang === "ru" ? text.replace(".", ",") : text} ${km}`;
}
