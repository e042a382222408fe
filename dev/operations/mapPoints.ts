// What the map draws itself over its tiles: points of interest and names.
import type { geoLabels, poisBox } from "../../src/map/api.ts";
import type { nearestName } from "../../src/places/api.ts";
import { labelsIn } from "../map/labels.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { isGone } from "../places/placeCards.ts";
import { pointsOf } from "../places/points.ts";
import { boxOf, countOf, langOf, listOf, positionOf } from "../query.ts";
import type { Box } from "../region/geo.ts";
import { places } from "../region/region.ts";
import type { Point } from "../region/types.ts";
import { isHighlighted } from "./highlights.ts";

/** A busy street must not take the place of all the land around it: the box is seen as so many squares. */
const SQUARES = 16;
/** Until the map is this near, only the best point of a piece of the screen of this size is worth its room. */
const CALM_BELOW_ZOOM = 14;
const PIECE = 84;
/** So much of the screen the name of a town takes up, and the point with its own name below it. */
const NAME = { aside: 104, above: 48, below: 32 };

const degreesPerPoint = (zoom: number): number => 360 / 512 / 2 ** zoom;

/** Leaves out what would crowd the names of towns, and each other. */
function calmed(points: readonly Point[], zoom: number): Point[] {
  const degrees = degreesPerPoint(zoom);
  const towns = places().filter(({ kind }) => kind !== "village" || zoom >= 11);
  const isClear = ({ lat, lon }: Point): boolean =>
    !towns.some((town) => {
      const up = (lat - town.lat) / degrees;
      return Math.abs(lon - town.lon) < NAME.aside * degrees && up < NAME.above && up > -NAME.below;
    });
  const taken = new Set<string>();
  return points.toSorted(byWeight).filter((point) => {
    const piece = [point.lat, point.lon].map((at) => Math.floor(at / (PIECE * degrees))).join();
    if (taken.has(piece) || !isClear(point)) return false;
    taken.add(piece);
    return true;
  });
}

const weightOf = ({ notable, rating = 0, ratingN = 0 }: Point): number =>
  (notable ? 100 : 0) + rating * Math.log10(1 + ratingN);

const byWeight = (a: Point, b: Point): number => weightOf(b) - weightOf(a);

/** The best of each square first, then the second best of each, and so on. */
function spread(points: readonly Point[], box: Box): { point: Point; round: number }[] {
  const taken = new Map<number, number>();
  return points
    .toSorted(byWeight)
    .map((point) => {
      const column = Math.floor(((point.lon - box.w) / (box.e - box.w)) * SQUARES);
      const row = Math.floor(((point.lat - box.s) / (box.n - box.s)) * SQUARES);
      const square = row * SQUARES + column;
      const round = taken.get(square) ?? 0;
      taken.set(square, round + 1);
      return { point, round };
    })
    .sort((a, b) => a.round - b.round);
}

export const mapPoints = {
  "GET /pois-box": ({ world, query }): ReplyOf<typeof poisBox> | Reply => {
    const box = boxOf(query);
    if (!box) return badRequest("bad_box");
    const lang = langOf(query.get("lang"));
    const cats = new Set(listOf(query.get("cats")));
    const limit = countOf(query, "limit", 400, 400);
    const found = pointsOf(world).in(box, ({ cat }) => cats.has(cat));
    const zoom = Number(query.get("z") ?? CALM_BELOW_ZOOM);
    const all = spread(zoom < CALM_BELOW_ZOOM ? calmed(found, zoom) : found, box);
    return {
      items: all.slice(0, limit).map(({ point: { id, cat, name, lat, lon }, round }) => ({
        id,
        cat,
        name: name[lang],
        lat,
        lon,
        hl: isHighlighted(world, id),
        dim: isGone(world, id),
        batch: round === 0 ? 1 : 2,
        badges: [],
        avatarUrl: null,
      })),
      more: all.length > limit,
    };
  },
  "GET /geo-labels": ({ query }): ReplyOf<typeof geoLabels> | Reply => {
    const box = boxOf(query);
    if (!box) return badRequest("bad_box");
    const zoom = Number(query.get("z"));
    return { features: labelsIn(box, langOf(query.get("lang")), zoom, countOf(query, "limit", 600, 600)) };
  },
  "GET /nearest-name": ({ world, query, headers }): ReplyOf<typeof nearestName> | Reply => {
    const lang = langOf(query.get("lang") ?? headers["accept-language"]?.slice(0, 2));
    const at = positionOf(query);
    if (!at) return badRequest("bad_position");
    const radiusM = Math.min(1000, Number(query.get("r")) || 60);
    const [nearest] = pointsOf(world).near(at.lat, at.lon, radiusM);
    if (!nearest) return {};
    const { id, name, cat, lat, lon } = nearest;
    return { id, name: name[lang], cat, lat, lon };
  },
} satisfies Operations;
