// What people of the region sell, and how buyers and sellers see it.
import type { Listing as ListingCard, ListingItem, MarketPhoto } from "../../src/market/api.ts";
import { picturesOf, thingOf } from "../media/pictures.ts";
import { type Account, accountBy, nameOf } from "../people/accounts.ts";
import { pageOf } from "../people/posts.ts";
import { distanceM, type LatLon } from "../region/geo.ts";
import { chance } from "../region/make/chance.ts";
import { people, placeById } from "../region/region.ts";
import { CATEGORIES, OFFERS, SCOOTERS } from "../texts/listingTexts.ts";
import { inWorld, type World } from "../world.ts";

/**
 * `status` keeps what somebody decided. That a listing is reserved or has expired is not stored:
 * statusOf works it out from `reservedUntilMs` and `expiresMs` when asked. Read `status` directly
 * and a listing past its time still looks "live".
 */
export interface Listing {
  id: string;
  /** An account's id. */
  by: string;
  cat: string;
  title: string;
  descr: string;
  price: number;
  cur: string;
  priceType: string;
  cond: string | null;
  attrs: Readonly<Record<string, string | number>>;
  photos: readonly MarketPhoto[];
  /** Where it really is. */
  at: LatLon;
  status: "live" | "sold" | "removed" | "hidden";
  reservedUntilMs: number;
  publishedMs: number;
  expiresMs: number;
  renewals: number;
  reportedBy: Set<string>;
}

const HOUR_MS = 3600_000;
export const LIFE_MS = 30 * 24 * HOUR_MS;
const OTHER_SCOOTERS = 300;
const MANY = 2000;

/**
 * Without such a person or place it falls back to a fixed point, so a listing has a position in
 * either case.
 */
const homeOf = (handle: string): LatLon => {
  const home = placeById(people().find((person) => person.handle === handle)?.placeId ?? "");
  return home ?? { lat: 12.578, lon: 101.902 };
};

/** Within a few kilometres, and always the same. */
function around({ lat, lon }: LatLon, seed: string, degrees: number): LatLon {
  // Latitude is drawn first, then longitude; swapping the two moves the listings. 0.01 degrees of
  // latitude are about 1.1 km, 0.06 about 6.7 km.
  const draw = chance(seed);
  return { lat: lat + draw.between(-degrees, degrees), lon: lon + draw.between(-degrees, degrees) };
}

type New = Pick<Listing, "id" | "by" | "cat" | "title" | "at" | "publishedMs"> & Partial<Listing>;

/**
 * `its` is spread last and wins over the defaults, `expiresMs` included; a key given as undefined
 * would wipe out its default too. The Set is made at each call, for a shared one would mix up who
 * reported what.
 */
export const newListing = (its: New): Listing => ({
  descr: "",
  price: 0,
  cur: "THB",
  priceType: "fixed",
  cond: null,
  attrs: {},
  photos: [],
  status: "live",
  reservedUntilMs: 0,
  expiresMs: its.publishedMs + LIFE_MS,
  renewals: 0,
  reportedBy: new Set(),
  ...its,
});

/**
 * Scooter n is 72 + 2n hours old. By the default life of 720 hours those from n = 324 on would
 * have expired when made, and with MANY n goes up to 1999: hence the `expiresMs` counted from now.
 */
function otherScooters(world: World, count: number): Listing[] {
  const sellers = people();
  return Array.from({ length: count }, (_, n) => {
    // The seed holds nothing but n, so that scooter 7 comes out the same among 300 as among 2000.
    // A draw added in between changes those that follow it.
    const draw = chance(`scooter ${n}`);
    const seller = draw.pick(sellers);
    const [brand, cc, year] = [draw.pick(SCOOTERS.brands), draw.pick([110, 125, 155]), draw.int(2009, 2024)];
    return newListing({
      id: `scooter-${n}`,
      by: accountBy(world, "handle", seller.handle)?.id ?? "",
      cat: "moto",
      title: `${brand} ${cc}, ${year}, ${draw.pick(SCOOTERS.notes)}`,
      price: draw.int(80, 700) * 100,
      priceType: draw.pick(["fixed", "negotiable", "fixed"]),
      cond: draw.pick(["like_new", "good", "good", "fair", "parts"]),
      attrs: { brand, year, mileage_km: draw.int(2, 90) * 1000, engine_cc: cc },
      photos: [{ id: thingOf("scooter", n % 40), w: 480, h: 480 }],
      at: around(homeOf(seller.handle), `scooter ${n}`, 0.06),
      publishedMs: world.nowMs() - (72 + n * 2) * HOUR_MS,
      expiresMs: world.nowMs() + LIFE_MS,
    });
  });
}

/** By id. */
export const listingsOf = inWorld((world): Map<string, Listing> => {
  // Runs once for a world, when the listings are first asked for; ages count back from that
  // moment. What an offer leaves out becomes a fixed price and one photo, and its life is the
  // default one.
  const offers = OFFERS.map(({ by, hoursAgo, type = "fixed", what, photos = 1, ...its }, n) =>
    newListing({
      ...its,
      id: `offer-${n}`,
      by: accountBy(world, "handle", by)?.id ?? "",
      priceType: type,
      photos: Array.from({ length: photos }, (_, p) => {
        const [w, h] = p % 2 === 0 ? [1200, 900] : [900, 1200];
        // Photo 3 of offer 2 is number 23. With more than ten photos an offer would run into the
        // numbers of the next one.
        return { id: thingOf(what, n * 10 + p, w, h), w, h };
      }),
      at: around(homeOf(by), its.title, 0.01),
      publishedMs: world.nowMs() - hoursAgo * HOUR_MS,
    }),
  );
  const others = otherScooters(world, world.scene === "busy-market" ? MANY : OTHER_SCOOTERS);
  return new Map([...offers, ...others].map((listing) => [listing.id, listing]));
});

/**
 * The order matters: sold, removed and hidden stand whatever the time, and expiry goes before a
 * reservation. At the very millisecond of `expiresMs` it has expired, and at that of
 * `reservedUntilMs` the reservation is over. Taking `nowMs` off the world works because
 * createWorld's does not use `this`.
 */
export function statusOf({ nowMs }: World, { status, reservedUntilMs, expiresMs }: Listing): string {
  if (status !== "live") return status;
  if (expiresMs <= nowMs()) return "expired";
  return reservedUntilMs > nowMs() ? "reserved" : "live";
}

export const isOnSale = (world: World, listing: Listing): boolean =>
  ["live", "reserved"].includes(statusOf(world, listing));

/**
 * About 550 m each way, so up to some 780 m diagonally. The id is the seed: a new draw at each
 * look would scatter around the true place, and the middle would show it.
 */
const BLUR_DEGREES = 0.005;

/** Where others than the seller are told it is: a few hundred metres off, each time the same. */
export const placeFor = (me: Account | null, { id, by, at }: Listing): LatLon =>
  me?.id === by ? at : around(at, `blur ${id}`, BLUR_DEGREES);

export function rowOf(world: World, me: Account | null, listing: Listing, from: LatLon | null): ListingItem {
  const { id, title, price, cur, priceType, photos, publishedMs, expiresMs } = listing;
  // The distance is measured to the place this viewer is told; measured to the true one it would
  // undo the blur. 1234 m become 12 and then 1.2 km.
  const at = placeFor(me, listing);
  return {
    id,
    title,
    price: priceType === "free" ? undefined : price,
    cur,
    price_type: priceType,
    status: statusOf(world, listing),
    photo: photos[0]?.id,
    dist_km: from ? Math.round(distanceM(from.lat, from.lon, at.lat, at.lon) / 100) / 10 : undefined,
    published_at: new Date(publishedMs).toISOString(),
    expires_at: new Date(expiresMs).toISOString(),
    price_at_save: undefined,
  };
}

export function cardOf(world: World, me: Account | null, listing: Listing): ListingCard {
  const { by, descr, cat, cond, attrs, photos } = listing;
  const { id, title, price, cur, price_type, status, published_at, expires_at } = rowOf(
    world,
    me,
    listing,
    null,
  );
  const seller = accountBy(world, "id", by);
  // The name is shown either way, the handle just for a public page.
  const { isPublic } = pageOf(world, by);
  return {
    ...{ id, title, price, cur, price_type, status, published_at, expires_at },
    ...{ descr, cat, attrs, photos: [...photos] },
    cond: cond ?? undefined,
    own: me?.id === by,
    seller: { name: nameOf(seller), handle: isPublic ? seller?.handle : undefined },
    ...placeFor(me, listing),
  };
}

/** Uploaded and in no listing that still stands. */
export function looseOf(world: World, { id: me }: Account): string[] {
  // This goes by the stored status, so listings that are sold, hidden or past their time still
  // hold their photos. Only removing one sets them loose.
  const used = new Set(
    [...listingsOf(world).values()]
      .filter(({ status }) => status !== "removed")
      .flatMap(({ photos }) => photos.map(({ id }) => id)),
  );
  return [...picturesOf(world).values()]
    .filter(({ id, by }) => by === me && !used.has(id))
    .map(({ id }) => id);
}

export const categoryOf = (key: unknown) => CATEGORIES.find((category) => category.key === key);

/** Whose it is and what it is called, for who wants to write about it; `isOpen` while it is for sale. */
export function offerOf(world: World, id: string) {
  const listing = listingsOf(world).get(id);
  return listing && { owner: listing.by, title: listing.title, isOpen: isOnSale(world, listing) };
}
