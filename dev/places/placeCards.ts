// What people have written about places: cards, reviews, whether a place is still there. It begins with the
// region's points and grows with what is sent.

import { view } from "../media/pictures.ts";
import { type Account, accountBy, takeOne } from "../people/accounts.ts";
import { awaitApproval } from "../people/approvals.ts";
import { distanceM } from "../region/geo.ts";
import { chance } from "../region/make/chance.ts";
import { people } from "../region/region.ts";
import type { Lang, Names, Point } from "../region/types.ts";
import { REVIEWS } from "../texts/reviewTexts.ts";
import { inWorld, type World } from "../world.ts";
import { CATEGORIES } from "./categories.ts";
import { addPoint, inAll, pointsOf } from "./points.ts";

/** In all languages, or in the one in which somebody wrote it. */
type Words = Names | string;
export const inLang = (words: Words | undefined, lang: Lang): string =>
  typeof words === "object" ? words[lang] : (words ?? "");

export interface Review {
  id: string;
  /** An account's id. */
  by: string;
  rating: number;
  text: string;
  atMs: number;
  /** By account: whether it was useful. */
  votes: Map<string, boolean>;
}

export interface PlacePhoto {
  id: string;
  /** An account's id. */
  by: string;
  isLive: boolean;
}

export interface Card {
  id: string;
  /** Null for a place that the map does not know. */
  poiId: string | null;
  lat: number;
  lon: number;
  name: Words;
  cat: string;
  catFree?: string;
  descr?: Words;
  phone?: string;
  hours?: string;
  site?: string;
  /** Ids of accounts. */
  author: string | null;
  lastEditor: string | null;
  pendingEditor: string | null;
  /** A moderator has let it through; until then only its place in the list is taken. */
  isLive: boolean;
  reviews: Review[];
  photos: PlacePhoto[];
  /** By account: whether the place is still there. */
  stillHere: Map<string, "yes" | "no">;
}

const DAY_MS = 24 * 3600_000;
const personId = (handle: string): string => `u-${handle}`;

function reviewsOf({ id, rating = 0, ratingN = 0 }: Point, nowMs: number): Review[] {
  const draw = chance(`reviews of ${id}`);
  const writers = draw.shuffled(people()).slice(0, Math.min(ratingN, draw.int(0, 9)));
  return writers
    .map(({ handle, langs }, n): Review => {
      const stars = Math.max(1, Math.min(5, Math.round(rating + draw.between(-1.4, 0.9))));
      const lang = langs[0] ?? "en";
      const useful = draw.shuffled(people()).slice(0, draw.int(0, 12));
      return {
        id: `rv-${id}-${n}`,
        by: personId(handle),
        rating: stars,
        text: draw.next() < 0.15 ? "" : draw.pick(REVIEWS[stars >= 4 ? "good" : "poor"])[lang],
        atMs: nowMs - draw.between(1, 300) * DAY_MS,
        votes: new Map(useful.map((voter) => [personId(voter.handle), draw.next() < 0.85])),
      };
    })
    .sort((a, b) => b.atMs - a.atMs);
}

/** What people come for has a card that somebody wrote; of all others only outside sources know. */
function cardOf(point: Point, nowMs: number): Card {
  const draw = chance(`card of ${point.id}`);
  const { id, name, cat, lat, lon, descr } = point;
  return {
    id: `pl-${id}`,
    poiId: id,
    lat,
    lon,
    name,
    cat,
    ...(descr && { descr }),
    author: descr ? personId(draw.pick(people()).handle) : null,
    lastEditor: descr && draw.next() < 0.4 ? personId(draw.pick(people()).handle) : null,
    pendingEditor: null,
    isLive: descr !== undefined || point.rating !== undefined,
    reviews: reviewsOf(point, nowMs),
    photos: Array.from({ length: descr ? draw.int(0, 9) : 0 }, (_, n) => ({
      id: view(draw.int(1, 900) + n),
      by: personId(draw.pick(people()).handle),
      isLive: true,
    })),
    stillHere: new Map(),
  };
}

const cards = inWorld(() => new Map<string, Card>());

export const cardById = (world: World, id: unknown): Card | null => {
  const known = cards(world).get(String(id));
  const point = known ? null : pointsOf(world).get(String(id).replace(/^pl-/, ""));
  return known ?? (point && cardAtPoint(world, point));
};

/** The card of a point is made when it is first asked for. */
export function cardAtPoint(world: World, point: Point): Card {
  const id = `pl-${point.id}`;
  const card = cards(world).get(id) ?? cardOf(point, world.nowMs());
  cards(world).set(id, card);
  return card;
}

/** How many photos of one place somebody may add. */
export const PHOTOS_EACH = 5;

export const cardWithPhoto = (world: World, photoId: string): Card | undefined =>
  [...cards(world).values()].find(({ photos }) => photos.some(({ id }) => id === photoId));

/** More people say that it is gone than that it is there. */
export function saidGone({ stillHere }: Card): boolean {
  const gone = [...stillHere.values()].filter((answer) => answer === "no").length;
  return gone > stillHere.size - gone;
}

/** The map then shows it faded. */
export function isGone(world: World, pointId: string): boolean {
  const card = cards(world).get(`pl-${pointId}`);
  return card !== undefined && saidGone(card);
}

const SAME_PLACE_M = 30;

/** Cards of places that the map does not know: somebody wrote them where a link or a finger led. */
const cardsOffTheMap = (world: World): Card[] => [...cards(world).values()].filter(({ poiId }) => !poiId);

export function cardNear(world: World, { lat, lon }: { lat: number; lon: number }): Card | null {
  return (
    cardsOffTheMap(world).find((card) => distanceM(lat, lon, card.lat, card.lon) <= SAME_PLACE_M) ?? null
  );
}

export function addCard(world: World, at: { lat: number; lon: number }): Card {
  const card: Card = {
    id: `pl-${crypto.randomUUID()}`,
    poiId: null,
    ...at,
    name: "",
    cat: "",
    author: null,
    lastEditor: null,
    pendingEditor: null,
    isLive: false,
    reviews: [],
    photos: [],
    stillHere: new Map(),
  };
  cards(world).set(card.id, card);
  return card;
}

/** From then on it is a point like the region's. */
export function putOnMap(world: World, card: Card): void {
  const { lat, lon, cat, catFree = "" } = card;
  const id = card.id.replace(/^pl-/, "");
  const what = CATEGORIES.find(({ key }) => key === cat)?.label ?? inAll(catFree);
  addPoint(world, { id, cat, name: inAll(inLang(card.name, "en")), what, lat, lon });
  card.poiId = id;
}

/** The point that a request is about: by its id, else the nearest. */
export function pointFor(
  world: World,
  poiId: unknown,
  at: { lat: number; lon: number } | null,
): Point | null {
  const points = pointsOf(world);
  const known = typeof poiId === "string" ? points.get(poiId) : null;
  return known ?? (at && !poiId ? (points.near(at.lat, at.lon, SAME_PLACE_M)[0] ?? null) : null);
}

const NEED_KM = 100;

/** Who may write about places: somebody who has driven. */
export function rightOf({ kind, kmTotal, owner }: Account) {
  const real = kind !== "dev";
  const left = owner ? 0 : Math.max(0, NEED_KM - kmTotal);
  return { allowed: real && left === 0, real, need: NEED_KM, left };
}

/** Null for who may write. */
export function refusalFor(account: Account) {
  const right = rightOf(account);
  if (right.allowed) return null;
  return { error: right.real ? "km_required" : "login_required", right };
}

const REWARDED_A_DAY = 10;
const POINTS = 5;

/**
 * Lets a change wait for a moderator; only so many a day earn something. What whoever runs the app sends needs
 * nobody's approval.
 */
export function submit(world: World, account: Account, what: string, decide: (isApproved: boolean) => void) {
  if (account.owner) {
    decide(true);
    return { pending: false, capped: false };
  }
  const capped = !takeOne(world, account, "submissions", REWARDED_A_DAY);
  awaitApproval(world, what, (isApproved) => {
    if (isApproved && !capped) account.pointsBalance += POINTS;
    decide(isApproved);
  });
  return { pending: true, capped };
}

/** How others see somebody. */
export function writerOf(world: World, id: string | null): { name: string; handle: string } | undefined {
  const account = id && accountBy(world, "id", id);
  return account ? { name: account.name, handle: account.handle } : undefined;
}
