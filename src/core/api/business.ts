// Businesses, their vacancies and recruiters, and the requests between employers and job seekers.
import * as v from "valibot";
import { AnyRecord, as, type Fields, fields, flag, listOf, number, text } from "../checked";
import { ask, askFully } from "./identity";
import { get, getAnyStatus } from "./transport";

export const businessProfileGet = () => ask("/svc/business-profile").then(as(AnyRecord));

export const businessProfileSave = (profile: object) =>
  askFully("/svc/business-profile-save", { profile }).then(
    as(v.object({ ok: flag, card: fields, error: text })),
  );

export const publicBusinessGet = (slug: string) =>
  get("/svc/public-business", { slug }).then(as(v.object({ business: fields })));

const Vacancies = v.object({ vacancies: listOf(AnyRecord), error: text });
/** The server sends a list either bare or under its name. */
const vacancies = (reply: unknown) => as(Vacancies)(Array.isArray(reply) ? { vacancies: reply } : reply);

export const businessVacanciesGet = () => ask("/svc/business-vacancies").then(vacancies);

export const publicVacanciesGet = (filter: Fields = {}) =>
  ask("/svc/public-vacancies", filter).then(vacancies);

export const businessVacancySave = (vacancy: object) =>
  ask("/svc/business-vacancy-save", { vacancy }).then(vacancies);

export const businessVacancyDelete = (id: string | number) =>
  ask("/svc/business-vacancy-delete", { id }).then(vacancies);

/** Job seekers who stay anonymous. */
export const ghostProfilesGet = (filter: Fields = {}) =>
  ask("/svc/ghost-profiles", filter).then(as(v.object({ items: listOf(AnyRecord), total: number })));

export const resumeGet = () => ask("/svc/resume").then(as(AnyRecord));

export const resumeSave = (resume: object) =>
  ask("/svc/resume-save", { resume }).then(as(v.object({ ok: flag })));

/** Either an employer's request to a job seeker or an application for a vacancy. */
export type HandshakeRequest = { vacancyId?: string | number | null; message: string } & (
  | { candidateUid: string; asBusiness?: string | null }
  | { businessUid: string; role: "candidate" }
);

/** "profile_incomplete" names what is missing, "too_soon" the time and "daily_limit" the limit. */
const RequestReply = v.object({
  ok: flag,
  error: text,
  missing: listOf(v.string()),
  retryAt: number,
  limit: number,
});

export const handshakeRequest = (request: HandshakeRequest) =>
  askFully("/svc/handshake-request", request).then(as(RequestReply));

/** The public face of who sent a request. */
export const handshakeSender = (id: string) => ask("/svc/handshake-sender", { id }).then(as(AnyRecord));

const Handshake = v.looseObject({ id: v.string(), status: text });
export type Handshake = v.InferOutput<typeof Handshake>;

export const handshakesList = () =>
  ask("/svc/handshakes-list").then(
    as(v.object({ incoming: listOf(Handshake), outgoing: listOf(Handshake) })),
  );

export const handshakeRespond = (handshakeId: string, action: "accept" | "reject" | "block" | "revoke") =>
  askFully("/svc/handshake-respond", { handshakeId, action }).then(as(v.object({ ok: flag, error: text })));

/** A link that makes whoever opens it a recruiter of the own business, until `expires_at`. */
export const recruiterInvite = () =>
  askFully("/svc/recruiter-invite").then(
    as(v.object({ ok: flag, url: text, expires_at: number, error: text })),
  );

export const recruiterInviteInfo = (t: string) =>
  getAnyStatus(`/svc/recruiter-invite-info?t=${encodeURIComponent(t)}`).then(
    as(v.object({ business_name: text, agency: flag, error: text })),
  );

export const recruiterInviteAccept = (t: string) =>
  askFully("/svc/recruiter-invite-accept", { t }).then(as(v.object({ ok: flag, error: text })));

/** The businesses for which the user recruits, and the recruiters of the user's own. */
export const recruiterRoles = () =>
  askFully("/svc/recruiter-roles").then(
    as(
      v.object({
        businesses: listOf(v.looseObject({ businessUid: v.string(), businessName: text })),
        recruiters: listOf(AnyRecord),
        error: text,
      }),
    ),
  );

export const recruiterRevoke = (who: { recruiterUid: string }) =>
  askFully("/svc/recruiter-revoke", who).then(as(v.object({ ok: flag, error: text })));
