// What is said under a post.
import type * as api from "../../src/social/feed/api.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { once, signedIn, takeOne } from "../people/accounts.ts";
import { commentRow, commentsFor, type PostComment, postFor, postsOf } from "../people/posts.ts";

/**
 * Counted after trimming, and 300 itself still passes.
 */
const CHARS = 300;
const PAGE = 20;
const A_DAY = 100;
const SAME_MS = 10 * 60_000;

const bodyIn = ({ body }: Call): string => String(body["body"] ?? "").trim();

/**
 * The order of the checks matters: a repeated comment is refused before takeOne, so it does not
 * use up one of the day's hundred.
 */
const addOnce = once((call, me): ReplyOf<typeof api.addComment> => {
  const { world } = call;
  const body = bodyIn(call);
  const post = postFor(world, me, call.body["post_id"]);
  if (!post) return { error: "not_found" };
  // The same words by the same person under this post within ten minutes. Said at 12:00, they are
  // refused at 12:09 and accepted again at 12:10.
  const isSame = (its: PostComment) =>
    its.by === me.id && its.body === body && its.atMs > world.nowMs() - SAME_MS;
  if (post.comments.some(isSame)) return { error: "duplicate" };
  if (!takeOne(world, me, "comments", A_DAY)) return { error: "day_cap" };
  const comment = { id: crypto.randomUUID(), by: me.id, atMs: world.nowMs(), body };
  post.comments.push(comment);
  return { comment: commentRow(call, me, post, comment) };
});

export const comments = {
  "POST /svc/social-comments": signedIn((call, me): ReplyOf<typeof api.comments> => {
    const { post_id, after } = call.body;
    const post = postFor(call.world, me, post_id);
    if (!post) return { error: "not_found" };
    // The cursor is the time of the last comment shown, and that moment is included, so comments
    // of the same millisecond are not skipped. The price is an overlap: with 45 comments at
    // different times in order, the second page starts with the 20th again.
    const all = commentsFor(call.world, me, post).filter(({ atMs }) => atMs >= Number(after ?? 0));
    const page = all.slice(0, PAGE);
    return {
      comments: page.map((comment) => commentRow(call, me, post, comment)),
      next: all.length > PAGE ? String(page.at(-1)?.atMs) : undefined,
    };
  }),
  "POST /svc/social-comment": signedIn((call, me): ReplyOf<typeof api.addComment> => {
    // Checked on the trimmed text, so blanks alone count as empty. These refusals come before
    // addOnce and leave no trace.
    const body = bodyIn(call);
    if (!me.handle) return { error: "profile_required" };
    if (!body) return { error: "empty" };
    return body.length > CHARS ? { error: "too_long" } : addOnce(call, me);
  }),
  "POST /svc/social-comment-delete": signedIn(({ world, body }, me): ReplyOf<typeof api.deleteComment> => {
    // The request names only the comment, so its post has to be searched for.
    for (const post of postsOf(world)) {
      const comment = post.comments.find(({ id }) => id === body["id"]);
      if (!comment) continue;
      // The writer of the comment and the writer of the post may both remove it. Others hear the
      // same as if it did not exist.
      if (![comment.by, post.by].includes(me.id)) return { error: "not_found" };
      post.comments.splice(post.comments.indexOf(comment), 1);
    }
    // One that is gone already is gone.
    return {};
  }),
  "POST /svc/social-comment-report": signedIn(({ world, body }, me): ReplyOf<typeof api.reportComment> => {
    const isIt = ({ id }: PostComment) => id === body["id"];
    // postFor is asked with the reader's account, so a comment under a post it does not give them
    // counts as not found.
    const isThere = postsOf(world).some(({ comments, id }) => comments.some(isIt) && postFor(world, me, id));
    return isThere ? {} : { error: "not_found" };
  }),
} satisfies Operations;
