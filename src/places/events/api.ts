// Events that people hold at places.
import * as v from "valibot";
import { AnyRecord, flag, listOf, number } from "../../core/checked";
import { ask } from "../../core/server";

const EventRecord = v.looseObject({ id: v.string(), lat: number, lon: number });
const Events = v.object({ items: listOf(EventRecord) });

/** Degrees of latitude and longitude. */
export interface Box {
  s: number;
  w: number;
  n: number;
  e: number;
}

export const eventsBox = ({ s, w, n, e }: Box) =>
  ask(Events, {
    path: "/events-box",
    query: { bbox: [s, w, n, e].map((edge) => edge.toFixed(3)).join(",") },
  });

/** Those at most `r` kilometres away. */
export const eventsNear = (lat: number, lon: number, r: number, scope?: string) =>
  ask(Events, { path: "/events-near", query: { lat: lat.toFixed(4), lon: lon.toFixed(4), r, scope } });

/** "day_cap" and "future_cap" come with the cap. */
const CreateReply = v.object({ ok: flag, exists: flag, pending: flag, cap: number });

export const eventCreate = (event: object) => ask(CreateReply, { path: "/svc/event-create", fields: event });

/** `series`: every event that repeats this one. */
export const eventCancel = (id: string, series = false) =>
  ask(AnyRecord, { path: "/svc/event-cancel", fields: { id, series } });

export const eventDelete = (id: string, series = false) =>
  ask(AnyRecord, { path: "/svc/event-delete", fields: { id, series } });

export const eventsMine = () => ask(Events, { path: "/svc/events-mine", fields: {} });
