// What lies around somebody who drives: for the voice guide, for the search by category and for lists.
import type { NearbyReply, services } from "../../src/guide/api.ts";
import type { NearCatItem, nearCat } from "../../src/places/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { CATEGORIES } from "../places/categories.ts";
import { pointsOf } from "../places/points.ts";
import { countOf, langOf, latLonOf, listOf, positionOf } from "../query.ts";
import { bearingDeg, distanceM, type LatLon } from "../region/geo.ts";
import * as region from "../region/region.ts";
import type { Spots } from "../region/spots.ts";
import { distanceText } from "../region/wordings.ts";

/**
 * Its distance and bearing are measured from the centre of the search that found it, which matters
 * in `pointsFor`.
 */
type NearPoint = region.Near<region.Point>;
type NearbyItem = NonNullable<NearbyReply["items"]>[number];

const emojiOf = (cat: string): string => CATEGORIES.find(({ key }) => key === cat)?.emoji ?? "📍";
/**
 * Gives the categories to look for when a request names none.
 */
const catsIn = (group: "stream" | "service"): Set<string> =>
  new Set(CATEGORIES.filter((category) => category.group === group).map(({ key }) => key));

/** In town there are more than anybody can be told of, in the country one looks farther. */
function around(
  points: Spots<region.Point>,
  at: LatLon,
  cats: ReadonlySet<string>,
  limit: number,
): NearPoint[] {
  // Each wider circle replaces the result of the one before, which it contains. With 3 points
  // within 1500 m and 9 within 5000 m, the nine are returned and 20 km is not tried. If even the
  // widest has fewer than 8, those few are the answer.
  let found: NearPoint[] = [];
  for (const radiusM of [1500, 5000, 20_000]) {
    found = points.near(at.lat, at.lon, radiusM, ({ cat }) => cats.has(cat));
    if (found.length >= 8) break;
  }
  return found.slice(0, limit);
}

const AROUND_MAX = 60;
/**
 * Holds for each position on the way, not for the whole way.
 */
const AHEAD_MAX = 15;
const AHEAD_M = 1000;

/**
 * Turns a found point into what the app shows, in one language. `label` and `what` carry the same
 * text, and distance and bearing are rounded to whole numbers.
 */
const itemOf = (point: NearPoint, lang: region.Lang): NearbyItem => ({
  id: point.id,
  lat: point.lat,
  lon: point.lon,
  cat: point.cat,
  name: point.name[lang],
  label: point.what[lang],
  what: point.what[lang],
  m: Math.round(point.distanceM),
  bearing: Math.round(point.bearingDeg),
  emoji: emojiOf(point.cat),
  dist: distanceText(point.distanceM, lang),
});

/** Around the position, then along the way ahead, so that the guide has something to tell without a signal. */
function pointsFor(points: Spots<region.Point>, at: LatLon, ahead: readonly LatLon[], cats: Set<string>) {
  // Keyed by id, so that a point near several positions on the way appears once. A Map keeps the
  // order of insertion: what lies around comes first, then what lies ahead, in the order of the
  // way.
  const found = new Map(around(points, at, cats, AROUND_MAX).map((point) => [point.id, point]));
  for (const there of ahead) {
    for (const point of points
      .near(there.lat, there.lon, AHEAD_M, ({ cat }) => cats.has(cat))
      .slice(0, AHEAD_MAX)) {
      const { lat, lon } = point;
      // The first entry stays, as its distance already counts from the driver.
      if (found.has(point.id)) continue;
      // `near` measured from the position on the way, but the listener is at `at`, so distance and
      // bearing are computed anew from there.
      found.set(point.id, {
        ...point,
        distanceM: distanceM(at.lat, at.lon, lat, lon),
        bearingDeg: bearingDeg(at.lat, at.lon, lat, lon),
      });
    }
  }
  return [...found.values()];
}

const PLACES_M = 4000;
const STORY_M = 2500;
/** So far one drives until another story is offered: the server does not know which were told. */
const STORY_TURNS_DEG = 0.004;

/**
 * Picks one of up to three stories by position alone, so the same place gives the same story and
 * driving on changes it.
 */
function storyAt({ lat, lon }: LatLon, lang: region.Lang): NearbyReply["story"] {
  const near = region.storiesNear(lat, lon, STORY_M).slice(0, 3);
  // At 12.5, 102.0 this is 3125 + 25500 = 28625, and with three stories the remainder 2 picks the
  // third. A step of 0.004 degrees north gives 28626 and so the first. `Math.abs` keeps the index
  // from going negative.
  const turn = Math.abs(Math.round(lat / STORY_TURNS_DEG) + Math.round(lon / STORY_TURNS_DEG));
  // Without stories nearby the remainder by 0 is NaN, and indexing with it gives undefined, which
  // the next line handles.
  const story = near[turn % near.length];
  if (!story) return undefined;
  return {
    title: story.title[lang],
    text: story.text[lang],
    m: Math.round(story.distanceM),
    bearing: Math.round(story.bearingDeg),
    dist: distanceText(story.distanceM, lang),
  };
}

function nearbyReply(
  points: Spots<region.Point>,
  at: LatLon,
  ahead: readonly LatLon[],
  cats: Set<string>,
  lang: region.Lang,
): NearbyReply {
  const { locality, district, province } = region.adminAt(at.lat, at.lon);
  // The reply shows the road's name, or its `ref` when it has no name, or an empty string when no
  // road was found.
  const road = region.roadAt(at.lat, at.lon, 40)?.road;
  // From the smallest area to the largest, without the missing ones. `where` takes the first two
  // different names, so a town called like its district is not said twice.
  const areas = [locality, district, province].flatMap((area) => area?.name[lang] ?? []);
  const story = storyAt(at, lang);
  return {
    items: pointsFor(points, at, ahead, cats).map((point) => itemOf(point, lang)),
    where: [...new Set(areas)].slice(0, 2).join(", "),
    road: road?.name[lang] || road?.ref || "",
    admin: {
      ...(locality && { locality: locality.name[lang], pop: locality.population }),
      ...(district && { district: district.name[lang] }),
      ...(province && { province: province.name[lang] }),
    },
    places: region.placesNear(at.lat, at.lon, PLACES_M).map((place) => ({
      id: place.id,
      name: place.name[lang],
      kind: place.kindWord[lang],
      m: Math.round(place.distanceM),
      bearing: Math.round(place.bearingDeg),
      pop: place.population,
      dist: distanceText(place.distanceM, lang),
    })),
    ...(story && { story }),
  };
}

const SERVICES = 12;

/** The nearest of each kind first: four cash machines in a row help nobody. */
function variedServices(points: readonly NearPoint[]): NearPoint[] {
  // `isFirst` both asks and records: `add` returns the set, which is truthy, so the first point of
  // a category gives true and later ones false. It must therefore run once for each point, in
  // order, as `groupBy` does. For atm, atm, fuel, atm the result is atm, fuel, atm, atm.
  const seen = new Set<string>();
  const isFirst = ({ cat }: NearPoint) => !seen.has(cat) && Boolean(seen.add(cat));
  // `groupBy` makes no key for an empty group, hence the defaults.
  const { first = [], more = [] } = Object.groupBy(points, (point) => (isFirst(point) ? "first" : "more"));
  return [...first, ...more].slice(0, SERVICES);
}

/** Ways to more places than these would take too long. */
const ROUTED_MAX = 24;

export const surroundings = {
  "GET /nearby": ({ world, query }): NearbyReply | Reply => {
    const at = positionOf(query);
    if (!at) return badRequest("bad_position");
    const cats = listOf(query.get("cats"));
    // Positions are divided by ";". A piece that is no position is skipped and does not fail the
    // request.
    const ahead = (query.get("route") ?? "").split(";").flatMap((text) => latLonOf(text) ?? []);
    const wanted = cats.length ? new Set(cats) : catsIn("stream");
    return nearbyReply(pointsOf(world), at, ahead, wanted, langOf(query.get("lang")));
  },
  "GET /services": ({ world, query }): ReplyOf<typeof services> | Reply => {
    const at = positionOf(query);
    if (!at) return badRequest("bad_position");
    const cats = listOf(query.get("cats"));
    const wanted = cats.length ? new Set(cats) : catsIn("service");
    const lang = langOf(query.get("lang"));
    // Far more than the reply holds, so that a rare kind behind many of a common one still gets
    // among the 12.
    const found = around(pointsOf(world), at, wanted, 200);
    return { items: variedServices(found).map((point) => itemOf(point, lang)) };
  },
  "GET /near-cat": ({ world, query }): ReplyOf<typeof nearCat> | Reply => {
    const at = positionOf(query);
    if (!at) return badRequest("bad_position");
    const lang = langOf(query.get("lang"));
    // Zero, a missing value or a word gives 15 minutes, and more than 120 is cut.
    const mins = Math.min(120, Number(query.get("mins")) || 15);
    // The faster of the two speeds counts, but never less than 40, so that standing still does not
    // shrink the circle to nothing.
    const kmh = Math.max(40, Number(query.get("kmh")) || 0, Number(query.get("cruise")) || 0);
    // 15 minutes at 40 km/h make 10,000 m. That is a straight line, so the real way is checked for
    // each point below.
    const radiusM = (mins / 60) * kmh * 1000;
    const limit = countOf(query, "limit", 12, 50);
    const near = pointsOf(world).near(at.lat, at.lon, radiusM, ({ cat }) => cat === query.get("cat"));
    // More candidates than `limit` are routed when it is small, as some drop out: for 12 wanted,
    // up to 24 are tried.
    const items = near
      .slice(0, Math.max(limit, ROUTED_MAX))
      .flatMap((point): (NearCatItem & { mins: number })[] => {
        const way = region.route({ from: at, to: point });
        // Drops what no road leads to and what takes longer than the minutes asked for.
        if (!way || way.durationS > mins * 60) return [];
        const { id, cat, lat, lon } = point;
        return [
          {
            id,
            name: point.name[lang],
            label: point.what[lang],
            cat,
            emoji: emojiOf(cat),
            lat,
            lon,
            mins: Math.max(1, Math.round(way.durationS / 60)),
            dist: distanceText(way.lengthM, lang),
          },
        ];
      })
      .sort((a, b) => a.mins - b.mins);
    // Cut only after sorting by driving time, so the quickest to reach stay. `more` counts the
    // points in the circle, before any were dropped for their way.
    return { items: items.slice(0, limit), mins, radius: Math.round(radiusM), more: near.length > limit };
  },
} satisfies Operations;
