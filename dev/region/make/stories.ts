// Sets the told places on the map: a point for every sight, and a story for sights and villages.

import type { Story } from "../types.ts";
import { tri } from "../wordings.ts";
import { type Names, names } from "./names.ts";
import { type Pt, toLat, toLon } from "./plane.ts";
import type { PointMaker } from "./points.ts";
import type { Settlement } from "./settlements.ts";
import type { Site } from "./sites.ts";
import { TALES } from "./tales/index.ts";
import { VILLAGE_TALES } from "./tales/villages.ts";

/**
 * Looked up by a tale's category; one that is not listed is labelled simply "place". The pier and
 * beach points read `transport` and `beach` directly through a cast, so removing either key would
 * pass undefined without a compile error.
 */
const KINDS: Record<string, Names> = {
  beach: names("пляж", "beach", "ชายหาด"),
  viewpoint: names("смотровая площадка", "viewpoint", "จุดชมวิว"),
  waterfall: names("водопад", "waterfall", "น้ำตก"),
  cave: names("пещера", "cave", "ถ้ำ"),
  hot_spring: names("горячий источник", "hot spring", "บ่อน้ำร้อน"),
  national_park: names("национальный парк", "national park", "อุทยานแห่งชาติ"),
  museum: names("музей", "museum", "พิพิธภัณฑ์"),
  attraction: names("достопримечательность", "attraction", "สถานที่ท่องเที่ยว"),
  historic: names("историческое место", "historic site", "โบราณสถาน"),
  temple: names("храм", "temple", "วัด"),
  mosque: names("мечеть", "mosque", "มัสยิด"),
  church: names("церковь", "church", "โบสถ์"),
  park: names("парк", "park", "สวนสาธารณะ"),
  transport: names("пристань", "pier", "ท่าเรือ"),
};

/**
 * Opening hours by category. One without an entry, such as beach or viewpoint, gives undefined
 * hours; piers bring their own hours below.
 */
const HOURS: Record<string, string> = {
  waterfall: "Mo-Su 08:00-17:00",
  cave: "Mo-Su 08:30-16:30",
  hot_spring: "Mo-Su 07:00-19:00",
  national_park: "Mo-Su 06:00-18:00",
  museum: "Tu-Su 09:00-16:30",
  attraction: "Mo-Su 09:00-18:00",
  temple: "Mo-Su 06:00-18:00",
  church: "Su 08:00-12:00; Sa 16:00-18:00",
  park: "Mo-Su 05:00-20:00",
};

/**
 * Adds points to the maker as it goes and returns only the stories. Sights with a tale get both a
 * point and a story, piers and beaches only a point, and villages only a story, whose `pointId` is
 * null.
 */
export function tellRegion(
  maker: PointMaker,
  sites: readonly Site[],
  settlements: readonly Settlement[],
): Story[] {
  const stories: Story[] = [];
  // Five decimals of a degree are about a metre on the ground.
  const round = (v: number) => Math.round(v * 1e5) / 1e5;
  const tell = (id: string, pointId: string | null, title: Names, text: Names, at: Pt) =>
    stories.push({
      id: `story:${id}`,
      pointId,
      title,
      text,
      lat: round(toLat(at[1])),
      lon: round(toLon(at[0])),
    });

  for (const tale of TALES) {
    // Matches by object identity, so it relies on `placeSites` storing the very objects from
    // `TALES`. Tales that snap to a town were given no site there and take a plot from the maker
    // instead.
    const site = sites.find((s) => s.tale === tale);
    const at = site?.at ?? maker.plotNear(tale.near);
    const point = maker.addSight(
      tale.cat,
      tri(tale.name),
      KINDS[tale.cat] ?? names("место", "place", "สถานที่"),
      at,
      {
        id: tale.key,
        notable: true,
        descr: tri(tale.note),
        hours: HOURS[tale.cat],
      },
    );
    tell(tale.key, point.id, tri(tale.name), { ru: tale.ru, en: tale.en, th: tale.th }, at);
  }
  for (const site of sites) {
    if (site.pierOf)
      maker.addSight(
        "transport",
        local("Пристань {}", "{} Pier", "ท่าเรือ{}", site.pierOf),
        KINDS.transport as Names,
        site.at,
        { hours: "Mo-Su 05:00-20:00" },
      );
    if (site.beachOf)
      maker.addSight(
        "beach",
        local("Пляж {}", "{} Beach", "หาด{}", site.beachOf),
        KINDS.beach as Names,
        site.at,
        {},
      );
  }

  // Villages with the fewest tales to choose from choose first.
  const left = [...VILLAGE_TALES];
  // `filter` makes a new array, so the sorting and shifting below leave the caller's settlements
  // untouched.
  const open = settlements.filter((s) => s.kind === "village");
  while (open.length > 0) {
    // Reads `left` afresh at each call, so the counts fall as tales are taken. That is why the
    // sort is repeated for each village: one with a single fitting tale goes before one with
    // three.
    const choices = (s: Settlement) => left.filter((t) => t.for.includes(s.character));
    open.sort((a, b) => choices(a).length - choices(b).length);
    const village = open.shift() as Settlement;
    const tale = choices(village)[0];
    // The village has already been shifted out, so skipping it still brings the loop to its end;
    // it simply gets no story.
    if (!tale) continue;
    // Taking the tale out of `left` means no two villages tell the same one.
    left.splice(left.indexOf(tale), 1);
    // The replacement is a function so that a `$` in a name would be inserted as it is, not read
    // as a pattern.
    const text = (lang: keyof Names) => tale[lang].replaceAll("{v}", () => village.name[lang]);
    tell(village.key, null, tri(tale.title), { ru: text("ru"), en: text("en"), th: text("th") }, village.at);
  }
  return stories;
}

/** The settlement's name without what it says about being a village, a beach or a bay. */
function local(ru: string, en: string, th: string, s: Settlement): Names {
  // The two prefixes are stripped in this order, so "Ban Hat X" becomes "X", while "Hat Ban X"
  // keeps its "Ban".
  const bare = {
    ru: s.name.ru.replace(/^Бан /, "").replace(/^Хат /, ""),
    en: s.name.en.replace(/^Ban /, "").replace(/^Hat /, ""),
    th: s.name.th.replace(/^บ้าน/, "").replace(/^หาด/, ""),
  };
  return { ru: ru.replace("{}", bare.ru), en: en.replace("{}", bare.en), th: th.replace("{}", bare.th) };
}
