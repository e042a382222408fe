// The call by which the server tells the app whose device this is.
import * as v from "valibot";
import { createSendLater } from "../core/asking/sendLater";
import { ask, askTwice, failed, isFinal, type Reply } from "../core/asking/server";
import { flag, number, record, text, textOrNumber } from "../core/checked";
import { KEYS, TICKET_KINDS } from "../core/config";
import { get, peek, readIdentity, set } from "../core/kept/storage";
import { createListeners } from "../core/state/listeners";
import { isSame, type Person, whoActs } from "../core/who/identity";
import { accountNow, nameAccount, remember } from "../core/who/senders";
import { type FaceList, subaccountsList } from "./api";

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
  until: textOrNumber,
});

export type IdentifyResponse = v.InferOutput<typeof IdentifyReply>;
export type UserProfile = NonNullable<IdentifyResponse["profile"]>;

/** The mark that what this phone collected as a guest's has joined the account that is signed in now. */
function linkedKey(): string | null {
  const kind = peek(KEYS.ticketKind);
  return peek(KEYS.ticket) && kind !== "sub" ? KEYS.linkedPrefix + (kind || "mail") : null;
}

/** The phone whose guest's data the account lacks; null when there is none. */
async function joinDue(): Promise<string | null> {
  const linked = linkedKey();
  const device = peek(KEYS.deviceId);
  return linked && device && (await get(linked)) !== "1" ? device : null;
}

const guestOf = (device: string) => ({ linkWith: `dev:${device}` });

/** Whether the account has all that this phone collected as a guest's, once the server was asked to join it. */
export async function joinFirst(): Promise<boolean> {
  await readIdentity();
  if (!(await joinDue())) return true;
  await identify();
  return !(await joinDue());
}

const joined = createListeners();
/** Told when an account got what a phone had collected as a guest's. */
export const onJoined = joined.add;

/** What could not join an account before its owner left the phone. */
export const joins = createSendLater({
  key: KEYS.joins,
  what: v.string(),
  async send({ what: device }, as) {
    const reply = await ask(IdentifyReply, { path: "/svc/identify", fields: guestOf(device), as });
    if (!failed(reply)) joined.tell();
    return reply;
  },
});

/** To be called before somebody leaves: whoever comes next must not get what the one before drove as a guest. */
export async function leaveJoin(): Promise<void> {
  await readIdentity();
  const device = await joinDue();
  if (device) {
    const by = await remember();
    await joins.waiting.change((all) => [...all, { id: device, by, at: Date.now(), what: device }]);
  }
  // Also where it is settled: the next one may sign in another way.
  await Promise.all(TICKET_KINDS.map((kind) => set(KEYS.linkedPrefix + kind, "1")));
}

/** What the server says of somebody who does not use the app, or may be no more. */
export const askWho = (who: Person): Promise<Reply<IdentifyResponse>> =>
  ask(IdentifyReply, { path: "/svc/identify", fields: {}, as: who });

/** Whose sign-in it is, and which faces they have. */
export const facesOf = (who: Person): Promise<Reply<FaceList>> => askTwice(() => subaccountsList(who));

/** Once for each sign-in, while it is good: when it has expired, its owner is known by that. */
async function learnAccount(who: Person): Promise<void> {
  if (!who.ticket || (await accountNow())) return;
  const faces = await facesOf(who);
  if (!failed(faces) && faces.current_uid && isSame(who, whoActs())) await nameAccount(faces.current_uid);
}

/**
 * Tells the server who is here and keeps what it says of the account. After somebody signed in it also asks to join
 * what the phone collected as a guest's to the account, until that is settled.
 */
export async function identify(): Promise<Reply<IdentifyResponse>> {
  await readIdentity();
  const linked = linkedKey();
  const guest = await joinDue();
  const who = whoActs();
  const reply = await ask(IdentifyReply, { path: "/svc/identify", fields: guest ? guestOf(guest) : {} });
  // Somebody else may have signed in or out meanwhile: this reply is not about them.
  if (!isSame(who, whoActs())) return { error: "net" };
  if (linked && guest && isFinal(reply)) void set(linked, "1");
  if (!failed(reply)) {
    void learnAccount(who);
    void set(KEYS.owner, reply.owner ? "1" : "");
    void set(KEYS.creatorMode, reply.creator_mode ? "1" : "");
    void set(KEYS.subAccount, reply.sub_account ? "1" : "");
    if (guest) joined.tell();
  }
  return reply;
}
