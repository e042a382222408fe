// Conversations between two people, about what one of them offers.
import type * as dm from "../../src/social/messages/api.ts";
import { badRequest, type Call, type Operations, type Reply, type ReplyOf } from "../operation.ts";
import { type Account, accountBy, nameOf, once, signedIn, takeOne } from "../people/accounts.ts";
import { hasBlocked, setBlocked } from "../people/blocks.ts";
import { notify } from "../people/push.ts";
import { eventsOf } from "../places/events.ts";
import { cardById, inLang } from "../places/placeCards.ts";
import * as region from "../region/region.ts";
import { offerOf } from "../trade/listings.ts";
import { inWorld, type World } from "../world.ts";
import { acceptedRequest } from "./contactRequests.ts";

/**
 * `body` is an empty string where somebody sent a bare point. A deleted message keeps its text and
 * its place here, with `isDeleted` set; `shown` holds the text back.
 */
interface Message {
  id: string;
  by: string;
  body: string;
  pt?: dm.Point;
  atMs: number;
  isDeleted?: boolean;
}

/**
 * `kind` and `ctxId` together say what it is about. `title` is copied when the conversation
 * begins, so a later change of the name does not reach it.
 */
interface Thread {
  id: string;
  kind: dm.ContextKind;
  ctxId: string;
  title: string;
  /** Ids of accounts: who began it, and who was written to. */
  initiator: string;
  recipient: string;
  /**
   * What was last decided, not always what holds: for the kind "spec", `statusOf` can answer
   * "declined" over it. Read it through `statusOf`.
   */
  status: "open" | "request" | "declined";
  /**
   * Grows at the end and loses nothing, because `seen` holds counts into it. Taking a message out
   * would shift those counts and make read messages unread, or the reverse.
   */
  messages: Message[];
  /** How many of them each of the two has seen. */
  seen: Record<string, number>;
  /** Who deleted it for themselves. */
  hiddenFor: Set<string>;
}

const BODY_CHARS = 2000;
/**
 * A reading returns the newest so many; what is older stays stored but is not sent.
 */
const PAGE = 500;
const MESSAGES_A_MINUTE = 30;
const THREADS_A_DAY = 20;

/** Who wants no first messages from strangers. */
const closedTo = inWorld(() => new Set<string>());

/**
 * `owner` is the id of the account that will be written to.
 */
interface Context {
  owner: string;
  title: string;
  /** False once it is no longer offered: nobody begins to write about it then. */
  isOpen?: boolean;
}

/** Whoever stands behind it; null where nobody does. */
function contextOf({ world }: Call, { id: me }: Account, kind: unknown, ctxId: string): Context | null {
  // Both people of an accepted request may ask, and each gets the other as the owner. So "self"
  // cannot come up between two different people here, and a third person gets null.
  if (kind === "spec") {
    const request = acceptedRequest(world, ctxId);
    if (!request || ![request.asker, request.recipient].includes(me)) return null;
    return { owner: request.asker === me ? request.recipient : request.asker, title: request.vacancy };
  }
  if (kind === "event") {
    const event = eventsOf(world).get(ctxId);
    return event && { owner: event.by, title: event.title };
  }
  if (kind === "listing") return offerOf(world, ctxId) ?? null;
  // The remaining kinds end here. A place leads through its card to the business at the same
  // point; otherwise `ctxId` is taken as the id or the slug of a business. A place without a card
  // is looked up that second way too.
  const card = kind === "place" ? cardById(world, ctxId) : null;
  const business = region
    .businesses()
    .find(({ id, slug, pointId }) => (card ? pointId === card.poiId : id === ctxId || slug === ctxId));
  const owner = region.people().find(({ id }) => id === business?.ownerId);
  // Without a business there, whoever wrote the card answers for it.
  const account = accountBy(world, "handle", owner?.handle) ?? accountBy(world, "id", card?.author);
  // The owner of the business comes before the author of the card. The title is the English name
  // of the business, else that of the card; null if neither account is found.
  return account && { owner: account.id, title: business?.name.en ?? inLang(card?.name, "en") };
}

/**
 * Starts as "open"; `inq-open` lowers it to "request" afterwards where the recipient does not
 * follow the writer.
 */
const newThread = (fields: Pick<Thread, "kind" | "ctxId" | "title" | "initiator" | "recipient">): Thread => ({
  id: crypto.randomUUID().slice(0, 8),
  status: "open",
  messages: [],
  seen: {},
  hiddenFor: new Set(),
  ...fields,
});

const MINUTE_MS = 60_000;

/** What there is to read from the start: who wrote first, about what, and what was said how many minutes ago. */
const SAID: readonly {
  between: readonly [from: string, to: string];
  about: readonly [kind: dm.ContextKind, id: string, title: string];
  isRequest?: boolean;
  /**
   * `by` is an index into `between`: 0 for who wrote first, 1 for the other. The messages stand
   * oldest first, as in a thread.
   */
  said: readonly (readonly [by: 0 | 1, minutesAgo: number, body: string])[];
  /**
   * How many of them the one who wrote first has seen; without it, all but the last.
   */
  seen?: number;
}[] = [
  {
    between: ["nok", "nui"],
    about: ["biz", "biz:rak-thale-resort", "Rak Thale Resort"],
    said: [
      [0, 190, "Привет! Автобус с группой приедет к десяти вечера. Дождётесь?"],
      [1, 184, "Дождёмся. Свет горит, чайник тёплый 🍵"],
      [0, 180, "Их четырнадцать, и один попугай"],
      [1, 12, "Попугаю отдельный номер. Наш будет рад"],
    ],
  },
  {
    between: ["nok", "anton"],
    about: ["event", "event:0", "Закат с гитарой"],
    said: [
      [0, 1600, "Во сколько начинаете?"],
      [1, 1590, "Как только солнце коснётся воды. Гитару привезу, комаров не обещаю"],
      [1, 1588, "🎸🌅"],
    ],
    seen: 3,
  },
  {
    between: ["grace_lin", "nok"],
    about: ["spec", "request-1", ""],
    said: [],
  },
  {
    between: ["james", "nok"],
    about: ["event", "event:5", "ดนตรีริมหาด"],
    isRequest: true,
    said: [[0, 45, "Hello! Could I bring my boat to the party? It is nearly finished."]],
  },
];

const threadsOf = inWorld((world) =>
  SAID.map(({ between, about: [kind, ctxId, title], isRequest, said, seen }): Thread => {
    // A handle without an account gives undefined, which the defaults turn into an empty id.
    const [initiator = "", recipient = ""] = between.map((name) => accountBy(world, "handle", name)?.id);
    // Ids are built from the subject and the position, such as "event:0-2" for the third message.
    // Times count back from the clock of the world: 190 minutes ago is 11,400,000 ms before now.
    const messages = said.map(([by, minutesAgo, body], n) => ({
      id: `${ctxId}-${n}`,
      by: by === 0 ? initiator : recipient,
      body,
      atMs: world.nowMs() - minutesAgo * MINUTE_MS,
    }));
    // With four messages and no `seen`, the initiator has seen 3 and the recipient 4, so the last
    // one, written by the recipient, is unread. The recipient of a request has seen 0, so its
    // message is unread.
    return {
      ...newThread({ kind, ctxId, title, initiator, recipient }),
      status: isRequest ? "request" : "open",
      messages,
      seen: { [initiator]: seen ?? Math.max(0, said.length - 1), [recipient]: isRequest ? 0 : said.length },
    };
  }),
);

/**
 * Whoever is not the initiator is taken for the recipient, so check first that `me` is one of the
 * two, as `threadIn` and `mineIn` do.
 */
const otherThan = ({ initiator, recipient }: Thread, me: string): string =>
  me === initiator ? recipient : initiator;

/**
 * Looks at what came after the seen count and skips one's own messages, so sending needs no update
 * of `seen`. With 3 seen of 4, it depends on the fourth alone: deleted or one's own, nothing is
 * unread.
 */
const isUnread = ({ messages, seen }: Thread, me: string): boolean =>
  messages.slice(seen[me] ?? 0).some(({ by, isDeleted }) => by !== me && !isDeleted);

/**
 * The list and the unread count both start from here, so a hidden conversation is missing from
 * both. One of the kind "spec" shows to both people even while empty.
 */
const mineIn = (world: World, me: string): Thread[] =>
  threadsOf(world).filter(
    (thread) =>
      [thread.initiator, thread.recipient].includes(me) &&
      !thread.hiddenFor.has(me) &&
      // Nobody hears of a conversation in which nothing was said yet, but who began it.
      (thread.messages.length > 0 || thread.initiator === me || thread.kind === "spec"),
  );

/** Who blocked somebody gets no news of them either. */
const unreadOf = (world: World, me: string): number =>
  mineIn(world, me).filter((thread) => isUnread(thread, me) && !hasBlocked(world, me, otherThan(thread, me)))
    .length;

/** A contact that was closed again closes its conversation, and one that opens again opens it. */
const statusOf = (world: World, { kind, ctxId, status }: Thread): Thread["status"] =>
  kind === "spec" && !acceptedRequest(world, ctxId) ? "declined" : status;

function rowOf(world: World, thread: Thread, me: string): dm.ThreadRow {
  const { id, kind, ctxId, title, initiator, messages } = thread;
  // The preview passes over deleted messages, while `last_at` below counts them: deleting the
  // newest changes the preview but not the place in the list. A message with a point and no text
  // is previewed as a pin.
  const last = messages.filter(({ isDeleted }) => !isDeleted).at(-1);
  const other = accountBy(world, "id", otherThan(thread, me));
  return {
    id,
    peer_name: other ? nameOf(other) : "",
    ctx_title: title,
    ctx_kind: kind,
    ctx_id: ctxId,
    status: statusOf(world, thread),
    role: initiator === me ? "initiator" : "recipient",
    unread: isUnread(thread, me),
    last_preview: last ? (last.body || "📍").slice(0, 120) : "",
    last_at: messages.at(-1)?.atMs,
    no: undefined,
    expires_at: undefined,
  };
}

/**
 * A deleted message still goes out with its id and time, but without text or point, so that the
 * phone can show a gap in its place.
 */
const shown = ({ id, by, body, pt, atMs, isDeleted }: Message, me: string): dm.Message => ({
  id,
  mine: by === me,
  body: isDeleted ? undefined : body || undefined,
  pt: isDeleted ? undefined : pt,
  created_at: atMs,
  deleted: isDeleted ?? false,
});

/**
 * A conversation of other people gives undefined, just like an unknown id. An id in the body comes
 * before one in the query.
 */
const threadIn = ({ world, body, query }: Call, { id: me }: Account): Thread | undefined => {
  const wanted = String(body["thread_id"] ?? query.get("thread_id"));
  return threadsOf(world).find(
    ({ id, initiator, recipient }) => id === wanted && [initiator, recipient].includes(me),
  );
};

/**
 * The request names no thread, so this searches all those the person takes part in, hidden ones
 * included.
 */
function messageIn({ world, body }: Call, { id: me }: Account) {
  for (const thread of threadsOf(world)) {
    if (![thread.initiator, thread.recipient].includes(me)) continue;
    const message = thread.messages.find(({ id }) => id === body["message_id"]);
    if (message) return message;
  }
  return undefined;
}

/**
 * Anything but two numbers within ±90 and ±180 counts as no point at all, and null is read as an
 * empty object. `poi` is optional and is cut to 120 characters.
 */
function pointIn(value: unknown): dm.Point | undefined {
  const { lat, lon, poi } = (value ?? {}) as Record<string, unknown>;
  if (typeof lat !== "number" || typeof lon !== "number" || Math.abs(lat) > 90 || Math.abs(lon) > 180)
    return undefined;
  return { lat, lon, poi: typeof poi === "string" ? poi.slice(0, 120) : undefined };
}

/** What a person sees: white space and marks that only steer the writing are nothing. */
const isEmpty = (text: string): boolean => text.replace(/[\s\p{Cf}]/gu, "") === "";

export const messages = {
  "POST /svc/inq-open": signedIn((call, me): ReplyOf<typeof dm.open> => {
    const { world, body } = call;
    const kind = body["ctx_kind"] as dm.ContextKind;
    const ctxId = String(body["ctx_id"]);
    const context = contextOf(call, me, kind, ctxId);
    if (!context) return { error: kind === "spec" ? "closed" : "no_recipient" };
    if (context.owner === me.id) return { error: "self" };
    // For "spec" it does not matter who of the two began, so both share one conversation. For
    // other kinds it must be the caller's own. The search comes before the refusals below, so a
    // known conversation opens again even when the listing has closed or the owner takes no first
    // messages.
    const known = threadsOf(world).find(
      (thread) =>
        thread.kind === kind &&
        thread.ctxId === ctxId &&
        (kind === "spec" || thread.initiator === me.id) &&
        [thread.initiator, thread.recipient].includes(me.id),
    );
    if (known) {
      known.hiddenFor.delete(me.id);
      return { thread: rowOf(world, known, me.id) };
    }
    if (context.isOpen === false) return { error: "listing_closed" };
    // The answer is the same as where nobody stands behind the subject, so the setting itself is
    // not told.
    if (closedTo(world).has(context.owner)) return { error: "no_recipient" };
    if (hasBlocked(world, context.owner, me.id)) return { error: "closed" };
    // Comes after the other refusals, so an attempt that fails above does not count towards the
    // day.
    if (!takeOne(world, me, "conversations", THREADS_A_DAY)) return { error: "rate_threads" };
    const thread = newThread({
      kind,
      ctxId,
      title: context.title,
      initiator: me.id,
      recipient: context.owner,
    });
    // Following is what makes one known: if the owner follows the caller, the conversation is open
    // at once. An accepted contact needs no second consent.
    const knowsMe = accountBy(world, "id", context.owner)?.follows.has(me.id);
    if (kind !== "spec" && !knowsMe) thread.status = "request";
    // Stored before anything is said; until the first message `mineIn` keeps it from the
    // recipient, except for "spec".
    threadsOf(world).push(thread);
    return { thread: rowOf(world, thread, me.id) };
  }),
  "GET /svc/inq-threads": signedIn(({ world }, { id }): ReplyOf<typeof dm.threads> => {
    const rows = mineIn(world, id).map((thread) => rowOf(world, thread, id));
    // Conversations without a message count as time 0 and sink to the end. The sort works on the
    // fresh array of rows, so the stored order stays.
    return { threads: rows.sort((a, b) => Number(b.last_at ?? 0) - Number(a.last_at ?? 0)) };
  }),
  "GET /svc/inq-messages": signedIn((call, me): ReplyOf<typeof dm.messages> => {
    const thread = threadIn(call, me);
    if (!thread) return { error: "not_found" };
    // Oldest first within the page. Reading does not mark anything as seen; `inq-read` does that.
    return { messages: thread.messages.slice(-PAGE).map((message) => shown(message, me.id)) };
  }),
  "POST /svc/inq-send": signedIn(
    once((call, me): ReplyOf<typeof dm.send> => {
      const { world, body } = call;
      const thread = threadIn(call, me);
      if (!thread) return { error: "not_found" };
      const text = typeof body["body"] === "string" ? body["body"].trim() : "";
      const pt = pointIn(body["pt"]);
      // A point alone is enough, and so is text alone. Invisible marks without a point are
      // refused, though `trim` leaves some of them in.
      if (isEmpty(text) && !pt) return { error: "empty" };
      if (text.length > BODY_CHARS) return { error: "bad_body" };
      const other = otherThan(thread, me.id);
      // "declined" stops both people, but a "request" stops nobody: the one who began may write on
      // before an answer. Of the blocks, the one set by the other person counts here.
      if (statusOf(world, thread) === "declined" || hasBlocked(world, other, me.id))
        return { error: "closed" };
      if (!takeOne(world, me, "messages", MESSAGES_A_MINUTE, MINUTE_MS)) return { error: "rate_msgs" };
      // An answer is as good as a yes.
      if (thread.recipient === me.id) thread.status = "open";
      const message: Message = {
        id: crypto.randomUUID(),
        by: me.id,
        body: text,
        atMs: world.nowMs(),
        ...(pt && { pt }),
      };
      thread.messages.push(message);
      // A new message brings the conversation back for a reader who hid it. This must come before
      // `unreadOf` below, which leaves hidden ones out, or the badge would miss this message.
      thread.hiddenFor.delete(other);
      const reader = accountBy(world, "id", other);
      if (reader && !hasBlocked(world, other, me.id))
        notify(world, reader, { kind: "dm", thread_id: thread.id, badge: unreadOf(world, other) });
      return { message: shown(message, me.id) };
    }),
  ),
  "POST /svc/inq-read": signedIn((call, me) => {
    const thread = threadIn(call, me);
    // Sets the count to the full length, so everything up to now is read. An unknown thread
    // changes nothing and still gets an empty answer.
    if (thread) thread.seen[me.id] = thread.messages.length;
    return {};
  }),
  "POST /svc/inq-action": signedIn((call, me): ReplyOf<typeof dm.action> | Reply => {
    const thread = threadIn(call, me);
    if (!thread) return { error: "not_found" };
    const other = otherThan(thread, me.id);
    switch (call.body["action"]) {
      case "accept":
      case "decline":
        // The one who began cannot accept their own request. The recipient may change the answer
        // later, in either direction.
        if (thread.recipient !== me.id) return { error: "closed" };
        thread.status = call.body["action"] === "accept" ? "open" : "declined";
        return {};
      case "hide":
        thread.hiddenFor.add(me.id);
        // Without this, old messages would count as unread again once a new one brings the
        // conversation back.
        thread.seen[me.id] = thread.messages.length;
        return {};
      case "block":
      case "unblock":
        // The thread only tells who the other person is; the block is between the two accounts, so
        // it also holds in their other conversations.
        setBlocked(call.world, me.id, other, call.body["action"] === "block");
        return {};
      default:
        return badRequest("bad_action");
    }
  }),
  "POST /svc/inq-delete-msg": signedIn((call, me) => {
    const message = messageIn(call, me);
    // Somebody else's message and an unknown one get the same answer, since undefined is not the
    // caller's id either.
    if (message?.by !== me.id) return { error: "not_found" };
    message.isDeleted = true;
    return {};
  }),
  "POST /svc/inq-report": signedIn((call, me) => (messageIn(call, me) ? {} : { error: "not_found" })),
  "GET /svc/inq-settings": signedIn(
    ({ world }, { id }): ReplyOf<typeof dm.getSettings> => ({
      accept_requests: !closedTo(world).has(id),
    }),
  ),
  "POST /svc/inq-settings": signedIn(({ world, body }, { id }) => {
    // The number 1 alone opens it; a missing value or `true` closes it. `inq-open` looks at this
    // for new conversations, so existing ones go on.
    if (body["accept_requests"] === 1) closedTo(world).delete(id);
    else closedTo(world).add(id);
    return {};
  }),
  "GET /svc/inq-unread": signedIn(
    ({ world }, { id }): ReplyOf<typeof dm.unreadCount> => ({
      ok: true,
      n: unreadOf(world, id),
    }),
  ),
} satisfies Operations;

/** What the phone asks to show of a new message. */
export function previewOf(call: Call, me: Account): { name: string; text: string } | null {
  const thread = threadIn(call, me);
  // The newest message from the other person that still stands. Without one, or when the thread is
  // not the caller's, the result is null.
  const last = thread?.messages.findLast(({ by, isDeleted }) => by !== me.id && !isDeleted);
  const from = thread && accountBy(call.world, "id", otherThan(thread, me.id));
  return last && from ? { name: nameOf(from), text: (last.body || "📍").slice(0, 200) } : null;
}
