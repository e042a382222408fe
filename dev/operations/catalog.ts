// Places and businesses as lists to browse.
import type { CatalogItem, placesCat } from "../../src/places/api.ts";
import { view } from "../media/pictures.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { cardAtPoint, inLang } from "../places/placeCards.ts";
import { pointsOf } from "../places/points.ts";
import { countOf, langOf, positionOf } from "../query.ts";
import { distanceM } from "../region/geo.ts";
import * as region from "../region/region.ts";
import { shownBusinesses } from "../trade/businesses.ts";
import type { World } from "../world.ts";

/** Worth a way of its own. */
const SIGHTS = [
  "beach",
  "viewpoint",
  "waterfall",
  "national_park",
  "cave",
  "hot_spring",
  "historic",
  "museum",
];

/**
 * The handler sorts by distance, so a row must carry a position; an item without one has to be
 * dropped before it becomes a row.
 */
type Row = CatalogItem & { lat: number; lon: number };

/**
 * Picks the texts of one language. A point whose place is unknown gets an empty city, missing
 * hours become an empty text, and only a live photo is used, so a point without one has no photo
 * at all.
 */
function rowOf(world: World, point: region.Point, lang: region.Lang): Row {
  const { id, cat, lat, lon, rating, ratingN, hours, phone, email, site } = point;
  const { descr, photos } = cardAtPoint(world, point);
  return {
    id,
    name: point.name[lang],
    cat,
    lat,
    lon,
    badges: [],
    city: region.placeById(point.placeId)?.name[lang] ?? "",
    address: point.address[lang],
    descr: inLang(descr, lang),
    photo: photos.find(({ isLive }) => isLive)?.id,
    businessType: point.what[lang],
    workingHours: hours ?? "",
    contacts: { phone, email, website: site },
    rating,
    ratingN,
  };
}

/** Far from the region; one of the cameras that the app knows by itself looks at it. */
const PATONG = { id: "patong", cat: "beach", lat: 7.8966, lon: 98.2959, rating: 4.9, ratingN: 8120 };
const patong = (lang: region.Lang): Row => ({
  ...PATONG,
  name: { ru: "Патонг", en: "Patong Beach", th: "หาดป่าตอง" }[lang],
  photo: view(7),
});

function placesIn(world: World, cat: string, lang: region.Lang): Row[] {
  // "all" stands for the categories in SIGHTS and not for everything on the map; another value
  // must equal the category exactly.
  const isWanted = (its: string): boolean => (cat === "all" ? SIGHTS.includes(its) : its === cat);
  const found = pointsOf(world).where((point) => isWanted(point.cat));
  // Patong is no point of the region, so it is added by hand where beaches are wanted: for "beach"
  // and "all", but not for "museum". The spread also makes a new array, which the handler may sort
  // in place.
  return [...found.map((point) => rowOf(world, point, lang)), ...(isWanted("beach") ? [patong(lang)] : [])];
}

/**
 * Each business gives one row or, through the empty array, none.
 */
const businessesIn = (world: World, lang: region.Lang): Row[] =>
  shownBusinesses(world).flatMap(({ id, drawn, profile }) => {
    const { contacts, photos, bannerUrl, badges, slug } = profile;
    const { lat, lng: lon } = contacts ?? {};
    // Without both coordinates there is nothing to measure a distance from. Zero counts as missing
    // too.
    if (!lat || !lon) return [];
    // The region's own names exist in every language, what people write in one.
    const isRenamed = !drawn || !Object.values(drawn.name).includes(profile.businessName ?? "");
    // A business that still has one of its drawn names gets its texts in the asked language; a
    // renamed one shows the profile as written. An empty banner falls back to the first photo, and
    // a leading "/ph/" is cut off.
    return {
      id,
      slug,
      name: isRenamed ? profile.businessName : drawn.name[lang],
      cat: "business",
      lat,
      lon,
      photo: (bannerUrl || photos?.[0])?.replace(/^\/ph\//, ""),
      badges,
      city: profile.city,
      address: profile.address,
      descr: isRenamed ? profile.description : drawn.about[lang],
      businessType: isRenamed ? profile.businessType : drawn.trade[lang],
      workingHours: profile.workingHours,
      contacts,
    } as Row;
  });

export const catalog = {
  "GET /places-cat": ({ world, query }): ReplyOf<typeof placesCat> => {
    const lang = langOf(query.get("lang"));
    const cat = query.get("cat") ?? "all";
    const at = positionOf(query);
    const found = cat === "business" ? businessesIn(world, lang) : placesIn(world, cat, lang);
    // The smaller rank comes first. With a position it is the distance in metres; without one it
    // is the negated rating, so 4.9 becomes -4.9 and goes before 4.5. Businesses carry no rating
    // here, all rank equal, and so keep the order they came in.
    const rank = ({ lat, lon, rating }: Row): number =>
      at ? distanceM(at.lat, at.lon, lat, lon) : -(rating ?? 0);
    const offset = countOf(query, "offset", 0, 100_000);
    const limit = countOf(query, "limit", 30, 100);
    // The sort must come before the cut, or pages would overlap. Offset 60 with limit 30 gives the
    // rows 60 to 89, counted from zero, while the total still counts every match.
    const items = found.sort((a, b) => rank(a) - rank(b)).slice(offset, offset + limit);
    return { items, total: found.length };
  },
} satisfies Operations;
