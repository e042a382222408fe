// State that belongs to whoever uses the app: to the next account it reads as if nothing had happened yet.

import { derive } from "../state/derive";
import { createState, type State } from "../state/state";
import * as account from "./account";

/**
 * Take it in place of `createState` for all that one person must not find of another. `afterSignIn` gives what is left
 * of a guest's value for the account into which they sign in; without it that is nothing.
 */
export function createAccountState<T>(initial: T, afterSignIn: (guests: T) => T = () => initial): State<T> {
  const { read, people } = account;
  const state = createState({ owner: read(), person: people.read(), value: initial });
  const own = derive([state, account, people], ({ owner, person, value }, now, personNow) => {
    if (owner === now) return value;
    return person === personNow ? afterSignIn(value) : initial;
  });
  return { ...own, set: (value) => state.set({ owner: read(), person: people.read(), value }) };
}

/**
 * Gives whether the account that acts now still does, for what waits for an answer meanwhile in this run: false also
 * after the same person signed out and in again. Whether two sign-ins are the same tells `isSame` of `identity.ts`.
 */
export function sameAccount(): () => boolean {
  const its = account.read();
  return () => its === account.read();
}

/** Makes one thing for each key, such as a post's id, and gives the same again until another account acts. */
export function perAccount<Key, Thing>(make: (key: Key) => Thing): (key: Key) => Thing {
  const all = createAccountState<ReadonlyMap<Key, Thing>>(new Map());
  return (key) => {
    const its = all.read().get(key) ?? make(key);
    if (!all.read().has(key)) all.set(new Map([...all.read(), [key, its]]));
    return its;
  };
}
