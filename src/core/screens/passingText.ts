import { createState, type Source } from "../state/state";

export interface PassingText extends Source<string> {
  /** Goes by itself, after another time where one is given. The same text again stays no longer than the first. */
  show(text: string, forMs?: number): void;
  /** Stays until another takes its place. */
  keep(text: string): void;
  clear(): void;
}

/** One short text for the user, such as what just happened; a new one takes the old one's place. */
export function createPassingText(shownMs: number, onError?: (error: unknown) => void): PassingText {
  const state = createState("", onError);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const keep = (text: string): void => {
    clearTimeout(timer);
    timer = undefined;
    state.set(text);
  };
  const clear = (): void => keep("");
  return {
    read: state.read,
    onChange: state.onChange,
    show(text, forMs = shownMs) {
      if (text !== state.read()) keep(text);
      timer ??= setTimeout(clear, forMs);
    },
    keep,
    clear,
  };
}
