// Who is asking: the identity fields that most requests carry, and the call by which the server
// tells the app whose device this is.
import * as v from "valibot";
import { as, flag, number, record, text, textOrNumber } from "../checked";
import { KEYS, nameKey } from "../config";
import { lang } from "../language";
import { localDay } from "../localDay";
import { lastFix } from "../position";
import { logCoord } from "../privacy";
import { peek, set, get as stored } from "../storage";
import { post } from "./transport";

export interface IdentBody {
  deviceId: string;
  /** The device's local date. */
  day: string;
  client: "apk";
  /** The sign-in ticket. */
  sessionToken?: string;
  name?: string;
  atLat?: number;
  atLon?: number;
}

/**
 * The identity fields, then those of `extra`. A field of the same name takes the identity's place;
 * null and missing ones are left out. Knows only what the store's warm-up has read.
 */
export function identBody(extra: object = {}): IdentBody & Record<string, unknown> {
  const body: IdentBody & Record<string, unknown> = {
    deviceId: peek(KEYS.deviceId) ?? "",
    day: localDay(),
    client: "apk",
  };
  const ticket = peek(KEYS.ticket);
  if (ticket) body.sessionToken = ticket;
  const name = peek(nameKey(lang()));
  if (name) body.name = name;
  const at = lastFix();
  if (at) {
    body.atLat = logCoord(at.lat);
    body.atLon = logCoord(at.lon);
  }
  for (const [field, value] of Object.entries(extra)) {
    if (value !== null && value !== undefined) body[field] = value;
  }
  return body;
}

/** An identified request. A refusal gives null, like no answer at all. */
export const ask = (path: string, fields?: object) => post(path, identBody(fields));

/** An identified request whose refusal is a reply, too: its `error` says why. */
export const askFully = (path: string, fields?: object, timeoutMs?: number) =>
  post(path, identBody(fields), timeoutMs, true);

const IdentifyReply = v.object({
  profile: record({
    plan: text,
    km_total: number,
    points_balance: number,
    trips_count: number,
    /** False: the points are held until the account is claimed. */
    claimed: flag,
    streak_days: number,
    name: text,
    lastName: text,
    avatarUrl: text,
    /** "dev" for a guest, who is known by the device alone. */
    kind: text,
  }),
  owner: flag,
  creator_mode: flag,
  sub_account: flag,
  /** "account_deleted" comes with `until`, when the deletion takes effect. */
  error: text,
  until: textOrNumber,
});

export type IdentifyResponse = v.InferOutput<typeof IdentifyReply>;
export type UserProfile = NonNullable<IdentifyResponse["profile"]>;

/** The mark that this device's guest data was already offered to the account signed in now. */
function linkedKey(): string | null {
  const kind = peek(KEYS.ticketKind);
  return peek(KEYS.ticket) && kind !== "sub" ? KEYS.linkedPrefix + (kind || "mail") : null;
}

/**
 * Tells the server who is here and keeps what it says of the account. After the first sign-in of
 * each kind it also asks, once, to join what the device collected as a guest to the account.
 */
export async function identify(
  options: { readonly linkWith?: string } = {},
): Promise<IdentifyResponse | null> {
  const linked = linkedKey();
  const device = peek(KEYS.deviceId);
  const ticket = peek(KEYS.ticket);
  if (linked && !options.linkWith && device && (await stored(linked)) !== "1") {
    options = { ...options, linkWith: `dev:${device}` };
  }
  const reply = as(IdentifyReply)(await askFully("/svc/identify", options));
  // Somebody else may have signed in or out meanwhile: this reply is not about them.
  if (!reply || peek(KEYS.ticket) !== ticket || peek(KEYS.deviceId) !== device) return null;
  if (linked && options.linkWith) void set(linked, "1");
  if (!reply.error) {
    void set(KEYS.owner, reply.owner ? "1" : "");
    void set(KEYS.creatorMode, reply.creator_mode ? "1" : "");
    void set(KEYS.subAccount, reply.sub_account ? "1" : "");
  }
  return reply;
}
