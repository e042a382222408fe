// Who did what waits to be sent. It goes out under their name alone, whoever uses the app by then. What waits holds
// a short tag, and the sign-in stands here once: when somebody signs in again, all that is theirs goes along.
import * as v from "valibot";
import { recordOf } from "../checked";
import { KEYS, keysWith } from "../config";
import { lookUp, peek, readIdentity } from "../kept/storage";
import { sourceOf, stored } from "../kept/stored";
import { derive } from "../state/derive";
import { createListeners } from "../state/listeners";
import { onKnownAgain } from "./expired";
import { isSame, type Person, whoActs } from "./identity";
import { isMine, tagNow } from "./whose";

const Sender = v.object({
  device: v.string(),
  ticket: v.string(),
  name: v.string(),
  /** The server's own id of the account, once it told. */
  account: v.optional(v.string()),
});
type Sender = v.InferOutput<typeof Sender>;

const senders = stored<Readonly<Record<string, Sender>>>(KEYS.senders, recordOf(Sender), {});

/** Keeps the sign-in of who uses the app now, and gives their tag. */
export async function remember(): Promise<string> {
  await readIdentity();
  const [now, tag] = [whoActs(), tagNow()];
  await senders.change((all) => (all[tag] ? all : { ...all, [tag]: now }));
  return tag;
}

/** Null for somebody whose sign-in is gone, undefined while the phone's store fails. */
export async function senderOf(tag: string): Promise<Person | null | undefined> {
  await readIdentity();
  if (tag === tagNow()) return whoActs();
  const all = await senders.lookUp();
  return all && (all[tag] ?? null);
}

/** The server's id of the account that is signed in, if it ever told. */
export const accountNow = async (): Promise<string | undefined> => (await senders.read())[tagNow()]?.account;

/** Tells what is of who uses the app now, also from before they had to sign in again. */
export const isOwn = derive(
  [senders.source, ...[KEYS.ticket, KEYS.deviceId].map((key) => sourceOf(key, () => peek(key)))],
  (all) =>
    (by: string | undefined): boolean => {
      const sender = by === undefined || by === tagNow() ? undefined : all[by];
      // What a guest left is of who signed in next, and not of everybody after them.
      return sender?.ticket ? isSame(sender, whoActs()) : isMine(by);
    },
);

const renewed = createListeners();
/** What somebody left waiting may go out from now on: by another sign-in, or because the server knows theirs again. */
export const onRenewed = renewed.add;
onKnownAgain(renewed.tell);

async function changeSome(how: (sender: Sender) => Sender): Promise<void> {
  const before = senders.peek();
  const after = await senders.change((all) => {
    const next = Object.entries(all).map(([tag, sender]) => [tag, how(sender)] as const);
    return next.every(([tag, sender]) => sender === all[tag]) ? all : Object.fromEntries(next);
  });
  if (after !== before) renewed.tell();
}

/** Somebody else uses the app. What a phone collected as a guest's belongs to whoever signs in on it. */
export async function takeOver(): Promise<void> {
  await readIdentity();
  const now = whoActs();
  if (now.ticket) await changeSome((one) => (!one.ticket && one.device === now.device ? now : one));
  await forgetIdle();
}

/**
 * The server said which account is signed in. Whatever somebody did before their sign-in expired goes out with
 * the new one.
 */
export async function nameAccount(account: string): Promise<void> {
  const now = { ...whoActs(), account };
  if (!now.ticket) return;
  const tag = tagNow();
  await senders.change((all) => (all[tag] ? all : { ...all, [tag]: now }));
  await changeSome((one) => {
    const isKnown = one.account === account;
    return isKnown === isSame(one, now) ? one : now;
  });
}

/** Forgets the sign-in of everybody of whom nothing waits any more. */
export async function forgetIdle(): Promise<void> {
  // In the other script context somebody may have signed in.
  await readIdentity();
  const waiting = await Promise.all([...keysWith("waits")].map(lookUp));
  if (waiting.includes(undefined)) return;
  const isNeeded = (tag: string): boolean => tag === tagNow() || waiting.some((text) => text?.includes(tag));
  await senders.change((all) =>
    Object.keys(all).every(isNeeded)
      ? all
      : Object.fromEntries(Object.entries(all).filter(([tag]) => isNeeded(tag))),
  );
}
