// Takes back a post whose reply was lost. People were told that it was not sent, and write something else or nothing:
// what the server may have of it must not stand there, perhaps for everybody.
import { failed, type Reply } from "../../core/server";
import { createPost, deletePost, feed, type PostCreate } from "../feed/api";
import { changed } from "../feed/changes";

/** Whether people can read it. */
export async function isOut({ body: its }: PostCreate): Promise<boolean> {
  const reply = await feed();
  return !failed(reply) && (reply.posts?.some(({ mine, body }) => mine && body === its) ?? false);
}

export async function withdraw(post: PostCreate, clientId: string): Promise<Reply<object>> {
  // No reply tells the id of a post. Sent again for its author alone, it is hidden at once, and known in the feed.
  // Its photo or clip is let go, for the next post may carry it; but without words there must be something.
  const media = post.body ? { photos: undefined, videos: undefined } : {};
  const hidden = await createPost({ ...post, ...media, vis: 0 }, clientId);
  if (failed(hidden)) return hidden;
  const reply = await feed();
  if (failed(reply)) return reply;
  const its = reply.posts?.find(({ mine, vis, body }) => mine && vis === 0 && body === post.body);
  const gone = its ? await deletePost(its.id) : {};
  changed();
  return gone;
}
