// Cards of places: what people and other sources know of them, reviews and their votes, and changes that wait for a
// moderator.
import type {
  fsqMark,
  place,
  placeCreate,
  placeEdit,
  placeRemove,
  review,
  vote,
} from "../../src/places/api.ts";
import { badRequest, type Call, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { type Account, identified, once, signedIn } from "../people/accounts.ts";
import {
  addCard,
  type Card,
  cardAtPoint,
  cardById,
  cardNear,
  inLang,
  PHOTOS_EACH,
  pointFor,
  putOnMap,
  refusalFor,
  rightOf,
  saidGone,
  submit,
  writerOf,
} from "../places/placeCards.ts";
import { pointsOf } from "../places/points.ts";
import { langOf, positionIn } from "../query.ts";
import { chance } from "../region/make/chance.ts";
import * as region from "../region/region.ts";
import type { World } from "../world.ts";

type PlaceReply = ReplyOf<typeof place>;

/**
 * The keys are the names in the request and on the card alike, since the result of `fieldsIn` is
 * assigned straight onto a card.
 */
const LIMITS = { name: 120, descr: 2000, phone: 40, hours: 120, site: 200, catFree: 60, cat: 40 } as const;
type Field = keyof typeof LIMITS;

/** The fields of a card that a request brings, cut to their lengths. */
const fieldsIn = (body: Call["body"]): Partial<Record<Field, string>> =>
  Object.fromEntries(
    Object.entries(LIMITS).flatMap(([field, most]) => {
      // What is not a string is left out altogether, so an edit does not touch that field. An
      // empty string stays in and clears it.
      const text = body[field];
      return typeof text === "string" ? [[field, text.trim().slice(0, most)]] : [];
    }),
  );

/** Some places were never confirmed. */
function stillHere(card: Card, me?: Account) {
  // The draw is tied to the id of the card and counts only while nobody has answered. The first
  // answer, yes or no, ends it, and `saidGone` decides alone from then on.
  const isOld = card.stillHere.size === 0 && chance(`last seen ${card.id}`).next() < 0.3;
  const dim = saidGone(card);
  const mine = me && card.stillHere.get(me.id);
  // `mine` is there only if an account was passed and has answered.
  return { stale: isOld || dim, batch: isOld || dim ? 2 : 1, dim, ...(mine && { mine }) };
}

/**
 * These facts come from the point, not from what people wrote on the card. A notable point gets no
 * question whether it is still here.
 */
function sourceOf(card: Card, point: region.Point, lang: region.Lang, me: Account): PlaceReply["src"] {
  const { phone, hours, site, email, brand, cuisine, price, props } = point;
  return {
    type: point.what[lang],
    addr: point.address[lang],
    phone,
    hours,
    site,
    email,
    brand,
    cuisine,
    price,
    props,
    ...(!point.notable && { fsq: stillHere(card, me) }),
  };
}

const DAY_MS = 24 * 3600_000;

function storyOf(world: World, pointId: string | null, lang: region.Lang): PlaceReply["story"] {
  const story = pointId && region.stories().find((its) => its.pointId === pointId);
  if (!story) return undefined;
  // The date is drawn from the id of the story, 5 to 90 days back; a draw of 10 gives 864,000,000
  // ms before now.
  const checkedAt = world.nowMs() - chance(story.id).int(5, 90) * DAY_MS;
  return { text: story.text[lang], hasAudio: true, audioId: story.id, checkedAt };
}

/**
 * Joins the point's own average with the stars given here. 4.5 from 10 ratings and one new 1 make
 * (45 + 1) / 11 = 4.18, shown as 4.2 from 11. Reviews without stars do not count, nor do those
 * whose id begins with "rv-", which a random UUID never does.
 */
function ratingOf({ reviews }: Card, point: region.Point | null): { rating?: number; ratingN?: number } {
  const fresh = reviews.filter(({ id, rating }) => rating > 0 && !id.startsWith("rv-"));
  const before = (point?.rating ?? 0) * (point?.ratingN ?? 0);
  const ratingN = (point?.ratingN ?? 0) + fresh.length;
  // Avoids dividing 0 by 0; the reply then has no rating at all.
  if (ratingN === 0) return {};
  const sum = fresh.reduce((all, { rating }) => all + rating, before);
  return { rating: Math.round((sum / ratingN) * 10) / 10, ratingN };
}

function placeOf(world: World, card: Card, point: region.Point | null, lang: region.Lang, me: Account) {
  const { id, poiId, lat, lon, cat, catFree, phone, hours, site, author } = card;
  return {
    id,
    poiId: poiId ?? undefined,
    name: inLang(card.name, lang),
    cat,
    catFree,
    descr: inLang(card.descr, lang),
    phone,
    hours,
    site,
    lat,
    lon,
    ...ratingOf(card, point),
    mine: author === me.id,
    author: writerOf(world, author),
    lastEditor: writerOf(world, card.lastEditor),
    pendingEditor: writerOf(world, card.pendingEditor),
  };
}

/**
 * True is a vote up and false one down: three votes with two true give 2 ups and 1 down. Someone
 * who has not voted gets 0, which is why undefined is told apart from false.
 */
const votesOf = (votes: ReadonlyMap<string, boolean>, me: Account) => {
  const ups = [...votes.values()].filter(Boolean).length;
  const mine = votes.get(me.id);
  return { ups, downs: votes.size - ups, myVote: mine === undefined ? 0 : mine ? 1 : -1 };
};

function replyFor(
  world: World,
  card: Card | null,
  point: region.Point | null,
  lang: region.Lang,
  me: Account,
) {
  // A waiting photo is seen by its sender alone, marked as pending. As one's own are all in this
  // list, the slots left can be counted from it.
  const photos = card?.photos.filter(({ by, isLive }) => isLive || by === me.id) ?? [];
  // `exists` speaks of a live card. One that is not live yet, or was removed, still brings its
  // reviews, its photos and, with a point, `src`; only `place` is held back.
  const reply: PlaceReply = {
    exists: card?.isLive === true,
    ...(card?.isLive && { place: placeOf(world, card, point, lang, me) }),
    ...(card && point && { src: sourceOf(card, point, lang, me) }),
    story: storyOf(world, point?.id ?? null, lang),
    ...(point && { suggest: { poiId: point.id, name: point.name[lang], cat: point.cat } }),
    reviews: card?.reviews.map(({ id, by, rating, text, atMs, votes }) => ({
      id,
      mine: by === me.id,
      author: writerOf(world, by)?.name,
      rating,
      text,
      ts: atMs,
      ...votesOf(votes, me),
    })),
    photos: photos.map(({ id, by, isLive }) => ({ id, pending: !isLive, mine: by === me.id })),
    photoSlots: { left: Math.max(0, PHOTOS_EACH - photos.filter(({ by }) => by === me.id).length) },
    right: rightOf(me),
  };
  return reply;
}

/** The card that a request names, or the one at its point. */
function cardIn({ world, body }: Call): Card | null {
  // A given id decides alone: if it names no card, there is no second try by position.
  if (body["placeId"]) return cardById(world, body["placeId"]);
  const point = pointFor(world, body["poiId"], positionIn(body));
  return point && cardAtPoint(world, point);
}

const REVIEW_CHARS = 1500;
const REVIEW_POINTS = 3;
const REASONS = ["not_exists", "closed"];

/** It leaves the map for everybody. */
function remove(world: World, card: Card): void {
  // The card itself stays stored and is only marked; the point goes from the map where the card
  // has one.
  card.isLive = false;
  if (card.poiId) pointsOf(world).remove(card.poiId);
}

export const places = {
  "POST /svc/place": identified((call, me): PlaceReply | Reply => {
    const { world, body } = call;
    const at = positionIn(body);
    if (!at && !body["poiId"]) return badRequest("bad_position");
    const lang = langOf(String(body["lang"]));
    const point = pointFor(world, body["poiId"], at);
    // A known point leads to its own card. Without one, the card near the position is taken, and
    // there may be none.
    const card = point ? cardAtPoint(world, point) : at && cardNear(world, at);
    return replyFor(world, card, point, lang, me);
  }),
  "POST /svc/fsq-mark": identified((call, me): ReplyOf<typeof fsqMark> | Reply => {
    const card = cardIn(call);
    const answer = call.body["v"];
    if (!card || (answer !== "yes" && answer !== "no")) return badRequest("bad_request");
    // One answer for each account; a new one replaces the old.
    card.stillHere.set(me.id, answer);
    const { batch, dim } = stillHere(card);
    return { ok: true, state: { batch, dim } };
  }),
  "POST /svc/place-create": signedIn((call, me): ReplyOf<typeof placeCreate> | Reply => {
    const { world, body } = call;
    const refusal = refusalFor(me);
    if (refusal) return refusal;
    const at = positionIn(body);
    if (!at) return badRequest("bad_position");
    const point = pointFor(world, body["poiId"], at);
    // If there is no card here, an empty one is added even though the checks below may still
    // refuse the request. It is not shown as existing while `isLive` is false.
    const card = point ? cardAtPoint(world, point) : (cardNear(world, at) ?? addCard(world, at));
    const placeId = card.id;
    // An author is set as soon as a card is sent in, so a second person gets "exists" while the
    // first one still waits for the moderator.
    if (card.author) return { error: "exists", placeId, mine: card.author === me.id };
    if (card.isLive) return { error: "exists", placeId };
    const { name = "", ...fields } = fieldsIn(body);
    // A category alone does not count as content.
    const isBare = !["descr", "phone", "hours", "site"].some((field) => field in fields);
    // Who only adds a photo or a review writes no card: there is nothing to look at.
    if (isBare && (name === "" || name === point?.name[langOf(String(body["lang"]))])) {
      // At a known point the card goes live without a moderator, as it says nothing new. Elsewhere
      // it stays out of sight, but its id is returned for the photo or the review to follow.
      card.isLive = point !== null;
      return { placeId };
    }
    if (name.length < 2) return { error: "name_required" };
    // Claims the card before the moderator decides; a refusal gives it up again, so that others
    // can try.
    card.author = me.id;
    const sent = submit(world, me, `A new place: ${name}`, (isApproved) => {
      if (!isApproved) {
        card.author = null;
        return;
      }
      // What was written reaches the card only here. The author's "yes" also ends the draw in
      // `stillHere`, and a card without a point gets one on the map.
      Object.assign(card, fields, { name, isLive: true });
      card.stillHere.set(me.id, "yes");
      if (!card.poiId) putOnMap(world, card);
    });
    return { placeId, ...sent };
  }),
  "POST /svc/place-edit": signedIn(
    once((call, me): ReplyOf<typeof placeEdit> | Reply => {
      const { world, body } = call;
      const refusal = refusalFor(me);
      if (refusal) return refusal;
      const card = cardById(world, body["placeId"]);
      if (!card) return { error: "not_found" };
      const name = inLang(card.name, "en");
      // Another value of `gone`, or none, makes this an ordinary edit.
      if (REASONS.includes(String(body["gone"])))
        return submit(world, me, `${name} is gone`, (isApproved) => isApproved && remove(world, card));
      const fields = fieldsIn(body);
      if (fields.name !== undefined && fields.name.length < 2) return { error: "name_required" };
      // Shown with the place until the moderator decides, then cleared whatever the answer. Only
      // the fields that were sent are overwritten.
      card.pendingEditor = me.id;
      return submit(world, me, `A change of ${name}: ${JSON.stringify(fields)}`, (isApproved) => {
        card.pendingEditor = null;
        if (isApproved) Object.assign(card, fields, { lastEditor: me.id });
      });
    }),
  ),
  "POST /svc/place-remove": signedIn(({ world, body }, me): ReplyOf<typeof placeRemove> | Reply => {
    const card = cardById(world, body["placeId"]);
    if (!card) return { error: "not_found" };
    // The author, or an account with `owner` set, removes it at once, without a moderator.
    if (card.author !== me.id && !me.owner) return { error: "forbidden" };
    remove(world, card);
    return {};
  }),
  "POST /svc/place-review": signedIn((call, me): ReplyOf<typeof review> | Reply => {
    const { world, body } = call;
    const refusal = refusalFor(me);
    if (refusal) return refusal;
    const card = cardIn(call);
    if (!card) return { error: "not_found" };
    // What is not a number becomes 0, which means no stars: 4.6 gives 5, 9 gives 5 and -2 gives 0.
    // Without stars there must be text.
    const rating = Math.max(0, Math.min(5, Math.round(Number(body["rating"]) || 0)));
    const text = String(body["text"] ?? "")
      .trim()
      .slice(0, REVIEW_CHARS);
    if (rating === 0 && text === "") return { error: "empty" };
    const known = card.reviews.find(({ by }) => by === me.id);
    const written = { by: me.id, rating, text, atMs: world.nowMs() };
    // One review per person and card. Writing anew keeps the id and the votes and stays in its
    // place; a new review goes to the front.
    if (known) Object.assign(known, written);
    else card.reviews.unshift({ id: crypto.randomUUID(), votes: new Map(), ...written });
    // Who writes it anew earns nothing again.
    if (known) return {};
    me.pointsBalance += REVIEW_POINTS;
    return { awarded: REVIEW_POINTS };
  }),
  "POST /svc/review-vote": signedIn(({ world, body }, me): ReplyOf<typeof vote> | Reply => {
    const its = cardById(world, body["placeId"])?.reviews.find(({ id }) => id === body["reviewId"]);
    if (!its) return { error: "not_found" };
    if (its.by === me.id) return { error: "own_review" };
    // Anything but "up" is a vote down. A second vote replaces the first, so nobody is counted
    // twice.
    its.votes.set(me.id, body["vote"] === "up");
    return votesOf(its.votes, me);
  }),
} satisfies Operations;
