// Whether people are suggested to the user, and who is not.
import * as v from "valibot";
import { entriesOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored } from "../core/kept/stored";
import { switches } from "../core/kept/switches";

/** Whether people are no longer suggested. */
export const { read: sugOff, write: setSugOff } = switches.sugOff;

const HIDDEN_KEPT = 200;
const hidden = stored(KEYS.sugHidden, entriesOf(v.pipe(v.string(), v.nonEmpty())), []);

/** People whom the user does not want suggested. */
export const sugHidden = hidden.read;
export const hideSugPerson = (id: string) =>
  hidden.change((all) => (all.includes(id) ? all : [...all, id].slice(-HIDDEN_KEPT)));
export const clearSugHidden = (): Promise<void> => hidden.write([]);
