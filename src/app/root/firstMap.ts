// Whether the map has come up. What nobody sees yet, such as the closed menu, is built only then: on the way there
// it would hold the map up.
import { createState } from "../../core/state/state";

/** Where no map comes, nothing waits for longer. */
const MAP_MAX_MS = 3000;

const state = createState(false);
export const { read, onChange } = state;

export const came = (): void => state.set(true);

/** Gives the function that ends it. */
export function start(): () => void {
  const timer = setTimeout(came, MAP_MAX_MS);
  return () => clearTimeout(timer);
}
