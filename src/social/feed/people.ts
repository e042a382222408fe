// Lists of people, and whom the user blocks.

import { failed, type Refusal, type Reply } from "../../core/asking/server";
import { createLoader, refusalUnless } from "../../core/screens/loaded";
import { block, blocked, type PersonRow, unblock } from "./api";
import { changed } from "./changes";
import { takePerson } from "./gone";

/**
 * The question is passed in, so one loader serves any list of people. A refusal goes through as it
 * is, and a reply without `people` counts as an empty list.
 */
export const peopleBy = (ask: () => Promise<Reply<{ people?: readonly PersonRow[] | undefined }>>) =>
  createLoader<readonly PersonRow[]>({
    async ask() {
      const reply = await ask();
      return failed(reply) ? reply : (reply.people ?? []);
    },
  });

export const blockedPeople = peopleBy(blocked);

const has = (people: readonly PersonRow[], handle: string): boolean =>
  people.some((person) => person.handle === handle);

/** Gives why not. Otherwise nothing of that person shows any more. */
export async function shutOut(handle: string): Promise<Refusal | null> {
  // The test is for the state wanted after blocking: the handle is in the list. letIn passes the
  // opposite test.
  const refusal = await refusalUnless(await block(handle), blockedPeople, (people) => has(people, handle));
  if (refusal) return refusal;
  // Marked as gone before listeners are told, so lists that load again on the change already leave
  // this person out.
  takePerson(handle);
  changed();
  return null;
}

/** Gives why not. */
export async function letIn(handle: string): Promise<Refusal | null> {
  const refusal = await refusalUnless(await unblock(handle), blockedPeople, (people) => !has(people, handle));
  if (refusal) return refusal;
  // Takes the row out of the list at hand, without waiting for another load.
  blockedPeople.change((people) => people.filter((person) => person.handle !== handle));
  changed();
  return null;
}
