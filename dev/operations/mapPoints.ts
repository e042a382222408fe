// What the map draws itself over its tiles: points of interest and names.
import type { LabelsReply, PoisReply } from "../../src/map/api.ts";
import { labelsIn } from "../map/labels.ts";
import { type Operations, Reply } from "../operation.ts";
import { pointsOf } from "../points.ts";
import { boxOf, countOf, langOf, listOf, positionOf } from "../query.ts";
import type { Box } from "../region/geo.ts";
import type { Point } from "../region/types.ts";
import { isHighlighted } from "./highlights.ts";

const badBox = () => new Reply(400, { error: "bad_box" });

/** A busy street must not take the place of all the land around it: the box is seen as so many squares. */
const SQUARES = 16;

const weightOf = ({ notable, rating = 0, ratingN = 0 }: Point): number =>
  (notable ? 100 : 0) + rating * Math.log10(1 + ratingN);

/** The best of each square first, then the second best of each, and so on. */
function spread(points: readonly Point[], box: Box): { point: Point; round: number }[] {
  const taken = new Map<number, number>();
  return points
    .toSorted((a, b) => weightOf(b) - weightOf(a))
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
  "GET /pois-box": ({ world, query }): PoisReply | Reply => {
    const box = boxOf(query);
    if (!box) return badBox();
    const lang = langOf(query.get("lang"));
    const cats = new Set(listOf(query.get("cats")));
    const limit = countOf(query, "limit", 400, 400);
    const all = spread(
      pointsOf(world).in(box, ({ cat }) => cats.has(cat)),
      box,
    );
    return {
      items: all.slice(0, limit).map(({ point: { id, cat, name, lat, lon }, round }) => ({
        id,
        cat,
        name: name[lang],
        lat,
        lon,
        hl: isHighlighted(world, id),
        dim: false,
        batch: round === 0 ? 1 : 2,
        badges: [],
        avatarUrl: null,
      })),
      more: all.length > limit,
    };
  },
  "GET /geo-labels": ({ query }): LabelsReply | Reply => {
    const box = boxOf(query);
    if (!box) return badBox();
    const zoom = Number(query.get("z"));
    return { features: labelsIn(box, langOf(query.get("lang")), zoom, countOf(query, "limit", 600, 600)) };
  },
  "GET /nearest-name": ({ world, query, headers }) => {
    const lang = langOf(query.get("lang") ?? headers["accept-language"]?.slice(0, 2));
    const at = positionOf(query);
    if (!at) return new Reply(400, { error: "bad_position" });
    const radiusM = Math.min(1000, Number(query.get("r")) || 60);
    const [nearest] = pointsOf(world).near(at.lat, at.lon, radiusM);
    if (!nearest) return {};
    const { id, name, cat, lat, lon } = nearest;
    return { id, name: name[lang], cat, lat, lon };
  },
} satisfies Operations;
