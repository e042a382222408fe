// What is unfolded over the map, one at a time: the kinds of road reports, the themes or the layers.
import type { LatLon } from "../core/here/position";
import { createState, type Source } from "../core/state/state";

export type Unfolded =
  /** `at`: the place to report; null is where the user is when the report is sent. */
  { what: "reports"; at: LatLon | null } | { what: "themes" } | { what: "layers" };

const state = createState<Unfolded | null>(null);
export const unfolded: Source<Unfolded | null> = state;
export const unfold = (next: Unfolded): void => state.set(next);
export const fold = (): void => state.set(null);

/** What a button does that unfolds something and folds it up again. */
export const toggle = (next: Unfolded): void => (state.read()?.what === next.what ? fold() : unfold(next));
