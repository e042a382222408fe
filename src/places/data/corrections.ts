// What users correct about a place, or that it is gone. A moderator reads it, and has it once however often a reply is
// lost.

import { isFinal } from "../../core/asking/server";
import { newClientId } from "../../core/ids";
import { createAccountState } from "../../core/who/accountState";
import { type PlaceEdit, placeEdit } from "../api";

/** By what they say, the ids of those that the server may have. */
const unheard = createAccountState<Readonly<Record<string, string>>>({});

export async function correct(edit: PlaceEdit): ReturnType<typeof placeEdit> {
  const words = JSON.stringify(edit);
  const id = unheard.read()[words] ?? newClientId();
  unheard.set({ ...unheard.read(), [words]: id });
  const reply = await placeEdit(edit, id);
  if (isFinal(reply)) {
    const { [words]: _heard, ...others } = unheard.read();
    unheard.set(others);
  }
  return reply;
}
