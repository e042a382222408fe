// Campaigns of who advertises.
import type { adcabMe } from "../../src/ads/api.ts";
import { signedIn } from "../accounts.ts";
import type { Operations, ReplyOf } from "../operation.ts";

export const campaigns = {
  "POST /svc/adcab-me": signedIn(
    (_, { businesses }): ReplyOf<typeof adcabMe> => ({
      campaigns: businesses.map(({ slug, name }) => ({
        id: `campaign:${slug}`,
        name: name.en,
        review_note: "The picture shows another place",
      })),
    }),
  ),
} satisfies Operations;
