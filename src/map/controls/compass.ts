import { createState, type Source } from "../../core/state";

const LEAST_DEG = 1;

const state = createState(0);
/** Which way is up on the map, as the compass shows it, in degrees. */
export const compass: Source<number> = state;

/** The needle does not tremble with the map. */
export function turnCompass(deg: number): void {
  if (Math.abs(state.read() - deg) >= LEAST_DEG) state.set(deg);
}
