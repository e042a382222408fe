// What the user writes under posts. It waits there, whatever else they read meanwhile.

import { saidBefore } from "../../core/asking/saidBefore";
import { failed, type Refusal } from "../../core/asking/server";
import { createSubmission } from "../../core/asking/submission";
import { isBlank } from "../../core/isBlank";
import { createWriting } from "../../core/screens/writing";
import { perAccount } from "../../core/who/accountState";
import { addComment, type Comment, comments, deleteComment } from "./api";
import { changed } from "./changes";

/**
 * Reads page after page until no mark for a next one comes. One refused page refuses the whole: a
 * partial list could make a comment that did arrive look as if it had not.
 */
async function allUnder(postId: string): Promise<readonly Comment[] | Refusal> {
  const all: Comment[] = [];
  let after: string | null = null;
  do {
    const page: Awaited<ReturnType<typeof comments>> = await comments(postId, after);
    if (failed(page)) return page;
    all.push(...(page.comments ?? []));
    // A mark equal to the one just asked with ends the loop, which would otherwise fetch the same
    // page forever.
    after = page.next && page.next !== after ? page.next : null;
  } while (after);
  return all;
}

export const commentUnder = perAccount((postId: string) => {
  const submission = createSubmission<string, { comment: Comment }, { one: Comment; isAnswered: boolean }>({
    isWords: true,
    // The same words under another post are another comment.
    wordsOf: (body) => `${postId} ${body}`,
    send: (body, id, as) => addComment(postId, body, id, as),
    async find(body, isThen) {
      const all = await allUnder(postId);
      return failed(all) ? all : saidBefore(all, ({ mine }) => Boolean(mine), body, isThen);
    },
    change: ({ one }) => ({ comment: one }),
    // An answered comment stays on the server, and an empty reply stands for success. Otherwise
    // the deletion's reply is returned, even a refusal, and listeners are told in both cases.
    async remove({ one, isAnswered }) {
      const reply = isAnswered ? {} : await deleteComment(one.id);
      changed();
      return reply;
    },
  });
  return createWriting("", submission, { isEmpty: isBlank });
});
