import { createPages } from "../../core/pages";
import { failed } from "../../core/server";
import { feed, type Post } from "./api";

/** Posts of whom the user follows, and their own. */
export const feedList = createPages<Post>({
  keyOf: ({ id }) => id,
  async ask(before) {
    const reply = await feed(before);
    return failed(reply) ? reply : { items: reply.posts ?? [], next: reply.next || null };
  },
});
