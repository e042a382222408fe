// Businesses, their vacancies and recruiters, and the requests between employers and job seekers.
import * as v from "valibot";
import { ask, type Jpeg, upload } from "../core/asking/server";
import {
  AnyReply,
  type Fields,
  fields,
  flag,
  idIfAny,
  idText,
  listOf,
  number,
  oneOf,
  outcome,
  record,
  rowsIfAny,
  rowsOf,
  text,
  textOrNumber,
} from "../core/checked";
import { channelTexts } from "../core/contactChannels";
import type { Person } from "../core/who/identity";

/** Older records have some of it in `contacts` alone. */
const Shown = {
  description: text,
  workingHours: text,
  bannerUrl: text,
  logoUrl: text,
  badges: listOf(v.string()),
  lat: number,
  lng: number,
};
const BusinessRecord = v.object({
  exists: flag,
  businessName: text,
  businessType: text,
  address: text,
  city: text,
  ownerNationality: text,
  countryOfOperation: text,
  openVacancies: text,
  verifiedTrustLevel: number,
  photos: listOf(v.string()),
  slug: text,
  isPublic: flag,
  seoIndexable: flag,
  ...Shown,
  ...channelTexts,
  contacts: record({ ...Shown, ...channelTexts }),
});
export type BusinessRecord = v.InferOutput<typeof BusinessRecord>;

export const businessProfileGet = () => ask(BusinessRecord, { path: "/svc/business-profile", fields: {} });

/** The pictures as the server has them after a save or an upload. */
const Pictures = record({ bannerUrl: text, logoUrl: text, photos: listOf(v.string()) });
export type BusinessPictures = v.InferOutput<typeof Pictures>;

export const businessProfileSave = (profile: object) =>
  ask(v.object({ ok: flag, card: Pictures }), {
    path: "/svc/business-profile-save",
    fields: { profile },
  });

/** `kind` says what the picture is for. */
export const businessPhotoUp = (kind: "biz_banner" | "biz_logo" | "biz_gallery", jpeg: Jpeg) =>
  upload(outcome({ card: Pictures, url: text }), {
    path: "/svc/profile-photo-up",
    query: { kind },
    jpeg,
  });

const Vacancy = v.object({
  id: textOrNumber,
  title: v.string(),
  category: text,
  salaryMin: number,
  salaryMax: number,
  currency: text,
  employmentType: text,
  schedule: text,
  skills: listOf(v.string()),
  description: text,
  city: text,
  status: text,
  /** Of others' vacancies: who offers it, and whether that is the user. */
  userId: idIfAny,
  isOwn: flag,
});
export type Vacancy = v.InferOutput<typeof Vacancy>;

const PublicBusiness = record({
  businessName: text,
  businessType: text,
  city: text,
  address: text,
  ...Shown,
  contacts: record(channelTexts),
  vacancies: listOf(Vacancy),
  photos: listOf(v.string()),
});
export type PublicBusiness = NonNullable<v.InferOutput<typeof PublicBusiness>>;

export const publicBusinessGet = (slug: string) =>
  ask(v.object({ business: PublicBusiness }), { path: "/svc/public-business", query: { slug } });

/** The server sends the list either bare or under its name; a bare one that is empty may come as null. */
const Vacancies = v.pipe(
  v.unknown(),
  v.transform((reply) => (Array.isArray(reply) || reply === null ? { vacancies: reply } : reply)),
  v.object({ vacancies: rowsIfAny(Vacancy) }),
);

export const businessVacanciesGet = () => ask(Vacancies, { path: "/svc/business-vacancies", fields: {} });

export const publicVacanciesGet = (filter: Fields = {}) =>
  ask(Vacancies, { path: "/svc/public-vacancies", fields: filter });

/** Whoever saved one gets them all. */
export const businessVacancySave = (vacancy: Vacancy, as?: Person) =>
  ask(v.object({ vacancies: rowsOf(Vacancy) }), {
    path: "/svc/business-vacancy-save",
    fields: { vacancy },
    as,
  });

export const businessVacancyDelete = (id: string | number) =>
  ask(Vacancies, { path: "/svc/business-vacancy-delete", fields: { id } });

const GhostProfile = v.object({
  /** Of the profile alone: it leads to no account. */
  candidateUid: idText,
  city: text,
  minSalary: number,
  experience: text,
  education: text,
  skills: listOf(v.string()),
  isOwn: flag,
  /** How the user's own request to them stands. */
  handshakeStatus: oneOf("pending", "accepted", "rejected"),
  /** Once they agreed. */
  acceptedContacts: record({ displayName: text, ...channelTexts }),
});
export type GhostProfile = v.InferOutput<typeof GhostProfile>;

/** Job seekers who stay anonymous. */
export const ghostProfilesGet = (filter: Fields = {}) =>
  ask(v.object({ items: rowsIfAny(GhostProfile, "candidateUid"), total: number }), {
    path: "/svc/ghost-profiles",
    fields: filter,
  });

const Resume = v.object({
  experience: text,
  education: text,
  minSalary: number,
  jobSearchActive: flag,
  /** `hideIdentity`: no name and no photo before the job seeker agrees. */
  stealthRules: record({ hideIdentity: flag }),
});
export type Resume = v.InferOutput<typeof Resume>;

export const resumeGet = () => ask(v.pipe(AnyReply, Resume), { path: "/svc/resume", fields: {} });

export const resumeSave = (resume: Resume) =>
  ask(outcome({}), { path: "/svc/resume-save", fields: { resume } });

/** Either an employer's request to a job seeker or an application for a vacancy. */
export type HandshakeRequest = { vacancyId?: string | number | null; message: string } & (
  | { candidateUid: string; asBusiness?: string | null }
  | { businessUid: string; role: "candidate" }
);

/** "profile_incomplete" names what is missing, "too_soon" the time and "daily_limit" the limit. */
const RequestReply = outcome({
  missing: listOf(v.string()),
  retryAt: textOrNumber,
  limit: number,
});

export const handshakeRequest = (request: HandshakeRequest) =>
  ask(RequestReply, { path: "/svc/handshake-request", fields: request });

const SenderCard = v.object({
  ok: flag,
  name: text,
  avatarUrl: text,
  bio: text,
  since: textOrNumber,
  viaRecruiter: flag,
  /** "candidate": the job seeker, whose contacts may be shown. */
  role: text,
  onBehalf: text,
  /** By the keys of the profile, as far as the server lets this user see them. */
  fields,
  resume: record({
    experience: text,
    education: text,
    achievements: text,
    conditions: text,
    minSalary: number,
  }),
  business: record({ businessName: text, city: text, description: text, website: text }),
});
export type SenderCard = v.InferOutput<typeof SenderCard>;

/** The other side of a contact request, by the request's id. */
export const handshakeSender = (id: string) =>
  ask(SenderCard, { path: "/svc/handshake-sender", fields: { id } });

const Handshake = v.object({
  id: idText,
  status: oneOf("pending", "accepted", "rejected"),
  /** Who asks. "candidate": a job seeker who applied. */
  onBehalf: oneOf("private", "agency", "business", "candidate"),
  requesterName: text,
  /** The business that asks, or to which the job seeker applied. */
  businessInfo: record({ businessName: text, city: text }),
  vacancyInfo: record({ title: text }),
  viaRecruiter: flag,
  recruiterName: text,
  /** Who asks, as the job seeker sees them. */
  senderInfo: record({ name: text, avatarUrl: text, bio: text, since: textOrNumber }),
  /** The job seeker, with contacts once the request was accepted. */
  candidateInfo: record({
    displayName: text,
    ...channelTexts,
  }),
  message: text,
  createdAt: textOrNumber,
  updatedAt: textOrNumber,
});
export type Handshake = v.InferOutput<typeof Handshake>;

export const handshakesList = () =>
  ask(v.object({ incoming: rowsIfAny(Handshake), outgoing: rowsIfAny(Handshake) }), {
    path: "/svc/handshakes-list",
    fields: {},
  });

export const handshakeRespond = (handshakeId: string, action: "accept" | "reject" | "block" | "revoke") =>
  ask(outcome({}), {
    path: "/svc/handshake-respond",
    fields: { handshakeId, action },
  });

/** A link that makes whoever opens it a recruiter of the own business, until `expires_at`. */
export const recruiterInvite = () =>
  ask(v.object({ ok: flag, url: v.pipe(v.string(), v.nonEmpty()), expires_at: number }), {
    path: "/svc/recruiter-invite",
    fields: {},
  });

export const recruiterInviteInfo = (t: string) =>
  ask(v.object({ business_name: text, agency: flag }), {
    path: `/svc/recruiter-invite-info?t=${encodeURIComponent(t)}`,
  });

export const recruiterInviteAccept = (t: string) =>
  ask(outcome({}), {
    path: "/svc/recruiter-invite-accept",
    fields: { t },
  });

const Recruiter = v.object({ uid: idText, name: text, since: textOrNumber });
export type Recruiter = v.InferOutput<typeof Recruiter>;

/** The businesses for which the user recruits, and the recruiters of the user's own. */
export const recruiterRoles = () =>
  ask(
    v.object({
      businesses: listOf(v.looseObject({ businessUid: idText, businessName: text }), "businessUid"),
      recruiters: rowsIfAny(Recruiter, "uid"),
    }),
    { path: "/svc/recruiter-roles", fields: {} },
  );

export const recruiterRevoke = (who: { recruiterUid: string }) =>
  ask(outcome({}), { path: "/svc/recruiter-revoke", fields: who });
