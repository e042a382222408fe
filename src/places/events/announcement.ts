// An event that somebody announces at a place. The server knows it by what takes place where and when, so after a lost
// reply the user's own events tell whether it was taken.

import { failed, type Refusal } from "../../core/asking/server";
import { createSubmission, type Submission } from "../../core/asking/submission";
import { metresBetween } from "../../core/here/position";
import { createWriting } from "../../core/screens/writing";
import { perAccount } from "../../core/who/accountState";
import {
  card,
  type EventInfo,
  eventCreate,
  eventDelete,
  eventsMine,
  type NewEvent,
  type OwnEvent,
  talk,
} from "./api";
import { eventsChanged } from "./data/changes";
import { FIRST_DRAFT, nextDraft } from "./data/draft";

interface Announcement {
  event: NewEvent;
  /** The same stood there before. */
  isKnown: boolean;
}

interface Announced {
  exists: boolean;
  /** A moderator looks at it first. */
  pending: boolean;
  /** Of a refusal: how many there may be. */
  cap?: number | undefined;
}

const HERE_M = 60;

export const isSame = (one: EventInfo, { title, startsAt, lat, lon }: NewEvent): boolean =>
  one.title === title && one.startsAt === startsAt && metresBetween(one, { lat, lon }) <= HERE_M;

/** One that was called off or refused is none that people can come to. */
const isOn = ({ status }: OwnEvent): boolean => status !== "cancelled" && status !== "rejected";

/** What the user has announced there, with all later dates of a series; null for nothing. */
async function ownLike(event: NewEvent): Promise<readonly [OwnEvent, ...OwnEvent[]] | Refusal | null> {
  const reply = await eventsMine();
  if (failed(reply)) return reply;
  const { items = [] } = reply;
  const its = items.find((own) => isOn(own) && isSame(own, event));
  const isLater = (own: OwnEvent) => own !== its && isOn(own) && own.seriesId === its?.seriesId;
  return its ? [its, ...(its.seriesId ? items.filter(isLater) : [])] : null;
}

/** Somebody else comes to it or has asked something. */
async function isAnswered(id: string): Promise<boolean | Refusal> {
  const [its, said] = await Promise.all([card(id), talk(id)]);
  // It is gone, or nobody else may see it yet.
  if (its.error === "not_found") return false;
  if (failed(its)) return its;
  if (failed(said)) return said;
  const { going = 0, maybe = 0 } = its.event;
  const own = its.me?.state === "going" || its.me?.state === "maybe" ? 1 : 0;
  return going + maybe > own || Boolean(said.items?.length);
}

async function removeUnanswered(dates: readonly OwnEvent[]): Promise<Refusal | object> {
  for (const { id } of dates) {
    const its = await isAnswered(id);
    if (typeof its === "object") return its;
    const reply = its ? {} : await eventDelete(id);
    if (failed(reply) && reply.error !== "not_found") return reply;
  }
  eventsChanged();
  return {};
}

export const createAnnouncement = (): Submission<Announcement, Announced> =>
  createSubmission<Announcement, Announced, readonly [OwnEvent, ...OwnEvent[]]>({
    wordsOf: ({ event }) => event.title,
    fixedOf: ({ event }) => JSON.stringify(event),
    async send({ event, isKnown }, _id, as) {
      const reply = await eventCreate(event, as);
      if (failed(reply)) return reply;
      const { exists, pending } = reply;
      // On a bad line a request may arrive twice: then the one that is there came of this very press.
      const own = exists && !isKnown ? await ownLike(event) : null;
      return { exists: Boolean(exists) && (!own || failed(own)), pending: Boolean(pending) };
    },
    find: async ({ event, isKnown }) => (isKnown ? null : ownLike(event)),
    change: ([{ status }]) => ({ exists: false, pending: status === "pending" }),
    remove: removeUnanswered,
  });

/** What somebody fills in for this place, until it was announced. */
export const announcementAt = perAccount((_place: string) =>
  createWriting(FIRST_DRAFT, createAnnouncement(), { after: nextDraft }),
);
