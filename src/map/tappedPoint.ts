// The point that the user tapped, or chose from a list: the map marks it while its panel is open.
import { createState, type Source } from "../core/state/state";
import { closeReport } from "./reports/openReport";

export interface TappedPoint {
  name: string;
  cat: string;
  lat: number;
  lon: number;
  poiId: string | null;
  favId: string | null;
  badges?: readonly string[];
}

const state = createState<TappedPoint | null>(null);
export const tappedPoint: Source<TappedPoint | null> = state;

let taps = 0;
/** Another tap was answered: what is still being looked up for the ones before is out of date. */
export const countTap = (): number => ++taps;

/** Gives the number of the tap, for `complete`. */
export function openPointPanel(point: TappedPoint): number {
  closeReport();
  state.set(point);
  return countTap();
}

/** Adds what was found out about the point meanwhile, unless there was another tap. */
export function complete(tap: number, found: Partial<TappedPoint>): void {
  const point = state.read();
  if (point && tap === taps) state.set({ ...point, ...found });
}

export function closePointPanel(): void {
  countTap();
  state.set(null);
}
