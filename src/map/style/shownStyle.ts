// What the map shows now: the user's choices and the document made of them, read anew after each change.

import { createLatest } from "../../core/asking/latest";
import { read as networkNow, onChange as onNetwork } from "../../core/asking/netState";
import { createPatience } from "../../core/asking/patience";
import { isWithin } from "../../core/elapsed";
import { switches } from "../../core/kept/switches";
import { createState, type Source } from "../../core/state/state";
import type { StyleDocument } from "../../platform/MapView.types";
import { isKeptHere } from "../offline/offlinePacks";
import {
  current,
  currentScheme,
  darkNow,
  fetchAhead,
  forget,
  type Names,
  names,
  onChange,
  pitchOf,
  resolve,
  type Scheme,
  type StyleId,
  startSunWatch,
} from "./mapStyles";

export interface ShownStyle {
  /** Null until there is one. */
  ground: StyleDocument | null;
  id: StyleId;
  scheme: Scheme;
  isDark: boolean;
  hasTraffic: boolean;
  is3d: boolean;
  autoZoom: boolean;
  names: Names;
}

const state = createState<ShownStyle>({
  ground: null,
  id: "street",
  scheme: "auto",
  isDark: false,
  hasTraffic: false,
  is3d: false,
  autoZoom: true,
  names: "own",
});
export const shownStyle: Source<ShownStyle> = state;
export const pitchNow = ({ id, is3d }: ShownStyle): number => pitchOf(id, is3d);

const RETRY_MS = 5_000;
const patience = createPatience(RETRY_MS);

const latest = createLatest();
/** The chosen look could not be had: it is asked for again after a while, and when the network is back. */
let isMissing = false;
let retrying: ReturnType<typeof setTimeout> | undefined;

export async function load(): Promise<void> {
  const isNewest = latest.begin();
  clearTimeout(retrying);
  const [id, scheme, isDark, hasTraffic, is3d, autoZoom, choice] = await Promise.all([
    current(),
    currentScheme(),
    darkNow(),
    switches.traffic.read(),
    switches.pitch3d.read(),
    switches.autoZoom.read(),
    names(),
  ]);
  // Each choice that is read for the first time tells of itself.
  if (!isNewest()) return;
  const { style: ground, isStandIn } = await resolve(id, scheme);
  if (!isNewest()) return;
  isMissing = isStandIn;
  state.set({ ground, id, scheme, isDark, hasTraffic, is3d, autoZoom, names: choice });
  patience.note(!isMissing);
  if (!isMissing) void fetchAhead(id, isDark ? "night" : "day");
  else if (networkNow() !== "offline") retrying = setTimeout(() => void load(), patience.waitMs());
}

let failedMs = Number.NEGATIVE_INFINITY;

/** The map could not show what it was given: it is fetched anew, at once for the first time. */
export function fetchAnew(): void {
  forget(state.read().ground);
  clearTimeout(retrying);
  if (isWithin(RETRY_MS, failedMs)) retrying = setTimeout(() => void load(), RETRY_MS);
  else void load();
  failedMs = Date.now();
}

/** While a map is on the screen; gives the function that ends it. */
export function start(isDark: boolean): () => void {
  if (!state.read().ground) state.set({ ...state.read(), isDark });
  void load();
  const ends = [
    onChange(() => void load()),
    onNetwork((now) => {
      if (now !== "offline") {
        if (isMissing) void load();
        return;
      }
      // Where the signal comes and goes, the map would change with it each time.
      clearTimeout(retrying);
      retrying = setTimeout(() => void load(), RETRY_MS);
    }),
    isKeptHere.onChange(() => {
      if (networkNow() === "offline") void load();
    }),
    startSunWatch(),
  ];
  return () => {
    for (const end of ends) end();
    clearTimeout(retrying);
    // One that is under way would try again.
    latest.end();
  };
}
