// What the user began to write under posts. It waits there, whatever else they read meanwhile.
import { createAccountState } from "../../core/accountState";
import { newClientId } from "../../core/ids";
import { createTryId, type TryId } from "../../core/tryId";

interface Draft {
  text: string;
  /** Tells the server whether the same reply comes again. */
  tryId: TryId;
}

const drafts = createAccountState<Readonly<Record<string, Draft>>>({});

const draftIn = (postId: string): Draft =>
  drafts.read()[postId] ?? { text: "", tryId: createTryId(newClientId) };

export const commentDraft = (postId: string): string => draftIn(postId).text;

export const keepCommentDraft = (postId: string, text: string): void =>
  drafts.set({ ...drafts.read(), [postId]: { ...draftIn(postId), text } });

/** The id to send this text with. */
export function commentClientId(postId: string, text: string): string {
  keepCommentDraft(postId, commentDraft(postId));
  return draftIn(postId).tryId.of(text);
}

/** It got through; what was typed meanwhile stays. */
export const commentSent = (postId: string): void => draftIn(postId).tryId.done();
