// Messages to a phone name only a kind and ids. What they are about is asked for when they are shown.
import * as v from "valibot";
import { ask } from "../../core/asking/server";
import { flag, listOf, number, record, recordOf, text, textOrNumber } from "../../core/checked";
import { uiLang } from "../../core/language";

/** On their way numbers become texts. */
const count = v.pipe(
  textOrNumber,
  v.transform((given) => {
    const its = given === "" || given === undefined ? Number.NaN : Number(given);
    return Number.isFinite(its) ? its : undefined;
  }),
);

export const PushData = v.object({
  kind: text,
  thread_id: text,
  /** How many messages wait to be read. */
  badge: count,
  event_id: text,
  campaign_id: text,
  /** What became of a campaign: "ok" or "no". */
  act: text,
  /** Whose week it sums up: "biz" for who advertises, else a driver's. */
  v: text,
  /** Of a question: its number, what goes back with the answer, and the name of its buttons. */
  n: count,
  c: text,
  cat: text,
  /** A page to open. */
  u: text,
  /** The app itself showed it. */
  _local: flag,
});
export type PushData = v.InferOutput<typeof PushData>;

export const pushPeek = (thread_id: string) =>
  ask(v.object({ ok: flag, name: text, text }), { path: "/svc/push-peek", fields: { thread_id } });

export const eventPeek = (event_id: string) =>
  ask(
    v.object({
      ok: flag,
      title: text,
      startsAt: number,
      tz: text,
      from: record({ name: text, handle: text }),
    }),
    { path: "/svc/event-peek", fields: { event_id } },
  );

export const digestPeek = (of: "drv" | "biz") =>
  ask(v.object({ ok: flag, nums: v.fallback(v.optional(recordOf(v.number())), undefined) }), {
    path: "/svc/digest-peek",
    fields: { v: of },
  });

export const fbPeek = (kind: string, n: number | undefined) =>
  ask(v.object({ ok: flag, title: text, body: text, buttons: listOf(v.pipe(v.string(), v.nonEmpty())) }), {
    path: "/svc/fb-peek",
    fields: { kind, n, l: uiLang() },
  });

/** `a`: which of the buttons, from 1 on. `pts`: it was worth a point. */
export const fbAct = (answer: { c: string; n: number; a: number }) =>
  ask(v.object({ ok: flag, pts: flag }), { path: "/svc/fb-act", fields: { ...answer, l: uiLang() } });
