// What the user wrote and the server has not taken yet. It outlives the app, and goes out in the order in which it
// was written: a correction never arrives before what it corrects.
import * as v from "valibot";
import { createSendLater, type Waiting } from "../../core/asking/sendLater";
import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import { onEarth, text } from "../../core/checked";
import { KEYS } from "../../core/config";
import { derive } from "../../core/state/derive";
import { createListeners } from "../../core/state/listeners";
import { isSame, whoActs } from "../../core/who/identity";
import { isOwn } from "../../core/who/senders";
import { type Message, type Point, send } from "./api";

const Written = v.object({
  thread_id: v.string(),
  body: v.nullable(v.string()),
  pt: v.nullable(v.object({ ...onEarth, poi: text })),
});
type Written = v.InferOutput<typeof Written>;
export type OutboxEntry = Waiting<Written>;

/** Such a message will never be taken. After any other refusal it may be: a closed conversation can open again. */
const FINAL = ["not_found", "empty", "bad_body", "dm_disabled", "expired", "ctx_off"];
/** Whether a message that met this refusal waits for another try. */
export const staysWaiting = (reply: Refusal): boolean => !isAnswer(reply) || !FINAL.includes(reply.error);

export interface Delivered {
  thread_id: string;
  /** Under which it waited. */
  client_id: string;
  /** As it stands on the server. */
  message: Message;
}
const delivered = createListeners<Delivered>();
/** Told of each message that the server took. */
export const onDelivered = delivered.add;

const line = createSendLater({
  key: KEYS.dmOutbox,
  what: Written,
  threadOf: ({ thread_id }) => thread_id,
  isFinal: (error) => FINAL.includes(error),
  async send({ id, what }, as) {
    const reply = await send({ ...what, client_id: id }, as);
    // Somebody else may read the same conversation by now.
    if (!failed(reply) && isSame(as, whoActs())) {
      const { thread_id } = what;
      delivered.tell({ thread_id, client_id: id, message: reply.message });
    }
    return reply;
  },
});

export const { start, sendAll: retryOutbox } = line;
/** What waits of who uses the app now, in its order. Nobody else sees it. */
export const outbox = derive([line.waiting.source, isOwn], (all, isTheirs) =>
  all.filter(({ by }) => isTheirs(by)),
);

/** Gives what came of the first try. What failed then is tried again by itself, unless it never can be taken. */
export const sendMsg = (thread_id: string, body: string | null, pt: Point | null = null) =>
  line.add({ thread_id, body, pt });

/** Takes back what who uses the app now wrote; with a conversation only what would go there. */
export function dropUnsent(thread_id?: string): Promise<void> {
  const isTheirs = isOwn.read();
  return line.drop(({ by, what }) => isTheirs(by) && (!thread_id || what.thread_id === thread_id));
}
