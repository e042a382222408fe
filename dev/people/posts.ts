// What people wrote in the feed, and who may see it.
import type { Comment as CommentRow, Post as PostRow, Shown, Visibility } from "../../src/social/feed/api.ts";
import { clipsOf } from "../media/clips.ts";
import { faceAt, picturesOf } from "../media/pictures.ts";
import type { Call } from "../operation.ts";
import { SAID } from "../texts/postTexts.ts";
import { businessAt } from "../trade/businesses.ts";
import { inWorld, type World } from "../world.ts";
import { type Account, accountBy, everybody, nameOf } from "./accounts.ts";
import { hasBlocked } from "./blocks.ts";

export interface PostComment {
  id: string;
  by: string;
  atMs: number;
  body: string;
}

export interface Post {
  id: string;
  /** An account's id. */
  by: string;
  /** The business in whose name it speaks. */
  slug: string | null;
  atMs: number;
  body: string;
  vis: Visibility;
  photos: readonly Shown[];
  videos: readonly Shown[];
  comments: PostComment[];
}

const MINUTE_MS = 60_000;

/** The oldest first. */
export const postsOf = inWorld((world): Post[] => {
  const idOf = (handle: string) => accountBy(world, "handle", handle)?.id ?? "";
  const said = SAID.map(({ by, minutesAgo, vis = 2, photos = [], videos = [], comments = [], ...its }, n) => {
    const atMs = world.nowMs() - minutesAgo * MINUTE_MS;
    return {
      ...its,
      id: `post-${n}`,
      by: idOf(by),
      slug: its.slug ?? null,
      atMs,
      vis,
      photos,
      videos,
      comments: comments.map(([who, body], c) => ({
        id: `comment-${n}-${c}`,
        by: idOf(who),
        atMs: atMs + (c + 1) * 3 * MINUTE_MS,
        body,
      })),
    };
  });
  return said.sort((a, b) => a.atMs - b.atMs);
});

/** Neither has blocked the other. */
export const areOpen = (world: World, a: string, b: string): boolean =>
  !hasBlocked(world, a, b) && !hasBlocked(world, b, a);

export function maySee(world: World, me: Account, { by, vis }: Post): boolean {
  if (by === me.id) return true;
  if (vis === 0 || !areOpen(world, me.id, by)) return false;
  return vis > 1 || me.follows.has(by);
}

/** The post of this id, if there is one that this account may see. */
export const postFor = (world: World, me: Account, id: unknown): Post | null =>
  postsOf(world).find((post) => post.id === id && maySee(world, me, post)) ?? null;

/** The picture that somebody has put on their page, or else a drawn face. */
export const avatarOf = (call: Call, { id, handle }: Pick<Account, "id" | "handle">): string =>
  pageOf(call.world, id).avatarUrl ?? faceAt(call, handle);

/** As others see somebody. */
export function authorOf(call: Call, id: string) {
  const account = accountBy(call.world, "id", id);
  const handle = account?.handle ?? "";
  return { handle, name: nameOf(account), avatar: avatarOf(call, { id, handle }) };
}

export function commentRow(call: Call, me: Account, post: Post, comment: PostComment): CommentRow {
  const mine = comment.by === me.id;
  return {
    id: comment.id,
    ...authorOf(call, comment.by),
    at: comment.atMs,
    body: comment.body,
    mine,
    canDelete: mine || post.by === me.id,
  };
}

/** Of people whom the reader has blocked, or who have blocked them, nothing is there. */
export const commentsFor = (world: World, me: Account, { comments }: Post): PostComment[] =>
  comments.filter(({ by }) => areOpen(world, me.id, by));

export function postRow(call: Call, me: Account, post: Post): PostRow {
  const business = businessAt(call.world, post.slug ?? "");
  return {
    id: post.id,
    ...authorOf(call, post.by),
    ...(business && { name: business.profile.businessName }),
    at: post.atMs,
    body: post.body,
    vis: post.vis,
    mine: post.by === me.id,
    comments: commentsFor(call.world, me, post).length,
    photos: post.photos,
    videos: post.videos,
  };
}

/** What was uploaded, as it stands in a post; null unless all of it is there and this account's own. */
export function ownMedia(world: World, me: Account, kind: "photos" | "videos", ids: unknown): Shown[] | null {
  const kept: ReadonlyMap<string, { by: string; w: number; h: number }> =
    kind === "photos" ? picturesOf(world) : clipsOf(world);
  const all = (Array.isArray(ids) ? ids : []).map((id) => {
    const its = kept.get(String(id));
    return its?.by === me.id ? { id: String(id), w: its.w, h: its.h } : null;
  });
  return all.every((one) => one !== null) ? all : null;
}

export const followersOf = (world: World, id: string): Account[] =>
  everybody(world).filter(({ follows }) => follows.has(id));

interface Page {
  isPublic: boolean;
  /** Search engines may find it. */
  seo: boolean;
  /** Pictures that somebody has put there. */
  avatarUrl?: string;
  bannerUrl?: string;
}

const pagesOf = inWorld(() => new Map<string, Page>());

/** Who may see somebody's page, and their public posts on it. */
export function pageOf(world: World, id: string): Page {
  const page = pagesOf(world).get(id) ?? { isPublic: true, seo: false };
  pagesOf(world).set(id, page);
  return page;
}
