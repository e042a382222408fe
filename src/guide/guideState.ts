// What the guide lets others see: the one record that it keeps, for the driving panel and the map.
import { caught } from "../core/navlog/record";
import { createState, type Source } from "../core/state/state";

/** One thing that the guide told. */
export interface GuideCard {
  id: string;
  title: string;
  /** A second line. */
  note: string;
  kind: "area" | "story" | "poi";
  /** Only of points of interest, like the position. */
  cat?: string;
  lat?: number;
  lon?: number;
}

export interface GuideState {
  readonly where: string;
  readonly road: string;
  /** What is being said now; empty in silence. */
  readonly saying: string;
  readonly speedKmh: number;
  /** The newest first. */
  readonly cards: readonly GuideCard[];
  /** The last one known, in degrees. */
  readonly heading: number | null;
  /** Radius of accuracy in metres. */
  readonly acc: number | null;
}

const state = createState<GuideState>(
  { where: "", road: "", saying: "", speedKmh: 0, cards: [], heading: null, acc: null },
  caught("narrator.emit"),
);

export const getState = state.read;
/** Gives the function that ends it. */
export const onState = state.onChange;
/** For screens: `useSource(guideState, (guide) => guide.road)`. */
export const guideState: Source<GuideState> = state;

/** @package */
export const emit = (change: Partial<GuideState>): void => state.set({ ...state.read(), ...change });
