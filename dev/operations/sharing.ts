// Short links that people make and open.
import { randomInt } from "node:crypto";
import type { inviteLink, referral } from "../../src/account/api.ts";
import type { ShareOpenResponse, shareMake, shareOpen } from "../../src/sharing/api.ts";
import { badRequest, type Call, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { type Account, identified } from "../people/accounts.ts";
import { inWorld } from "../world.ts";

/**
 * `by` is the account object itself, and the code below compares such objects by identity, not by
 * id.
 */
interface Shared {
  by: Account;
  kind: string;
  payload: NonNullable<ShareOpenResponse["payload"]>;
}

/** By code. */
const sharedOf = inWorld(() => new Map<string, Shared>());
/** Who came with whose code. */
const invitedOf = inWorld(() => new Map<Account, Account>());

/**
 * Leaves out I, O, l, o, 0 and 1, which are easily mistaken for each other when read or typed.
 */
const SIGNS = "ABCDEFGHJKLMNPQRSTUVWXYZabcdefghijkmnpqrstuvwxyz23456789";

/** Six letters and digits, a capital and a digit among them: that tells a code from a word. */
function newCode(): string {
  for (;;) {
    const code = Array.from({ length: 6 }, () => SIGNS[Math.floor(Math.random() * SIGNS.length)]).join("");
    // A draw without a capital or a digit is thrown away whole: "abc2de" has no capital, so
    // another six signs are drawn.
    if (/[A-Z]/.test(code) && /\d/.test(code)) return code;
  }
}

const WELCOME = { days: 7 };
const MILESTONE_KM = 50;
const FRIENDS_FOR_REWARD = 3;

/** Everybody has one code for each way of sharing the reward. */
const invitationsOf = inWorld(() => new Map<string, string>());

function invitationOf({ world }: Call, by: Account, gift: boolean): string {
  // The flag is part of the key, so an account has one entry for "true" and another for "false".
  const key = `${by.id} ${gift}`;
  // Only Latin letters stay, at most ten: "nok_77" gives "NOK". A handle without any gives "ROAD".
  const name = (by.handle.replace(/[^a-z]/gi, "").slice(0, 10) || "road").toUpperCase();
  let code = invitationsOf(world).get(key);
  // Draws while there is no code yet or another account holds it. A free code counts as one's own
  // through `?? by`, which ends the loop. The upper bound of `randomInt` is exclusive, so the
  // number has four digits, 1000 to 9999.
  while (!code || (sharedOf(world).get(code)?.by ?? by) !== by) code = `${name}-${randomInt(1000, 10_000)}`;
  invitationsOf(world).set(key, code);
  // Registered among the shared codes, so that `/svc/share-open` finds an invitation like any
  // other link.
  sharedOf(world).set(code, { by, kind: "invite", payload: {} as Shared["payload"] });
  return code;
}

export const sharing = {
  "POST /svc/invite-link": identified((call, by): ReplyOf<typeof inviteLink> => {
    const code = invitationOf(call, by, call.body["gift"] === true);
    return { url: `http://${call.headers.host ?? "trovik.test"}/g/${code}`, code, welcome: WELCOME };
  }),
  "POST /svc/referral": identified(({ world }, by): ReplyOf<typeof referral> => {
    // The map leads from friend to inviter, so the friends of one inviter are found by going
    // through all of it.
    const friends = [...invitedOf(world)].filter(([, inviter]) => inviter === by).map(([friend]) => friend);
    // Counts everybody who was invited, however far they drove. Two friends leave 1; four give -1,
    // which the reply shows as unlocked with 0 left.
    const left = FRIENDS_FOR_REWARD - friends.length;
    return {
      invited: friends.length,
      arrived: friends.filter(({ kmTotal }) => kmTotal >= MILESTONE_KM).length,
      milestoneKm: MILESTONE_KM,
      inviterPoints: 100,
      unlock: { got: left <= 0, left: Math.max(0, left), days: 30 },
      welcome: WELCOME,
    };
  }),
  "POST /svc/share-make": identified(({ world, body, headers }, by): ReplyOf<typeof shareMake> | Reply => {
    const { kind, payload } = body as { kind?: unknown; payload?: Shared["payload"] };
    if (typeof kind !== "string" || !payload) return badRequest("bad_share");
    const code = newCode();
    sharedOf(world).set(code, { by, kind, payload });
    return { url: `http://${headers.host ?? "trovik.test"}/${code}` };
  }),
  "POST /svc/share-open": identified(({ world, body }, who): ReplyOf<typeof shareOpen> => {
    const shared = sharedOf(world).get(String(body["code"]));
    if (!shared) return { error: "not_found" };
    const { by, kind, payload } = shared;
    // One's own link still shows its content, but can never be claimed.
    if (by === who) return { kind, payload, own: true, claim: { claimed: false, reason: "self" } };
    const invited = invitedOf(world);
    // An account has one inviter, and the first one stays. "circular" catches a direct pair: if A
    // came with B's code, B cannot claim A's.
    const reason = invited.has(who) ? "already" : invited.get(by) === who ? "circular" : undefined;
    // Without `claim` the link is only looked at: nothing is recorded, yet `reason` already tells
    // what would prevent a claim.
    const isClaimed = body["claim"] === true && !reason;
    if (isClaimed) invited.set(who, by);
    return { kind, payload, own: false, claim: { claimed: isClaimed, reason } };
  }),
} satisfies Operations;
