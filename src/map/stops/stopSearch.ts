// The list of places to stop at on the way, and what it was asked for.
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { getState, routeState } from "../../nav/routeState";
import { resetChips } from "../chips/chipSearch";
import type { SearchTrouble } from "../controls/ResultsPanel";
import { chipCategory, wanted } from "../points/wanted";
import { hereFor } from "../positionNow";
import { closePointPanel } from "../tappedPoint";
import { findStops, type StopCandidate } from "./findStops";

/** Stops lie on the way to somewhere. */
export const canStop = derive([routeState], ({ dest, line }) => dest !== null && line !== null);

export const STOP_CATS = ["fuel", "food", "coffee", "toilets", "shop_food"] as const;

export interface StopSearch {
  isOpen: boolean;
  cat: string | null;
  isSearching: boolean;
  /** Null until there is an answer. */
  found: readonly StopCandidate[] | null;
  trouble: SearchTrouble | null;
}

const CLOSED: StopSearch = { isOpen: false, cat: null, isSearching: false, found: null, trouble: null };
const state = createState(CLOSED);
export const stopSearch: Source<StopSearch> = state;

/** Counts the searches: only the newest fills the list, and none once the panel was closed. */
let newest = 0;

export function closeStops(): void {
  newest++;
  state.set(CLOSED);
}

export function toggleStopPanel(): void {
  if (state.read().isOpen) {
    closeStops();
    return;
  }
  resetChips();
  closePointPanel();
  state.set({ ...CLOSED, isOpen: true });
}

export async function stopSearchLoad(cat: string): Promise<void> {
  newest++;
  const its = newest;
  const isWanted = () => its === newest;
  state.set({ ...CLOSED, isOpen: true, cat, isSearching: true });
  const points = getState().line?.points ?? [];
  const here = await hereFor("MapScreen.stopSearchLoad.pos");
  if (!isWanted()) return;
  const { lang, readable } = wanted.read();
  const found = here && (await findStops(points, here, { cats: [cat], lang, readable }, isWanted));
  const trouble = found ? null : here ? "net_err" : "geo_err";
  if (isWanted()) state.set({ isOpen: true, cat, isSearching: false, found, trouble });
}

/** The search that failed, once more. */
export function lookAgain(): void {
  const { cat, trouble } = state.read();
  if (cat && trouble) void stopSearchLoad(cat);
}

/** While the map is on the screen; gives the function that ends it. */
export function start(): () => void {
  const ends = [
    routeState.onChange(({ dest }) => {
      if (!dest && state.read().isOpen) closeStops();
    }),
    // Both lists stand in the same place.
    chipCategory.onChange((cat) => {
      if (cat) closeStops();
    }),
  ];
  return () => {
    for (const end of ends) end();
    closeStops();
  };
}
