// Signing in, the account with its faces (sub-accounts), and what belongs to the person.
import * as v from "valibot";
import { AnyRecord, as, fields, flag, listOf, number, record, text, textOrNumber } from "../checked";
import { ask, askFully } from "./identity";
import { get, post } from "./transport";

/**
 * `v.object` leaves out keys that are not listed, here and in the shapes below, so a new field of
 * a reply has to be added to its shape before a caller can see it.
 */
const Done = v.object({ ok: flag, error: text });
/**
 * Shared by the calls whose reply can carry a token: two of the sign-ins, and creating or
 * switching a face.
 */
const Ticket = v.object({ ok: flag, token: text, error: text });

/**
 * The four sign-in calls use the transport directly, while the calls that act on an account go
 * through `./identity`.
 */
export const emailCode = (email: string, lang: string) =>
  post("/svc/email-code", { email, lang }).then(as(v.object({ ok: flag, throttled: flag, error: text })));

export const emailVerify = (email: string, code: string) =>
  post("/svc/email-verify", { email, code }).then(as(Ticket));

export const lineVerify = (lineIdToken: string, lineAccessToken: string) =>
  post("/svc/line-verify", { lineIdToken, lineAccessToken }).then(as(Ticket));

/**
 * `AnyRecord` names no fields, unlike `Ticket` in the calls above, so the caller has to check what
 * it reads from this reply.
 */
export const googleVerify = (googleIdToken: string) =>
  post("/svc/google-verify", { googleIdToken }).then(as(AnyRecord));

/** A one-time code with which another device joins this one's account. */
export const linkCode = () => ask("/svc/link-code").then(as(v.object({ code: text })));

/**
 * Only `error` is kept of the reply, so its absence is what tells that the code was taken.
 */
export const linkClaim = (code: string) =>
  ask("/svc/link-claim", { code }).then(as(v.object({ error: text })));

/**
 * `sub_uid` has to be a string, because switching and deleting name a face by it.
 */
const SubAccount = v.object({
  sub_uid: v.string(),
  label: text,
  handle: text,
  display_name: text,
  last_name: text,
  avatar_url: text,
});
/**
 * Derived from the shape of the same name, as are the other types here, so the check and the type
 * cannot drift apart.
 */
export type SubAccount = v.InferOutput<typeof SubAccount>;

/**
 * `master` carries no id of its own; that stands beside it as `master_uid`.
 */
const FaceList = v.object({
  ok: flag,
  subs: listOf(SubAccount),
  master: record({ display_name: text, last_name: text, avatar_url: text }),
  /** Who acts now, and whose faces these are. */
  current_uid: text,
  master_uid: text,
  error: text,
});
export type FaceList = v.InferOutput<typeof FaceList>;

/**
 * Listing, creating, switching and deleting share one path, and `action` tells them apart.
 */
export const subaccountsList = () => askFully("/svc/subaccounts", { action: "list" }).then(as(FaceList));

export const subaccountCreate = (label: string) =>
  askFully("/svc/subaccounts", { action: "create", label }).then(as(Ticket));

/** Without a target back to the main account. */
export const subaccountSwitch = (target?: string | null) =>
  askFully("/svc/subaccounts", { action: "switch", target }).then(as(Ticket));

/**
 * Answers with `Done`, so no new token comes back, unlike after creating or switching.
 */
export const subaccountDelete = (target: string) =>
  askFully("/svc/subaccounts", { action: "delete", target }).then(as(Done));

/**
 * `thread_id` may come as a text or as a number, so callers must not compare it strictly with one
 * of the two without converting it.
 */
const OpenedFace = v.object({
  ok: flag,
  sub_uid: text,
  display_name: text,
  last_name: text,
  handle: text,
  thread_id: textOrNumber,
  already: flag,
  error: text,
});

export const faceOpen = (t: string) => askFully("/svc/face-open", { t }).then(as(OpenedFace));

/** The reply says how many records are gone. */
export const forget = (scope: "tracks" | "favorites" | "all") =>
  ask("/svc/forget", { scope }).then(as(v.object({ ok: flag, deleted: number })));

/**
 * The word of confirmation is sent without asking anybody, so the question to the user has to come
 * before this call.
 */
export const accountDelete = () => ask("/svc/account-delete", { confirm: "DELETE" }).then(as(Done));

/**
 * An open record, so that a new part of the export gets through without a change here.
 */
export const accountExport = () => askFully("/svc/account-export", {}, 30_000).then(as(AnyRecord));

const ReferralStats = v.object({
  invited: number,
  /** Of those invited, how many have driven `milestoneKm`. */
  arrived: number,
  milestoneKm: number,
  inviterPoints: number,
  unlock: record({ got: flag, left: number, days: number }),
  welcome: record({ days: number }),
});
export type ReferralStats = v.InferOutput<typeof ReferralStats>;

export const referral = () => ask("/svc/referral").then(as(ReferralStats));

/** `gift`: the reward goes to the friend. */
export const inviteLink = (gift: boolean) =>
  ask("/svc/invite-link", { gift }).then(
    as(v.object({ url: text, code: text, welcome: record({ days: number }) })),
  );

/**
 * A plain set of fields and not a finished shape, because two shapes wrap it: what is left for a
 * capability, and what is left for the next step. A field added here appears in both.
 */
const LockReasons = { manual: flag, login: flag, km: number, rep: number };
const Capability = v.object({
  key: v.string(),
  name: text,
  group: text,
  groupName: text,
  gives: text,
  soon: flag,
  earned: flag,
  open: flag,
  price: record({ points: number, hours: number, afford: flag }),
  left: record(LockReasons),
  stepName: text,
});
export type Capability = v.InferOutput<typeof Capability>;

/**
 * `next.left` has the same fields as `left` of a capability, so one function can word both.
 */
const Standing = v.object({
  caps: listOf(Capability),
  points: number,
  next: record({ name: text, left: record(LockReasons) }),
  real: flag,
  stepName: text,
});
export type Standing = v.InferOutput<typeof Standing>;

/**
 * The language goes into the address, so it is encoded: "a&b" becomes "a%26b" and stays one
 * parameter.
 */
export const standing = (lang: string) =>
  ask(`/svc/standing?lang=${encodeURIComponent(lang)}`).then(as(Standing));

/** Any reply means done. */
export const spend = (feature: string) => ask("/svc/spend", { feature });

/**
 * Counters and limits go in pairs by name, with two exceptions: `tts_yandex` has no limit, and the
 * partner of `mbx_m` is `mbx_cap`. Code that adds `_cap` to a name would miss both.
 */
const UsageReport = v.object({
  say_g: number,
  say_g_cap: number,
  say_u: number,
  say_u_cap: number,
  tts_gemini: number,
  tts_gemini_cap: number,
  tts_yandex: number,
  gemini_dead: flag,
  route_g: number,
  route_g_cap: number,
  route_u: number,
  route_u_cap: number,
  mbx_m: number,
  mbx_cap: number,
  month: text,
  reset: text,
});
export type UsageReport = v.InferOutput<typeof UsageReport>;

/** `u`: the device id. */
export const usage = (u: string) => get("/usage", { u }).then(as(UsageReport));

/**
 * A note is either a bare string or an object, so whoever draws the log has to tell the two apart
 * first.
 */
const ReleaseNote = v.union([v.string(), v.object({ v: text, d: text, text })]);

export const version = () => get("/version").then(as(v.object({ log: listOf(ReleaseNote) })));

/**
 * The message travels under the name `text`.
 */
export const feedback = (liked: readonly string[], message: string) =>
  post("/feedback", { liked, text: message }).then(as(v.object({ ok: flag })));

/** The own profile card. */
export const profileGet = () => ask("/svc/profile").then(as(AnyRecord));

/**
 * Sends a whole profile at once, while `profileField` sends a single value together with its
 * `vis`.
 */
export const profileSave = (profile: object) =>
  askFully("/svc/profile-save", { profile }).then(
    as(v.object({ ok: flag, card: fields, error: text, renameAfter: textOrNumber })),
  );

/** "locked" comes with the value that stays. */
export const profileField = (key: string, value: string, vis: number) =>
  ask("/svc/profile-field", { key, value, vis }).then(
    as(v.object({ ok: flag, value: text, vis: number, error: text })),
  );

/**
 * Only `available` is kept, so a caller learns that a handle cannot be had but not why.
 */
export const checkHandle = (handle: string) =>
  ask("/svc/handle-check", { handle }).then(as(v.object({ available: flag })));

/**
 * The places use `looseObject`, which keeps unlisted keys. Only `id` is checked, and callers find
 * the other fields as the server sent them.
 */
const PartnerStatus = v.object({
  partner: record({ user_id: textOrNumber, role: text }),
  pois: listOf(v.looseObject({ id: v.string() })),
  error: text,
});
export type PartnerStatus = v.InferOutput<typeof PartnerStatus>;

export const partnerStatus = () => askFully("/svc/partner-status").then(as(PartnerStatus));

/**
 * There is no `ok` in this reply; as with `linkClaim`, a refusal shows in `error`.
 */
export const partnerBind = (poi_id: string) =>
  askFully("/svc/partner-bind", { poi_id }).then(as(v.object({ error: text, msg: text })));
