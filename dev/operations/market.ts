// The market: what people sell, who may, and what becomes of it.
import type * as api from "../../src/market/api.ts";
import { keepPicture, picturesOf, showPicture } from "../media/pictures.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { Reply } from "../operation.ts";
import { type Account, accountOf, identified, signedIn, takeOne } from "../people/accounts.ts";
import { rightOf } from "../places/placeCards.ts";
import { langOf, positionIn, positionOf } from "../query.ts";
import { CATEGORIES } from "../texts/listingTexts.ts";
import {
  cardOf,
  categoryOf,
  isOnSale,
  LIFE_MS,
  type Listing,
  listingsOf,
  looseOf,
  newListing,
  rowOf,
  statusOf,
} from "../trade/listings.ts";
import { inWorld, type World } from "../world.ts";

const PAGE = 20;
const PHOTOS = 8;
/**
 * 1,536,000 bytes, handed to keepPicture as the limit for one upload.
 */
const PHOTO_BYTES = 1500 * 1024;
/**
 * Room for three full listings of 8 photos that are not yet published.
 */
const LOOSE_PHOTOS = 24;
const LIVE = 20;
const A_DAY = 10;
const RENEWALS = 3;
const SAVED = 200;
/**
 * Counted in different accounts, as reportedBy holds each account once.
 */
const REPORTS_TO_HIDE = 3;
const HOUR_MS = 3600_000;

/**
 * Baht for one unit of each currency, so that prices can be compared: 100 USD count as 3500, 5000
 * RUB as 2000. A currency not named here is taken as baht.
 */
const THB: Readonly<Record<string, number>> = { THB: 1, USD: 35, EUR: 38, RUB: 0.4 };
const inBaht = ({ price, cur, priceType }: Listing): number =>
  priceType === "free" ? 0 : price * (THB[cur] ?? 1);

type Search = (listing: Listing) => boolean;

/** A number of the query; the app sends none that cannot be read. */
const bound = (query: URLSearchParams, name: string, otherwise: number): number =>
  Number(query.get(name) ?? otherwise);
/**
 * Both ends are included, and a bound that is not sent is infinite. A value that is NaN fails even
 * against infinite bounds, so callers must know that there is something to compare.
 */
const within = (query: URLSearchParams, name: string, value: number): boolean =>
  value >= bound(query, `${name}_min`, Number.NEGATIVE_INFINITY) &&
  value <= bound(query, `${name}_max`, Number.POSITIVE_INFINITY);

function searchFor({ query }: Call): Search {
  // Each word has to occur somewhere in the title or description, also inside a longer word. An
  // empty search leaves no words, and then every text fits.
  const words = (query.get("q") ?? "").toLowerCase().split(/\s+/).filter(Boolean);
  // A parameter that was not sent fits everything. One that was sent has to be equal, so a listing
  // whose condition is null drops out of a search by condition.
  const same = (name: string, value: unknown) => !query.has(name) || query.get(name) === value;
  // Looked up once for the whole search. Without a known category there are no fields, and
  // parameters that begin with a_ have no effect.
  const fields = categoryOf(query.get("cat"))?.attrs ?? [];
  return (listing) => {
    const { title, descr, cat, cond, cur, attrs } = listing;
    const text = `${title} ${descr}`.toLowerCase();
    return (
      words.every((word) => text.includes(word)) &&
      same("cat", cat) &&
      same("cond", cond) &&
      same("cur", cur) &&
      within(query, "price", inBaht(listing)) &&
      fields.every(({ key, type }) => {
        const name = `a_${key}`;
        // Asks for a bound first, because a listing without this field gives NaN and would fail
        // even when nobody searched by it. Once a bound is sent, such listings do drop out.
        if (type === "num")
          return (
            !(query.has(`${name}_min`) || query.has(`${name}_max`)) || within(query, name, Number(attrs[key]))
          );
        // Other fields match by a part of their text. Yes-or-no fields are kept as 1 or 0, so the
        // query has to send those digits.
        const wanted = query.get(name)?.toLowerCase();
        return (
          wanted === undefined ||
          String(attrs[key] ?? "")
            .toLowerCase()
            .includes(wanted)
        );
      })
    );
  };
}

function page(call: Call): ReplyOf<typeof api.list> {
  const { world, query } = call;
  const from = positionOf(query);
  const radiusKm = bound(query, "r_km", Number.POSITIVE_INFINITY);
  const isWanted = searchFor(call);
  // A row without a distance counts as infinitely far: it sorts last and fits no finite radius,
  // but stays when no radius is sent.
  const near = (item: api.ListingItem) => item.dist_km ?? Number.POSITIVE_INFINITY;
  const found = [...listingsOf(world).values()]
    .filter((listing) => isOnSale(world, listing) && isWanted(listing))
    .map((listing) => ({ listing, item: rowOf(world, null, listing, from) }))
    .filter(({ item }) => !from || near(item) <= radiusKm);
  // Prices are compared in baht, so a listing for 10 USD comes after one for 300 THB when the
  // cheapest are first.
  const orders: Record<string, (a: (typeof found)[number], b: (typeof found)[number]) => number> = {
    price_asc: (a, b) => inBaht(a.listing) - inBaht(b.listing),
    price_desc: (a, b) => inBaht(b.listing) - inBaht(a.listing),
    near: (a, b) => near(a.item) - near(b.item),
  };
  // Without a sort order, or with an unknown one, the newest come first.
  found.sort(orders[query.get("sort") ?? ""] ?? ((a, b) => b.listing.publishedMs - a.listing.publishedMs));
  // In this scene everything comes at once: the slice runs to the end, and infinity is never less
  // than the number found, so there is no next page.
  const size = world.scene === "busy-market" ? Number.POSITIVE_INFINITY : PAGE;
  // A position in the sorted list, not a time or an id. With 45 found the pages start at 0, 19 and
  // 38; the last has 7 rows and no next.
  const start = bound(query, "before", 0);
  const items = found.slice(start, start + size).map(({ item }) => item);
  // A page begins with the last row of the one before it, as when something came in between.
  return { items, next: start + size < found.length ? String(start + size - 1) : undefined };
}

function cardFor(world: World, me: Account | null, id: unknown): ReplyOf<typeof api.card> {
  const listing = listingsOf(world).get(String(id));
  const isThere = listing && listing.status !== "removed";
  // A hidden listing is still there for its seller, while a removed one is gone for the seller
  // too. For a caller without an account the id is undefined and equals no seller's.
  if (!isThere || (listing.status === "hidden" && listing.by !== me?.id)) return { error: "not_found" };
  return { item: cardOf(world, me, listing) };
}

/**
 * A listing that is unknown, removed or somebody else's gives null alike. The operations that
 * change a listing for its seller begin here, so ownership is checked in one place.
 */
const ownIn = ({ world, body }: Call, me: Account): Listing | null => {
  const listing = listingsOf(world).get(String(body["id"]));
  return listing?.by === me.id && listing.status !== "removed" ? listing : null;
};

/**
 * What counts against the limit of 20: listings that isOnSale accepts, not all that the person
 * ever made.
 */
const liveOf = (world: World, { id }: Account): Listing[] =>
  [...listingsOf(world).values()].filter((listing) => listing.by === id && isOnSale(world, listing));

/**
 * Functions here return this in place of a result, and callers tell the two apart by the presence
 * of "error". A result must therefore never have a field of that name.
 */
type Refused = { error: string; field?: string; max?: number; left?: number };
/**
 * What the phone may decide about a listing. The id, the seller and the time of publishing are
 * left to the server.
 */
type Content = Omit<Parameters<typeof newListing>[0], "id" | "by" | "publishedMs">;

/** The fields of the category as they are kept, or the one that is missing or does not fit. */
function attrsIn(
  cat: string,
  sent: Readonly<Record<string, unknown>>,
): Refused | { attrs: Listing["attrs"] } {
  // Filled by going through the category's own fields, so anything else that was sent is dropped
  // without an error.
  const attrs: Record<string, string | number> = {};
  for (const { key, type, req, values } of categoryOf(cat)?.attrs ?? []) {
    const value = sent[key];
    if (value === undefined || value === null || value === "") {
      // A yes-or-no field may be missing even when it is required; it is then not stored at all.
      if (req && type !== "bool") return { error: "attr_required", field: key };
    } else if (type === "num") {
      // Only a real number passes: 12 is kept, "12" is refused.
      if (typeof value !== "number" || value < 0) return { error: "attr_invalid", field: key };
      attrs[key] = value;
    } else if (type === "bool") attrs[key] = [true, 1, "1", "true"].includes(value as string) ? 1 : 0;
    else if (type === "enum" && !values?.includes(String(value)))
      return { error: "attr_invalid", field: key };
    else attrs[key] = String(value);
  }
  return { attrs };
}

/** What a phone sends of a listing, or what is wrong with it. */
function contentIn(call: Call, me: Account, cat: string, before: Listing | null): Refused | Content {
  // The checks run in a fixed order and the first failure is the answer, so a phone hears of one
  // problem at a time. Nothing is changed here; both creating and updating write only after this
  // has succeeded.
  const { world, body } = call;
  const category = categoryOf(cat);
  if (!category) return { error: "bad_category" };
  const [title, priceType] = [String(body["title"] ?? "").trim(), String(body["price_type"])];
  // Measured after trimming, so spaces around a title do not help it reach three characters.
  if (title.length < 3 || title.length > 80) return { error: "bad_title" };
  // Whatever price was sent with a free listing is ignored and kept as 0.
  const price = priceType === "free" ? 0 : body["price"];
  if (typeof price !== "number" || !(price >= 0)) return { error: "bad_price" };
  // Null means that the category knows no condition, an empty string that it needs one and none
  // was sent. Only the second is refused.
  const cond = category.cond ? String(body["cond"] ?? "") : null;
  if (cond === "") return { error: "bad_cond" };
  const fields = attrsIn(cat, (body["attrs"] ?? {}) as Record<string, unknown>);
  if ("error" in fields) return fields;
  const at = positionIn(body);
  if (!at) return { error: "bad_location" };
  const ids = Array.isArray(body["photos"]) ? body["photos"].map(String) : [];
  if (ids.length === 0) return { error: "photo_required" };
  if (ids.length > PHOTOS) return { error: "too_many_photos", max: PHOTOS };
  const loose = new Set(looseOf(world, me));
  const photos = ids.map((id) => {
    // A photo already in the listing keeps its entry. Any other has to be among the caller's loose
    // ones, which keeps out unknown ids and other people's pictures.
    const known = before?.photos.find((photo) => photo.id === id);
    const { w = 0, h = 0 } = picturesOf(world).get(id) ?? {};
    return known ?? (loose.has(id) ? { id, w, h } : null);
  });
  // One photo that does not fit refuses the whole set, so a listing is never saved with fewer
  // pictures than were sent.
  if (!photos.every((photo) => photo !== null)) return { error: "bad_photos" };
  // A long description is cut to 2000 characters without an error, unlike a title that is too
  // long.
  const [descr, cur] = [String(body["descr"] ?? "").slice(0, 2000), String(body["cur"])];
  return { cat, title, descr, price, cur, priceType, cond, photos, at, ...fields };
}

/** By the ids under which phones sent them. */
const createdBy = inWorld(() => new Map<string, Listing>());

const noRight = (me: Account): Refused => ({ error: "no_right", left: rightOf(me).left });

/** By account: what each of the listings cost when it was saved. */
const savedOf = inWorld(() => new Map<string, Map<string, number | undefined>>());
/**
 * Puts a new map into the world on first use, so what a caller adds to the returned map is kept.
 */
const savedBy = (world: World, { id }: Account) => {
  const its = savedOf(world).get(id) ?? new Map<string, number | undefined>();
  savedOf(world).set(id, its);
  return its;
};

/**
 * For each action, the states it may start from and the change it makes. The states are those that
 * statusOf works out, not the stored status. No action starts from "removed", so removing is
 * final.
 */
const ACTIONS: Readonly<
  Record<string, { from: readonly string[]; act: (listing: Listing, untilMs: number) => void }>
> = {
  reserve: {
    from: ["live"],
    act: (listing, untilMs) => {
      // Only a time is written and the stored status stays as it was. Undoing the reservation
      // therefore just sets the time back to 0.
      listing.reservedUntilMs = untilMs;
    },
  },
  unreserve: {
    from: ["reserved"],
    act: (listing) => {
      listing.reservedUntilMs = 0;
    },
  },
  sold: {
    from: ["live", "reserved"],
    act: (listing) => {
      listing.status = "sold";
    },
  },
  remove: {
    from: ["live", "reserved", "expired", "sold", "hidden"],
    act: (listing) => {
      // The listing stays in the map under its id. Code that reads listings has to leave out this
      // status itself.
      listing.status = "removed";
    },
  },
};

export const market = {
  "GET /market-cats": ({ query }): ReplyOf<typeof api.cats> => ({
    items: CATEGORIES.map(({ key, name, cond, attrs }) => ({
      key,
      name: name[langOf(query.get("lang"))],
      cond,
      attrs: attrs.map((attr) => ({
        unit: undefined,
        values: undefined,
        req: false,
        filter: false,
        ...attr,
      })),
    })),
  }),
  "GET /market-list": page,
  "GET /market-card": ({ world, query }) => cardFor(world, null, query.get("id")),
  "POST /svc/mk-card": identified(({ world, body }, me) => cardFor(world, me, body["id"])),
  "POST /svc/mk-right": identified(
    (_, me): ReplyOf<typeof api.right> => ({ ...rightOf(me), blocked: false }),
  ),
  "POST /svc/mk-create": signedIn((call, me): Refused | { id: string } => {
    const { world, body } = call;
    if (!rightOf(me).allowed) return noRight(me);
    // Joined with the account, so that two phones that chose the same client id do not get each
    // other's listing.
    const clientId = `${me.id} ${body["client_id"]}`;
    const known = createdBy(world).get(clientId);
    // On a repeat the photos already belong to the listing made the first time. Passing it along
    // lets them through even though they need not be loose any more.
    const content = contentIn(call, me, String(body["cat"]), known ?? null);
    if ("error" in content) return content;
    // A repeat changes nothing.
    if (known) return { id: known.id };
    // Comes after the answer to a repeat, so a phone at its limit can still learn the id of what
    // it created.
    if (liveOf(world, me).length >= LIVE) return { error: "live_cap", max: LIVE };
    // Last of the checks, so content or a limit that is refused does not use up one of the day's
    // 10.
    if (!takeOne(world, me, "listings", A_DAY)) return { error: "day_cap" };
    const id = crypto.randomUUID().slice(0, 8);
    const listing = newListing({ ...content, id, by: me.id, publishedMs: world.nowMs() });
    listingsOf(world).set(id, listing);
    // Remembered by client id only after the listing is stored, so a refused attempt can be
    // corrected and sent again under the same id.
    createdBy(world).set(clientId, listing);
    return { id };
  }),
  "POST /svc/mk-update": signedIn((call, me): ReplyOf<typeof api.update> => {
    const listing = ownIn(call, me);
    if (!listing) return { error: "not_found" };
    if (!rightOf(me).allowed) return noRight(me);
    const status = statusOf(call.world, listing);
    if (status === "hidden") return { error: "hidden" };
    // Reserved and expired listings may still be changed; a sold one may not.
    if (status === "sold") return { error: "bad_state" };
    // The category comes from the listing and not from the request, so an update cannot move it to
    // another one.
    const content = contentIn(call, me, listing.cat, listing);
    if ("error" in content) return content;
    // Writes into the same object that the maps hold, so the id, seller, publishing time, renewals
    // and reports are kept.
    Object.assign(listing, content);
    return {};
  }),
  "POST /svc/mk-status": signedIn((call, me): ReplyOf<typeof api.setStatus> => {
    const { world, body } = call;
    const listing = ownIn(call, me);
    if (!listing) return { error: "not_found" };
    const action = ACTIONS[String(body["action"])];
    // An unknown action has no states to start from and ends here too, with the same answer as an
    // action in the wrong state.
    if (!action?.from.includes(statusOf(world, listing))) return { error: "bad_state" };
    // The time is worked out for each action, but only reserving uses it. Without hours a
    // reservation lasts a day.
    action.act(listing, world.nowMs() + Number(body["hours"] ?? 24) * HOUR_MS);
    return {};
  }),
  "POST /svc/mk-renew": signedIn((call, me): ReplyOf<typeof api.renew> => {
    const { world } = call;
    const listing = ownIn(call, me);
    if (!listing) return { error: "not_found" };
    if (!["live", "reserved", "expired"].includes(statusOf(world, listing))) return { error: "bad_state" };
    if (listing.renewals >= RENEWALS) return { error: "renew_limit" };
    listing.renewals += 1;
    // Added to whichever is later, the old end or now. Renewing with two days left keeps those two
    // days, and an expired listing gets its full time from today.
    listing.expiresMs = Math.max(listing.expiresMs, world.nowMs()) + LIFE_MS;
    return {};
  }),
  "POST /svc/mk-mine": signedIn(({ world }, me): ReplyOf<typeof api.mine> => {
    // Looks at the stored status, so the seller also finds sold, hidden and expired listings here.
    const own = [...listingsOf(world).values()].filter(
      ({ by, status }) => by === me.id && status !== "removed",
    );
    own.sort((a, b) => b.publishedMs - a.publishedMs);
    return { items: own.map((listing) => rowOf(world, me, listing, null)) };
  }),
  "POST /svc/mk-fav": signedIn(({ world, body }, me): ReplyOf<typeof api.fav> => {
    const saved = savedBy(world, me);
    const listing = listingsOf(world).get(String(body["id"]));
    if (!listing) return { error: "not_found" };
    if (listing.by === me.id) return { error: "own_listing" };
    // Anything but true takes the listing off, also a missing value.
    if (body["on"] !== true) saved.delete(listing.id);
    else if (!saved.has(listing.id)) {
      if (saved.size >= SAVED) return { error: "fav_cap" };
      // The price is noted at the first saving. Saving again changes nothing, so a listing saved
      // at 900 and now at 700 still has 900 to compare with. A free one has no price to note.
      saved.set(listing.id, listing.priceType === "free" ? undefined : listing.price);
    }
    return { fav: saved.has(listing.id) };
  }),
  "POST /svc/mk-favs": signedIn(
    ({ world }, me): ReplyOf<typeof api.favs> => ({
      items: [...savedBy(world, me)].reverse().flatMap(([id, price_at_save]) => {
        // The saved map keeps the order of saving, and reversed it gives the latest first. A
        // listing that is removed or hidden is left out of the answer, but its entry stays in the
        // map.
        const listing = listingsOf(world).get(id);
        if (!listing || ["removed", "hidden"].includes(listing.status)) return [];
        return [{ ...rowOf(world, me, listing, null), price_at_save }];
      }),
    }),
  ),
  "POST /svc/mk-report": signedIn(({ world, body }, me): ReplyOf<typeof api.report> => {
    const listing = listingsOf(world).get(String(body["id"]));
    if (!listing) return { error: "not_found" };
    if (listing.by === me.id) return { error: "own_listing" };
    // Read before the account is added; afterwards it would always be true.
    const again = listing.reportedBy.has(me.id);
    listing.reportedBy.add(me.id);
    // The same person reporting three times counts once. The third different account hides the
    // listing, provided its stored status is "live": a sold one keeps its status.
    if (listing.reportedBy.size >= REPORTS_TO_HIDE && listing.status === "live") listing.status = "hidden";
    return { again };
  }),
  "POST /svc/mk-photo-up": signedIn((call, me): Refused | { id: string } => {
    const { world, bytes } = call;
    if (!rightOf(me).allowed) return noRight(me);
    const pictures = picturesOf(world);
    const loose = looseOf(world, me);
    // A phone that never heard the answer sends the same picture again.
    const known = loose.find((id) => pictures.get(id)?.jpeg.equals(bytes));
    // Answered before the limit is checked, so a repeat gets its id even when 24 photos are
    // waiting.
    if (known) return { id: known };
    // Compares the bytes with the pictures of all other accounts, so only an exact copy is
    // noticed.
    const isElsewhere = [...pictures.values()].some(({ by, jpeg }) => by !== me.id && jpeg.equals(bytes));
    if (isElsewhere) return { error: "photo_taken" };
    if (loose.length >= LOOSE_PHOTOS) return { error: "quota" };
    const picture = keepPicture(call, me, PHOTO_BYTES);
    return "error" in picture ? picture : { id: picture.id };
  }),
  /** Until its listing is published, a photo is for who took it. */
  "GET /mkph/": (call) => {
    const { world, rest } = call;
    const picture = picturesOf(world).get(rest);
    const me = accountOf(call);
    const isShown = [...listingsOf(world).values()].some(
      ({ status, photos }) =>
        status !== "removed" && status !== "hidden" && photos.some(({ id }) => id === rest),
    );
    // A missing picture also goes to showPicture, so the answer for it is made there. The
    // not_found here is for pictures that exist but are not for this caller, such as those of a
    // hidden listing.
    return !picture || isShown || picture.by === me?.id
      ? showPicture(call)
      : new Reply(404, { error: "not_found" });
  },
} satisfies Operations;
