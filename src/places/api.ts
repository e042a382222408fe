// Places on the map: their cards, lists by category, the user's saved spots.
import * as v from "valibot";
import { ask, askTwice, failed, hasReason, type Refusal, removal, upload } from "../core/asking/server";
import {
  AnyReply,
  as,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  onEarth,
  oneOf,
  outcome,
  record,
  rowsIfAny,
  text,
  textOrNumber,
} from "../core/checked";
import { API_BASE } from "../core/config";
import { channelTexts } from "../core/contactChannels";
import type { LatLon } from "../core/here/position";
import { t } from "../i18n/engine";
import { errorTexts } from "../i18n/errorTexts";
import type { PhotoExif } from "../photos/exifMeta";
import type { ShrunkPhoto } from "../photos/shrink";

export interface PlaceQuery {
  poiId?: string | null;
  lat?: number | null;
  lon?: number | null;
  name?: string | null;
  cat?: string | null;
  lang: string;
}

const Somebody = record({ name: text, handle: text });
const degrees = (name: keyof typeof onEarth) => v.fallback(v.optional(onEarth[name]), undefined);

const PlaceReview = v.object({
  id: idText,
  /** The user wrote it. */
  mine: flag,
  author: text,
  /** 1 to 5 stars; 0 or nothing for words alone. */
  rating: v.fallback(v.optional(v.pipe(v.number(), v.minValue(0), v.maxValue(5))), undefined),
  ts: textOrNumber,
  text,
  ups: number,
  downs: number,
  /** Above 0 when the user found it useful, below 0 when not. */
  myVote: number,
});
export type PlaceReview = v.InferOutput<typeof PlaceReview>;

/** Whether the user may write about places. If not, `real` tells that only kilometres are missing. */
const Right = record({ allowed: flag, real: flag, need: number, left: number });

const StillHere = record({
  /** Nobody has confirmed the place for a long time. */
  stale: flag,
  mine: oneOf("yes", "no"),
  batch: number,
  dim: flag,
});
export type StillHere = NonNullable<v.InferOutput<typeof StillHere>>;

/** All that the server knows of a place. Each part may be missing. */
export const PlaceCard = v.object({
  /** False while nobody has written a card. */
  exists: flag,
  /** What people wrote. */
  place: record({
    id: idIfAny,
    poiId: idIfAny,
    name: text,
    cat: text,
    catFree: text,
    descr: text,
    phone: text,
    hours: text,
    site: text,
    lat: degrees("lat"),
    lon: degrees("lon"),
    rating: number,
    ratingN: number,
    mine: flag,
    author: Somebody,
    lastEditor: Somebody,
    pendingEditor: Somebody,
  }),
  /** What is known from elsewhere. */
  src: record({
    type: text,
    phone: text,
    hours: text,
    site: text,
    addr: text,
    brand: text,
    email: text,
    cuisine: text,
    price: record({ lo: number, hi: number }),
    links: listOf(v.object({ k: v.string(), url: v.string() })),
    props: listOf(v.string()),
    from: text,
    srcUrl: text,
    srcTier: number,
    srcChecked: textOrNumber,
    fsq: StillHere,
  }),
  story: record({
    text,
    hasAudio: flag,
    audioId: idIfAny,
    status: text,
    url: text,
    tier: number,
    checkedAt: textOrNumber,
  }),
  /** For a card that is still to be written. */
  suggest: record({ poiId: idIfAny, name: text, cat: text }),
  reviews: listOf(PlaceReview),
  photos: listOf(v.object({ id: idText, pending: flag, mine: flag })),
  /** How many more photos the user may add; no limit without it. */
  photoSlots: record({ left: number }),
  right: Right,
});
export type PlaceCard = v.InferOutput<typeof PlaceCard>;

export const place = (query: PlaceQuery) => ask(PlaceCard, { path: "/svc/place", fields: query });

/** Whether a place is still there. */
export const fsqMark = (poiId: string, answer: "yes" | "no") =>
  askTwice(() =>
    ask(v.object({ ok: flag, state: v.object({ batch: number, dim: flag }) }), {
      path: "/svc/fsq-mark",
      fields: { poiId, v: answer },
    }),
  );

const CatalogItem = v.object({
  /** That of a business may begin with "biz:". */
  id: idText,
  /** Of a business. */
  slug: text,
  name: text,
  cat: text,
  lat: degrees("lat"),
  lon: degrees("lon"),
  /** The address of a picture, or the id of a stored one. */
  photo: idIfAny,
  badges: listOf(v.string()),
  city: text,
  address: text,
  businessType: text,
  workingHours: text,
  rating: number,
  ratingN: number,
  descr: text,
  contacts: record({
    ...channelTexts,
  }),
});
/** A place or a business as lists show it. */
export type CatalogItem = v.InferOutput<typeof CatalogItem>;

/** `lat` and `lon` go along only together. */
export const placesCat = (
  cat: string,
  lang: string,
  offset: number,
  limit: number,
  lat?: number | null,
  lon?: number | null,
) =>
  ask(v.object({ items: rowsIfAny(CatalogItem), total: number }), {
    path: "/places-cat",
    query: {
      cat,
      lang,
      offset,
      limit,
      ...(Number.isFinite(lat) && Number.isFinite(lon) && { lat, lon }),
    },
  });

export interface NearCatQuery extends LatLon {
  cat: string;
  /** How far to look, in minutes of driving. */
  mins: number;
  kmh: number;
  /** The trip's average speed. */
  cruise?: number | false | null;
  lang: string;
  limit?: number;
  /** A quick first answer. */
  fast?: boolean;
}

const NearCatItem = v.looseObject({
  id: textOrNumber,
  name: text,
  label: text,
  cat: text,
  emoji: text,
  ...onEarth,
  mins: number,
  dist: text,
});
export type NearCatItem = v.InferOutput<typeof NearCatItem>;

export const nearCat = ({ lat, lon, cat, mins, kmh, cruise, lang, limit, fast }: NearCatQuery) =>
  ask(
    v.object({ items: rowsIfAny(NearCatItem), mins: number, radius: number, more: v.optional(v.unknown()) }),
    {
      path: "/near-cat",
      query: {
        lat,
        lon,
        cat,
        mins,
        kmh,
        cruise: cruise || null,
        lang,
        limit: limit || 12,
        fast: fast ? 1 : null,
      },
    },
  );

/** The named place nearest to a position, at most `r` metres away. */
export const nearestName = (lat: number, lon: number, r: number) =>
  ask(v.object({ id: idIfAny, name: text, cat: text, lat: number, lon: number }), {
    path: "/nearest-name",
    query: { lat, lon, r },
  });

/** "quota" comes with `max`. */
export const poiAdd = (point: { cat: string } & LatLon) =>
  ask(outcome({ id: textOrNumber, dup: flag, max: number }), {
    path: "/poi/add",
    fields: point,
  });

const Favorite = v.object({ id: idText, label: text, city: text, ...onEarth });
/** A spot that the user saved. */
export type Favorite = v.InferOutput<typeof Favorite>;
export const Favorites = rowsIfAny(Favorite);

export const favorites = (limit?: number) =>
  ask(v.object({ items: Favorites }), { path: "/svc/favorites", fields: { limit } });

/** With the id of a saved spot and without `dedup` it gives that spot the new label. */
export const favoriteSave = (spot: { id?: string; label: string; dedup?: boolean } & LatLon) =>
  ask(v.object({ ok: flag, favorite: record({ id: idIfAny }) }), { path: "/svc/favorite", fields: spot });

/** Done when there is a reply without `error`. */
export const favoriteDelete = (id: string) => ask(AnyReply, { path: "/svc/favorite-delete", fields: { id } });

/** Where a picture view fetches a stored photo. */
export const photoUrl = (id: string): string => `${API_BASE}/ph/${encodeURIComponent(id)}`;

export interface NewPlace {
  poiId?: string | null;
  lat?: number | null;
  lon?: number | null;
  name: string;
  cat?: string | null;
  /** A category in the user's own words. */
  catFree?: string | null;
  descr?: string | null;
  phone?: string | null;
  hours?: string | null;
  site?: string | null;
  lang: string;
}
export type GoneReason = "not_exists" | "closed";
/** What changed of a card; or, from somebody who may not remove it, that the place is gone. */
export type PlaceEdit = { placeId: string } & (
  | Partial<Pick<NewPlace, "name" | "cat" | "descr" | "phone" | "hours" | "site">>
  | { gone: GoneReason }
);
export interface Review {
  placeId?: string | null;
  poiId?: string | null;
  lat?: number | null;
  lon?: number | null;
  rating: number;
  text: string;
}

/** `pending`: a moderator looks at it first. `capped`: it earned nothing, there were enough today. */
const Sent = { pending: flag, capped: flag, right: Right };
const Votes = v.object({ ups: number, downs: number, myVote: number });
export type Votes = v.InferOutput<typeof Votes>;

/** "exists" comes with the `placeId` of the card that is there already, and tells whether it is the user's, if it can. */
export const placeCreate = (place: NewPlace) =>
  ask(outcome({ placeId: idIfAny, mine: flag, ...Sent }), { path: "/svc/place-create", fields: place });
/** With the same `client_id` it is the same correction, however often it comes. */
export const placeEdit = (edit: PlaceEdit, client_id: string) =>
  ask(v.pipe(AnyReply, v.object(Sent)), { path: "/svc/place-edit", fields: { ...edit, client_id } });
export const placeRemove = (placeId: string, reason: GoneReason) =>
  removal(askTwice(() => ask(AnyReply, { path: "/svc/place-remove", fields: { placeId, reason } })));
/** `awarded`: the points that it earned. */
export const review = (fields: Review) =>
  ask(v.pipe(AnyReply, v.object({ awarded: number, right: Right })), { path: "/svc/place-review", fields });
export const vote = (reviewId: string, up: boolean, placeId: string) =>
  ask(outcome(Votes.entries), {
    path: "/svc/review-vote",
    fields: { reviewId, vote: up ? "up" : "down", placeId },
  });
export const photoDel = (id: string) => ask(AnyReply, { path: "/svc/photo-del", fields: { id } });

const refusals = errorTexts(
  {
    km_required({ right }) {
      const { need = 100, left = 0 } = as(Right)(right) ?? {};
      return t("place_right_km", { need, left: Math.ceil(left) });
    },
    login_required: "app_place_login",
    name_required: "place_err_name",
    exists: "places_err_exists",
    empty: "place_err_empty",
  },
  "place_err",
);
/** Why something about a place was not taken. */
export const errText = (refusal: Refusal<{ right: unknown }>): string =>
  // A server in trouble is no missing network.
  refusal.error === "net" || hasReason(refusal) ? refusals(refusal) : t("place_err");

/** `exif` is what the camera wrote into it. */
export function photoUp(place: string, { jpeg, w, h }: ShrunkPhoto, exif: PhotoExif) {
  const { shotAt, lat, lon, altM, cam, ow, oh } = exif;
  const hasPlace = lat !== undefined && lon !== undefined;
  const query = {
    place,
    w,
    h,
    shot_at: shotAt ? Math.round(shotAt) : null,
    shot_lat: hasPlace ? lat.toFixed(6) : null,
    shot_lon: hasPlace ? lon.toFixed(6) : null,
    shot_alt: altM === undefined ? null : Math.round(altM),
    cam: cam?.slice(0, 60),
    ow,
    oh,
  };
  return upload(AnyReply, { path: "/svc/photo-up", query, jpeg });
}

/** What is known of a place before its card is: its point on the map or its position. */
export interface PlaceRef {
  placeId?: string | null;
  poiId?: string | null;
  lat?: number | null;
  lon?: number | null;
  cat?: string | null;
  name?: string | null;
  lang: string;
}

/** The id of a place's card, which is made when there is none yet. */
export async function ensurePlace(ref: PlaceRef): Promise<{ placeId: string } | Refusal> {
  if (ref.placeId) return { placeId: ref.placeId };
  const { poiId, lat, lon, cat, name, lang } = ref;
  const reply = await placeCreate({ poiId, lat, lon, cat, name: name ?? "", lang });
  const { placeId } = reply;
  // Somebody else may have made the card meanwhile.
  if (placeId && (!failed(reply) || reply.error === "exists")) return { placeId };
  return failed(reply) ? reply : { error: "bad_json" };
}
