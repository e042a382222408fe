// What somebody writes in one place, from the first letter until it was sent. It outlasts its screen, and the field is
// empty once the words are out, however late that is known.
import { failed, type Reply } from "../asking/server";
import type { Submission } from "../asking/submission";
import { createState, type Source } from "../state/state";

export interface Writing<Draft, What, Answer> extends Source<Draft> {
  edit(draft: Draft): void;
  /** Never rejects. What was typed meanwhile stays: it is the next one. */
  send(what: What): Promise<Reply<Answer>>;
  /** The user does not want it any more. */
  drop(): Promise<void>;
  /** The field is shown anew. Gives whether something got through although the user was told that it did not. */
  begin(): Promise<boolean>;
}

interface Options<Draft> {
  /** Nothing is left of it: it was given up. */
  isEmpty?(draft: Draft): boolean;
  /** What the next one begins with. */
  after?(sent: Draft): Draft;
}

export function createWriting<Draft, What, Answer extends object>(
  first: Draft,
  submission: Submission<What, Answer>,
  { isEmpty = () => false, after = () => first }: Options<Draft> = {},
): Writing<Draft, What, Answer> {
  const state = createState(first);
  let sent = first;
  const clear = (): void => {
    if (JSON.stringify(state.read()) === JSON.stringify(sent)) state.set(after(sent));
  };
  return {
    read: state.read,
    onChange: state.onChange,
    edit(draft) {
      state.set(draft);
      if (isEmpty(draft)) void submission.drop();
    },
    async send(what) {
      sent = state.read();
      const reply = await submission.send(what);
      if (!failed(reply)) clear();
      return reply;
    },
    drop: submission.drop,
    async begin() {
      const isOut = (await submission.begin()) !== null;
      if (isOut) clear();
      return isOut;
    },
  };
}
