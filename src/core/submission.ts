// For what people write and send by a press. The reply may be lost, and then they press again, put it in other words or
// give it up: whatever they do, the server has it once at most, and nothing that they took back.
import { sameAccount } from "./accountState";
import { createLine } from "./line";
import { createPatience } from "./patience";
import { failed, isAnswer, type Refusal, type Reply } from "./server";

interface Options<What, Answer> {
  newId: () => string;
  /** Where it is the same, the user sends the same again, whatever else changed. */
  wordsOf(what: What): string;
  /** By its id the server knows what it has already. */
  send(what: What, id: string): Promise<Reply<Answer>>;
  /** Removes from the server what it may have of a try without a reply. */
  withdraw(what: What, id: string): Promise<Reply<object>>;
}

export interface Submission<What, Answer> {
  /** Never rejects. */
  send(what: What): Promise<Reply<Answer>>;
  /** The user gave it up. Without a network it is taken back when there is one. */
  drop(): Promise<void>;
  /**
   * For who shows what is out. Told that it was not sent, the user may have found it there all the same: then they give
   * up only what is left of it in the field.
   */
  letStand(isShown: (what: What) => boolean | Promise<boolean>): Promise<void>;
}

const AGAIN_MS = 15_000;
/** These tell nothing of what the server has. */
const NOT_NOW = ["login_required", "rate_limited"];

export function createSubmission<What, Answer extends object>({
  newId,
  wordsOf,
  send,
  withdraw,
}: Options<What, Answer>): Submission<What, Answer> {
  const inTurn = createLine();
  const patience = createPatience(AGAIN_MS);
  let isMine = sameAccount();
  /** What did not get through. `mayBeOut`: nobody answered, so the server may have it all the same. */
  let last: { what: What; id: string; mayBeOut: boolean; isShown: boolean } | null = null;
  let stopWaiting = () => {};

  async function takeBack(): Promise<Refusal | null> {
    if (last?.mayBeOut) {
      const reply = await withdraw(last.what, last.id);
      if (!isMine()) return { error: "login_required" };
      if (failed(reply) && (!isAnswer(reply) || NOT_NOW.includes(reply.error))) return reply;
    }
    last = null;
    return null;
  }

  const drop = (): Promise<void> =>
    inTurn(async () => {
      stopWaiting();
      if (last?.isShown) last = null;
      const refusal = await takeBack();
      patience.note(!refusal);
      if (refusal && isMine()) stopWaiting = patience.again(() => void drop());
    });

  return {
    drop,
    letStand: (isShown) =>
      inTurn(async () => {
        if (last?.mayBeOut && (await isShown(last.what))) last.isShown = true;
      }),
    send: (what) =>
      inTurn(async () => {
        stopWaiting();
        // A guest may have signed in first, to be allowed to send it.
        if (!last?.mayBeOut) isMine = sameAccount();
        if (last && wordsOf(last.what) !== wordsOf(what)) {
          const refusal = await takeBack();
          if (refusal) return refusal as Reply<Answer>;
        }
        last = last ? { ...last, what } : { what, id: newId(), mayBeOut: false, isShown: false };
        const reply = await send(what, last.id);
        if (!failed(reply)) last = null;
        else if (!isAnswer(reply)) last.mayBeOut = true;
        return reply;
      }),
  };
}
