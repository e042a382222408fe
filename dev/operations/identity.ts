import { type Operations, Reply } from "../operation.ts";
import { accountOf } from "../world.ts";

export const identity = {
  "POST /svc/identify": ({ world, body }) => {
    const account = accountOf(world, body);
    if (!account) return new Reply(401, { error: "login_required" });
    if (account.deletedUntil) return { error: "account_deleted", until: account.deletedUntil };
    const guest = typeof body["linkWith"] === "string" ? world.accounts.get(body["linkWith"]) : undefined;
    if (guest && guest !== account) {
      account.kmTotal += guest.kmTotal;
      account.tripsCount += guest.tripsCount;
      guest.kmTotal = 0;
      guest.tripsCount = 0;
    }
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
        avatarUrl: null,
        kind: account.kind,
      },
      owner: account.owner,
      creator_mode: account.creatorMode,
      sub_account: account.kind === "sub",
    };
  },
} satisfies Operations;
