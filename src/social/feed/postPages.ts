import { failed } from "../../core/asking/server";
import { createPages, type PagedList } from "../../core/screens/pages";
import { feed, type Post } from "./api";

/** A list of posts, the latest first. `ask` is the question for one page of them. */
export const postPages = (ask: (before: string | null) => ReturnType<typeof feed>): PagedList<Post> =>
  createPages<Post>({
    keyOf: ({ id }) => id,
    async ask(before) {
      const reply = await ask(before);
      return failed(reply) ? reply : { items: reply.posts ?? [], next: reply.next || null };
    },
  });

/** Posts of whom the user follows, and their own. */
export const feedList = postPages(feed);

/** The user no longer follows them: a load renews the first page alone. */
export const dropAuthor = (handle: string): void =>
  feedList.change((posts) => posts.filter((post) => post.handle !== handle));
