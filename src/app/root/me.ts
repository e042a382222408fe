// The profile that the server last gave for whoever uses the app; null until it answered.

import { identify, type UserProfile } from "../../account/identify";
import * as account from "../../core/account";
import { caught } from "../../core/navlog/record";
import { createState } from "../../core/state";
import { syncFromProfile } from "../../drive/voice/spokenName";

const state = createState<UserProfile | null>(null, caught("root.me"));
export const { read, onChange } = state;

/** Asks the server who this is. Without an answer everything stays as it was, and it gives null. */
export async function refreshMe(): Promise<UserProfile | null> {
  const profile = (await identify())?.profile ?? null;
  if (profile) {
    const isRenamed = profile.name !== read()?.name;
    state.set(profile);
    // The voice calls the user by name, in each language in its own letters.
    if (isRenamed) void syncFromProfile(profile.name);
  }
  return profile;
}

/** What was known of one account says nothing of the next. Gives the function that ends it. */
export const forgetWithAccount = (): (() => void) => account.onChange(() => state.set(null));
