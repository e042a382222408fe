// Whether the address that is being typed is free. The server is asked once the typing pauses.
import { checkHandle } from "../../account/api";
import { createLatest } from "../../core/asking/latest";
import { failed } from "../../core/asking/server";
import { createAccountState } from "../../core/who/accountState";
import type { TextKey } from "../../i18n/engine";

export interface HandleCheck {
  state: "idle" | "available" | "taken";
  text?: TextKey;
}

const IDLE: HandleCheck = { state: "idle" };
const TAKEN: HandleCheck = { state: "taken", text: "profile_handle_taken" };
const PAUSE_MS = 400;
const SHORTEST = 3;

const state = createAccountState<HandleCheck>(IDLE);
export const handleCheck = { read: state.read, onChange: state.onChange };

const latest = createLatest();
let timer: ReturnType<typeof setTimeout> | undefined;

async function ask(handle: string, isWanted: () => boolean): Promise<void> {
  const reply = await checkHandle(handle);
  if (!isWanted()) return;
  // Without an answer nothing is said: the server decides when the profile is saved.
  if (failed(reply)) state.set(IDLE);
  else state.set(reply.available ? { state: "available", text: "profile_handle_available" } : TAKEN);
}

/** Called with each change of the text, and with the address that the profile has now. */
export function check(typed: string, stored: string): void {
  clearTimeout(timer);
  const isWanted = latest.begin();
  const handle = typed.trim().toLowerCase();
  if (!handle) state.set(IDLE);
  else if (handle === stored.toLowerCase()) {
    state.set({ state: "available", text: "profile_handle_current" });
  } else if (handle.length < SHORTEST) state.set(TAKEN);
  else {
    state.set(IDLE);
    timer = setTimeout(() => void ask(handle, isWanted), PAUSE_MS);
  }
}
