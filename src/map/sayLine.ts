// The map's one line for short notices.
import { createState, type Source } from "../core/state";

const SHOWN_MS = 2500;

const state = createState("");
export const sayLine: Source<string> = state;

let timer: ReturnType<typeof setTimeout> | undefined;

/** Replaces what is there; the same text again stays no longer than the first. */
export function say(text: string): void {
  if (text === state.read()) return;
  clearTimeout(timer);
  state.set(text);
  if (text) timer = setTimeout(() => state.set(""), SHOWN_MS);
}
