// Places or businesses of one kind, the nearest first, around the user or around a point chosen on the map.

import { failed } from "../../core/asking/server";
import { findHere as hereWithin } from "../../core/here/here";
import type { LatLon } from "../../core/here/position";
import { lang } from "../../core/language";
import { createPages } from "../../core/screens/pages";
import { createListeners } from "../../core/state/listeners";
import { createState, type Source } from "../../core/state/state";
import type { PlaceOpen } from "../../navigation/handoff";
import { type CatalogItem, placesCat } from "../api";

const PAGE = 30;
const HERE_MS = 60_000;

const state = createState<LatLon | null>(null);
/** Where the user was when a list was last opened. */
export const here: Source<LatLon | null> = state;

/** Asks for no permission: a list does without. */
export async function findHere(): Promise<LatLon | null> {
  const known = await hereWithin("CatalogScreen.pos", HERE_MS);
  if (known) state.set({ lat: known.lat, lon: known.lon });
  return state.read();
}

const count = createState(0);
/** The user published a place: lists ask anew. */
export const published: Source<number> = count;
export const publish = (): void => count.set(count.read() + 1);

const removals = createListeners<PlaceOpen>();
/** The user took this place off the map. */
export const removed = removals.tell;
export const onRemoved = removals.add;

interface Next {
  offset: number;
  /** The whole list is sorted by the distance from there. */
  at: LatLon | null;
}

export const createPlaceList = (cat: string, chosen: LatLon | null) =>
  createPages<CatalogItem, Next>({
    keyOf: ({ id }) => id,
    async ask(next) {
      const { offset, at } = next ?? { offset: 0, at: chosen ?? (await findHere()) };
      const reply = await placesCat(cat, lang(), offset, PAGE, at?.lat, at?.lon);
      if (failed(reply)) return reply;
      const { items = [], total = 0 } = reply;
      const shown = offset + items.length;
      return { items, next: items.length > 0 && shown < total ? { offset: shown, at } : null };
    },
  });

/** The units are the same in every language. */
export function distanceText(distanceM: number): string {
  return distanceM < 1000 ? `${Math.round(distanceM)} м` : `${(distanceM / 1000).toFixed(1)} км`;
}
