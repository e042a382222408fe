// In whose name the user can write, and whether clips are taken. What could not be learnt is simply not offered.
import { type ProfileCard, profileGet } from "../../account/api";
import { businessProfileGet } from "../../business/api";
import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { videoCan } from "../feed/api";

const CLIP_SECONDS = 60;

export const ownProfile = createLoader<ProfileCard>({ ask: profileGet });

/** Without a `slug` there is none. */
export const ownBusiness = createLoader({
  async ask() {
    const reply = await businessProfileGet();
    if (failed(reply)) return reply;
    const { slug, businessName, logoUrl, contacts } = reply;
    return { slug, businessName, logoUrl: logoUrl || contacts?.logoUrl };
  },
});

export const clipRight = createLoader({
  async ask() {
    const reply = await videoCan();
    return failed(reply) ? reply : { isOn: reply.on === true, maxSeconds: reply.max?.post ?? CLIP_SECONDS };
  },
});
