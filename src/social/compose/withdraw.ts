// Takes back a post whose reply was lost. People were told that it was not sent, and write something else: what the
// server may have of it must not stand beside that, perhaps for everybody.
import { failed, isAnswer, type Refusal } from "../../core/server";
import { createPost, deletePost, feed, type PostCreate } from "../feed/api";

/** Gives why it could not be taken back. */
export async function withdraw(post: PostCreate): Promise<Refusal | null> {
  // No reply tells the id of a post. Sent again for its author alone, it is hidden at once, and known in the feed.
  // Its photo or clip is let go, for the next post may carry it; but without words there must be something.
  const media = post.body ? { photos: undefined, videos: undefined } : {};
  const hidden = await createPost({ ...post, ...media, vis: 0 });
  if (failed(hidden)) return isAnswer(hidden) && hidden.error !== "login_required" ? null : hidden;
  const reply = await feed();
  if (failed(reply)) return reply;
  const its = reply.posts?.find(({ mine, vis, body }) => mine && vis === 0 && body === post.body);
  const gone = its && (await deletePost(its.id));
  return gone && failed(gone) ? gone : null;
}
