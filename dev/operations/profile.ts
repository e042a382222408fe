// Somebody's own profile.
import type {
  checkHandle,
  ProfileCard,
  profileField,
  profileGet,
  profileSave,
} from "../../src/account/api.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { type Account, accountBy, identified, signedIn } from "../people/accounts.ts";
import { avatarOf, pageOf } from "../people/posts.ts";
import { profileOf } from "../people/profiles.ts";

/**
 * Builds the profile card that its owner sees, and saves changes to it. A profile is spread over
 * three stores: the account, the public page and the profile record with badges, fields and the
 * time of the last renaming. Saving makes its checks first, then writes to all three and answers
 * with a card built from the new state. The handle check uses the same pattern and lookup as
 * saving.
 */
const HANDLE = /^[a-z0-9_-]{3,24}$/;
const RENAME_AFTER_MS = 30 * 24 * 3600_000;
/**
 * Month first, then day: "12-31" passes and "31-12" doesn't.
 */
const DAY = /^(0[1-9]|1[0-2])-(0[1-9]|[12]\d|3[01])$/;

/**
 * Zero stands for a name that was never changed. It lies before any present time, so such an
 * account may rename at once.
 */
const renameAfter = ({ world }: Call, me: Account): number => {
  const { namedMs } = profileOf(world, me);
  return namedMs ? namedMs + RENAME_AFTER_MS : 0;
};

/**
 * The picture is looked up if the page has one or the account has a handle, and is left undefined
 * otherwise. The shifts round down: 10 trips give 2 reports and 5 votes. The tiers must run from
 * high to low, as the first that fits wins: 730 km gives 500, and less than 100 km gives 0.
 */
export const cardOf = (call: Call, me: Account): ProfileCard => {
  const { isPublic, seo, avatarUrl, bannerUrl } = pageOf(call.world, me.id);
  const { fields, badges } = profileOf(call.world, me);
  const after = renameAfter(call, me);
  return {
    allowed: me.kind !== "dev",
    handle: me.handle,
    handleSaved: me.handle !== "",
    displayName: me.name,
    lastName: me.lastName,
    bio: me.about,
    avatarUrl: avatarUrl || me.handle ? avatarOf(call, me) : undefined,
    bannerUrl,
    statusBadges: badges,
    isPublic,
    seoIndexable: seo,
    canRename: after <= call.world.nowMs(),
    renameAfter: after || undefined,
    fields,
    contribution: { reports: me.tripsCount >> 2, votes: me.tripsCount >> 1 },
    mileageTier: [1000, 500, 100].find((km) => km <= me.kmTotal) ?? 0,
    streakBest: me.streakDays,
  };
};

/**
 * Null and undefined become empty text. Callers trim after the cut, so leading spaces use up part
 * of the allowed length.
 */
const textIn = (value: unknown, most: number): string => String(value ?? "").slice(0, most);

export const profile = {
  "POST /svc/profile": identified((call, me): ReplyOf<typeof profileGet> => cardOf(call, me)),
  "POST /svc/profile-save": signedIn((call, me): ReplyOf<typeof profileSave> => {
    const sent = call.body["profile"] as Record<string, unknown>;
    // The defaults step in only for absent keys. An empty string is kept as sent, which is how a
    // name is taken away.
    const { handle = me.handle, displayName = me.name } = sent;
    const name = textIn(displayName, 40).trim();
    // Who takes a name away has no new one, and is not made to wait.
    const isRenamed = handle !== me.handle || (name !== "" && name !== me.name);
    // An unchanged handle skips these checks, so an account that has none yet can still save the
    // rest of its profile.
    if (handle !== me.handle) {
      if (!handle) return { error: "handle_required" };
      if (!HANDLE.test(String(handle))) return { error: "handle_bad" };
      const other = accountBy(call.world, "handle", String(handle));
      if (other && other !== me) return { error: "handle_taken" };
    }
    const after = renameAfter(call, me);
    // Last of the refusals, and still ahead of the first write, so a refused save changes nothing.
    // A name set on day 0 can't be changed on day 12; the answer then gives day 30.
    if (isRenamed && after > call.world.nowMs()) return { error: "cooldown", renameAfter: after };
    const its = profileOf(call.world, me);
    if (isRenamed) its.namedMs = call.world.nowMs();
    me.handle = String(handle);
    me.name = name;
    // Testing for the key tells "not sent" from "sent empty": the first keeps the old text, the
    // second clears it.
    if ("lastName" in sent) me.lastName = textIn(sent["lastName"], 40).trim();
    if ("bio" in sent) me.about = textIn(sent["bio"], 160).trim();
    if (Array.isArray(sent["statusBadges"])) its.badges = sent["statusBadges"].map(String);
    const page = pageOf(call.world, me.id);
    if (typeof sent["isPublic"] === "boolean") page.isPublic = sent["isPublic"];
    if (typeof sent["seoIndexable"] === "boolean") page.seo = sent["seoIndexable"];
    for (const picture of ["avatarUrl", "bannerUrl"] as const) {
      if (typeof sent[picture] === "string") page[picture] = sent[picture];
    }
    return { ok: true, card: cardOf(call, me) };
  }),
  "POST /svc/handle-check": signedIn((call, me): ReplyOf<typeof checkHandle> => {
    const handle = String(call.body["handle"]);
    const other = accountBy(call.world, "handle", handle);
    // One's own present handle counts as available.
    return { available: HANDLE.test(handle) && (!other || other === me) };
  }),
  "POST /svc/profile-field": identified(({ world, body }, me): ReplyOf<typeof profileField> => {
    const { key, value, vis } = body as { key: string; value: string; vis: number };
    // Guests have a birthday, too, and nothing else that others could read.
    if (me.kind === "dev" && key !== "birthday") return { error: "login_required" };
    const { fields } = profileOf(world, me);
    const stored = fields[key];
    if (key === "birthday") {
      // A birthday, once set, is fixed. Sending the same value again passes, which leaves a way to
      // change only its vis; another value gets the stored one back with the error.
      if (stored?.value && value !== stored.value) return { error: "locked", ...stored };
      if (value && !DAY.test(value)) return { error: "bad_value" };
    }
    // Any vis other than the numbers 2 and 3 is stored as 0. Value and vis are replaced together,
    // so a call without vis resets it.
    fields[key] = { value: textIn(value, 4000).trim(), vis: [2, 3].includes(vis) ? vis : 0 };
    return { ok: true, value: fields[key].value };
  }),
} satisfies Operations;
