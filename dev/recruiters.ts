// Who looks for people in the name of which business, and the invitations that make somebody one of them.
import { type Account, accountBy } from "./accounts.ts";
import { inWorld, type World } from "./world.ts";

interface Role {
  /** Ids of accounts: whose business it is, and who recruits for it. */
  owner: string;
  recruiter: string;
  sinceMs: number;
}

interface Invitation {
  owner: string;
  untilMs: number;
  isUsed: boolean;
}

const VALID_MS = 15 * 60_000;

export const rolesIn = inWorld((world): Role[] => {
  const idOf = (handle: string): string => accountBy(world, "handle", handle)?.id ?? "";
  return [{ owner: idOf("nui"), recruiter: idOf("owner"), sinceMs: world.nowMs() - 40 * 24 * 3600_000 }];
});

export const isRecruiter = (world: World, { id }: Account, owner: unknown): boolean =>
  rolesIn(world).some((role) => role.recruiter === id && role.owner === owner);

const invitationsOf = inWorld(() => new Map<string, Invitation>());

export function invite(world: World, { id: owner }: Account): { token: string; untilMs: number } {
  const token = crypto.randomUUID().replaceAll("-", "");
  const untilMs = world.nowMs() + VALID_MS;
  invitationsOf(world).set(token, { owner, untilMs, isUsed: false });
  return { token, untilMs };
}

/** The invitation while it can be accepted, or why it cannot. */
export function invitationBy(world: World, token: unknown): Invitation | { error: string } {
  const its = invitationsOf(world).get(String(token));
  if (!its) return { error: "not_found" };
  if (its.isUsed) return { error: "used" };
  return its.untilMs < world.nowMs() ? { error: "expired" } : its;
}
