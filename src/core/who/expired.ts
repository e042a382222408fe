// The sign-ins that the server does not know any more. Whatever goes out under such a name is asked for in vain until
// its owner has signed in again.
import { KEYS } from "../config";
import { peek } from "../kept/storage";
import { sourceOf } from "../kept/stored";
import { derive } from "../state/derive";
import { createListeners } from "../state/listeners";
import { createState } from "../state/state";
import type { Person } from "./identity";

const tickets = createState<ReadonlySet<string>>(new Set());

export const hasExpired = ({ ticket }: Pick<Person, "ticket">): boolean => tickets.read().has(ticket);

const knownAgain = createListeners();
/** Told when the server knows somebody again whom it had refused. */
export const onKnownAgain = knownAgain.add;

export function setExpired({ ticket }: Person, isExpired: boolean): void {
  if (hasExpired({ ticket }) === isExpired) return;
  const others = [...tickets.read()].filter((one) => one !== ticket);
  tickets.set(new Set(isExpired ? [...others, ticket] : others));
  if (!isExpired) knownAgain.tell();
}

/** Whoever uses the app now has to sign in again: nothing else helps. */
export const mustSignInAgain = derive(
  [tickets, sourceOf(KEYS.ticket, () => peek(KEYS.ticket))],
  (all, ticket) => ticket !== null && all.has(ticket),
);
