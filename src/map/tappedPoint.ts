// The point that the user tapped, or chose from a list: the map marks it while its panel is open.
import { createState, type Source } from "../core/state";

export interface TappedPoint {
  name: string;
  cat: string;
  lat: number;
  lon: number;
  poiId: string | null;
  favId: string | null;
  badges?: readonly string[];
  avatarUrl?: string | null;
}

const state = createState<TappedPoint | null>(null);
export const tappedPoint: Source<TappedPoint | null> = state;

let taps = 0;
/** Goes up with every tap: what was asked for an earlier one is out of date. */
export const tapCount = (): number => taps;

export function openPointPanel(point: TappedPoint): void {
  taps += 1;
  state.set(point);
}

export function closePointPanel(): void {
  taps += 1;
  state.set(null);
}
