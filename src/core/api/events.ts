// Events that people hold at places.
import * as v from "valibot";
import { as, flag, listOf, number, text } from "../checked";
import { ask, askFully } from "./identity";
import { get } from "./transport";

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
  get("/events-box", { bbox: [s, w, n, e].map((edge) => edge.toFixed(3)).join(",") }).then(as(Events));

/** Those at most `r` kilometres away. */
export const eventsNear = (lat: number, lon: number, r: number, scope?: string) =>
  get("/events-near", { lat: lat.toFixed(4), lon: lon.toFixed(4), r, scope }).then(as(Events));

/** "day_cap" and "future_cap" come with the cap. */
const CreateReply = v.object({ ok: flag, exists: flag, pending: flag, error: text, cap: number });

export const eventCreate = (event: object) => askFully("/svc/event-create", event).then(as(CreateReply));

/** `series`: every event that repeats this one. */
export const eventCancel = (id: string, series = false) =>
  askFully("/svc/event-cancel", { id, series }).then(as(v.object({ error: text })));

export const eventDelete = (id: string, series = false) =>
  askFully("/svc/event-delete", { id, series }).then(as(v.object({ error: text })));

export const eventsMine = () => ask("/svc/events-mine").then(as(Events));
