// What people sell and rent out to each other.
import * as v from "valibot";
import { ask, type Jpeg, type Request, upload } from "../core/asking/server";
import {
  AnyReply,
  entriesOf,
  fields,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  outcome,
  record,
  rowsOf,
  text,
  textOrEmpty,
  textOrNumber,
} from "../core/checked";
import { API_BASE } from "../core/config";
import type { Lang } from "../core/language";
import { identHeaders, type Person } from "../core/who/identity";

export const CURRENCIES = ["THB", "USD", "EUR", "RUB"] as const;
export const PRICE_TYPES = ["fixed", "negotiable", "from", "free"] as const;
export const CONDS = ["new", "like_new", "good", "fair", "parts"] as const;
export const REPORT_REASONS = ["spam", "fraud", "prohibited", "wrong", "other"] as const;
export type ReportReason = (typeof REPORT_REASONS)[number];
export const TITLE_MAX = 80;
export const DESCR_MAX = 2000;

/** One field of a category, such as the mileage of a car. */
const MarketAttr = v.object({
  key: v.pipe(v.string(), v.nonEmpty()),
  /** "num", "enum", "bool"; anything else is a text. */
  type: text,
  unit: text,
  /** Of an "enum", in the order in which they are shown. */
  values: listOf(v.string()),
  /** No listing goes without it. */
  req: flag,
  /** Buyers can search by it. */
  filter: flag,
});
export type MarketAttr = v.InferOutput<typeof MarketAttr>;

const MarketCategory = v.object({
  key: v.pipe(v.string(), v.nonEmpty()),
  name: textOrEmpty,
  /** Whether it matters in what condition such a thing is. */
  cond: flag,
  attrs: v.fallback(entriesOf(MarketAttr, "key"), []),
});
export type MarketCategory = v.InferOutput<typeof MarketCategory>;

const Priced = { price: number, cur: text, price_type: text };
export type Priced = v.InferOutput<v.ObjectSchema<typeof Priced, undefined>>;

/** Sizes in pixels; 0 or missing where the server has none. */
const MarketPhoto = v.object({ id: idText, w: number, h: number });
export type MarketPhoto = v.InferOutput<typeof MarketPhoto>;

const Common = {
  id: idText,
  title: textOrEmpty,
  ...Priced,
  /** "live", "reserved", "sold", "expired", "removed", "hidden", "pending" or "draft". */
  status: text,
  published_at: textOrNumber,
  expires_at: textOrNumber,
};

/** One row of a list. */
const ListingItem = v.pipe(
  v.object({
    ...Common,
    /** The id of its cover. */
    photo: idIfAny,
    /** In place of the cover: all of them, the cover first. */
    photos: listOf(MarketPhoto),
    /** From where the search was made. */
    dist_km: number,
    /** Of a saved one: what it cost then. */
    price_at_save: number,
  }),
  v.transform(({ photos, photo = photos?.[0]?.id, ...item }) => ({ ...item, photo })),
);
export type ListingItem = v.InferOutput<typeof ListingItem>;

const Listing = v.object({
  ...Common,
  descr: textOrEmpty,
  cat: textOrEmpty,
  cond: text,
  /** By the keys of its category's fields. */
  attrs: fields,
  /** The cover first. */
  photos: v.fallback(entriesOf(MarketPhoto), []),
  /** The one who asks sells it. */
  own: flag,
  /** Without a handle where the seller's page is closed. */
  seller: record({ name: text, handle: text }),
  /** Others than the seller see roughly where it is. */
  lat: number,
  lon: number,
});
export type Listing = v.InferOutput<typeof Listing>;

/** The id of what was made; and with a refusal the field, the kilometres or the number that it is about. */
const Made = outcome({
  id: idIfAny,
  field: text,
  left: number,
  max: number,
});

const Items = v.object({ items: rowsOf(ListingItem) });
const TIMEOUT_MS = 20_000;

const post = <T extends object>(
  schema: v.GenericSchema<unknown, T>,
  path: string,
  its: NonNullable<Request["fields"]> = {},
  as?: Person,
) => ask(schema, { path, fields: its, as, timeoutMs: TIMEOUT_MS });

export const cats = (lang: Lang) =>
  ask(v.object({ items: entriesOf(MarketCategory, "key") }), {
    path: "/market-cats",
    query: { lang },
    timeoutMs: TIMEOUT_MS,
  });

/** A value, or the bounds of a number. */
export type AttrFilter = string | { readonly min?: string; readonly max?: string };

export interface ListingFilter {
  q?: string;
  cat?: string;
  cond?: string;
  cur?: string;
  price_min?: string;
  price_max?: string;
  lat?: number;
  lon?: number;
  /** Around that position; without it the whole country. */
  r_km?: number | null;
  sort?: string;
  /** The `next` of the page above. */
  before?: string | null;
  attrs?: Readonly<Record<string, AttrFilter>>;
}

/** The server hears within about a kilometre where somebody looks for things. */
function queryFor({ q, cat, cond, cur, price_min, price_max, ...rest }: ListingFilter) {
  const { lat, lon, r_km, sort, before, attrs = {} } = rest;
  const own = Object.entries(attrs).flatMap(([key, value]): [string, string | undefined][] =>
    typeof value === "string"
      ? [[`a_${key}`, value]]
      : [
          [`a_${key}_min`, value.min?.trim()],
          [`a_${key}_max`, value.max?.trim()],
        ],
  );
  return {
    q: q?.trim(),
    cat,
    cond,
    cur,
    price_min: price_min?.trim(),
    price_max: price_max?.trim(),
    ...(lat !== undefined && lon !== undefined && { lat: lat.toFixed(2), lon: lon.toFixed(2), r_km }),
    sort: sort === "new" ? undefined : sort,
    before,
    ...Object.fromEntries(own),
  };
}

export const list = (filter: ListingFilter) =>
  ask(v.object({ items: rowsOf(ListingItem), next: idIfAny }), {
    path: "/market-list",
    query: queryFor(filter),
    timeoutMs: TIMEOUT_MS,
  });

const Card = v.object({ item: Listing });
/** A guest sees it as anybody does. */
export const card = (id: string, isSignedIn: boolean) =>
  isSignedIn
    ? post(Card, "/svc/mk-card", { id })
    : ask(Card, { path: "/market-card", query: { id }, timeoutMs: TIMEOUT_MS });

/** Whether somebody may sell: that follows the distance driven with the app. */
export const right = () =>
  post(
    v.object({
      allowed: flag,
      /** False for who counts as not signed in. */
      real: flag,
      blocked: flag,
      /** In km: what is still to drive, and what it takes in all. */
      left: number,
      need: number,
    }),
    "/svc/mk-right",
  );

export interface ListingBody {
  title: string;
  descr: string;
  price: number;
  cur: string;
  price_type: string;
  cond: string | null;
  lat: number;
  lon: number;
  attrs: Readonly<Record<string, string | number | boolean>>;
  /** Ids of what was uploaded, the cover first. */
  photos: readonly string[];
}

/** With the same `client_id` it is created once: a repeat gets the id of the first. */
export const create = (body: ListingBody & { cat: string }, lang: Lang, client_id: string, as?: Person) =>
  post(Made, "/svc/mk-create", { ...body, lang, client_id }, as);
export const update = (id: string, body: ListingBody) => post(AnyReply, "/svc/mk-update", { id, ...body });

export type StatusAction = "reserve" | "unreserve" | "sold" | "remove";
export const setStatus = (id: string, action: StatusAction, hours?: number) =>
  post(AnyReply, "/svc/mk-status", { id, action, hours });
export const renew = (id: string) => post(AnyReply, "/svc/mk-renew", { id });

/** The user's own, and those that they saved. */
export const mine = () => post(Items, "/svc/mk-mine");
export const favs = () => post(Items, "/svc/mk-favs");
export const fav = (id: string, on: boolean) => post(outcome({ fav: flag }), "/svc/mk-fav", { id, on });
/** `again`: they had reported it before. */
export const report = (id: string, reason: ReportReason) =>
  post(v.pipe(AnyReply, v.object({ again: flag })), "/svc/mk-report", { id, reason });

const CAM_CHARS = 60;
/** When and by what it was taken go along where they are known, never where. */
export const photoUp = (jpeg: Jpeg, w: number, h: number, shotAt?: number, cam?: string) =>
  upload(Made, {
    path: "/svc/mk-photo-up",
    query: { w, h, shot: shotAt && Math.round(shotAt), cam: cam?.slice(0, CAM_CHARS) },
    jpeg,
  });

export const photoUrl = (id: string): string => `${API_BASE}/mkph/${encodeURIComponent(id)}`;

/** A picture that not everybody may see. */
export function photoSource(id: string): { uri: string; headers?: Record<string, string> } {
  const headers = identHeaders();
  const uri = photoUrl(id);
  return Object.keys(headers).length > 0 ? { uri, headers } : { uri };
}
