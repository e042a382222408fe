// The second way to the server, on which features build endpoints of their own: every call gives a
// reply, and one that failed says so in `error`. Also what people do to places on the map, photo
// uploads, and the last place cards for when there is no network.
import * as v from "valibot";
import { identBody } from "./api/identity";
import { countedText, namesReason, queryOf, VER_HEADERS, within } from "./api/transport";
import { AnyRecord, type Fields, parsed, recordOf } from "./checked";
import { API_BASE, KEYS } from "./config";
import { createLine } from "./line";
import { caught } from "./navlog/record";
import { get, peek, set } from "./storage";

/**
 * The server's JSON. `error` is the server's own code, "http_" and the status, "bad_json", or "net"
 * when nobody answered. A list arrives as a list.
 */
export interface ServerReply {
  readonly error?: unknown;
  readonly [field: string]: unknown;
}
export interface FailedReply extends ServerReply {
  readonly error: string;
}

export const failed = (reply: ServerReply): reply is FailedReply => typeof reply.error === "string";

export interface Sending {
  method: "GET" | "POST";
  headers?: Readonly<Record<string, string>>;
  body?: string | Uint8Array<ArrayBuffer>;
}

const TIMEOUT_MS = 20_000;
const UPLOAD_TIMEOUT_MS = 60_000;

function jsonOf(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch (error) {
    caught("placeApi.send.parseJson")(error);
    return null;
  }
}

export async function send(path: string, init: Sending, timeoutMs = TIMEOUT_MS): Promise<ServerReply> {
  let reply: Response;
  let text: string;
  try {
    [reply, text] = await within(timeoutMs, async (signal) => {
      const headers = { ...init.headers, ...VER_HEADERS };
      const answer = await fetch(API_BASE + path, { ...init, headers, signal });
      return [answer, await countedText(path, answer)];
    });
  } catch {
    return { error: "net" };
  }
  const json = jsonOf(text);
  const httpError = `http_${reply.status}`;
  if (typeof json !== "object" || json === null) return { error: reply.ok ? "bad_json" : httpError };
  return reply.ok || namesReason(json) ? (json as ServerReply) : Object.assign(json, { error: httpError });
}

/** An identified request. */
export const postJ = (path: string, fields?: object): Promise<ServerReply> =>
  send(path, {
    method: "POST",
    headers: { "content-type": "application/json" },
    body: JSON.stringify(identBody(fields)),
  });

/** Who is asking, for requests without an identity body. */
export function identHeaders(): Record<string, string> {
  const { deviceId } = identBody();
  const ticket = peek(KEYS.ticket);
  return { ...(deviceId && { "x-qv-dev": deviceId }), ...(ticket && { "x-qv-ticket": ticket }) };
}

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

/** "exists" comes with the `placeId` of the card that is there already. */
export const placeCreate = (place: NewPlace) => postJ("/svc/place-create", place);
export const placeEdit = (edit: PlaceEdit) => postJ("/svc/place-edit", edit);
export const placeRemove = (placeId: string, reason: GoneReason) =>
  postJ("/svc/place-remove", { placeId, reason });
export const review = (fields: Review) => postJ("/svc/place-review", fields);
export const vote = (reviewId: string, up: boolean, placeId: string) =>
  postJ("/svc/review-vote", { reviewId, vote: up ? "up" : "down", placeId });
export const photoDel = (id: string) => postJ("/svc/photo-del", { id });

type Jpeg = Uint8Array<ArrayBuffer>;

/** What the camera wrote into a photo. */
export interface PhotoExif {
  shotAt?: number | null;
  lat?: number | null;
  lon?: number | null;
  /** In metres. */
  alt?: number | null;
  cam?: string | null;
  /** Width and height before the photo was made smaller. */
  ow?: number | null;
  oh?: number | null;
}

/** Uploads a JPEG under the identity headers. */
export const sendJpeg = (path: string, body: Jpeg) =>
  send(
    path,
    { method: "POST", headers: { "content-type": "image/jpeg", ...identHeaders() }, body },
    UPLOAD_TIMEOUT_MS,
  );

const isNumber = (value: unknown): value is number => typeof value === "number" && Number.isFinite(value);

export function photoUp(place: string, body: Jpeg, w: number, h: number, exif: PhotoExif = {}) {
  const { shotAt, lat, lon, alt, cam, ow, oh } = exif;
  const hasPlace = isNumber(lat) && isNumber(lon);
  const query = queryOf({
    place,
    w,
    h,
    shot_at: shotAt ? Math.round(shotAt) : null,
    shot_lat: hasPlace ? lat.toFixed(6) : null,
    shot_lon: hasPlace ? lon.toFixed(6) : null,
    shot_alt: isNumber(alt) ? Math.round(alt) : null,
    cam: cam?.slice(0, 60),
    ow: ow || null,
    oh: oh || null,
  });
  return sendJpeg(`/svc/photo-up${query}`, body);
}

export type ProfilePhotoKind = "avatar" | "banner" | "biz_logo" | "biz_banner" | "biz_gallery";

export const profilePhotoUp = (kind: ProfilePhotoKind, body: Jpeg) =>
  sendJpeg(`/svc/profile-photo-up?kind=${kind}`, body);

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

const CacheEntry = v.object({ card: AnyRecord, at: v.number() });
export type PlaceCacheEntry = v.InferOutput<typeof CacheEntry>;
const CACHED_CARDS = 30;
const inTurn = createLine();

function cacheKey({ poiId, lat, lon }: PlaceRef): string | null {
  if (poiId) return `id:${poiId}`;
  return isNumber(lat) && isNumber(lon) ? `ll:${lat.toFixed(4)},${lon.toFixed(4)}` : null;
}

const readCache = async () =>
  parsed(recordOf(CacheEntry), await get(KEYS.placeCache), caught("placeApi.readPlaceCache")) ?? {};

/** The card as it was when the server last sent it. */
export async function getPlaceCache(ref: PlaceRef): Promise<PlaceCacheEntry | null> {
  const key = cacheKey(ref);
  return (key && (await readCache())[key]) || null;
}

export const setPlaceCache = (ref: PlaceRef, card: Fields): Promise<void> =>
  inTurn(async () => {
    const key = cacheKey(ref);
    if (!key) return;
    const { [key]: _older, ...others } = await readCache();
    // In the order they came, whatever the clock said.
    const cards = Object.entries({ ...others, [key]: { card, at: Date.now() } });
    await set(KEYS.placeCache, JSON.stringify(Object.fromEntries(cards.slice(-CACHED_CARDS))));
  }).catch(caught("placeApi.setPlaceCache"));

/** The id of a place's card, which is made when there is none yet. */
export async function ensurePlace(
  ref: PlaceRef,
): Promise<{ placeId: string; error?: undefined } | FailedReply> {
  if (ref.placeId) return { placeId: ref.placeId };
  const { poiId, lat, lon, cat, name, lang } = ref;
  const reply = await placeCreate({ poiId, lat, lon, cat, name: name ?? "", lang });
  const { placeId } = reply;
  // Somebody else may have made the card meanwhile.
  if (typeof placeId === "string" && (!failed(reply) || reply.error === "exists")) return { placeId };
  return failed(reply) ? reply : { error: "bad_json" };
}
