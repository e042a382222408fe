// What the user began to write under posts. It waits there, whatever else they read meanwhile.
import { createAccountState } from "../../core/accountState";
import { newClientId } from "../../core/ids";
import { isBlank } from "../../core/isBlank";
import { failed, type Reply } from "../../core/server";
import { createSubmission, type Submission } from "../../core/submission";
import { addComment, type Comment, deleteComment } from "./api";
import { changed } from "./changes";

interface Draft {
  text: string;
  submission: Submission<string, { comment: Comment }>;
}

const drafts = createAccountState<Readonly<Record<string, Draft>>>({});

const submissionUnder = (postId: string): Draft["submission"] =>
  createSubmission({
    newId: newClientId,
    wordsOf: (body) => body,
    send: (body, id) => addComment(postId, body, id),
    async withdraw(_body, id) {
      // Without words nothing new comes of it: the server only tells what it has under that id.
      const known = await addComment(postId, "", id);
      if (failed(known)) return known;
      const gone = await deleteComment(known.comment.id);
      changed();
      return gone;
    },
  });

const draftIn = (postId: string): Draft =>
  drafts.read()[postId] ?? { text: "", submission: submissionUnder(postId) };

export const commentDraft = (postId: string): string => draftIn(postId).text;

export function keepCommentDraft(postId: string, text: string): void {
  const draft = { ...draftIn(postId), text };
  drafts.set({ ...drafts.read(), [postId]: draft });
  if (isBlank(text)) void draft.submission.drop();
}

/** The user sees these under the post. */
export const commentsShown = (postId: string, all: readonly Comment[]): Promise<void> =>
  draftIn(postId).submission.letStand((its) => all.some(({ mine, body }) => mine && body === its));

export function sendComment(postId: string, text: string): Promise<Reply<{ comment: Comment }>> {
  keepCommentDraft(postId, text);
  return draftIn(postId).submission.send(text.trim());
}
