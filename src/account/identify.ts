// The call by which the server tells the app whose device this is.
import * as v from "valibot";
import { flag, number, record, text, textOrNumber } from "../core/checked";
import { KEYS } from "../core/config";
import type { Person } from "../core/identity";
import { nameAccount } from "../core/senders";
import { ask, failed, isFinal, type Reply } from "../core/server";
import { get, peek, readIdentity, set } from "../core/storage";

const IdentifyReply = v.object({
  profile: record({
    /** The account's id; a guest has none. */
    uid: text,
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
  until: textOrNumber,
});

export type IdentifyResponse = v.InferOutput<typeof IdentifyReply>;
export type UserProfile = NonNullable<IdentifyResponse["profile"]>;

/** The mark that this device's guest data was already offered to the account signed in now. */
function linkedKey(): string | null {
  const kind = peek(KEYS.ticketKind);
  return peek(KEYS.ticket) && kind !== "sub" ? KEYS.linkedPrefix + (kind || "mail") : null;
}

/** The account of somebody who does not use the app yet; undefined for a guest, and while the server is silent. */
export const whoIs = async (who: Person): Promise<string | undefined> =>
  (await ask(IdentifyReply, { path: "/svc/identify", fields: {}, as: who })).profile?.uid;

/**
 * Tells the server who is here and keeps what it says of the account. After the first sign-in of
 * each kind it also asks, once, to join what the device collected as a guest to the account.
 */
export async function identify(
  options: { readonly linkWith?: string } = {},
): Promise<Reply<IdentifyResponse>> {
  await readIdentity();
  const linked = linkedKey();
  const device = peek(KEYS.deviceId);
  const ticket = peek(KEYS.ticket);
  if (linked && !options.linkWith && device && (await get(linked)) !== "1") {
    options = { ...options, linkWith: `dev:${device}` };
  }
  const reply = await ask(IdentifyReply, { path: "/svc/identify", fields: options });
  // Somebody else may have signed in or out meanwhile: this reply is not about them.
  if (peek(KEYS.ticket) !== ticket || peek(KEYS.deviceId) !== device) return { error: "net" };
  if (linked && options.linkWith && isFinal(reply)) void set(linked, "1");
  if (!failed(reply)) {
    if (reply.profile?.uid) void nameAccount(reply.profile.uid);
    void set(KEYS.owner, reply.owner ? "1" : "");
    void set(KEYS.creatorMode, reply.creator_mode ? "1" : "");
    void set(KEYS.subAccount, reply.sub_account ? "1" : "");
  }
  return reply;
}
