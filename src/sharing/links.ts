// What a link or a code stands for that reaches the app from outside, and the public addresses that it
// gives out itself.
import { entryOf } from "../core/checked";
import { API_BASE, KEYS } from "../core/config";
import { isSomewhere } from "../core/here/position";
import { get, set } from "../core/kept/storage";
import { build } from "../platform/build";
import { clipboard } from "../platform/clipboard";

export interface GeoLink {
  type: "geo";
  /** Both 0 when only a query is known. */
  lat: number;
  lon: number;
  label: string | null;
  q: string | null;
}
export interface InvitationLink {
  type: "cashier_invite" | "recruiter_invite" | "face_open";
  token: string;
}
export interface CodeLink {
  type: "code";
  code: string;
}
export type ParsedLink = GeoLink | InvitationLink | CodeLink;

const withoutScheme = (address: string): string => address.replace(/^https?:\/\//i, "");
const hostOf = (base: string): string => base.replace(/^.*?\/\//, "").replace(/\/+$/, "");
const SERVER_HOST = hostOf(API_BASE);
const LINK_HOST = build.linkHost || SERVER_HOST;

const INVITATIONS: Readonly<Record<string, InvitationLink["type"]>> = {
  "/join-cashier": "cashier_invite",
  "/join-recruiter": "recruiter_invite",
  "/join-face": "face_open",
};
const INVITATION_CODE = /^[A-Z]{1,10}-\d{3,5}$/i;
/** Without a digit and a capital it may be anybody's word, or a person's own address. */
const SHARE_CODE = /^(?=.*\d)(?=.*[A-Z])[A-Za-z0-9]{6}$/;

/** The path of an address and what it asks there, without the part of the page to show. */
function split(address: string): [path: string, query: string] {
  const [whole = ""] = address.split("#", 1);
  const [path = ""] = whole.split("?", 1);
  return [path, whole.slice(path.length + 1)];
}

function invitation(path: string, query: string): InvitationLink | null {
  const name = path.replace(/\/$/, "");
  const type = entryOf(INVITATIONS, name);
  const token = new URLSearchParams(query).get("t");
  return type && token ? { type, token } : null;
}

const invitationCode = (text: string): CodeLink | null =>
  INVITATION_CODE.test(text) ? { type: "code", code: text.toUpperCase() } : null;
const shareCode = (text: string): CodeLink | null =>
  SHARE_CODE.test(text) ? { type: "code", code: text } : null;

const COORDINATES = /^(-?\d+(?:\.\d+)?),(-?\d+(?:\.\d+)?)/;
const LABELLED = /^\s*(-?\d+(?:\.\d+)?)\s*,\s*(-?\d+(?:\.\d+)?)\s*(?:\((.*)\)\s*)?$/;

function parseGeo(text: string): GeoLink | null {
  const [place = ""] = text.slice("geo:".length).split("?", 1);
  const query = text.slice("geo:".length + place.length + 1);
  const [, latText = "0", lonText = "0"] = COORDINATES.exec(place) ?? [];
  let [lat, lon] = [Number(latText), Number(lonText)];
  let label: string | null = null;
  let q = new URLSearchParams(query).get("q")?.trim() || null;
  const labelled = LABELLED.exec(q ?? "");
  if (labelled) {
    [lat, lon] = [Number(labelled[1]), Number(labelled[2])];
    label = labelled[3]?.trim() || null;
    q = null;
  }
  const isPlace = isSomewhere(lat, lon);
  if (!isPlace) [lat, lon] = [0, 0];
  return isPlace || q ? { type: "geo", lat, lon, label, q } : null;
}

/** The path behind a host, when the address is on exactly that host. */
function pathOn(host: string, address: string): string | null {
  if (!address.toLowerCase().startsWith(host.toLowerCase())) return null;
  const tail = address.slice(host.length);
  return tail === "" || /^[/?#]/.test(tail) ? tail : null;
}

/** A page of the app's own server: whoever sends it can be trusted to open it. */
export const isOwnPage = (address: string): boolean =>
  /^https:/i.test(address) && pathOn(SERVER_HOST, withoutScheme(address)) !== null;

function parseWeb(address: string): ParsedLink | null | undefined {
  const onServer = pathOn(SERVER_HOST, address);
  const tail = onServer ?? pathOn(LINK_HOST, address);
  if (tail === null) return undefined;
  const [path, query] = split(tail);
  const invited = onServer === null ? null : invitation(path, query);
  if (invited) return invited;
  const name = path.replace(/\/$/, "");
  return name.startsWith("/g/") ? invitationCode(name.slice("/g/".length)) : shareCode(name.slice(1));
}

/** Null for what the app does not know. */
export function parse(text: string | null | undefined): ParsedLink | null {
  const trimmed = text?.trim() ?? "";
  if (/^geo:/i.test(trimmed)) return parseGeo(trimmed);
  if (/^google\.navigation:/i.test(trimmed)) {
    return parseGeo(`geo:0,0?${trimmed.slice("google.navigation:".length)}`);
  }
  if (/^trovik:\/\//i.test(trimmed)) {
    const [path, query] = split(trimmed.slice("trovik://".length));
    return invitation(`/${path.replace(/^\/+/, "")}`, query);
  }
  const web = parseWeb(withoutScheme(trimmed));
  return web === undefined ? (invitationCode(trimmed) ?? shareCode(trimmed)) : web;
}

/** The address of a public page on the server. */
export function publicUrl(path?: string | null): string {
  if (!path) return API_BASE;
  return path.startsWith("/") ? API_BASE + path : `${API_BASE}/${path}`;
}

/** What ends the host must follow: anybody can have a host that begins like one of these. */
const MAP_LINK =
  /https?:\/\/(?:maps\.app\.goo\.gl|goo\.gl\/maps|(?:(?:www\.)?google\.(?:com?\.[a-z]{2}|com|cat|[a-z]{2})\/maps|maps\.google\.(?:com?\.[a-z]{2}|com|cat|[a-z]{2})))(?=[/?#])[^\s<>"']*/i;

/** The first link to a place on Google's maps in a text. */
export function gmapsUrlIn(text: string | null | undefined): string | null {
  const link = MAP_LINK.exec(text ?? "")?.[0];
  // By hand: an expression for "the last of them" takes square time on a long row of dots.
  let end = link?.length ?? 0;
  while (end > 0 && ").,;!?".includes(link?.[end - 1] ?? "")) end--;
  return link?.slice(0, end) || null;
}

async function clipboardText(): Promise<string | null> {
  try {
    return (await clipboard.hasText()) ? await clipboard.getText() : null;
  } catch {
    return null;
  }
}

export const gmapsFromClipboard = async (): Promise<string | null> => gmapsUrlIn(await clipboardText());

/**
 * The code of a short link that the user copied before installing. The clipboard is looked at once
 * per installation, whatever comes of it.
 */
export async function codeFromClipboardOnce(): Promise<string | null> {
  if ((await get(KEYS.clipChecked)) === "1") return null;
  await set(KEYS.clipChecked, "1");
  const text = (await clipboardText()) ?? "";
  const at = text.indexOf(`${LINK_HOST}/`);
  // It may be the end of another host's name, or a part of another address.
  if (at < 0 || !/^$|[^\w.@:/?=&#%-]$|https?:\/\/$/i.test(text.slice(Math.max(0, at - 8), at))) return null;
  const path = /^\/(?:g\/)?[A-Za-z0-9-]{4,17}/.exec(text.slice(at + LINK_HOST.length))?.[0];
  const link = path ? parse(LINK_HOST + path) : null;
  return link?.type === "code" ? link.code : null;
}

export type ClaimWord = "ok" | "self" | "old" | "taken" | "bad" | "login" | "net";

/** What the user is told of an invitation. */
export const CLAIM_KEY = {
  ok: "invite_ok",
  self: "invite_self",
  old: "invite_old",
  taken: "invite_taken",
  bad: "invite_bad",
  login: "sf_err_login",
  net: "net_err",
} as const satisfies Readonly<Record<ClaimWord, string>>;

/** The server's answer to an opened code, as far as it tells what became of the invitation. */
interface Claimed {
  error?: string | undefined;
  own?: boolean | undefined;
  claim?: { claimed?: boolean | undefined; reason?: string | undefined } | undefined;
}

export function claimWord(reply: Claimed | null | undefined): ClaimWord {
  if (!reply) return "net";
  if (reply.error === "not_found") return "bad";
  if (reply.error === "login_required") return "login";
  if (!reply.claim) return "net";
  const { claimed, reason = "" } = reply.claim;
  if (claimed) return "ok";
  if (reason === "self" || reply.own) return "self";
  if (reason === "old_user") return "old";
  return ["taken", "already", "circular"].includes(reason) ? "taken" : "net";
}
