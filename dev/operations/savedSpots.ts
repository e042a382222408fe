// The spots that people save for themselves, and the points that they add for all.
import type { Favorite, favoriteDelete, favoriteSave, favorites, poiAdd } from "../../src/places/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { type Account, identified, takeOne } from "../people/accounts.ts";
import { CATEGORIES } from "../places/categories.ts";
import { addPoint, inAll, pointsOf } from "../places/points.ts";
import { positionIn } from "../query.ts";
import { distanceM, type LatLon } from "../region/geo.ts";
import * as region from "../region/region.ts";
import { inWorld, type World } from "../world.ts";

/**
 * A saved spot must have coordinates: `isAt` measures from them when a new position is compared
 * with the old ones.
 */
type Saved = Favorite & LatLon;

/** By account, the latest first. */
const savedOf = inWorld(() => new Map<string, Saved[]>());

/** Gives how many there were. */
export function forgetSpots(world: World, { id }: Account): number {
  // Read before the delete, as a Map's `delete` tells only whether there was an entry. An account
  // without spots counts as 0.
  const count = savedOf(world).get(id)?.length ?? 0;
  savedOf(world).delete(id);
  return count;
}

/** All that one has becomes another's. */
export function handOverSpots(world: World, from: Account, to: Account): void {
  // The spots of `from` go before those of `to`, so the latest come first only within each half,
  // and doubles stay. The two accounts must differ: with one id for both, the last line would
  // delete the joined list.
  const saved = savedOf(world);
  saved.set(to.id, [...(saved.get(from.id) ?? []), ...(saved.get(to.id) ?? [])]);
  saved.delete(from.id);
}

const SAME_SPOT_M = 30;
const POINTS_A_DAY = 20;
const LABEL_CHARS = 120;

/**
 * The limit is inclusive: exactly 30 m apart is still the same spot.
 */
const isAt = (a: LatLon, b: LatLon): boolean => distanceM(a.lat, a.lon, b.lat, b.lon) <= SAME_SPOT_M;

/**
 * A place outside any locality is named by its district, and one without either gets an empty
 * string.
 */
const cityAt = ({ lat, lon }: LatLon): string => {
  const { locality, district } = region.adminAt(lat, lon);
  return (locality ?? district)?.name.en ?? "";
};

export const savedSpots = {
  "POST /svc/favorites": identified(({ world, body }, { id }): ReplyOf<typeof favorites> => {
    // A missing, zero or non-numeric limit becomes `undefined`, and with that `slice` returns the
    // whole list.
    const limit = Number(body["limit"]) || undefined;
    return { items: (savedOf(world).get(id) ?? []).slice(0, limit) };
  }),
  "POST /svc/favorite": identified((call, account): ReplyOf<typeof favoriteSave> | Reply => {
    const { id, label, dedup } = call.body;
    const at = positionIn(call.body);
    if (!at) return badRequest("bad_position");
    const saved = savedOf(call.world).get(account.id) ?? [];
    // The id decides first. Nearness counts only when `dedup` is asked for, so without it two
    // spots may lie at one place.
    const known =
      saved.find((spot) => spot.id === id) ?? (dedup ? saved.find((spot) => isAt(spot, at)) : undefined);
    const name = typeof label === "string" ? label.slice(0, LABEL_CHARS) : "";
    // A known spot keeps its id, city and coordinates, even when the call sends another position:
    // only the label can change. With `dedup` a label already there wins, so "Home" stays "Home"
    // when "Work" comes in. Without it, a spot found by id becomes "Work".
    const spot: Saved = known
      ? { ...known, label: dedup && known.label ? known.label : name }
      : { id: `fav:${crypto.randomUUID()}`, label: name, city: cityAt(at), ...at };
    // A changed spot keeps its place in the list, a new one goes to the front: this keeps the
    // latest first.
    savedOf(call.world).set(
      account.id,
      known ? saved.map((other) => (other === known ? spot : other)) : [spot, ...saved],
    );
    return { ok: true, favorite: spot };
  }),
  "POST /svc/favorite-delete": identified(({ world, body }, { id }): ReplyOf<typeof favoriteDelete> => {
    const saved = savedOf(world).get(id) ?? [];
    // An id that is not in the list changes nothing and gets the same empty reply.
    savedOf(world).set(
      id,
      saved.filter((spot) => spot.id !== body["id"]),
    );
    return {};
  }),
  "POST /poi/add": identified((call, account): ReplyOf<typeof poiAdd> | Reply => {
    const at = positionIn(call.body);
    const category = CATEGORIES.find(({ key }) => key === call.body["cat"]);
    if (!at || !category) return at ? badRequest("bad_cat") : badRequest("bad_position");
    if (!region.adminAt(at.lat, at.lon).province) return { error: "out of area" };
    const points = pointsOf(call.world);
    // Only a point of the same category counts as a double: a cafe may stand beside a fuel
    // station.
    const [same] = points.near(at.lat, at.lon, SAME_SPOT_M, ({ cat }) => cat === category.key);
    if (same) return { ok: true, id: same.id, dup: true };
    // Taken after the checks above, so a wrong request or a double uses up none of the day's 20.
    if (!takeOne(call.world, account, "points", POINTS_A_DAY)) return { error: "quota", max: POINTS_A_DAY };
    const id = `own:${crypto.randomUUID()}`;
    addPoint(call.world, { id, cat: category.key, name: inAll(""), what: category.label, ...at });
    return { ok: true, id };
  }),
} satisfies Operations;
