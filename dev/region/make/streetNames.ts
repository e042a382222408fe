// Names the streets of a town: long ones get names, the lanes off a main road are numbered sois.

import { type Names, names, thai } from "./names.ts";
import type { RoadInfo } from "./roads.ts";
import type { Settlement } from "./settlements.ts";
import type { Street } from "./streets.ts";

const CHAO_FA = names("улица Чаофа", "Chao Fa Road", "ถนนเจ้าฟ้า");

/**
 * Romanised names that `thai` turns into all three languages. With 37 entries and at most 34 named
 * streets in a city, no name comes twice within one settlement.
 */
const STREETS = [
  "talat kao",
  "rim nam",
  "rong kluea",
  "wat pho",
  "tha ruea",
  "chai udom",
  "si wari",
  "samakkhi",
  "sapphan hin",
  "bun charoen",
  "rakhang thong",
  "pradu ngam",
  "lanthom",
  "phikun",
  "champa",
  "khlong kao",
  "rong it",
  "suan luek",
  "thian thong",
  "phet kaeo",
  "arun suk",
  "dao duean",
  "wang mai",
  "nam khan",
  "son yai",
  "hin khaow",
  "phatthana suk",
  "charoen wari",
  "makham khu",
  "thung sai",
  "muk ngam",
  "lom yen",
  "khao noi",
  "bua khaow",
  "din thong",
  "tan khu",
  "fa ngam",
];

/**
 * Writes into `info` and also reads the main roads' names from it, so those must be entered before
 * this runs.
 */
export function nameStreets(
  streets: readonly Street[],
  settlements: readonly Settlement[],
  info: Map<string, RoadInfo>,
): void {
  const lengths = new Map<string, number>();
  // Length is counted in line points, not kilometres, and summed over the pieces into which gaps
  // have broken a road.
  for (const s of streets) lengths.set(s.road, (lengths.get(s.road) ?? 0) + s.line.length);
  for (const settlement of settlements) {
    const own = streets.filter((s) => s.key.town === settlement.key);
    // One entry per road id; where a road has several pieces, the last stands for it.
    const roads = [...new Map(own.map((s) => [s.road, s])).values()];
    roads.sort((a, b) => (lengths.get(b.road) ?? 0) - (lengths.get(a.road) ?? 0));
    // The sum of the key's character codes picks where in the list a town starts, so its names
    // stay the same from run to run. A key "ab" gives 195, and 195 % 37 = 10, "rakhang thong".
    const start = [...settlement.key].reduce((sum, c) => sum + c.charCodeAt(0), 0) % STREETS.length;
    let next = 0;
    const sois = new Map<string, number>();
    for (const street of roads) {
      const set = (name: Names) => info.set(street.road, { cls: street.cls, ref: "", name });
      if (
        settlement.kind !== "village" &&
        street.key.along &&
        next < Math.min(STREETS.length, settlement.kind === "city" ? 34 : 9)
      ) {
        // The longest street of the city bears the name that every Thai city has.
        if (settlement.kind === "city" && next === 0) set(CHAO_FA);
        else {
          const name = thai(STREETS[(start + next) % STREETS.length] as string);
          set({ ru: `улица ${name.ru}`, en: `${name.en} Road`, th: `ถนน${name.th}` });
        }
        // Counts the Chao Fa street too, so a city passes over the name at `start` itself.
        next++;
        continue;
      }
      // Falls back to the settlement's name when the main road is unknown or has an empty English
      // name.
      const off = info.get(street.key.main)?.name;
      const main = mainName(off && off.en !== "" ? off : settlement.name);
      // Numbers follow the sorting by length, not the position along the road. The counter is kept
      // per main road and starts anew in each settlement.
      const number = (sois.get(street.key.main) ?? 0) + 1;
      sois.set(street.key.main, number);
      set({ ru: `сой ${main.ru} ${number}`, en: `Soi ${main.en} ${number}`, th: `ซอย${main.th} ${number}` });
    }
  }
}

/**
 * Drops the word for road, so a soi off "Chao Fa Road" becomes "Soi Chao Fa 1".
 */
const mainName = (name: Names): Names => ({
  ru: name.ru.replace(/^(шоссе|дорога|улица) /, ""),
  en: name.en.replace(/ (Highway|Road)$/, ""),
  th: name.th.replace(/^ถนน/, ""),
});
