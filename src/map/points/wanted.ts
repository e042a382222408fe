// Which points the map asks for: the categories that the user switched on, or the one of a chip, in the
// language of the map's names.

import { switches } from "../../core/kept/switches";
import { chosenLang } from "../../core/language";
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import * as categories from "../../drive/categories";
import { namesLang } from "../style/mapStyles";
import { shownStyle } from "../style/shownStyle";

interface Chosen {
  cats: readonly string[];
  /** The list of categories is there. */
  isReady: boolean;
  readableOnly: boolean;
}

const chosen = createState<Chosen>({ cats: [], isReady: false, readableOnly: false });
export const mapCategories: Source<Chosen> = chosen;
/** The category whose points alone are shown; null for those of the user's choice. */
export const chipCategory = createState<string | null>(null);
export const { source: toiletsLayer, write: setToiletsLayer } = switches.toilets;

export async function loadCats(): Promise<void> {
  await categories.load();
  const [cats, readableOnly] = await Promise.all([categories.mapCats(), categories.readableOnly()]);
  const next = { cats, isReady: categories.list().length > 0, readableOnly };
  // The map asks for all its points whenever something has changed.
  if (JSON.stringify(next) !== JSON.stringify(chosen.read())) chosen.set(next);
}

export interface Wanted {
  cats: readonly string[];
  lang: "ru" | "en" | "th";
  readable: boolean;
}

export const wanted = derive(
  [chosen, chipCategory, toiletsLayer, derive([shownStyle], ({ names }) => names), chosenLang],
  ({ cats, readableOnly }, chip, hasToilets, names): Wanted => {
    const own = chip ? [chip] : cats;
    return {
      cats: hasToilets && !own.includes("toilets") ? [...own, "toilets"] : own,
      lang: namesLang(names),
      readable: readableOnly && names !== "th",
    };
  },
);
