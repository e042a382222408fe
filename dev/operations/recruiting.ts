import type { recruiterRoles } from "../../src/business/api.ts";
import { signedIn } from "../accounts.ts";
import type { Operations, ReplyOf } from "../operation.ts";

export const recruiting = {
  "POST /svc/recruiter-roles": signedIn(
    (_call, { owner }): ReplyOf<typeof recruiterRoles> => ({
      businesses: owner ? [{ businessUid: "b-tides", businessName: "Tides Cafe" }] : [],
      recruiters: [],
    }),
  ),
} satisfies Operations;
