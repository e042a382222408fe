// Whatever shows listings listens here, and loads again when one of them changed.
import { createState } from "../core/state/state";

const state = createState(0);

/** How many changes there were: `useLoaded(list, { changes })`. */
export const { read, onChange } = state;

/** Called after a listing came, changed or went, and after one was saved or no longer. */
export const changed = (): void => state.set(read() + 1);
