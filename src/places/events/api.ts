// Events that people hold at places: announcing and finding them, answers, discussions and invitations.
import * as v from "valibot";
import { ask, removal } from "../../core/asking/server";
import {
  AnyReply,
  entriesOf,
  flag,
  idIfAny,
  idText,
  inTheirOrder,
  listOf,
  momentMs,
  number,
  onEarth,
  outcome,
  record,
  rowsIfAny,
  text,
  textOrEmpty,
} from "../../core/checked";
import type { LatLon } from "../../core/here/position";
import { lang } from "../../core/language";
import type { Person } from "../../core/who/identity";
import { t } from "../../i18n/engine";
import { errorTexts } from "../../i18n/errorTexts";

/** An event that nobody goes to, such as one online, lies at 0, 0. */
const position = { lat: v.fallback(onEarth.lat, 0), lon: v.fallback(onEarth.lon, 0) };

interface Times {
  startsAt: number;
  endsAt?: number | undefined;
}
/** Somebody's end before the start is no end. */
const orderly = <T extends Times>(schema: v.GenericSchema<unknown, T>) =>
  v.pipe(
    schema,
    v.transform((its): T => ((its.endsAt ?? 0) > its.startsAt ? its : { ...its, endsAt: undefined })),
  );

const EventFields = {
  id: idText,
  /** The point of the map at which it is held. */
  poiId: idIfAny,
  ...position,
  kind: textOrEmpty,
  title: textOrEmpty,
  descr: text,
  startsAt: v.number(),
  endsAt: number,
  tz: text,
  /** How to reach who holds it; everybody sees it. */
  contact: text,
  lang: text,
  /** The organisation for which an owner announced it. */
  onBehalf: text,
  /** Of all dates of an event that repeats. */
  seriesId: idIfAny,
  /** "day", "week" or "2week". */
  repeat: text,
  distKm: number,
  poster: text,
};
const EventInfo = orderly(v.object(EventFields));
export type EventInfo = v.InferOutput<typeof EventInfo>;

const Status = v.fallback(v.optional(v.picklist(["pending", "live", "rejected", "cancelled"])), undefined);

/** The user's answer. */
const Answer = record({
  state: v.picklist(["going", "maybe", "none"]),
  showMe: v.fallback(v.boolean(), false),
});
export type AnswerState = "going" | "maybe" | "none";

const EventRow = v.object({
  id: idText,
  kind: textOrEmpty,
  kindName: text,
  title: textOrEmpty,
  descr: text,
  poster: text,
  price: text,
  contact: text,
  lang: text,
  seriesId: idIfAny,
  repeat: text,
  /** `scope` tells why there is none: "online", or "tbd" while it is not known yet. */
  place: v.object({ poiId: idIfAny, ...position, distKm: number, text, scope: text }),
  /** The labels are in the event's own time. */
  when: orderly(
    v.object({ startsAt: v.number(), endsAt: number, tz: text, timeLabel: text, endLabel: text }),
  ),
  /** Where it was found; `out` is a path of the server that leads there. */
  source: record({ name: v.string(), out: v.pipe(v.string(), v.startsWith("/")) }),
  counts: v.object({ going: v.fallback(v.number(), 0), maybe: v.fallback(v.number(), 0) }),
  me: Answer,
});
/** An event of a day. */
export type EventRow = v.InferOutput<typeof EventRow>;

const EventDay = v.object({
  dayKey: v.string(),
  dayLabel: textOrEmpty,
  rel: text,
  items: entriesOf(EventRow),
});
export type EventDay = v.InferOutput<typeof EventDay>;

const EventPerson = v.object({ handle: v.string(), name: text, state: text });
export type EventPerson = v.InferOutput<typeof EventPerson>;

const EventCard = v.object({
  event: orderly(
    v.object({ ...EventFields, going: number, maybe: number, ended: flag, mine: flag, status: Status }),
  ),
  me: Answer,
  /** Those whom the user follows. */
  friends: listOf(EventPerson, "handle"),
  /** Those who want to be seen. */
  people: listOf(EventPerson, "handle"),
});
export type EventCard = v.InferOutput<typeof EventCard>;

/** Who has marked too many events is told how many are allowed. */
const Answered = v.union([
  EventCard,
  v.object({ error: v.literal("rsvp_cap"), cap: number }),
]) as v.GenericSchema<unknown, EventCard & { cap?: number }>;

/** Degrees of latitude and longitude. */
export interface Box {
  s: number;
  w: number;
  n: number;
  e: number;
}

export const eventsBox = ({ s, w, n, e }: Box) =>
  ask(v.object({ items: rowsIfAny(v.object({ id: idText, ...onEarth })) }), {
    path: "/events-box",
    query: { bbox: [s, w, n, e].map((edge) => edge.toFixed(3)).join(",") },
  });

const rounded = ({ lat, lon }: LatLon) => ({ lat: lat.toFixed(4), lon: lon.toFixed(4) });

/** Those at most `r` kilometres away. */
export const eventsNear = (lat: number, lon: number, r: number) =>
  ask(v.object({ items: rowsIfAny(EventInfo) }), {
    path: "/events-near",
    query: { ...rounded({ lat, lon }), r },
  });

/** From one moment to another, in ms. */
export interface Span {
  from: number;
  to: number;
}

/** The same by day, with the texts of a list. Without a position they may be anywhere. */
export const near = (at: LatLon | null, r: number, scope: string | null, span: Span | null) =>
  ask(v.object({ days: rowsIfAny(EventDay) }), {
    path: "/events-near",
    query: {
      lang: lang(),
      ...(at && { ...rounded(at), r, scope }),
      ...(span && { from: Math.round(span.from), to: Math.round(span.to) }),
    },
    identified: true,
  });

export interface NewEvent extends LatLon {
  poiId: string | null;
  kind: string;
  title: string;
  descr: string | null;
  startsAt: number;
  endsAt: number;
  tz: string | undefined;
  contact: string | null;
  lang: string;
  onBehalf: string | null;
  repeat: { every: string; count: number } | null;
}

/** "day_cap" and "future_cap" come with the cap. */
export const eventCreate = (event: NewEvent, as: Person) =>
  ask(outcome({ exists: flag, pending: flag, cap: number }), {
    path: "/svc/event-create",
    fields: event,
    as,
  });

/** `series`: this date and all that follow it. */
export const eventCancel = (id: string, series = false) =>
  ask(AnyReply, { path: "/svc/event-cancel", fields: { id, series } });

export const eventDelete = (id: string, series = false) =>
  removal(ask(AnyReply, { path: "/svc/event-delete", fields: { id, series } }));

const OwnEvent = orderly(v.object({ ...EventFields, status: Status, modNote: text }));
export type OwnEvent = v.InferOutput<typeof OwnEvent>;
export const eventsMine = () =>
  ask(v.object({ items: rowsIfAny(OwnEvent) }), { path: "/svc/events-mine", fields: {} });

/** "not_found" also for an event that nobody else may see yet. */
export const card = (id: string) => ask(EventCard, { path: "/svc/event-card", fields: { id } });

/** `showMe`: others see who it is; otherwise the user is only counted. */
export const rsvp = (id: string, state: AnswerState, showMe: boolean) =>
  ask(Answered, { path: "/svc/event-rsvp", fields: { id, state, showMe } });

const InvitablePerson = v.object({ handle: v.string(), name: text, invited: flag });
export type InvitablePerson = v.InferOutput<typeof InvitablePerson>;
export const invitable = (id: string) =>
  ask(v.object({ people: rowsIfAny(InvitablePerson, "handle") }), {
    path: "/svc/event-invitable",
    fields: { id },
  });

export const invite = (id: string, handles: readonly string[]) =>
  ask(outcome({ sent: number }), { path: "/svc/event-invite", fields: { id, handles } });

const Invitation = orderly(v.object({ ...EventFields, from: record({ name: text, handle: v.string() }) }));
export type Invitation = v.InferOutput<typeof Invitation>;
export const myInvites = () =>
  ask(v.object({ items: rowsIfAny(Invitation) }), { path: "/svc/event-invites", fields: {} });

export const dismissInvite = (id: string) =>
  ask(AnyReply, { path: "/svc/event-invite-dismiss", fields: { id } });

/** `friendsN`: how many go, the named ones among them. */
const FriendsEvent = orderly(
  v.object({ ...EventFields, friends: listOf(v.object({ handle: v.string() }), "handle"), friendsN: number }),
);
export type FriendsEvent = v.InferOutput<typeof FriendsEvent>;
export const friends = () =>
  ask(v.object({ items: rowsIfAny(FriendsEvent) }), { path: "/svc/events-friends", fields: {} });

const TalkItem = v.object({
  id: idText,
  author: v.object({ handle: v.string(), name: text }),
  at: momentMs,
  body: textOrEmpty,
  canDelete: flag,
});
export type TalkItem = v.InferOutput<typeof TalkItem>;
export const talk = (id: string) =>
  ask(v.object({ items: inTheirOrder(rowsIfAny(TalkItem)) }), { path: "/svc/event-talk", fields: { id } });

/** The server takes a `clientId` once. */
export const talkPost = (id: string, body: string, clientId: string, as: Person) =>
  ask(outcome({}), { path: "/svc/event-talk-post", fields: { id, body, clientId }, as });

export const talkDelete = (commentId: string) =>
  removal(ask(AnyReply, { path: "/svc/event-talk-delete", fields: { commentId } }));

export const errText = errorTexts({ net: "ev_load_failed", ended: "ev_rsvp_ended" }, "ev_load_failed");

/** Why an answer was not taken. */
export const rsvpFailText = errorTexts(
  {
    net: "ev_rsvp_net",
    ended: "ev_rsvp_ended",
    rsvp_cap: ({ cap }) => t("ev_rsvp_cap", { n: String(cap ?? "") }),
    not_found: "ev_rsvp_gone",
    login_required: "ev_rsvp_provider",
    "no identity": "ev_rsvp_login",
  },
  "ev_err_other",
);

/** Why an event was not announced. */
export const createFailText = errorTexts(
  {
    net: "ev_err_net",
    login_required: "ev_err_login",
    day_cap: ({ cap }) => t("ev_err_day_cap", { n: String(cap ?? "") }),
    future_cap: ({ cap }) => t("ev_err_future_cap", { n: String(cap ?? "") }),
    title_required: "ev_err_title",
    bad_start: "ev_err_past",
  },
  "ev_err_other",
);

/** Why a message to the discussion was not taken. */
export const talkFailText = errorTexts(
  {
    net: "ev_err_net",
    handle_required: "ev_talk_need_handle",
    day_cap: "ev_talk_cap",
    event_cap: "ev_talk_cap",
    ended: "ev_rsvp_ended",
  },
  "ev_err_other",
);

/** Why people were not invited. */
export const inviteFailText = errorTexts(
  { invite_cap: "ev_inv_cap", ended: "ev_rsvp_ended" },
  "ev_err_other",
);
