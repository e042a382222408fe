// Whatever shows posts or people listens here, and loads again when one of them changed.
import { createState } from "../../core/state/state";

const state = createState(0);

/** How many changes there were: `useLoaded(list, { changes })`. */
export const { read, onChange } = state;

/** Called after somebody was followed or blocked, and after a post or comment came or went. */
export const changed = (): void => state.set(read() + 1);
