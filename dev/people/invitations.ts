// Links by which somebody joins a business, good once and for a quarter of an hour.

import { inWorld, type World } from "../world.ts";
import type { Account } from "./accounts.ts";

interface Invitation<To> {
  to: To;
  untilMs: number;
  /** An account's id, once somebody accepted it. */
  by: string | null;
}

const VALID_MS = 15 * 60_000;

export function createInvitations<To>() {
  const allOf = inWorld(() => new Map<string, Invitation<To>>());
  return {
    invite(world: World, to: To): { token: string; untilMs: number } {
      const token = crypto.randomUUID().replaceAll("-", "");
      const untilMs = world.nowMs() + VALID_MS;
      allOf(world).set(token, { to, untilMs, by: null });
      return { token, untilMs };
    },
    /** The invitation while `who`, or anybody, can accept it, or why not. Whoever did finds it as it was. */
    find(world: World, token: unknown, who?: Account): Invitation<To> | { error: string } {
      const its = allOf(world).get(String(token));
      if (!its) return { error: "not_found" };
      if (its.by) return its.by === who?.id ? its : { error: "used" };
      return its.untilMs < world.nowMs() ? { error: "expired" } : its;
    },
  };
}
