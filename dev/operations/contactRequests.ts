// Contact requests between employers and job seekers. The contacts of a job seeker stay hidden until they agree.
import type {
  Handshake,
  handshakeRequest,
  handshakeRespond,
  handshakeSender,
  handshakesList,
  Vacancy,
} from "../../src/business/api.ts";
import { showPicture } from "../media/pictures.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { type Account, accountBy, nameOf, signedIn, takeOne } from "../people/accounts.ts";
import { hasBlocked, setBlocked } from "../people/blocks.ts";
import { profileOf, readableFields } from "../people/profiles.ts";
import { notify } from "../people/push.ts";
import { isRecruiter } from "../people/recruiters.ts";
import { cityOf, contactsOf, resumeOf, seekers } from "../people/seekers.ts";
import * as region from "../region/region.ts";
import { businessesOf, businessOf, isAgency } from "../trade/businesses.ts";
import { inWorld, type World } from "../world.ts";
import { cardOf } from "./profile.ts";

/**
 * One request in either direction. Who the job seeker is follows from onBehalf and not from who
 * asked, so code that guards contacts has to go through seekerOf.
 */
interface Request {
  id: string;
  /** Ids of accounts. */
  asker: string;
  /**
   * Who gets to answer. For an application it is the owner of the business.
   */
  recipient: string;
  /** Whose business asks, or is applied to; empty for a private person. */
  business: string;
  /**
   * "candidate" means that the asker is the job seeker; with every other value the recipient is.
   */
  onBehalf: NonNullable<Handshake["onBehalf"]>;
  /**
   * Starts as pending. An employer's request that is taken back has no status for it: it leaves
   * the list.
   */
  status: NonNullable<Handshake["status"]>;
  /**
   * Null where no vacancy was named; apply finds an earlier application by it.
   */
  vacancyId: Vacancy["id"] | null;
  /** Its title, as it was then. */
  vacancy: string;
  message: string;
  createdAt: number;
  /**
   * Changes with each answer and each new message. The lists are sorted by it, and the wait after
   * a refusal is counted from it.
   */
  updatedAt: number;
}

const DAY_MS = 24 * 3600_000;
const AGAIN_AFTER_MS = 7 * DAY_MS;
const REQUESTS_A_DAY = 5;

/** Who asked whom, on whose behalf, for what, how many days ago; and what came of it. */
const ASKED: readonly (readonly [
  from: string,
  to: string,
  onBehalf: Request["onBehalf"],
  status: Request["status"],
  daysAgo: number,
  vacancy: string,
  message: string,
])[] = [
  [
    "nui",
    "nok",
    "business",
    "pending",
    0.1,
    "Водитель трансфера",
    "Нужен водитель, который знает побережье. Смены по три дня, море рядом.",
  ],
  ["grace_lin", "nok", "private", "accepted", 2, "", "Could you drive our survey team along the coast?"],
  [
    "nok",
    "tom_brickell",
    "candidate",
    "pending",
    1,
    "Transfer driver",
    "I know every pothole between here and the pier.",
  ],
];

/**
 * The one list of requests. The handlers push into it, change its entries and splice it, so
 * callers must get this array itself and not a copy.
 */
export const requestsOf = inWorld((world) => {
  const idOf = (handle: string): string => accountBy(world, "handle", handle)?.id ?? "";
  return ASKED.map(([from, to, onBehalf, status, daysAgo, vacancy, message], n): Request => {
    // Days may be fractions: 0.1 puts a request 2.4 hours back.
    const at = world.nowMs() - daysAgo * DAY_MS;
    // The business is the side that employs: for an application it is the one asked, otherwise the
    // asker, and a private request has none.
    return {
      id: `request-${n}`,
      asker: idOf(from),
      recipient: idOf(to),
      business: onBehalf === "private" ? "" : idOf(onBehalf === "candidate" ? to : from),
      onBehalf,
      status,
      vacancyId: null,
      vacancy,
      message,
      createdAt: at,
      updatedAt: at,
    };
  });
});

/** Null unless the two may talk. */
export const acceptedRequest = (world: World, id: string): Request | null =>
  requestsOf(world).find((request) => request.id === id && request.status === "accepted") ?? null;

/**
 * When Nok applies to a business, Nok is the asker and the seeker; when a business asks Nok, Nok
 * is the recipient and still the seeker.
 */
const seekerOf = ({ onBehalf, asker, recipient }: Request): string =>
  onBehalf === "candidate" ? asker : recipient;

/** How somebody's last request for a specialist's contacts stands. */
export const askedFor = (world: World, { id }: Pick<Account, "id">, seeker: string): Request | undefined =>
  requestsOf(world).findLast(
    ({ asker, recipient, onBehalf }) => asker === id && recipient === seeker && onBehalf !== "candidate",
  );

/**
 * Only a refusal can run out. One given on the 1st at 10:00 allows a new request from the 8th at
 * 10:00 on.
 */
export const mayAskAgain = (world: World, { status, updatedAt }: Request): boolean =>
  status === "rejected" && updatedAt + AGAIN_AFTER_MS <= world.nowMs();

/**
 * A business is named by the account of its owner, so a different asker writes for somebody else's
 * business. Applications are left out, since there the business is never the asker's own.
 */
const isViaRecruiter = ({ onBehalf, asker, business }: Request): boolean =>
  onBehalf !== "candidate" && business !== "" && business !== asker;

const JOINED_MS = Date.UTC(2025, 2, 14);

/** Nothing in it leads to a job seeker before they agreed. */
function shown(call: Call, me: string, request: Request): Handshake {
  const { id, status, onBehalf, asker, business, vacancy, message, createdAt, updatedAt } = request;
  const { world } = call;
  const from = accountBy(world, "id", asker);
  const seeker = accountBy(world, "id", seekerOf(request));
  // An employer is named at once. An applicant is named to the business only after it accepts,
  // though the applicant sees their own name all along. The name and the sender's details both
  // hang on this.
  const isKnown = status === "accepted" || onBehalf !== "candidate" || asker === me;
  const { businessName, city } = businessOf(world, { id: business })?.profile ?? {};
  const viaRecruiter = isViaRecruiter(request);
  // The contacts go out only in candidateInfo, and only once accepted, whichever side asked. The
  // recruiter is named separately, because the business shown is not theirs.
  return {
    id,
    status,
    onBehalf,
    requesterName: isKnown ? nameOf(from) : undefined,
    businessInfo: business ? { businessName, city } : undefined,
    vacancyInfo: vacancy ? { title: vacancy } : undefined,
    viaRecruiter,
    recruiterName: viaRecruiter ? nameOf(from) : undefined,
    senderInfo: isKnown
      ? {
          name: nameOf(from),
          avatarUrl: from ? cardOf(call, from).avatarUrl : undefined,
          bio: from?.about,
          since: JOINED_MS,
        }
      : undefined,
    candidateInfo:
      status === "accepted" && seeker
        ? { displayName: nameOf(seeker), ...contactsOf(world, seeker) }
        : undefined,
    message,
    createdAt,
    updatedAt,
  } as Handshake;
}

/** What each answer makes of a request; undefined where that person may not give it, "gone" where nothing is left. */
function after(request: Request, me: string, action: unknown): Request["status"] | "gone" | undefined {
  // Decides only and changes nothing; the handler carries out the result.
  const { status, asker, recipient } = request;
  const isSeeker = me === seekerOf(request);
  const isAsked = me === recipient;
  // Only the side that was asked can answer a pending request. Both sides may accept or reject,
  // but blocking as an answer is for the seeker.
  if (isAsked && status === "pending") {
    if (action === "accept") return "accepted";
    if (action === "reject" || (action === "block" && isSeeker)) return "rejected";
  }
  // Only whose contacts they are opens them again.
  if (isAsked && isSeeker && status === "rejected" && action === "accept") return "accepted";
  // From here on only taking back is left, so any other action ends as undefined and the handler
  // reports "bad_state".
  if (action !== "revoke") return undefined;
  // A seeker can withdraw contacts already given, or an application of their own. The request
  // stays in the list as rejected, so both sides still see how it ended.
  if (isSeeker && (status === "accepted" || me === asker)) return "rejected";
  // An employer who takes back their own request removes it for both sides.
  return me === asker ? "gone" : undefined;
}

/**
 * Cut to 1000 characters before it is stored or compared, so a longer text sent twice still counts
 * as the same.
 */
const messageIn = (body: Call["body"]): string => String(body["message"] ?? "").slice(0, 1000);

/**
 * Does no checks of its own: blocks, limits and earlier requests must be settled by the caller.
 * The vacancy's title is copied, so a later change of the vacancy does not alter the request.
 */
function send(
  { world, body }: Call,
  request: Pick<Request, "asker" | "recipient" | "business" | "onBehalf">,
  vacancy: Vacancy | undefined,
): { ok: true } {
  const now = world.nowMs();
  requestsOf(world).push({
    ...request,
    id: `request-${crypto.randomUUID().slice(0, 8)}`,
    status: "pending",
    vacancyId: vacancy?.id ?? null,
    vacancy: vacancy?.title ?? "",
    message: messageIn(body),
    createdAt: now,
    updatedAt: now,
  });
  const recipient = accountBy(world, "id", request.recipient);
  if (recipient) notify(world, recipient, { kind: "hs_in" });
  return { ok: true };
}

/** What comes again may only have lost its answer. Other words take the place of the first. */
function sendAnew({ world, body }: Call, request: Request): { ok: true } {
  // The same words change nothing and send no second notification. New words also move the request
  // up in the lists, but leave its status as it is.
  const message = messageIn(body);
  if (message === request.message) return { ok: true };
  Object.assign(request, { message, updatedAt: world.nowMs() });
  const recipient = accountBy(world, "id", request.recipient);
  if (recipient) notify(world, recipient, { kind: "hs_in" });
  return { ok: true };
}

/** A job seeker applies for a vacancy. */
function apply(call: Call, me: Account): ReplyOf<typeof handshakeRequest> {
  const { world, body } = call;
  // The request gives only the id of a vacancy, so the business is found through it.
  const business = businessesOf(world).find(({ vacancies }) =>
    vacancies.some(({ id }) => id === body["vacancyId"]),
  );
  const vacancy = business?.vacancies.find(({ id }) => id === body["vacancyId"]);
  // A closed vacancy is answered like a missing one.
  if (!business || !vacancy || vacancy.status === "closed") return { error: "not_found" };
  if (business.owner === me.id) return { error: "cannot_request_self" };
  // One application per vacancy that is not rejected. After a rejection a new request is made
  // instead of changing the old one.
  const sent = requestsOf(world).find(
    ({ asker, vacancyId, status }) => asker === me.id && vacancyId === vacancy.id && status !== "rejected",
  );
  if (sent) return sendAnew(call, sent);
  if (hasBlocked(world, business.owner, me.id)) return { error: "blocked" };
  const { owner } = business;
  // The owner is both the person who answers and the id of the business.
  return send(call, { asker: me.id, recipient: owner, business: owner, onBehalf: "candidate" }, vacancy);
}

/** An employer asks somebody who stays anonymous; only the id of their profile leads there. */
function askSpecialist(call: Call, me: Account): ReplyOf<typeof handshakeRequest> {
  const { world, body } = call;
  // The request carries the ghostId, and no answer gives back the account behind it.
  const seeker = seekers(world).find(({ ghostId }) => ghostId === body["candidateUid"]);
  if (!seeker) return { error: "not_found" };
  if (seeker.account === me.id) return { error: "cannot_request_self" };
  // A recruiter names another business and must be its recruiter. Without this the asker's own
  // business is used, if there is one.
  const other = body["asBusiness"];
  if (other && !isRecruiter(world, me, other)) return { error: "not_recruiter" };
  const business = businessOf(world, { id: other ? String(other) : me.id });
  // No vacancy goes along when a recruiter asks. An own vacancy that is unknown or closed is
  // dropped, and the request goes on without it.
  const vacancy = other
    ? undefined
    : business?.vacancies.find(({ id, status }) => id === body["vacancyId"] && status !== "closed");
  // Collects every gap, so that the asker hears of all at once: without a photo and a bio the
  // answer lists "photo" and "bio". The name of the business is needed only when a vacancy is
  // named.
  const missing = [
    !me.name && "first_name",
    !me.lastName && "last_name",
    !cardOf(call, me).avatarUrl && "photo",
    !me.about && "bio",
    vacancy && !business?.profile.businessName && "business",
  ].filter((key) => typeof key === "string");
  if (missing.length > 0) return { error: "profile_incomplete", missing };
  const last = askedFor(world, me, seeker.account);
  // A request still pending or accepted is only given new words. This comes before the limits, so
  // a repeat does not cost one of the day's requests.
  if (last && last.status !== "rejected") return sendAnew(call, last);
  if (last && !mayAskAgain(world, last))
    return { error: "too_soon", retryAt: last.updatedAt + AGAIN_AFTER_MS };
  if (hasBlocked(world, seeker.account, me.id)) return { error: "blocked" };
  // A business without a name cannot be shown as one, so its owner asks as a private person.
  const isPrivate = !business?.profile.businessName;
  // Only private requests are counted. It is the last check, because takeOne uses up one of the
  // five and a request refused for another reason should cost nothing.
  if (isPrivate && !takeOne(world, me, "contact requests", REQUESTS_A_DAY))
    return { error: "daily_limit", limit: REQUESTS_A_DAY };
  // The business is stored by its owner even when a recruiter asks; that difference from the asker
  // is what isViaRecruiter looks for.
  return send(
    call,
    {
      asker: me.id,
      recipient: seeker.account,
      business: isPrivate ? "" : business.owner,
      onBehalf: isPrivate ? "private" : isAgency(business) ? "agency" : "business",
    },
    vacancy,
  );
}

/** What somebody wrote into their profile; the contacts of a job seeker alone go along. */
const readableTexts = (world: World, who: Account, withContacts: boolean) => {
  // All of the person's fields start out empty and the readable ones are laid over them. One that
  // may not be read thus arrives as an empty text instead of being absent.
  const own = profileOf(world, who).fields;
  const hidden = Object.keys(own).map((key) => [key, ""]);
  // Without contacts, keys that begin with "contact" are left out here and so stay empty.
  const shown = Object.entries(readableFields(world, who, 2))
    .filter(([key]) => withContacts || !/^contact/.test(key))
    .map(([key, { value }]) => [key, value]);
  return Object.fromEntries([...hidden, ...shown]);
};

export const contactRequests = {
  "GET /faces/": showPicture,
  "POST /svc/handshakes-list": signedIn((call, { id }): ReplyOf<typeof handshakesList> => {
    // A sorted copy: the stored list has to keep the order of sending, since askedFor takes the
    // last match as the latest.
    const all = requestsOf(call.world).toSorted((a, b) => b.updatedAt - a.updatedAt);
    return {
      incoming: all.filter(({ recipient }) => recipient === id).map((request) => shown(call, id, request)),
      outgoing: all.filter(({ asker }) => asker === id).map((request) => shown(call, id, request)),
    };
  }),
  "POST /svc/handshake-request": signedIn((call, me) =>
    (call.body["role"] === "candidate" ? apply : askSpecialist)(call, me),
  ),
  "POST /svc/handshake-respond": signedIn(({ world, body }, { id: me }): ReplyOf<typeof handshakeRespond> => {
    const all = requestsOf(world);
    const request = all.find(({ id }) => id === body["handshakeId"]);
    // Somebody who is neither side gets undefined as well, and with it "bad_state".
    const next = request && after(request, me, body["action"]);
    if (!request || !next) return { error: request ? "bad_state" : "not_found" };
    const other = request.asker === me ? request.recipient : request.asker;
    // Accepting would open the contacts, so whoever has blocked the other must lift the block
    // first. Refusing and taking back stay possible.
    if (next === "accepted" && hasBlocked(world, me, other)) return { error: "blocked" };
    if (body["action"] === "block") setBlocked(world, me, other, true);
    // Spliced out of the shared list itself, so the request is gone for the other side too.
    if (next === "gone") all.splice(all.indexOf(request), 1);
    else Object.assign(request, { status: next, updatedAt: world.nowMs() });
    // The other side is the asker only if the recipient acted, so only then is it told of an
    // answer. A block is not announced.
    const asker = accountBy(world, "id", other);
    if (asker && request.recipient === me && body["action"] !== "block")
      notify(world, asker, { kind: "hs_ans" });
    return { ok: true };
  }),
  "POST /svc/handshake-sender": signedIn((call, { id: me }): ReplyOf<typeof handshakeSender> => {
    const { world, body } = call;
    const request = requestsOf(world).find(({ id }) => id === body["id"]);
    // Only the two sides may look, and each gets the other one, never themselves.
    if (!request || ![request.asker, request.recipient].includes(me)) return { error: "not_found" };
    const other = accountBy(world, "id", request.asker === me ? request.recipient : request.asker);
    const person = region.people().find(({ handle }) => handle === other?.handle);
    const isSeeker = other?.id === seekerOf(request);
    // A seeker stays hidden until the request is accepted; an employer can be looked at before.
    if (!other || (isSeeker && request.status !== "accepted")) return { error: "not_found" };
    const contacts = contactsOf(world, other);
    const resume = resumeOf(world, other.id);
    const { businessName, city, description, slug } =
      businessOf(world, { id: request.business })?.profile ?? {};
    // In fields the later entries win: the general ones come first, then a seeker's contacts and
    // work history, and last what the person's profile says, even where that is an empty text.
    return {
      ok: true,
      name: nameOf(other),
      avatarUrl: cardOf(call, other).avatarUrl,
      bio: other.about,
      since: JOINED_MS,
      viaRecruiter: isViaRecruiter(request),
      role: isSeeker ? "candidate" : "employer",
      onBehalf: request.onBehalf,
      fields: {
        city: cityOf(other).en,
        languages: person?.langs.join(", ") ?? "",
        ...(isSeeker && {
          work_status: "open",
          contact_phone: contacts.phone,
          contact_line: contacts.line,
          contact_email: contacts.email,
          work_history: JSON.stringify([{ position: "Driver", company: "Coast Bus", years: "2019-2025" }]),
        }),
        ...readableTexts(world, other, isSeeker),
      },
      resume: isSeeker ? { ...resume, conditions: "Three days on, three days off." } : undefined,
      business: isSeeker
        ? undefined
        : businessName && { businessName, city, description, website: `${slug}.example` },
    } as ReplyOf<typeof handshakeSender>;
  }),
} satisfies Operations;
