import { createState, type Source } from "../state/state";

const PAUSE_MS = 400;

/** What somebody types, as it stands once they pause: nobody wants to be asked for each letter of it. */
export function afterPause<T>(typed: Source<T>): Source<T> {
  const settled = createState(typed.read());
  let timer: ReturnType<typeof setTimeout> | undefined;
  typed.onChange((now) => {
    clearTimeout(timer);
    timer = setTimeout(() => settled.set(now), PAUSE_MS);
  });
  return settled;
}
