import type { identify } from "../../src/account/identify.ts";
import { accountsOf, identified } from "../accounts.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { handOver, tripsOf } from "./trips.ts";

export const identity = {
  "POST /svc/identify": identified((call, account): ReplyOf<typeof identify> => {
    if (account.deletedUntil) return { error: "account_deleted", until: account.deletedUntil };
    // Only the device itself may hand over what it collected as a guest.
    const { linkWith, deviceId } = call.body;
    const guest = linkWith === `dev:${deviceId}` ? accountsOf(call.world).get(linkWith) : undefined;
    if (guest && guest !== account) {
      handOver(guest, account, [...tripsOf(call.world).values()]);
      for (const sum of ["kmTotal", "tripsCount", "pointsBalance"] as const) {
        account[sum] += guest[sum];
        guest[sum] = 0;
      }
    }
    return {
      profile: {
        ...(account.kind !== "dev" && { uid: account.id }),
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
