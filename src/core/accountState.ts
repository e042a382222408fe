// State that belongs to whoever uses the app: to the next account it reads as if nothing had happened yet.
import * as account from "./account";
import { derive } from "./derive";
import { createState, type State } from "./state";

/** Take it in place of `createState` for all that one person must not find of another. */
export function createAccountState<T>(initial: T): State<T> {
  const state = createState({ owner: account.read(), value: initial });
  const own = derive([state, account], ({ owner, value }, now) => (owner === now ? value : initial));
  return { ...own, set: (value) => state.set({ owner: account.read(), value }) };
}

/** Gives whether the account that acts now still does, for what waits for an answer meanwhile. */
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
