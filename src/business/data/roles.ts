// For which businesses the user looks for people.

import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { signedIn } from "../../core/who/account";
import { recruiterRoles } from "../api";

export interface Role {
  businessUid: string;
  businessName?: string | undefined;
}

/** A guest has none. */
export const roles = createLoader<readonly Role[]>({
  async ask() {
    if (!signedIn.read()) return [];
    const reply = await recruiterRoles();
    return failed(reply) ? reply : (reply.businesses ?? []);
  },
});
