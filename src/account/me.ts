// The profile that the server last gave for whoever uses the app; null until it answered.

import * as account from "../core/account";
import { caught } from "../core/navlog/record";
import * as netState from "../core/netState";
import { createState } from "../core/state";
import { identify, type UserProfile } from "./identify";

const state = createState<UserProfile | null>(null, caught("account.me"));
export const { read, onChange } = state;

/** Asks the server who this is. Without an answer everything stays as it was, and it gives null. */
export async function refreshMe(): Promise<UserProfile | null> {
  const profile = (await identify()).profile ?? null;
  if (profile) state.set(profile);
  return profile;
}

/** Forgets one account with the next, and asks again after a start without a network. Gives the function that ends it. */
export function follow(): () => void {
  let wasOffline = false;
  const ends = [
    account.onChange(() => state.set(null)),
    netState.onChange((net) => {
      if (net === "online" && wasOffline && !read()) void refreshMe();
      wasOffline ||= net === "offline";
    }),
  ];
  return () => {
    for (const end of ends) end();
  };
}
