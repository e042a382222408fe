// Who looks for people in the name of which business, and the invitations that make somebody one of them.

import { inWorld, type World } from "../world.ts";
import { type Account, accountBy } from "./accounts.ts";
import { createInvitations } from "./invitations.ts";

interface Role {
  /** Ids of accounts: whose business it is, and who recruits for it. */
  owner: string;
  recruiter: string;
  sinceMs: number;
}

export const rolesIn = inWorld((world): Role[] => {
  const idOf = (handle: string): string => accountBy(world, "handle", handle)?.id ?? "";
  return [{ owner: idOf("nui"), recruiter: idOf("owner"), sinceMs: world.nowMs() - 40 * 24 * 3600_000 }];
});

export const isRecruiter = (world: World, { id }: Account, owner: unknown): boolean =>
  rolesIn(world).some((role) => role.recruiter === id && role.owner === owner);

/** To the account whose business it is. */
export const invitations = createInvitations<string>();
