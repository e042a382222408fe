import { signedIn } from "../accounts.ts";
import type { Operations } from "../operation.ts";

export const recruiting = {
  "POST /svc/recruiter-roles": signedIn((_call, { owner }) => ({
    businesses: owner ? [{ businessUid: "b-tides", businessName: "Tides Cafe" }] : [],
    recruiters: [],
  })),
} satisfies Operations;
