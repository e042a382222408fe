// What the screen of events shows: those around the user, the user's own, invitations, and where people go whom
// the user follows.

import { failed, type Refusal, type Reply } from "../../core/asking/server";
import { findHere } from "../../core/here/here";
import type { LatLon } from "../../core/here/position";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import { createState, setFields } from "../../core/state/state";
import { type EventCard, type EventDay, eventsMine, friends, myInvites, near } from "./api";
import { isAnswer } from "./data/answers";
import { eventChanges } from "./data/changes";
import { type When, windowOf } from "./data/times";

export type Scope = "village" | "city" | "country";
const SCOPE_KM: Readonly<Record<Scope, number>> = { village: 10, city: 40, country: 300 };

export interface Search {
  scope: Scope;
  when: When;
}
const chosen = createState<Search>({ scope: "city", when: "all" });
export const search = { ...chosen, change: (part: Partial<Search>) => setFields(chosen, part) };

interface Nearby {
  /** What was looked for. */
  search: Search;
  /** Where the user was; without a position the events may be anywhere. */
  at: LatLon | null;
  days: readonly EventDay[];
}

const KNOWN_MAX_MS = 120_000;
const SAME_PLACE_MS = 10 * 60_000;

/** A phone that lies still may look for long, and whoever only chooses another day has not gone far. */
function recently(its: Search): LatLon | null {
  const { value, atMs } = nearby.read();
  const isRecent = atMs !== null && Date.now() - atMs < SAME_PLACE_MS;
  return value && value.search !== its && isRecent ? value.at : null;
}

async function position(its: Search): Promise<LatLon | null> {
  const where = "EventsScreen.pos";
  const known = (await findHere(where, KNOWN_MAX_MS)) ?? recently(its);
  return known ?? findHere(where, KNOWN_MAX_MS, "balanced");
}

export const nearby: Loader<Nearby> = createLoader<Nearby>({
  async ask() {
    const its = search.read();
    const at = await position(its);
    const scope = its.scope === "country" ? its.scope : null;
    const reply = await near(at, SCOPE_KM[its.scope], scope, windowOf(its.when));
    return failed(reply) ? reply : { search: its, at, days: reply.days ?? [] };
  },
});
/** What makes the list another one. */
export const nearbyChanges = derive([eventChanges, search], (count, its) => ({ count, its }));

const listed = <T>(ask: () => Promise<Reply<{ items?: readonly T[] | undefined }>>) =>
  createLoader<readonly T[]>({
    async ask(): Promise<readonly T[] | Refusal> {
      const reply = await ask();
      return failed(reply) ? reply : (reply.items ?? []);
    },
  });
export const ownEvents = listed(eventsMine);
/** Both are for who is signed in. */
export const invitations = listed(myInvites);
export const friendsEvents = listed(friends);

/** The lists follow what is answered elsewhere. */
export function follow({ event, me }: EventCard): void {
  const { id } = event;
  if (!isAnswer(me, "none") && invitations.read().value?.some((its) => its.id === id)) {
    invitations.change((all) => all.filter((its) => its.id !== id));
  }
  if (!nearby.read().value?.days.some(({ items }) => items.some((row) => row.id === id))) return;
  const counts = { going: event.going ?? 0, maybe: event.maybe ?? 0 };
  nearby.change((its) => ({
    ...its,
    days: its.days.map((day) => ({
      ...day,
      items: day.items.map((row) => (row.id === id ? { ...row, me, counts } : row)),
    })),
  }));
}
