// Who uses the app, and what changes with them. Whoever keeps something of an account outside the store, a list, a
// draft, a hand-off between screens, listens and empties it; screens key on the number. What is stored of an account
// has the trait "account" in `config.ts`.
import { KEYS, keysWith, TICKET_KINDS } from "../config";
import { peek, remove, warmUp } from "../kept/storage";
import { sourceOf } from "../kept/stored";
import { caught } from "../navlog/record";
import { createState, type Source } from "../state/state";
import { forgetIdle } from "./senders";

const state = createState(0, caught("account.changed.notify"));

/** How many times the account changed in this run. */
export const { read, onChange } = state;

const others = createState(0);
/** How many times the app passed to somebody else. A guest who signs in is still the same person. */
export const people: Source<number> = others;

/** False for a guest, whom the server knows by the phone alone. */
export const signedIn = sourceOf(KEYS.ticket, () => Boolean(peek(KEYS.ticket)));

/** Called at the end of every sign-in, sign-out, deletion of the account and switch of face. */
export const changed = (): void => state.set(read() + 1);

/**
 * Removes what is stored of the account. Before another one's ticket takes the place of its own: should the program
 * end in between, nothing of the one is shown or sent as the other's.
 */
export async function forgetAccount(): Promise<void> {
  await Promise.all([...keysWith("account")].map((key) => remove(key)));
}

/**
 * The same as `changed` where there was an account before: an answer that was meant for it may have been stored since
 * it was forgotten.
 */
export async function replaced(): Promise<void> {
  // To this script context it is gone at once, so that whoever hears of the change finds nothing.
  const gone = forgetAccount();
  others.set(others.read() + 1);
  changed();
  await gone;
}

/** Nobody is signed in any more: the account goes, and the server sees a phone that it never met. */
export async function forgetSignIn(): Promise<void> {
  await forgetAccount();
  const linked = TICKET_KINDS.map((kind) => KEYS.linkedPrefix + kind);
  const others = [...keysWith("signIn")].filter((key) => key !== KEYS.ticket && key !== KEYS.deviceId);
  for (const key of [...others, ...linked]) await remove(key);
  // Together: the server may know the phone by either.
  await Promise.all([remove(KEYS.ticket), remove(KEYS.deviceId)]);
  await warmUp();
  await forgetIdle();
}
