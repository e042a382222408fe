// For which businesses the user looks for people.
import { signedIn } from "../../core/account";
import { createLoader } from "../../core/loaded";
import { failed } from "../../core/server";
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
