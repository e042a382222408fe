// What people erase of themselves, and the end of an account.
import type { accountDelete, forget } from "../../src/account/api.ts";
import { badRequest, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { accountsOf, identified, LOCKED_MS, signedIn } from "../people/accounts.ts";
import { tokensOf } from "../people/push.ts";
import { forgetSpots } from "./savedSpots.ts";
import { forgetTrips } from "./trips.ts";

/**
 * Erases what an account has gathered, either by scope or as part of closing the account. Both
 * handlers hand the work to the trip and spot stores, then reset the totals on the account object
 * itself. Closing also reaches the accounts that have this one as master, and drops its push
 * tokens.
 */
export const privacy = {
  "POST /svc/forget": identified(({ world, body }, account): ReplyOf<typeof forget> | Reply => {
    const { scope } = body;
    // Checked before anything is erased, so an unknown scope loses no data.
    if (scope !== "tracks" && scope !== "favorites" && scope !== "all") return badRequest("bad_scope");
    let deleted = 0;
    // "tracks" runs only this line, with false as the last argument, "favorites" only the next
    // one, and "all" both, so deleted is then the sum of the two.
    if (scope !== "favorites") deleted += forgetTrips(world, account, scope === "all");
    if (scope !== "tracks") deleted += forgetSpots(world, account);
    if (scope === "all")
      Object.assign(account, { kmTotal: 0, pointsBalance: 0, tripsCount: 0, streakDays: 0 });
    return { ok: true, deleted };
  }),
  "POST /svc/account-delete": signedIn(({ world, body }, account): ReplyOf<typeof accountDelete> | Reply => {
    if (body["confirm"] !== "DELETE") return badRequest("not_confirmed");
    // Worked out once, ahead of the loop, so that all the accounts closed together share the same
    // end.
    const until = new Date(world.nowMs() + LOCKED_MS).toISOString();
    // The Set visits an account once even if the map holds it under several keys.
    for (const one of new Set(accountsOf(world).values())) {
      if (one !== account && one.master !== account) continue;
      forgetTrips(world, one, true);
      forgetSpots(world, one);
      Object.assign(one, { kmTotal: 0, pointsBalance: 0, tripsCount: 0, deletedUntil: until });
    }
    // A Map allows the entry being visited to be deleted during its own loop.
    for (const [token, id] of tokensOf(world)) if (id === account.id) tokensOf(world).delete(token);
    return { ok: true };
  }),
} satisfies Operations;
