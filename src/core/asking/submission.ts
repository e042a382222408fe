// For what people write and send by a press. The reply may be lost, and then they press again, put it in other words,
// give it up or write the next thing. So whatever did not get through is looked up before anything else is done with it:
// the server has it once at most, and nothing that they took back.

import { newClientId } from "../ids";
import { createLine } from "../line";
import { sameAccount } from "../who/accountState";
import { type Person, whoActs } from "../who/identity";
import { read as netState } from "./netState";
import { createPatience } from "./patience";
import { type IsThen, isFrom, noteHeard, type Span } from "./saidBefore";
import { failed, isAnswer, isFinal, mayBeDone, type Refusal, type Reply } from "./server";

interface Options<What, Answer, Its> {
  /**
   * Mere words, of which the server may have others that read the same. It knows a repeat by its id, so whoever presses
   * again is told for sure.
   */
  isWords?: boolean;
  newId?: () => string;
  /** By which the user knows it: once they have come back to the field, other words are the next thing. */
  wordsOf(what: What): string;
  /** What of it cannot be changed once the server has it; without it nothing can. */
  fixedOf?(what: What): string;
  /**
   * `as`: who pressed, though somebody else may act by now. `isRepeat`: the server may have it under this id already, and
   * keeps it as it was worded then.
   */
  send(what: What, id: string, as: Person, isRepeat: boolean): Promise<Reply<Answer>>;
  /** Reads what the server has of it; null for nothing. */
  find(what: What, isThen: IsThen): Promise<Its | Refusal | null>;
  /** Makes `what` of what the server has. Where nothing can be changed it says that already. */
  change(its: Its, what: What): Reply<Answer> | Promise<Reply<Answer>>;
  /** Leaves alone what somebody else has answered. */
  remove(its: Its, what: What): Promise<Reply<object>>;
  /**
   * For a server that knows no repeat: there a try that comes late makes another one, beside `answer`, which came of the
   * next try. Gives by what to find it.
   */
  lateOf?(what: What, answer: Answer): What;
}

export interface Submission<What, Answer> {
  /** Never rejects. It goes out in the name of who pressed, or not at all. */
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

export function createSubmission<What, Answer extends object, Its extends object>({
  isWords = false,
  newId = newClientId,
  wordsOf,
  fixedOf = (what) => JSON.stringify(what),
  send,
  find,
  change,
  remove,
  lateOf,
}: Options<What, Answer, Its>): Submission<What, Answer> {
  /** Nobody answered: the server has it, or not, or not yet. */
  interface Try {
    what: What;
    /** What else it may say there. */
    earlier: readonly What[];
    id: string;
    /** When it may have arrived, each time that it was sent: without a network it never left the phone. */
    spans: readonly Span[];
    /** What the server has, though perhaps in earlier words. */
    its: Its | null;
    /** The user has come back to the field since. */
    isLeft: boolean;
    /** It was there, and the server was asked to remove it. */
    isGoing?: boolean;
  }
  const inTurn = createLine();
  const patience = createPatience(AGAIN_MS);
  /** Who wants what is being done, and whether they still act. */
  let [who, isMine] = [whoActs(), sameAccount()];
  /** What the field still holds, or did when the user left it. */
  let last: Try | null = null;
  /** What they gave up: it is removed wherever it turns up. */
  let unwanted: readonly Try[] = [];
  let stopWaiting = () => {};

  const wordings = ({ what, earlier }: Try): readonly What[] => [what, ...earlier];

  async function look(one: Try): Promise<Its | Refusal | null> {
    if (one.its) return one.its;
    for (const words of wordings(one)) {
      const its = await find(words, isFrom(one.spans, wordsOf(words)));
      if (!isMine()) return { error: "login_required" };
      if (its && !(failed(its) && isFinal(its))) return its;
    }
    return null;
  }

  function giveUp(): void {
    if (last) unwanted = [...unwanted, last];
    last = null;
  }

  /** Gives why some of it may still be there. */
  async function removeUnwanted(): Promise<Refusal | null> {
    for (const one of unwanted) {
      const its = await look(one);
      if (its && failed(its)) return its;
      if (its) {
        one.isGoing = true;
        const reply = await remove(its, one.what);
        if (failed(reply) && !isFinal(reply)) return reply;
      }
      const mayCome = !one.isGoing && one.spans.some(({ toMs }) => Date.now() < toMs);
      if (!mayCome) unwanted = unwanted.filter((other) => other !== one);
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
    const { id, spans, its } = last ?? { id: newId(), spans: [], its: null };
    const earlier = last ? wordings(last).filter((one) => wordsOf(one) !== wordsOf(what)) : [];
    return { what, earlier, id, spans, its, isLeft: false };
  }

  /** The user knows that the server has it. */
  function settle({ what, spans: [first] }: Try): void {
    last = null;
    if (first) noteHeard(wordsOf(what), { fromMs: first.fromMs, toMs: Date.now() });
  }

  /** Makes it of what the server has. Null where that is nothing, also because somebody has deleted it meanwhile. */
  async function changed(one: Try, what: What): Promise<Reply<Answer> | null> {
    const its = await look(one);
    if (!its || failed(its)) return its as Reply<Answer> | null;
    const reply = await change(its, what);
    const isGone = reply.error === "not_found";
    if (failed(reply)) last = isGone ? null : { ...worded(what), its };
    else settle(one);
    return isGone ? null : reply;
  }

  async function create(what: What): Promise<Reply<Answer>> {
    if (!isMine()) return { error: "login_required" } as Reply<Answer>;
    const one = worded(what);
    const [fromMs, hasLeft] = [Date.now(), netState() !== "offline"];
    const reply = await send(what, one.id, who, last !== null);
    if (hasLeft) one.spans = [...one.spans, { fromMs, toMs: Date.now() + LATE_MS }];
    if (!failed(reply)) settle(one);
    if (isAnswer(reply)) return reply;
    last = one;
    // Whoever tries again is worth a longer wait.
    const isDue = mayBeDone(reply, one.spans.length > 1 ? Date.now() : fromMs);
    return (isDue && (await changed(one, what))) || reply;
  }

  async function sendNow(what: What): Promise<Reply<Answer>> {
    const isSame = (one: Try): boolean => wordings(one).some((its) => wordsOf(its) === wordsOf(what));
    const isFit = (one: Try): boolean => fixedOf(one.what) === fixedOf(what);
    if (last?.isLeft && !isSame(last)) last = null;
    if (last && !isFit(last)) giveUp();
    last ??= unwanted.find((one) => !one.isGoing && isSame(one) && isFit(one)) ?? null;
    unwanted = unwanted.filter((one) => one !== last);
    if (last) last.isLeft = false;
    const refusal = await removeUnwanted();
    if (refusal) return refusal as Reply<Answer>;
    const before = last;
    const reply = (!isWords && last && (await changed(last, what))) || (await create(what));
    // Mere words are told apart by their time.
    if (isWords || failed(reply)) return reply;
    // What looks like it from now on is this one.
    unwanted = unwanted.filter((one) => !isSame(one));
    if (before && lateOf) {
      const [late, ...earlier] = wordings(before).map((one) => lateOf(one, reply as Answer));
      unwanted = [...unwanted, { ...before, what: late as What, earlier, its: null }];
    }
    return reply;
  }

  /** Nothing is sent, looked up, changed or removed in the name of somebody else than who wanted it. */
  function turn<T>(work: () => Promise<T>): Promise<T> {
    const its = [whoActs(), sameAccount()] as const;
    return inTurn(() => {
      if (!isMine()) [last, unwanted] = [null, []];
      [who, isMine] = its;
      return work();
    });
  }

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
        settle(last);
        return what;
      }),
  };
}
