// How the server writes distances.
import type { Lang } from "./types.ts";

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
