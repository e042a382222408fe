// The profile that the server last gave for whoever uses the app; null until it answered.

import { createPatience } from "../core/asking/patience";
import { failed, isAnswer } from "../core/asking/server";
import { KEYS } from "../core/config";
import { peek } from "../core/kept/storage";
import { sourceOf } from "../core/kept/stored";
import { caught } from "../core/navlog/record";
import { derive } from "../core/state/derive";
import { createState, type Source } from "../core/state/state";
import * as account from "../core/who/account";
import { createAccountState } from "../core/who/accountState";
import { mustSignInAgain } from "../core/who/expired";
import { appState } from "../platform/appState";
import { identify, joins, type UserProfile } from "./identify";

const state = createState<UserProfile | null>(null, caught("account.me"));
export const { read, onChange } = state;

const refused = createAccountState<Awaited<ReturnType<typeof identify>> | null>(null);
/** What the server has against who is signed in; null for nothing. */
export const refusal: Source<{ error?: string | undefined; until?: string | number | undefined } | null> =
  refused;
/** Nobody has signed in, or only signing in again helps. */
export const mustSignIn = derive(
  [account.signedIn, mustSignInAgain],
  (isSignedIn, isLapsed) => !isSignedIn || isLapsed,
);

/** In which way somebody signed in; null for who has to. */
export const signedInBy = derive(
  [mustSignIn, sourceOf(KEYS.ticketKind, () => peek(KEYS.ticketKind))],
  (isOut, kind) => (isOut ? null : kind),
);

/** Nobody answered the last one. */
let isDue = false;
const patience = createPatience(15_000);
/** While there are screens; ends the wait before the next try. */
let stopWaiting: (() => void) | null = null;

function waitIfDue(): void {
  stopWaiting?.();
  if (stopWaiting) stopWaiting = isDue ? patience.again(() => void refreshMe()) : () => {};
}

/** Asks the server who this is. Without an answer everything stays as it was, and it is asked again. */
export async function greet(): ReturnType<typeof identify> {
  const reply = await identify();
  isDue = !isAnswer(reply);
  patience.note(!isDue);
  waitIfDue();
  if (reply.profile) state.set(reply.profile);
  if (isAnswer(reply)) refused.set(failed(reply) ? reply : null);
  return reply;
}

/** The same for whoever only wants the profile; null without an answer. */
export const refreshMe = async (): Promise<UserProfile | null> => (await greet()).profile ?? null;

/** All that the user ever reached was erased: nothing of it stays on screen until the server is heard. */
export async function beginAtNothing(): Promise<void> {
  const profile = read();
  if (profile) state.set({ ...profile, km_total: 0, points_balance: 0, trips_count: 0, streak_days: 0 });
  await refreshMe();
}

/** Forgets one account with the next, and asks again until the server has answered. Gives the function that ends it. */
export function follow(): () => void {
  stopWaiting = () => {};
  waitIfDue();
  const ends = [
    joins.start(),
    account.onChange(() => state.set(null)),
    // Timers stood still meanwhile.
    appState.onChange((state) => state === "active" && isDue && void refreshMe()),
  ];
  return () => {
    for (const end of ends) end();
    stopWaiting?.();
    stopWaiting = null;
  };
}
