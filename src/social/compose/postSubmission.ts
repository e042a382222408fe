// A post on its way to the server. No reply tells its id, so the user's own posts tell what became of it.
import { profileGet } from "../../account/api";
import { says } from "../../core/asking/saidBefore";
import { failed } from "../../core/asking/server";
import { createSubmission, type Submission } from "../../core/asking/submission";
import { bizPosts, createPost, deletePost, type Post, type PostCreate, posts, type Reach } from "../feed/api";
import { changed } from "../feed/changes";

/**
 * Absent media counts as none and gives an empty string. Ids are compared in their order: "a,b" is
 * not "b,a".
 */
const idsOf = (media: readonly { id: string }[] = []): string => media.map(({ id }) => id).join();

/**
 * Words alone could fit two posts, so audience and media must agree as well. A post that comes
 * without `vis` is not ruled out by it.
 */
const isIt = ({ vis, photos, videos }: Post, sent: PostCreate): boolean =>
  (vis ?? sent.vis) === sent.vis &&
  idsOf(photos) === (sent.photos ?? []).join() &&
  idsOf(videos) === (sent.videos ?? []).join();

export const createPostSubmission = (): Submission<PostCreate, { reach?: Reach }> =>
  createSubmission<PostCreate, { reach?: Reach }, Post>({
    isWords: true,
    wordsOf: ({ body }) => body,
    // The page's address may have become known since.
    fixedOf: ({ biz_slug: _, ...its }) => JSON.stringify(its),
    send: createPost,
    async find(post, isThen) {
      const me = await profileGet();
      // A failed look is handed back as it is, so that it stays apart from null, which means
      // looked and not found.
      if (failed(me)) return me;
      const { author_type, biz_slug } = post;
      const isNews = author_type === "biz" && biz_slug;
      const own = await (isNews ? bizPosts(biz_slug) : posts(me.handle ?? ""));
      if (failed(own)) return own;
      return own.posts?.find((its) => says(its, post.body, isThen) && isIt(its, post)) ?? null;
    },
    change: () => ({}),
    async remove({ id, comments }) {
      // A post with comments is left standing; only one without them is deleted.
      const reply = comments ? {} : await deletePost(id);
      changed();
      return reply;
    },
  });
