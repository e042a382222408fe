// Job seekers with their resumes, and people who recruit for a business that is not theirs.
import type {
  ghostProfilesGet,
  Resume,
  recruiterInvite,
  recruiterInviteAccept,
  recruiterInviteInfo,
  recruiterRevoke,
  recruiterRoles,
  resumeGet,
  resumeSave,
} from "../../src/business/api.ts";
import type { Operations, ReplyOf } from "../operation.ts";
import { accountBy, identified, nameOf, signedIn } from "../people/accounts.ts";
import { invitations, isRecruiter, rolesIn } from "../people/recruiters.ts";
import { cityOf, contactsOf, keepResume, resumeOf, seekers } from "../people/seekers.ts";
import { businessOf, isAgency } from "../trade/businesses.ts";
import { askedFor, mayAskAgain } from "./contactRequests.ts";

/**
 * Lets businesses search job seekers without seeing who they are, keeps resumes, and manages who
 * may recruit for whom. A search joins each resume with its account and with the state of the
 * caller's contact request, which decides whether name and contacts are shown. Recruiting starts
 * with an invitation token made by the owner. Accepting it adds a role to a list in the world,
 * which the role overview reads and revoking shortens.
 */
const wordsIn = (value: unknown): string =>
  String(value ?? "")
    .toLowerCase()
    .trim();

export const recruiting = {
  "POST /svc/ghost-profiles": identified(({ world, body }, me): ReplyOf<typeof ghostProfilesGet> => {
    // An empty text is contained in any other, so a search without words or city filters nothing
    // out by them.
    const [query, city] = [wordsIn(body["query"]), wordsIn(body["city"])];
    // With flatMap an empty array drops the person and an object adds one item, so filtering and
    // mapping happen in one pass.
    const items = seekers(world).flatMap(({ account, ghostId, skills, resume }) => {
      const { experience, education, minSalary = 0 } = resume;
      const person = accountBy(world, "id", account);
      const its = cityOf(person);
      // A match in any one language is enough, whichever language the city was typed in.
      const isThere = Object.values(its).some((name) => name.toLowerCase().includes(city));
      // Absent parts join as empty text. The query has to appear in one piece: two words that
      // stand apart in the resume don't match.
      const told = [...skills, experience, education].join(" ").toLowerCase();
      if (!person || !told.includes(query) || !isThere) return [];
      if (minSalary < Number(body["minSalary"] ?? 0)) return [];
      const asked = askedFor(world, me, account);
      // A request that may be made again is shown as if there were none, so the status is left
      // undefined.
      const status = asked && mayAskAgain(world, asked) ? undefined : asked?.status;
      // The seeker goes by ghostId here, and name and contacts are added only for an accepted
      // request.
      return {
        candidateUid: ghostId,
        city: its.en,
        minSalary,
        experience,
        education,
        skills,
        isOwn: account === me.id,
        handshakeStatus: status,
        acceptedContacts:
          status === "accepted" ? { displayName: nameOf(person), ...contactsOf(world, person) } : undefined,
      };
    });
    return { items, total: items.length } as ReplyOf<typeof ghostProfilesGet>;
  }),
  "POST /svc/resume": signedIn(
    ({ world }, { id }): ReplyOf<typeof resumeGet> => (resumeOf(world, id) ?? {}) as Resume,
  ),
  "POST /svc/resume-save": signedIn(({ world, body }, me): ReplyOf<typeof resumeSave> => {
    keepResume(world, me, body["resume"] as Resume);
    return { ok: true };
  }),

  "POST /svc/recruiter-roles": signedIn(({ world }, { id }): ReplyOf<typeof recruiterRoles> => {
    // One list serves both directions: the caller's id is looked for as recruiter to find
    // businesses, and as owner to find recruiters.
    const all = rolesIn(world);
    return {
      businesses: all
        .filter(({ recruiter }) => recruiter === id)
        .map(({ owner }) => ({
          businessUid: owner,
          businessName: businessOf(world, { id: owner })?.profile.businessName,
        })),
      recruiters: all
        .filter(({ owner }) => owner === id)
        .map(({ recruiter, sinceMs }) => ({
          uid: recruiter,
          name: nameOf(accountBy(world, "id", recruiter)),
          since: sinceMs,
        })),
    };
  }),
  "POST /svc/recruiter-invite": signedIn(({ world, headers }, me): ReplyOf<typeof recruiterInvite> => {
    if (!businessOf(world, me)?.profile.businessName) return { error: "no_business" };
    const { token, untilMs } = invitations.invite(world, me.id);
    // Built on the host that the request came to, so the link leads back to the address the caller
    // already reaches.
    return { ok: true, url: `http://${headers.host}/join-recruiter?t=${token}`, expires_at: untilMs };
  }),
  "GET /svc/recruiter-invite-info": ({ world, query }): ReplyOf<typeof recruiterInviteInfo> => {
    const its = invitations.find(world, query.get("t"));
    if ("error" in its) return its;
    const business = businessOf(world, { id: its.to });
    return { business_name: business?.profile.businessName, agency: isAgency(business) };
  },
  "POST /svc/recruiter-invite-accept": signedIn(
    ({ world, body }, me): ReplyOf<typeof recruiterInviteAccept> => {
      const its = invitations.find(world, body["t"]);
      if ("error" in its) return its;
      // Owners can't become their own recruiters.
      if (its.to === me.id) return { error: "own_business" };
      its.by = me.id;
      // Accepting again succeeds without adding a second role, which matters because revoking
      // removes just one entry.
      if (!isRecruiter(world, me, its.to))
        rolesIn(world).push({ owner: its.to, recruiter: me.id, sinceMs: world.nowMs() });
      return { ok: true };
    },
  ),
  "POST /svc/recruiter-revoke": signedIn(({ world, body }, { id }): ReplyOf<typeof recruiterRevoke> => {
    const all = rolesIn(world);
    // The owner must be the caller, so nobody can revoke a role in another's business.
    const at = all.findIndex(({ owner, recruiter }) => owner === id && recruiter === body["recruiterUid"]);
    // Without this check an index of -1 would make splice remove the last role in the list. A role
    // that isn't there still counts as revoked.
    if (at >= 0) all.splice(at, 1);
    return { ok: true };
  }),
} satisfies Operations;
