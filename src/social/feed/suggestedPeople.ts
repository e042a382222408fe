import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { sugHidden, sugOff } from "../suggestions";
import { type PersonRow, suggest } from "./api";

/** People whom the user may want to follow. */
export const suggestedPeople = createLoader<readonly PersonRow[]>({
  async ask() {
    if (await sugOff()) return [];
    const [hidden, reply] = [await sugHidden(), await suggest()];
    return failed(reply) ? reply : (reply.people ?? []).filter(({ handle }) => !hidden.includes(handle));
  },
});

/** The user follows them by now, or never wants to. */
export const dropSuggested = (handle: string): void =>
  suggestedPeople.change((people) => people.filter((person) => person.handle !== handle));
