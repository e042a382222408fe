// For what people write and send by a press. The reply may be lost, and then they press again, put it in other words,
// give it up or write the next thing. So whatever did not get through is looked up before anything else is done with it:
// the server has it once at most, and nothing that they took back.

import { isWithin } from "../elapsed";
import { newClientId } from "../ids";
import { createLine } from "../line";
import { sameAccount } from "../who/accountState";
import { createPatience } from "./patience";
import { failed, isAnswer, isFinal, mayBeDone, type Refusal, type Reply } from "./server";

interface Options<What, Answer, Its> {
  newId?: () => string;
  /** By which the user knows it: once they have come back to the field, other words are the next thing. */
  wordsOf(what: What): string;
  /** What of it cannot be changed once the server has it; without it nothing can. */
  fixedOf?(what: What): string;
  /** `isRepeat`: the server may have it under this id already, and keeps it as it was worded then. */
  send(what: What, id: string, isRepeat: boolean): Promise<Reply<Answer>>;
  /** Reads what the server has of it; null for nothing. By the server's clock it is no older than `sinceMs`. */
  find(what: What, sinceMs: number): Promise<Its | Refusal | null>;
  /** Makes `what` of what the server has. Where nothing can be changed it says that already. */
  change(its: Its, what: What): Reply<Answer> | Promise<Reply<Answer>>;
  /** Leaves alone what somebody else has answered. */
  remove(its: Its, what: What): Promise<Reply<object>>;
}

export interface Submission<What, Answer> {
  /** Never rejects. */
  send(what: What): Promise<Reply<Answer>>;
  /** The user gave it up. Without a network it is taken back when there is one. */
  drop(): Promise<void>;
  /**
   * The user comes back to the field. Gives what is out although they were told that it was not sent: it stays, and the
   * field need not hold it any more.
   */
  begin(): Promise<What | null>;
}

const AGAIN_MS = 15_000;
/** For so long a request may be under way after its sender has stopped waiting. */
const LATE_MS = 2 * 60_000;
/** The phone's clock may be off by an hour. */
const CLOCK_MS = 2 * 3600_000;

export function createSubmission<What, Answer extends object, Its extends object>({
  newId = newClientId,
  wordsOf,
  fixedOf = (what) => JSON.stringify(what),
  send,
  find,
  change,
  remove,
}: Options<What, Answer, Its>): Submission<What, Answer> {
  /** Nobody answered: the server has it, or not, or not yet. */
  interface Try {
    what: What;
    /** What else it may say there. */
    earlier: readonly What[];
    id: string;
    firstAtMs: number;
    /** What the server has, though perhaps in earlier words. */
    its: Its | null;
    /** The user has come back to the field since. */
    isLeft: boolean;
  }
  const inTurn = createLine();
  const patience = createPatience(AGAIN_MS);
  let isMine = sameAccount();
  let last: Try | null = null;
  let unwanted: readonly (Try & { sinceMs: number })[] = [];
  let stopWaiting = () => {};

  const wordings = ({ what, earlier }: Try): readonly What[] => [what, ...earlier];

  async function look(one: Try): Promise<Its | Refusal | null> {
    if (one.its) return one.its;
    for (const words of wordings(one)) {
      const its = await find(words, one.firstAtMs - CLOCK_MS);
      if (!isMine()) return { error: "login_required" };
      if (its && !(failed(its) && isFinal(its))) return its;
    }
    return null;
  }

  function giveUp(): void {
    if (last) unwanted = [...unwanted, { ...last, sinceMs: Date.now() }];
    last = null;
  }

  /** Gives why some of it may still be there. */
  async function removeUnwanted(): Promise<Refusal | null> {
    for (const one of unwanted) {
      const its = await look(one);
      if (its && failed(its)) return its;
      if (its) {
        // If it is wanted again, the server may remember this one, though it has nothing any more.
        one.id = newId();
        const reply = await remove(its, one.what);
        if (failed(reply) && !isFinal(reply)) return reply;
      }
      if (its || !isWithin(LATE_MS, one.sinceMs)) unwanted = unwanted.filter((other) => other !== one);
    }
    return null;
  }

  /** Looks again for what may come late or could not be removed. */
  function watch(leastMs: number): void {
    stopWaiting();
    if (unwanted.length > 0 && isMine()) stopWaiting = patience.again(() => void turn(tidy), leastMs);
  }
  async function tidy(): Promise<void> {
    const refusal = await removeUnwanted();
    patience.note(!refusal);
    watch(refusal ? 0 : LATE_MS);
  }

  /** `last`, or a new one, as it is about to be worded. */
  function worded(what: What): Try {
    const { id, firstAtMs, its } = last ?? { id: newId(), firstAtMs: Date.now(), its: null };
    const earlier = last ? wordings(last).filter((one) => wordsOf(one) !== wordsOf(what)) : [];
    return { what, earlier, id, firstAtMs, its, isLeft: false };
  }

  /** Null when it is gone: somebody has deleted it meanwhile. */
  async function changed(its: Its, what: What): Promise<Reply<Answer> | null> {
    const reply = await change(its, what);
    const isGone = reply.error === "not_found";
    last = failed(reply) && !isGone ? { ...worded(what), its } : null;
    return isGone ? null : reply;
  }

  async function create(what: What): Promise<Reply<Answer>> {
    const one = worded(what);
    const sentAtMs = Date.now();
    const reply = await send(what, one.id, last !== null);
    if (!failed(reply)) last = null;
    if (isAnswer(reply)) return reply;
    last = one;
    const its = mayBeDone(reply, sentAtMs) ? await look(one) : null;
    return (its && !failed(its) && (await changed(its, what))) || reply;
  }

  async function sendNow(what: What): Promise<Reply<Answer>> {
    const isSame = (one: Try): boolean => wordings(one).some((its) => wordsOf(its) === wordsOf(what));
    const isFit = (one: Try): boolean => fixedOf(one.what) === fixedOf(what);
    if (last?.isLeft && !isSame(last)) last = null;
    if (last && !isFit(last)) giveUp();
    last ??= unwanted.find((one) => isSame(one) && isFit(one)) ?? null;
    unwanted = unwanted.filter((one) => one !== last);
    if (last) last.isLeft = false;
    const refusal = await removeUnwanted();
    if (refusal) return refusal as Reply<Answer>;
    const its = last && (await look(last));
    if (its && failed(its)) return its as Reply<Answer>;
    const reply = (its && (await changed(its, what))) || (await create(what));
    // What looks like it from now on is this one.
    if (!failed(reply)) unwanted = unwanted.filter((one) => !isSame(one));
    return reply;
  }

  /** Nobody's tries are looked up, changed or removed in the name of somebody else. */
  const turn = <T>(work: () => Promise<T>): Promise<T> =>
    inTurn(() => {
      if (!isMine()) [last, unwanted] = [null, []];
      isMine = sameAccount();
      return work();
    });

  return {
    send: (what) =>
      turn(async () => {
        const reply = await sendNow(what);
        watch(LATE_MS);
        return reply;
      }),
    drop: () =>
      turn(async () => {
        giveUp();
        await tidy();
      }),
    begin: () =>
      turn(async () => {
        if (!last) return null;
        last.isLeft = true;
        const { what, earlier, its: known } = last;
        // Another wording is not what the field holds.
        const its = known || earlier.length > 0 ? null : await look(last);
        if (!its || failed(its)) return null;
        last = null;
        return what;
      }),
  };
}
