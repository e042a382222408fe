// Tells that another account acts from now on. Whoever keeps something of an account outside the store, a
// list, a draft, a hand-off between screens, listens and empties it; screens key on the number.
import { KEYS } from "./config";
import { caught } from "./navlog/record";
import { createState } from "./state";
import { peek } from "./storage";
import { sourceOf } from "./stored";

const state = createState(0, caught("account.changed.notify"));

/** How many times the account changed in this run. */
export const { read, onChange } = state;

/** False for a guest, whom the server knows by the phone alone. */
export const signedIn = sourceOf(KEYS.ticket, () => Boolean(peek(KEYS.ticket)));

/** Called at the end of every sign-in, sign-out, deletion of the account and switch of face. */
export const changed = (): void => state.set(read() + 1);
