// Whom each account has blocked, wherever it did so.
import { inWorld, type World } from "../world.ts";

const blockedOf = inWorld(() => new Map<string, Set<string>>());

/**
 * One direction alone; areOpen in posts.ts asks both ways.
 */
export const hasBlocked = (world: World, who: string, whom: string): boolean =>
  blockedOf(world).get(who)?.has(whom) ?? false;

/** Ids of accounts. */
export const blockedBy = (world: World, who: string): string[] => [...(blockedOf(world).get(who) ?? [])];

export function setBlocked(world: World, who: string, whom: string, isBlocked: boolean): void {
  const all = blockedOf(world).get(who) ?? new Set();
  // Without this, a set made just now would be lost with its first entry. Unblocking too leaves a
  // set, perhaps empty.
  blockedOf(world).set(who, all);
  if (isBlocked) all.add(whom);
  else all.delete(whom);
}
