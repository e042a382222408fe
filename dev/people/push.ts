// Messages from the server to phones, also to those that are off: they wait there until the phone asks.

import { inWorld, type World } from "../world.ts";
import type { Account } from "./accounts.ts";

export interface Message {
  /** Counts up for each phone. */
  n: number;
  /** On their way all values become texts. */
  data: Readonly<Record<string, string>>;
  /** With them the phone's system shows the message by itself. */
  title?: string;
  body?: string;
}

const KEPT = 100;

/** Whose phone it is, by the token under which it gets messages. */
export const tokensOf = inWorld(() => new Map<string, string>());

const mailOf = inWorld(() => new Map<string, { messages: Message[]; sent: number; tell?: () => void }>());

export function mailFor(world: World, token: string) {
  const mail = mailOf(world).get(token) ?? { messages: [], sent: 0 };
  mailOf(world).set(token, mail);
  return mail;
}

const KINDS_OF = { dm: /^dm$/, hs: /^hs_/, ev: /^ev_/, dig: /^dig$/ } as const;
type Pref = keyof typeof KINDS_OF;
export const PREFS = Object.keys(KINDS_OF) as Pref[];

/** Of what each account wants to hear nothing. */
export const mutedOf = inWorld(() => new Map<string, Set<string>>());

const isMuted = (world: World, account: string, kind: string): boolean =>
  PREFS.some((pref) => mutedOf(world).get(account)?.has(pref) && KINDS_OF[pref].test(kind));

/** To all phones on which that account is signed in and wants messages. */
export function notify(
  world: World,
  { id }: Account,
  data: Readonly<Record<string, string | number>>,
  shown: { title?: string; body?: string } = {},
): void {
  if (isMuted(world, id, String(data["kind"]))) return;
  const texts = Object.fromEntries(Object.entries(data).map(([key, value]) => [key, String(value)]));
  for (const [token, owner] of tokensOf(world)) {
    if (owner !== id) continue;
    const mail = mailFor(world, token);
    mail.messages = [...mail.messages, { ...shown, n: ++mail.sent, data: texts }].slice(-KEPT);
    mail.tell?.();
  }
}
