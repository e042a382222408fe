// An event that somebody announces. The server knows it by what takes place where and when, so after a lost reply the
// user's own events tell whether it was taken.
import { metresBetween } from "../../core/position";
import { failed, isAnswer, type Refusal, type Reply } from "../../core/server";
import { createSubmission, type Submission } from "../../core/submission";
import { type EventInfo, eventCreate, eventDelete, eventsMine, type NewEvent, type OwnEvent } from "./api";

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

async function ownLike(event: NewEvent): Promise<readonly OwnEvent[] | Refusal> {
  const reply = await eventsMine();
  return failed(reply) ? reply : (reply.items ?? []).filter((own) => isOn(own) && isSame(own, event));
}

export const createAnnouncement = (): Submission<Announcement, Announced> =>
  createSubmission({
    // The server asks for none.
    newId: () => "",
    wordsOf: ({ event }) => JSON.stringify(event),
    async send({ event, isKnown }): Promise<Reply<Announced>> {
      const reply = await eventCreate(event);
      // One that nobody saw there before came of this very press: on a bad line a request may arrive twice.
      if (!failed(reply))
        return { exists: Boolean(reply.exists) && isKnown, pending: Boolean(reply.pending) };
      const { error, cap } = reply;
      const own = isAnswer(reply) ? [] : await ownLike(event);
      const [its] = failed(own) ? [] : own;
      return its ? { exists: isKnown, pending: its.status === "pending" } : { error, cap };
    },
    async withdraw({ event, isKnown }) {
      const own = isKnown ? [] : await ownLike(event);
      if (failed(own)) return own;
      const [its] = own;
      return its ? eventDelete(its.id, event.repeat !== null) : {};
    },
  });
