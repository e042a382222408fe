// Signing in, the account with its faces (sub-accounts), and what belongs to the person.
import * as v from "valibot";
import { ask, askTwice, type Jpeg, upload } from "../core/asking/server";
import {
  AnyReply,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  outcome,
  record,
  recordOf,
  rowsIfAny,
  text,
  textOrEmpty,
  textOrNumber,
} from "../core/checked";
import { type Person, whoActs } from "../core/who/identity";
import { tagOf } from "../core/who/whose";

const Done = v.object({ ok: flag });
const Ticket = v.object({ ok: flag, token: text });

export const emailCode = (email: string, lang: string) =>
  ask(v.object({ ok: flag, throttled: flag }), {
    path: "/svc/email-code",
    fields: { email, lang },
    identified: false,
  });

/**
 * A code is good once, but the reply may be lost: by `client_id` the server knows the same phone with the same code
 * again, also after a restart, and learns nothing of whose phone that is.
 */
export const emailVerify = (email: string, code: string) =>
  ask(Ticket, {
    path: "/svc/email-verify",
    fields: { email, code, client_id: tagOf(whoActs().device, code) },
    identified: false,
  });

export const lineVerify = (lineIdToken: string, lineAccessToken: string) =>
  ask(Ticket, { path: "/svc/line-verify", fields: { lineIdToken, lineAccessToken }, identified: false });

/** Nothing calls it yet: no button offers this sign-in. */
export const googleVerify = (googleIdToken: string) =>
  ask(AnyReply, { path: "/svc/google-verify", fields: { googleIdToken }, identified: false });

/** A one-time code with which another device joins this one's account. */
export const linkCode = () => ask(v.object({ code: idIfAny }), { path: "/svc/link-code", fields: {} });

export const linkClaim = (code: string) => ask(AnyReply, { path: "/svc/link-claim", fields: { code } });

const SubAccount = v.object({
  sub_uid: idText,
  label: text,
  handle: text,
  display_name: text,
  last_name: text,
  avatar_url: text,
});
export type SubAccount = v.InferOutput<typeof SubAccount>;

const FaceList = v.object({
  ok: flag,
  subs: rowsIfAny(SubAccount, "sub_uid"),
  master: record({ display_name: text, last_name: text, avatar_url: text }),
  /** Who acts now, and whose faces these are. */
  current_uid: idIfAny,
  master_uid: idIfAny,
});
export type FaceList = v.InferOutput<typeof FaceList>;

/** It alone names the account that somebody signed in to. */
export const subaccountsList = (as?: Person) =>
  ask(FaceList, { path: "/svc/subaccounts", fields: { action: "list" }, as });

export const subaccountCreate = (label: string) =>
  ask(Ticket, { path: "/svc/subaccounts", fields: { action: "create", label } });

/** Without a target back to the main account. */
export const subaccountSwitch = (target?: string | null) =>
  askTwice(() => ask(Ticket, { path: "/svc/subaccounts", fields: { action: "switch", target } }));

export const subaccountDelete = (target: string) =>
  ask(Done, { path: "/svc/subaccounts", fields: { action: "delete", target } });

const OpenedFace = v.object({
  ok: flag,
  sub_uid: idIfAny,
  display_name: text,
  last_name: text,
  handle: text,
  thread_id: textOrNumber,
  already: flag,
});

export const faceOpen = (t: string) => ask(OpenedFace, { path: "/svc/face-open", fields: { t } });

/** The reply says how many records are gone. */
export const forget = (scope: "tracks" | "favorites" | "all") =>
  ask(v.object({ ok: flag, deleted: number }), { path: "/svc/forget", fields: { scope } });

export const accountDelete = () => ask(Done, { path: "/svc/account-delete", fields: { confirm: "DELETE" } });

/** Nothing calls it yet. */
export const accountExport = () =>
  ask(AnyReply, { path: "/svc/account-export", fields: {}, timeoutMs: 30_000 });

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

export const referral = () => ask(ReferralStats, { path: "/svc/referral", fields: {} });

/** `gift`: the reward goes to the friend. */
export const inviteLink = (gift: boolean) =>
  ask(v.object({ url: text, code: idIfAny, welcome: record({ days: number }) }), {
    path: "/svc/invite-link",
    fields: { gift },
  });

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

const Standing = v.object({
  caps: listOf(Capability, "key"),
  points: number,
  next: record({ name: text, left: record(LockReasons) }),
  real: flag,
  stepName: text,
});
export type Standing = v.InferOutput<typeof Standing>;

export const standing = (lang: string) =>
  ask(Standing, { path: `/svc/standing?lang=${encodeURIComponent(lang)}`, fields: {} });

/** Any reply means done. */
export const spend = (feature: string) => ask(AnyReply, { path: "/svc/spend", fields: { feature } });

/** Who sees a field: 0 its owner alone, 2 other users of the app, 3 anybody who has the profile's link. */
const ProfileField = v.object({ value: textOrEmpty, vis: number });
const ProfileCard = v.object({
  /** False for an account that may not keep a profile. */
  allowed: flag,
  handle: text,
  /** A handle was saved at least once. */
  handleSaved: flag,
  displayName: text,
  lastName: text,
  bio: text,
  avatarUrl: text,
  bannerUrl: text,
  statusBadges: listOf(v.string()),
  isPublic: flag,
  seoIndexable: flag,
  /** False: name and handle stay as they are until `renameAfter`. */
  canRename: flag,
  renameAfter: textOrNumber,
  fields: v.fallback(recordOf(ProfileField), {}),
  contribution: record({ reports: number, votes: number }),
  mileageTier: number,
  streakBest: number,
});
export type ProfileCard = v.InferOutput<typeof ProfileCard>;

/** The own profile card. */
export const profileGet = () => ask(ProfileCard, { path: "/svc/profile", fields: {} });

export const profileSave = (profile: object) =>
  ask(
    v.object({ ok: flag, card: v.fallback(v.optional(ProfileCard), undefined), renameAfter: textOrNumber }),
    {
      path: "/svc/profile-save",
      fields: { profile },
    },
  );

export type ProfilePhotoKind = "avatar" | "banner";

export const profilePhotoUp = (kind: ProfilePhotoKind, jpeg: Jpeg) =>
  upload(outcome({ card: v.fallback(v.optional(ProfileCard), undefined) }), {
    path: "/svc/profile-photo-up",
    query: { kind },
    jpeg,
  });

/** "locked" comes with the value that stays. */
export const profileField = (key: string, value: string, vis: number) =>
  ask(v.object({ ok: flag, value: text, vis: number }), {
    path: "/svc/profile-field",
    fields: { key, value, vis },
  });

export const checkHandle = (handle: string) =>
  ask(v.object({ available: flag }), { path: "/svc/handle-check", fields: { handle } });

const PartnerStatus = v.object({
  partner: record({ user_id: textOrNumber, role: text }),
  pois: listOf(v.looseObject({ id: idText })),
});
export type PartnerStatus = v.InferOutput<typeof PartnerStatus>;

export const partnerStatus = () => ask(PartnerStatus, { path: "/svc/partner-status", fields: {} });

export const partnerBind = (poi_id: string) =>
  ask(v.pipe(AnyReply, v.object({ msg: text })), {
    path: "/svc/partner-bind",
    fields: { poi_id },
  });
