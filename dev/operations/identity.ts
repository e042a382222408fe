/*
 * Tells a device which account it is using, with its plan, sums and rights, and on the way moves
 * what was collected as a guest into a signed-in account. A deleted account is turned away before
 * anything is moved. The trips and saved spots go through the hand-over functions of their own
 * features, while the sums are added here.
 */
import type { identify } from "../../src/account/identify.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { type Account, accountsOf, identified, isDeleted } from "../people/accounts.ts";
import type { World } from "../world.ts";
import { handOverSpots } from "./savedSpots.ts";
import { handOver, tripsOf } from "./trips.ts";

/** What somebody collected as a guest becomes the account's, once. */
export function joinGuest(world: World, guest: Account, account: Account): void {
  handOver(guest, account, [...tripsOf(world).values()]);
  handOverSpots(world, guest, account);
  for (const sum of ["kmTotal", "tripsCount", "pointsBalance"] as const) {
    // The guest's sum is set to zero right after it is added. The same device may identify again
    // with the same link, and then adds 0: 12 km go over once, not at each start.
    account[sum] += guest[sum];
    guest[sum] = 0;
  }
}

export const identity = {
  "POST /svc/identify": identified((call, account): ReplyOf<typeof identify> => {
    if (isDeleted(call, account)) return { error: "account_deleted", until: account.deletedUntil ?? "" };
    // Only the device itself may hand over what it collected as a guest.
    const { linkWith, deviceId } = call.body;
    const guest = linkWith === `dev:${deviceId}` ? accountsOf(call.world).get(linkWith) : undefined;
    // An account of kind "dev" is itself a guest, so it takes nothing over. Without this a device
    // could be joined to itself, and its sums would end at zero.
    if (guest && account.kind !== "dev") joinGuest(call.world, guest, account);
    return {
      profile: {
        plan: account.plan,
        km_total: account.kmTotal,
        points_balance: account.pointsBalance,
        trips_count: account.tripsCount,
        claimed: account.kind !== "dev",
        streak_days: account.streakDays,
        name: account.name,
        lastName: account.lastName,
        kind: account.kind,
      },
      owner: account.owner,
      creator_mode: account.creatorMode,
      sub_account: account.kind === "sub",
    };
  }),
} satisfies Operations;
