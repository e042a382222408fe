// Somebody's own profile.
import type { profileGet, profileSave } from "../../src/account/api.ts";
import { type Account, accountBy, signedIn } from "../accounts.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { faceAt } from "../pictures.ts";
import { pageOf } from "../posts.ts";

const HANDLE = /^[a-z0-9_-]{3,24}$/;

const cardOf = (call: Call, me: Account) => {
  const { isPublic, seo } = pageOf(call.world, me.id);
  return {
    allowed: true,
    handle: me.handle,
    handleSaved: me.handle !== "",
    displayName: me.name,
    lastName: me.lastName,
    bio: me.about,
    avatarUrl: me.handle ? faceAt(call, me.handle) : null,
    isPublic,
    seoIndexable: seo,
  };
};

export const profile = {
  "POST /svc/profile": signedIn((call, me): ReplyOf<typeof profileGet> => cardOf(call, me)),
  "POST /svc/profile-save": signedIn((call, me): ReplyOf<typeof profileSave> => {
    const { isPublic, seoIndexable, handle } = call.body["profile"] as Record<string, unknown>;
    if (typeof handle === "string" && handle !== me.handle) {
      if (!handle) return { error: "handle_required" };
      if (!HANDLE.test(handle)) return { error: "handle_bad" };
      if (accountBy(call.world, "handle", handle)) return { error: "handle_taken" };
      me.handle = handle;
    }
    const page = pageOf(call.world, me.id);
    if (typeof isPublic === "boolean") page.isPublic = isPublic;
    if (typeof seoIndexable === "boolean") page.seo = seoIndexable;
    return { ok: true, card: cardOf(call, me) };
  }),
} satisfies Operations;
