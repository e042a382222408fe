// Places and businesses as lists to browse.
import type { placesCat } from "../../src/places/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { pointsOf } from "../points.ts";
import { countOf, langOf, positionOf } from "../query.ts";
import { distanceM } from "../region/geo.ts";
import * as region from "../region/region.ts";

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

function rowOf(point: region.Point, lang: region.Lang) {
  const { id, cat, lat, lon, rating, ratingN, hours, phone, email, site } = point;
  return {
    id,
    name: point.name[lang],
    cat,
    lat,
    lon,
    badges: [],
    city: region.placeById(point.placeId)?.name[lang] ?? "",
    address: point.address[lang],
    descr: point.descr?.[lang] ?? "",
    businessType: point.what[lang],
    workingHours: hours ?? "",
    contacts: { phone, email, website: site },
    rating,
    ratingN,
  };
}

export const catalog = {
  "GET /places-cat": ({ world, query }): ReplyOf<typeof placesCat> => {
    const lang = langOf(query.get("lang"));
    const cat = query.get("cat") ?? "all";
    const at = positionOf(query);
    const points = pointsOf(world);
    const everywhere = { s: -90, w: -180, n: 90, e: 180 };
    const found =
      cat === "business"
        ? region.businesses().flatMap(({ id, slug, pointId, name, about, trade }) => {
            const point = points.get(pointId);
            return point ? [{ point: { ...point, id, name, descr: about, what: trade }, slug }] : [];
          })
        : points
            .in(everywhere, (point) => (cat === "all" ? SIGHTS.includes(point.cat) : point.cat === cat))
            .map((point) => ({ point, slug: undefined }));
    const rank = ({ point }: { point: region.Point }): number =>
      at ? distanceM(at.lat, at.lon, point.lat, point.lon) : -(point.rating ?? 0);
    const offset = countOf(query, "offset", 0, 100_000);
    const limit = countOf(query, "limit", 30, 100);
    return {
      items: found
        .sort((a, b) => rank(a) - rank(b))
        .slice(offset, offset + limit)
        .map(({ point, slug }) => ({
          ...rowOf(point, lang),
          ...(slug && { slug, cat: "business" }),
        })),
      total: found.length,
    };
  },
} satisfies Operations;
