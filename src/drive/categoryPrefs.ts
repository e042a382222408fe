import * as v from "valibot";
import { flag, recordOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";

/** Whether points of a category are spoken of, listed nearby and drawn on the map. */
export interface CategoryPref {
  v?: boolean;
  n?: boolean;
  m?: boolean;
}
export type CategoryPrefs = Readonly<Record<string, CategoryPref>>;

export const CategoryPrefs: v.GenericSchema<unknown, CategoryPrefs> = recordOf(
  v.object({ v: flag, n: flag, m: flag }),
);
export const catPrefs = stored(KEYS.cats, CategoryPrefs, {});
