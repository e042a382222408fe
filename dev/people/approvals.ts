// What waits for a moderator before others see it. There is none here: whoever tries the app decides.
import { inWorld, type World } from "../world.ts";

interface Waiting {
  id: string;
  /** For who decides. */
  what: string;
  decide: (isApproved: boolean, note: string) => void;
}

export const waitingOf = inWorld(() => new Map<string, Waiting>());

/** `decide` is called once, with the moderator's note. */
export function awaitApproval(world: World, what: string, decide: Waiting["decide"]): void {
  const id = crypto.randomUUID();
  waitingOf(world).set(id, { id, what, decide });
}
