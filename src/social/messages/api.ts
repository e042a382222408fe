// Conversations between two people, each about something: a place, an event, a business, an accepted contact
// request or a listing.
import * as v from "valibot";
import { ask, removal } from "../../core/asking/server";
import {
  AnyReply,
  flag,
  idIfAny,
  idText,
  momentMs,
  number,
  onEarth,
  record,
  rowsIfAny,
  text,
  textOrNumber,
} from "../../core/checked";
import type { Person } from "../../core/who/identity";

export type ContextKind = "place" | "event" | "biz" | "spec" | "listing";

/** What a conversation is about. */
export interface DmContext {
  ctx_kind: ContextKind;
  ctx_id: string;
}

const ThreadRow = v.object({
  id: idText,
  peer_name: text,
  ctx_title: text,
  ctx_kind: text,
  ctx_id: idIfAny,
  /** "open", "request" while the first message waits for an answer, "declined" or "expired". */
  status: text,
  /** "initiator" or "recipient". */
  role: text,
  unread: flag,
  last_preview: text,
  last_at: textOrNumber,
  /** Of a request: its number, and when it closes or closed. */
  no: textOrNumber,
  expires_at: textOrNumber,
});
export type ThreadRow = v.InferOutput<typeof ThreadRow>;

/** A place on the map to send. */
export interface Point {
  lat: number;
  lon: number;
  /** What it is called. */
  poi?: string | undefined;
}

const orNowhere = (degrees: v.GenericSchema<unknown, number>) => v.fallback(v.optional(degrees), undefined);

const Message = v.object({
  id: idText,
  mine: flag,
  body: text,
  /** Somebody's phone may have sent one that lies nowhere. */
  pt: record({ lat: orNowhere(onEarth.lat), lon: orNowhere(onEarth.lon), poi: text }),
  created_at: momentMs,
  deleted: flag,
});
export type Message = v.InferOutput<typeof Message>;

export const open = (context: DmContext) =>
  ask(v.object({ thread: v.fallback(v.optional(ThreadRow), undefined) }), {
    path: "/svc/inq-open",
    fields: context,
  });

export const threads = () =>
  ask(v.object({ threads: rowsIfAny(ThreadRow) }), { path: "/svc/inq-threads", identified: true });

export const messages = (thread_id: string) =>
  ask(v.object({ messages: rowsIfAny(Message) }), {
    path: "/svc/inq-messages",
    query: { thread_id },
    identified: true,
  });

/** A message that is sent again has the same `client_id`, and the server takes it once. */
export interface MessageToSend {
  thread_id: string;
  client_id: string;
  body: string | null;
  pt: Point | null;
}

export const send = (message: MessageToSend, as: Person) =>
  ask(v.object({ message: Message }), { path: "/svc/inq-send", fields: message, as });

export const markRead = (thread_id: string) =>
  ask(AnyReply, { path: "/svc/inq-read", fields: { thread_id } });

export type ThreadAction = "accept" | "decline" | "hide" | "block" | "unblock";

export const action = (thread_id: string, its: ThreadAction) =>
  ask(AnyReply, { path: "/svc/inq-action", fields: { thread_id, action: its } });

export const deleteMsg = (message_id: string) =>
  removal(ask(AnyReply, { path: "/svc/inq-delete-msg", fields: { message_id } }));

export const report = (message_id: string, reason: "spam" | "abuse" | "other") =>
  ask(AnyReply, { path: "/svc/inq-report", fields: { message_id, reason } });

/** Whether strangers may write to the user. */
export const getSettings = () =>
  ask(v.object({ accept_requests: flag }), { path: "/svc/inq-settings", identified: true });

export const setSettings = (on: boolean) =>
  ask(AnyReply, { path: "/svc/inq-settings", fields: { accept_requests: on ? 1 : 0 } });

export const unreadCount = () =>
  ask(v.object({ ok: flag, n: number }), { path: "/svc/inq-unread", identified: true });

/** The id of the notification that tells of a conversation's newest message. */
export const notificationOf = (thread_id: string): string => `dm_${thread_id}`;
