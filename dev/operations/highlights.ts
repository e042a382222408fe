// Points that their owners have highlighted on the map, and how often people then look at them.
import type { poiHighlight, poiHighlights } from "../../src/ads/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { anybody, signedIn } from "../people/accounts.ts";
import { pointsOf } from "../places/points.ts";
import { inWorld } from "../world.ts";

const DAY_MS = 24 * 3600_000;
const DAYS_MAX = 30;

/** Until when, by point. */
const highlightsOf = inWorld(
  (world) =>
    new Map(
      ["museum-of-nets", "night-of-kites", "two-moons-bay"].map((id) => [id, world.nowMs() + 5 * DAY_MS]),
    ),
);
const seenOf = inWorld(() => [] as unknown[]);

/**
 * The moment of expiry no longer counts, and a point without an entry falls back to 0, which is
 * long past. Entries that have run out stay in the map, so this comparison and not their presence
 * decides.
 */
export const isHighlighted = (world: Parameters<typeof highlightsOf>[0], id: string): boolean =>
  (highlightsOf(world).get(id) ?? 0) > world.nowMs();

export const highlights = {
  "GET /poi-highlights": ({ world }): ReplyOf<typeof poiHighlights> => ({
    items: [...highlightsOf(world)].map(([id, until]) => ({ id, until })),
  }),
  "POST /svc/poi-highlight": signedIn(({ world, body }, account): ReplyOf<typeof poiHighlight> | Reply => {
    const id = String(body["poiId"]);
    // More than 30 days is cut, not refused: 45 becomes 30. What is no number stays NaN here.
    const days = Math.min(DAYS_MAX, Number(body["days"]));
    // Written as a negation because NaN fails each comparison, so NaN is refused along with
    // negative numbers.
    if (!pointsOf(world).get(id) || !(days >= 0)) return badRequest("bad_request");
    if (!account.owner) return { error: "forbidden" };
    // Zero days ends a highlight at once, and the answer has no end date.
    if (days === 0) {
      highlightsOf(world).delete(id);
      return { ok: true };
    }
    // Counted from now and put in place of the old end: 3 days for a point with 5 left leaves 3.
    const until = world.nowMs() + days * DAY_MS;
    highlightsOf(world).set(id, until);
    return { ok: true, until };
  }),
  "POST /svc/hl-events": anybody(({ world, body }) => {
    if (Array.isArray(body["events"])) seenOf(world).push(...body["events"]);
    return { ok: true };
  }),
} satisfies Operations;
