// Contact requests between employers and job seekers. The contacts of a job seeker stay hidden until they agree.
import type {
  Handshake,
  handshakeRequest,
  handshakeRespond,
  handshakeSender,
  handshakesList,
} from "../../src/business/api.ts";
import { type Account, accountBy, nameOf, signedIn, takeOne } from "../accounts.ts";
import { hasBlocked, setBlocked } from "../blocks.ts";
import type { Call, Operations, ReplyOf } from "../operation.ts";
import { faceAt, showPicture } from "../pictures.ts";
import { notify } from "../push.ts";
import * as region from "../region/region.ts";
import { inWorld, type World } from "../world.ts";

interface Request {
  id: string;
  /** Ids of accounts. */
  asker: string;
  recipient: string;
  onBehalf: NonNullable<Handshake["onBehalf"]>;
  status: NonNullable<Handshake["status"]>;
  vacancy: string;
  message: string;
  createdAt: number;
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
    "james",
    "candidate",
    "pending",
    1,
    "Boat trailer driver",
    "I know every pothole between here and the pier.",
  ],
];

export const requestsOf = inWorld((world) => {
  const idOf = (handle: string): string => accountBy(world, "handle", handle)?.id ?? "";
  return ASKED.map(([from, to, onBehalf, status, daysAgo, vacancy, message], n): Request => {
    const at = world.nowMs() - daysAgo * DAY_MS;
    return {
      id: `request-${n}`,
      asker: idOf(from),
      recipient: idOf(to),
      onBehalf,
      status,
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

const seekerOf = ({ onBehalf, asker, recipient }: Request): string =>
  onBehalf === "candidate" ? asker : recipient;

const JOINED_MS = Date.UTC(2025, 2, 14);

function shown(call: Call, request: Request): Handshake {
  const { id, status, onBehalf, asker, recipient, vacancy, message, createdAt, updatedAt } = request;
  const from = accountBy(call.world, "id", asker);
  const seeker = accountBy(call.world, "id", seekerOf(request));
  const business = accountBy(call.world, "id", onBehalf === "candidate" ? recipient : asker)?.businesses[0];
  return {
    id,
    status,
    onBehalf,
    requesterName: nameOf(from),
    businessInfo:
      business && onBehalf !== "private" ? { businessName: business.name.en, city: "" } : undefined,
    vacancyInfo: vacancy ? { title: vacancy } : undefined,
    viaRecruiter: false,
    recruiterName: undefined,
    senderInfo: {
      name: nameOf(from),
      avatarUrl: faceAt(call, from?.handle ?? ""),
      bio: from?.about,
      since: JOINED_MS,
    },
    candidateInfo: status === "accepted" ? { displayName: nameOf(seeker), ...CONTACTS } : undefined,
    message,
    createdAt,
    updatedAt,
  } as Handshake;
}

const CONTACTS = { phone: "+66 81 555 0123", line: "coastdriver", email: "driver@trovik.example" };

/** What each answer makes of a request; undefined where that person may not give it, "gone" where nothing is left. */
function after(request: Request, me: string, action: unknown): Request["status"] | "gone" | undefined {
  const { status, asker, recipient } = request;
  const isSeeker = me === seekerOf(request);
  const isAsked = me === recipient;
  if (isAsked && status === "pending") {
    if (action === "accept") return "accepted";
    if (action === "reject" || (action === "block" && isSeeker)) return "rejected";
  }
  // Only whose contacts they are opens them again.
  if (isAsked && isSeeker && status === "rejected" && action === "accept") return "accepted";
  if (action !== "revoke") return undefined;
  if (isSeeker && (status === "accepted" || me === asker)) return "rejected";
  return me === asker ? "gone" : undefined;
}

function askFor(call: Call, me: Account): ReplyOf<typeof handshakeRequest> {
  const { world, body } = call;
  const isApplication = body["role"] === "candidate";
  const wanted = String(isApplication ? body["businessUid"] : body["candidateUid"]);
  const recipient = accountBy(world, "id", wanted);
  if (!recipient) return { error: "not_found" };
  if (recipient.id === me.id) return { error: "cannot_request_self" };
  const missing = [!me.name && "first_name", !me.lastName && "last_name", !me.about && "bio"].filter(
    (key) => key !== false,
  );
  if (!isApplication && missing.length > 0) return { error: "profile_incomplete", missing };
  const all = requestsOf(world);
  const last = all.findLast(({ asker, recipient: its }) => asker === me.id && its === recipient.id);
  if (last && last.status !== "rejected") return { ok: true };
  if (last && !isApplication && last.updatedAt + AGAIN_AFTER_MS > world.nowMs())
    return { error: "too_soon", retryAt: last.updatedAt + AGAIN_AFTER_MS };
  if (hasBlocked(world, recipient.id, me.id)) return { error: "blocked" };
  const isPrivate = !isApplication && me.businesses.length === 0;
  if (isPrivate && !takeOne(world, me, "contact requests", REQUESTS_A_DAY))
    return { error: "daily_limit", limit: REQUESTS_A_DAY };
  const now = world.nowMs();
  all.push({
    id: `request-${crypto.randomUUID().slice(0, 8)}`,
    asker: me.id,
    recipient: recipient.id,
    onBehalf: isApplication ? "candidate" : isPrivate ? "private" : "business",
    status: "pending",
    vacancy: "",
    message: String(body["message"] ?? "").slice(0, 1000),
    createdAt: now,
    updatedAt: now,
  });
  notify(world, recipient, { kind: "hs_in" });
  return { ok: true };
}

export const contactRequests = {
  "GET /faces/": showPicture,
  "POST /svc/handshakes-list": signedIn((call, { id }): ReplyOf<typeof handshakesList> => {
    const all = requestsOf(call.world).toSorted((a, b) => b.updatedAt - a.updatedAt);
    return {
      incoming: all.filter(({ recipient }) => recipient === id).map((request) => shown(call, request)),
      outgoing: all.filter(({ asker }) => asker === id).map((request) => shown(call, request)),
    };
  }),
  "POST /svc/handshake-request": signedIn(askFor),
  "POST /svc/handshake-respond": signedIn(({ world, body }, { id: me }): ReplyOf<typeof handshakeRespond> => {
    const all = requestsOf(world);
    const request = all.find(({ id }) => id === body["handshakeId"]);
    const next = request && after(request, me, body["action"]);
    if (!request || !next) return { error: request ? "bad_state" : "not_found" };
    const other = request.asker === me ? request.recipient : request.asker;
    if (next === "accepted" && hasBlocked(world, me, other)) return { error: "blocked" };
    if (body["action"] === "block") setBlocked(world, me, other, true);
    if (next === "gone") all.splice(all.indexOf(request), 1);
    else Object.assign(request, { status: next, updatedAt: world.nowMs() });
    const asker = accountBy(world, "id", other);
    if (asker && request.recipient === me && body["action"] !== "block")
      notify(world, asker, { kind: "hs_ans" });
    return { ok: true };
  }),
  "POST /svc/handshake-sender": signedIn((call, { id: me }): ReplyOf<typeof handshakeSender> => {
    const { world, body } = call;
    const request = requestsOf(world).find(({ id }) => id === body["id"]);
    if (!request || ![request.asker, request.recipient].includes(me)) return { error: "not_found" };
    const other = accountBy(world, "id", request.asker === me ? request.recipient : request.asker);
    const person = region.people().find(({ handle }) => handle === other?.handle);
    const isSeeker = other?.id === seekerOf(request);
    if (!other || (isSeeker && request.status !== "accepted")) return { error: "not_found" };
    const business = isSeeker || request.onBehalf === "private" ? undefined : other.businesses[0];
    return {
      ok: true,
      name: nameOf(other),
      avatarUrl: faceAt(call, other.handle),
      bio: other.about,
      since: JOINED_MS,
      viaRecruiter: false,
      role: isSeeker ? "candidate" : "employer",
      onBehalf: request.onBehalf,
      fields: {
        city: region.placeById(person?.placeId ?? "")?.name.en ?? "",
        languages: person?.langs.join(", ") ?? "",
        ...(isSeeker && {
          work_status: "open",
          contact_phone: CONTACTS.phone,
          contact_line: CONTACTS.line,
          contact_email: CONTACTS.email,
          work_history: JSON.stringify([{ position: "Driver", company: "Coast Bus", years: "2019-2025" }]),
        }),
      },
      resume: isSeeker
        ? {
            experience: "Six years on coast roads, by day and by night.",
            education: "",
            achievements: "",
            conditions: "Three days on, three days off.",
            minSalary: 24000,
          }
        : undefined,
      business: business && {
        businessName: business.name.en,
        city: "",
        description: business.about.en,
        website: `${business.slug}.example`,
      },
    } as ReplyOf<typeof handshakeSender>;
  }),
} satisfies Operations;
