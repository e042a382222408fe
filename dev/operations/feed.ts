// Posts: writing and deleting them, their photos, and the lists in which they are read.
import type * as api from "../../src/social/feed/api.ts";
import { keepPicture, picturesOf, showPicture } from "../media/pictures.ts";
import { badRequest, type Call, type Operations, Reply, type ReplyOf } from "../operation.ts";
import { type Account, accountBy, once, signedIn, takeOne } from "../people/accounts.ts";
import { areOpen, maySee, ownMedia, type Post, pageOf, postFor, postRow, postsOf } from "../people/posts.ts";
import { businessOf } from "../trade/businesses.ts";
import { inWorld } from "../world.ts";

const CHARS = 500;
const LINKS = 2;
const PAGE = 10;
const A_DAY = 50;
/**
 * Ten minutes, the time in which the same words from the same person count as a repeat.
 */
const SAME_MS = 10 * 60_000;
const PHOTO_BYTES = 1500 * 1024;
/** Uploaded and not yet in a post. */
const LOOSE_PHOTOS = 20;

/**
 * Ids from all accounts together. An id stays here once its photo is in a post, so whoever counts
 * loose photos has to filter by owner and by the posts.
 */
const uploaded = inWorld(() => new Set<string>());

/** The newest first. A page begins with the last post of the one before it. */
function page(call: Call, me: Account, isWanted: (post: Post) => boolean): ReplyOf<typeof api.feed> {
  const { world, body } = call;
  // The time of a post in milliseconds, or no limit for the first page. The comparison below
  // includes that time, which is what brings the last post back: of 25 posts made at different
  // times the first page has 1 to 10 and the second 10 to 19.
  const before = Number(body["before"] ?? Number.POSITIVE_INFINITY);
  const all = postsOf(world)
    .filter((post) => post.atMs <= before && isWanted(post) && maySee(world, me, post))
    .sort((a, b) => b.atMs - a.atMs);
  // Cut after filtering and sorting, so posts hidden from the reader never shorten a page, and the
  // length of the whole list tells whether there is a next one.
  const posts = all.slice(0, PAGE);
  return {
    posts: posts.map((post) => postRow(call, me, post)),
    next: all.length > PAGE ? String(posts.at(-1)?.atMs) : undefined,
  };
}

/**
 * A missing text becomes an empty one, and one of spaces only does too, so both count as empty in
 * refusalOf.
 */
const bodyIn = ({ body }: Call): string => String(body["body"] ?? "").trim();

/** What is wrong with a text; null when nothing is. */
function refusalOf(body: string, hasMedia: boolean): string | null {
  if (!body && !hasMedia) return "empty";
  if (body.length > CHARS) return "too_long";
  return (body.match(/https?:\/\//gi) ?? []).length > LINKS ? "too_many_links" : null;
}

/**
 * The checks that need the world come here, after the handler has judged the form of the request.
 * The day's allowance is asked for last, so that a post refused for another reason does not use it
 * up.
 */
const publishOnce = once((call, me): ReplyOf<typeof api.createPost> => {
  const { world, body: sent } = call;
  const photos = ownMedia(world, me, "photos", sent["photos"]);
  const videos = ownMedia(world, me, "videos", sent["videos"]);
  if (!photos || !videos) return { error: "store_failed" };
  // Null marks a personal post. The slug decides later which list shows it: a person's posts leave
  // out those with a slug, a business's posts are found by it.
  const slug = sent["author_type"] === "biz" ? String(sent["biz_slug"]) : null;
  if (slug !== null && businessOf(world, me)?.profile.slug !== slug) return { error: "not_found" };
  const [body, vis, atMs] = [bodyIn(call), sent["vis"] as api.Visibility, world.nowMs()];
  // The text is compared after trimming, as it is stored. A post exactly ten minutes old no longer
  // counts.
  const isSame = (post: Post) => post.by === me.id && post.body === body && post.atMs > atMs - SAME_MS;
  // Photos or videos exempt a post from this, so the same caption may go under different pictures.
  if (photos.length + videos.length === 0 && postsOf(world).some(isSame)) return { error: "duplicate" };
  if (!takeOne(world, me, "posts", A_DAY)) return { error: "day_cap" };
  const id = crypto.randomUUID();
  postsOf(world).push({ id, by: me.id, atMs, body, vis, photos, videos, slug, comments: [] });
  return { reach: pageOf(world, me.id) };
});

export const feed = {
  "POST /svc/social-post": signedIn((call, me): ReplyOf<typeof api.createPost> | Reply => {
    const { vis, photos, videos } = call.body;
    if (!me.handle) return { error: "profile_required" };
    // The comparison is strict: the number 2 passes, the string "2" does not. That is what makes
    // the cast in publishOnce hold.
    if (![0, 1, 2, 3].includes(vis as api.Visibility)) return badRequest("bad_vis");
    // Looks only at whether ids were sent, enough to allow an empty text. Whose they are is
    // settled by ownMedia in publishOnce.
    const hasMedia = [photos, videos].some((ids) => Array.isArray(ids) && ids.length > 0);
    const error = refusalOf(bodyIn(call), hasMedia);
    return error ? { error } : publishOnce(call, me);
  }),
  "POST /svc/social-post-delete": signedIn(({ world, body }, me): ReplyOf<typeof api.deletePost> => {
    const all = postsOf(world);
    const post = all.find(({ id }) => id === body["id"]);
    // Somebody else's post gets the answer of a missing one, not the success that a post already
    // gone gets.
    if (post && post.by !== me.id) return { error: "not_found" };
    // One that is gone already is gone.
    if (post) all.splice(all.indexOf(post), 1);
    return {};
  }),
  "POST /svc/social-report": signedIn(
    ({ world, body }, me): ReplyOf<typeof api.report> =>
      postFor(world, me, body["id"]) ? {} : { error: "not_found" },
  ),
  "POST /svc/social-feed": signedIn((call, me) =>
    page(call, me, ({ by }) => by === me.id || me.follows.has(by)),
  ),
  "POST /svc/social-posts": signedIn((call, me): ReplyOf<typeof api.posts> => {
    const its = accountBy(call.world, "handle", call.body["handle"]);
    // An unknown handle and a person who is not open to the reader get the same answer, so the two
    // cannot be told apart.
    if (!its || !areOpen(call.world, me.id, its.id)) return { error: "not_found" };
    return page(call, me, ({ by, slug }) => by === its.id && slug === null);
  }),
  "POST /svc/social-biz-posts": signedIn((call, me) =>
    page(call, me, ({ slug }) => slug !== null && slug === call.body["slug"]),
  ),
  "POST /svc/social-photo-up": signedIn((call, me): ReplyOf<typeof api.photoUp> => {
    const { world } = call;
    // Worked out anew from the posts at each upload, so a photo whose post was deleted counts as
    // loose again.
    const posted = new Set(postsOf(world).flatMap(({ photos }) => photos.map(({ id }) => id)));
    const isLoose = (id: string) => picturesOf(world).get(id)?.by === me.id && !posted.has(id);
    // Asked before keepPicture, so that a refused upload stores nothing. With 20 loose photos the
    // next has to wait until one is posted.
    if ([...uploaded(world)].filter(isLoose).length >= LOOSE_PHOTOS) return { error: "quota" };
    const picture = keepPicture(call, me, PHOTO_BYTES);
    if ("error" in picture) return picture;
    uploaded(world).add(picture.id);
    return { id: picture.id };
  }),
  /** Nobody sees a photo whose post is not for them. */
  "GET /svc/sph/": signedIn((call, me) => {
    const { world, rest } = call;
    const isIn = ({ photos }: Post) => photos.some(({ id }) => id === rest);
    // The owner needs no post: a photo just uploaded can be shown to them before it is published.
    const isMine = picturesOf(world).get(rest)?.by === me.id;
    const isForMe = isMine || postsOf(world).some((post) => isIn(post) && maySee(world, me, post));
    return isForMe ? showPicture(call) : new Reply(404, { error: "not_found" });
  }),
} satisfies Operations;
