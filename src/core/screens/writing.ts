// What somebody writes in one place, from the first letter until it was sent. It outlasts its screen, and the field is
// empty once the words are out, however late that is known.
import { failed, type Refusal, type Reply } from "../asking/server";
import type { Submission } from "../asking/submission";
import { createListeners } from "../state/listeners";
import { createState, type Source, setFields } from "../state/state";

interface Sending {
  isBusy: boolean;
  /** Why the last press came to nothing, while that matters. */
  refusal: Refusal | null;
}

export interface Writing<Draft, What, Answer> extends Source<Draft> {
  /** Whichever screen began it: who comes back meanwhile must not send it again. */
  sending: Source<Sending>;
  /** Told of each that a press brought there, whichever screen that was on; gives the function that ends it. */
  onSent(listener: (answer: Answer) => void): () => void;
  edit(draft: Draft): void;
  /** Never rejects. What was typed meanwhile stays: it is the next one. */
  send(what: What): Promise<Reply<Answer>>;
  /** The user does not want it any more. */
  drop(): Promise<void>;
  /** The field is shown anew. Gives whether something got through although the user was told that it did not. */
  begin(): Promise<boolean>;
  /** Whatever was refused is over. */
  hush(): void;
}

interface Options<Draft> {
  /** Nothing is left of it: it was given up. */
  isEmpty?(draft: Draft): boolean;
  /** What the next one begins with. */
  after?(sent: Draft): Draft;
}

const IDLE: Sending = { isBusy: false, refusal: null };

export function createWriting<Draft, What, Answer extends object>(
  first: Draft,
  submission: Submission<What, Answer>,
  { isEmpty = () => false, after = () => first }: Options<Draft> = {},
): Writing<Draft, What, Answer> {
  const state = createState(first);
  const sending = createState(IDLE);
  const arrived = createListeners<Answer>();
  let sent = first;
  const clear = (): void => {
    if (JSON.stringify(state.read()) === JSON.stringify(sent)) state.set(after(sent));
  };
  const hush = (): void => setFields(sending, { refusal: null });
  return {
    read: state.read,
    onChange: state.onChange,
    sending,
    onSent: arrived.add,
    edit(draft) {
      state.set(draft);
      if (!isEmpty(draft)) return;
      hush();
      void submission.drop();
    },
    async send(what) {
      sent = state.read();
      sending.set({ isBusy: true, refusal: null });
      const reply = await submission.send(what);
      if (failed(reply)) {
        sending.set({ isBusy: false, refusal: reply });
        return reply;
      }
      clear();
      sending.set(IDLE);
      arrived.tell(reply as Answer);
      return reply;
    },
    drop: submission.drop,
    async begin() {
      hush();
      const isOut = (await submission.begin()) !== null;
      if (isOut) {
        clear();
        // It may have been on its way, and refused, since the field is shown.
        hush();
      }
      return isOut;
    },
    hush,
  };
}
