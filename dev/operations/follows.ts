// Who follows whom in the feed, who blocked whom, and who is suggested.
import type * as api from "../../src/social/feed/api.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { type Account, accountBy, everybody, signedIn } from "../people/accounts.ts";
import { blockedBy, setBlocked } from "../people/blocks.ts";
import { areOpen, authorOf, followersOf, maySee, postsOf } from "../people/posts.ts";

const FOLLOWS_MAX = 500;
const SUGGESTED = 12;

/**
 * Does not look at blocks, unlike openIn. Blocking, unblocking and unfollowing need that, since
 * they must still find a person who is no longer open to the caller.
 */
const handleIn = ({ world, body }: Call): Account | null => accountBy(world, "handle", body["handle"]);

/** Who has blocked the other is not there for them. */
function openIn(call: Call, me: Account): Account | null {
  const its = handleIn(call);
  return its && areOpen(call.world, me.id, its.id) ? its : null;
}

function personRow(call: Call, me: Account, { id, handle }: Account): api.PersonRow {
  // Counts what the reader may see, so two readers can get different numbers for the same person.
  const posts = postsOf(call.world).filter((post) => post.by === id && maySee(call.world, me, post));
  return {
    ...authorOf(call, id),
    handle,
    posts: posts.length,
    followers: followersOf(call.world, id).length,
  };
}

/**
 * Ids that lead to no account arrive as null and are dropped, as are accounts without a handle. A
 * list can therefore be shorter than the number of ids behind it.
 */
const rows = (call: Call, me: Account, accounts: readonly (Account | null)[]) => ({
  people: accounts.flatMap((account) => (account?.handle ? personRow(call, me, account) : [])),
});

export const follows = {
  "POST /svc/social-card": signedIn((call, me): ReplyOf<typeof api.card> => {
    const its = openIn(call, me);
    if (!its) return { error: "not_found" };
    return {
      ...personRow(call, me, its),
      following: its.follows.size,
      isMe: its.id === me.id,
      iFollow: me.follows.has(its.id),
    };
  }),
  "POST /svc/social-follow": signedIn((call, me): ReplyOf<typeof api.follow> => {
    const its = openIn(call, me);
    // Your own handle is refused like an unknown one.
    if (!its || its === me) return { error: "not_found" };
    // The 500th follow is accepted, the 501st refused.
    if (me.follows.size >= FOLLOWS_MAX) return { error: "follow_cap" };
    me.follows.add(its.id);
    return { following: true };
  }),
  "POST /svc/social-unfollow": signedIn((call, me): ReplyOf<typeof api.unfollow> => {
    // An unknown handle or somebody not followed changes nothing and gets the same answer, so the
    // call can be repeated.
    me.follows.delete(handleIn(call)?.id ?? "");
    return { following: false };
  }),
  "POST /svc/social-follows": signedIn((call, me): ReplyOf<typeof api.follows> => {
    if (call.body["kind"] === "followers") return rows(call, me, followersOf(call.world, me.id));
    return rows(
      call,
      me,
      [...me.follows].map((id) => accountBy(call.world, "id", id)),
    );
  }),
  "POST /svc/social-suggest": signedIn((call, me): ReplyOf<typeof api.suggest> => {
    // Leaves out the caller, those already followed, and pairs where one is not open to the other.
    const isNew = ({ id }: Account) => id !== me.id && !me.follows.has(id) && areOpen(call.world, me.id, id);
    const { people } = rows(call, me, everybody(call.world).filter(isNew));
    // Sorting in place touches only the array that rows has just built, not the world's accounts.
    // It comes before the cut, so the limit keeps those with the most followers.
    const best = people.sort((a, b) => Number(b.followers) - Number(a.followers));
    return { people: best.slice(0, Number(call.body["limit"] ?? SUGGESTED)) };
  }),
  "POST /svc/social-block": signedIn((call, me): ReplyOf<typeof api.block> => {
    const its = handleIn(call);
    if (!its || its === me) return { error: "not_found" };
    setBlocked(call.world, me.id, its.id, true);
    // A block ends following in both directions. Unblocking lifts only the block: neither follow
    // comes back by itself.
    me.follows.delete(its.id);
    its.follows.delete(me.id);
    return {};
  }),
  "POST /svc/social-unblock": signedIn((call, me): ReplyOf<typeof api.unblock> => {
    const its = handleIn(call);
    // An unknown handle is passed over and answered like a success.
    if (its) setBlocked(call.world, me.id, its.id, false);
    return {};
  }),
  "POST /svc/social-blocked": signedIn(
    (call, me): ReplyOf<typeof api.blocked> =>
      rows(
        call,
        me,
        blockedBy(call.world, me.id).map((id) => accountBy(call.world, "id", id)),
      ),
  ),
} satisfies Operations;
