import { relAngle } from "../../core/here/geo";
import { createState, type Source } from "../../core/state/state";

const LEAST_DEG = 1;

const state = createState(0);
/** Which way is up on the map, in degrees. It goes on past a whole turn, so that the needle takes the short way. */
export const compass: Source<number> = state;

/** The needle does not tremble with the map. */
export function turnCompass(bearing: number): void {
  const shown = state.read();
  const turn = relAngle(bearing, ((shown % 360) + 360) % 360);
  if (Math.abs(turn) >= LEAST_DEG) state.set(shown + turn);
}
