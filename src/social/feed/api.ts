// What people write in the feed and under it, and whom they follow or block.
import * as v from "valibot";
import { ask, type Jpeg, type Request, removal, upload } from "../../core/asking/server";
import { EVERYBODY, FOLLOWERS, MEMBERS, ONLY_ME } from "../../core/audience";
import {
  AnyReply,
  asItCame,
  cursor,
  flag,
  idText,
  inTheirOrder,
  listOf,
  momentMs,
  number,
  outcome,
  record,
  rowsIfAny,
  text,
  textOrEmpty,
} from "../../core/checked";
import type { Person } from "../../core/who/identity";

/** Who sees a post. */
export const VISIBILITIES = [ONLY_ME, FOLLOWERS, MEMBERS, EVERYBODY] as const;
export type Visibility = (typeof VISIBILITIES)[number];

export type ReportReason = "spam" | "abuse" | "illegal" | "other";

/** Sizes in pixels; missing where nobody measured. */
const Shown = v.object({ id: idText, w: number, h: number });
/** A photo or a clip of a post. */
export type Shown = v.InferOutput<typeof Shown>;

const Author = {
  /** Without "@". */
  handle: text,
  name: text,
  /** The address of a picture. */
  avatar: text,
};

const Post = v.object({
  id: idText,
  ...Author,
  at: momentMs,
  body: textOrEmpty,
  vis: v.fallback(v.optional(v.picklist(VISIBILITIES)), undefined),
  mine: flag,
  comments: number,
  photos: listOf(Shown),
  videos: listOf(Shown),
});
export type Post = v.InferOutput<typeof Post>;

const PersonRow = v.object({
  ...Author,
  handle: v.pipe(v.string(), v.nonEmpty()),
  posts: number,
  followers: number,
});
export type PersonRow = v.InferOutput<typeof PersonRow>;

const PersonCard = v.object({ ...PersonRow.entries, following: number, isMe: flag, iFollow: flag });
export type PersonCard = v.InferOutput<typeof PersonCard>;

const Comment = v.object({
  id: idText,
  ...Author,
  at: momentMs,
  body: textOrEmpty,
  mine: flag,
  canDelete: flag,
});
export type Comment = v.InferOutput<typeof Comment>;

const TIMEOUT_MS = 20_000;

const post = <T extends object>(
  schema: v.GenericSchema<unknown, T>,
  path: string,
  fields: NonNullable<Request["fields"]> = {},
  as?: Person,
) => ask(schema, { path, fields, as, timeoutMs: TIMEOUT_MS });

const PostPage = v.object({ posts: rowsIfAny(Post), next: cursor });
const People = v.object({ people: rowsIfAny(PersonRow, "handle") });

export interface PostCreate {
  body: string;
  vis: Visibility;
  author_type: "user" | "biz";
  /** Of the business's page. */
  biz_slug?: string | undefined;
  /** Ids of what was uploaded. */
  photos?: readonly string[] | undefined;
  videos?: readonly string[] | undefined;
}

const Reach = record({ isPublic: flag, seo: flag });
/** Whether the author's page is open to everybody, and to search engines. */
export type Reach = v.InferOutput<typeof Reach>;

/** With the same `client_id` the server takes it for the post that it has, which stays as it is. */
export const createPost = (its: PostCreate, client_id: string, as: Person) =>
  post(outcome({ reach: Reach }), "/svc/social-post", { ...its, client_id }, as);
export const deletePost = (id: string) => removal(post(AnyReply, "/svc/social-post-delete", { id }));
export const report = (id: string, reason: ReportReason) =>
  post(AnyReply, "/svc/social-report", { id, reason });

/** The latest posts first; `before` is the `next` of the page above. */
export const feed = (before?: string | null) =>
  post(PostPage, "/svc/social-feed", { before: asItCame(before) });
export const posts = (handle: string, before?: string | null) =>
  post(PostPage, "/svc/social-posts", { handle, before: asItCame(before) });
export const bizPosts = (slug: string, before?: string | null) =>
  post(PostPage, "/svc/social-biz-posts", { slug, before: asItCame(before) });

export const card = (handle: string) => post(PersonCard, "/svc/social-card", { handle });
const Following = outcome({ following: flag });
export const follow = (handle: string) => post(Following, "/svc/social-follow", { handle });
export const unfollow = (handle: string) => post(Following, "/svc/social-unfollow", { handle });
/** The user's own. */
export type FollowsKind = "followers" | "following";
export const follows = (kind: FollowsKind) => post(People, "/svc/social-follows", { kind });
export const suggest = (limit?: number) => post(People, "/svc/social-suggest", { limit });
export const block = (handle: string) => post(outcome({}), "/svc/social-block", { handle });
export const unblock = (handle: string) => post(outcome({}), "/svc/social-unblock", { handle });
export const blocked = () => post(People, "/svc/social-blocked");

/** The oldest first; `after` is the `next` of the page above. */
export const comments = (post_id: string, after?: string | null) =>
  post(v.object({ comments: inTheirOrder(rowsIfAny(Comment)), next: cursor }), "/svc/social-comments", {
    post_id,
    after: asItCame(after),
  });
export const addComment = (post_id: string, body: string, client_id: string, as: Person) =>
  post(v.object({ comment: Comment }), "/svc/social-comment", { post_id, body, client_id }, as);
export const deleteComment = (id: string) => removal(post(AnyReply, "/svc/social-comment-delete", { id }));
export const reportComment = (id: string, reason: ReportReason) =>
  post(AnyReply, "/svc/social-comment-report", { id, reason });

/** The picture as it goes into a post, with its size in pixels. */
export const photoUp = (jpeg: Jpeg, w: number, h: number) =>
  upload(v.object({ id: idText }), { path: "/svc/social-photo-up", query: { w, h }, jpeg });

/** Whether clips are taken at all, and of how many seconds. */
export const videoCan = () =>
  post(v.object({ on: flag, max: record({ post: number }) }), "/svc/social-video-can");

/** A place for one clip: a form sent to `uploadUrl` fills it. `maxDur` is in seconds. */
export const videoUp = (kind = "post") =>
  post(
    v.object({ id: idText, uploadUrl: v.pipe(v.string(), v.url()), maxDur: number }),
    "/svc/social-video-up",
    {
      kind,
    },
  );
/** "ready", "error", or anything else while the server works on it. */
export const videoState = (id: string) => post(v.object({ state: text }), "/svc/social-video-state", { id });

/** Where a clip plays from, and a still picture of it; "not_ready" while the server works on it. */
export const videoPlay = (id: string) =>
  ask(v.object({ hls: v.pipe(v.string(), v.url()), poster: text }), {
    path: `/svc/svid/${encodeURIComponent(id)}`,
    identified: true,
    timeoutMs: TIMEOUT_MS,
  });
