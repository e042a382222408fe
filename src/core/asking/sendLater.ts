// For what must reach the server although nobody waits for it: it is stored first and sent later, in order, with the
// same id at each try, and under the name of who did it. `smallNews.ts` is for small marks that may be lost.
import * as v from "valibot";
import { appState } from "../../platform/appState";
import { entriesOf } from "../checked";
import { createIds } from "../ids";
import { type Stored, stored } from "../kept/stored";
import { createLine } from "../line";
import * as account from "../who/account";
import { hasExpired } from "../who/expired";
import type { Person } from "../who/identity";
import { forgetIdle, onRenewed, remember, senderOf, takeOver } from "../who/senders";
import { createPatience } from "./patience";
import { isAnswer, isFinal as isLastWord, type Reply } from "./server";

export interface Waiting<What> {
  readonly id: string;
  /** The tag of who did it. */
  readonly by: string;
  readonly at: number;
  readonly what: What;
  /** When the server first had its last word against it. */
  readonly refusedAt?: number | undefined;
}

interface Options<What, Answer> {
  /** The stored record of what waits. It has the traits "shared" and "waits". */
  key: string;
  what: v.GenericSchema<unknown, What>;
  /** What belongs together arrives in order: while one waits, later ones do. Without it all belongs together. */
  threadOf?(what: What): string;
  send(entry: Waiting<What>, as: Person): Promise<Reply<Answer>>;
  /** Whether the server's own word against it is the last. Without it `isFinal` of `server.ts` tells. */
  isFinal?(error: string): boolean;
  /** For so long the server may still change its last word. */
  refusedMaxMs?: number;
  /** For how long it is worth sending; without it for ever. */
  freshMs?(what: What): number;
}

export interface SendLater<What, Answer> {
  /** What waits, in its order. */
  waiting: Stored<readonly Waiting<What>[]>;
  /** Stores it and tries to send it; gives what came of the first try. */
  add(what: What): Promise<Reply<Answer>>;
  /** Takes back what was not sent yet. */
  drop(isIt: (one: Waiting<What>) => boolean): Promise<void>;
  /** Sends what waits; gives whether the server answered to the end. */
  sendAll(): Promise<boolean>;
  /** Sends it at every good occasion. For the interface alone; gives the function that ends it. */
  start(): () => void;
}

const AGAIN_MS = 15_000;

export function createSendLater<What, Answer extends object>({
  key,
  what: schema,
  threadOf = () => "",
  send,
  isFinal = (error) => isLastWord({ error }),
  refusedMaxMs = 0,
  freshMs = () => Number.POSITIVE_INFINITY,
}: Options<What, Answer>): SendLater<What, Answer> {
  const entry = v.object({
    id: v.string(),
    by: v.string(),
    at: v.number(),
    what: schema,
    refusedAt: v.optional(v.number()),
  });
  const waiting = stored<readonly Waiting<What>[]>(key, entriesOf(entry), []);
  const newId = createIds();
  const patience = createPatience(AGAIN_MS);
  const inTurn = createLine();
  /** What came of entries for whose first try somebody waits. */
  const outcomes = new Map<string, Reply<Answer>>();
  let stopWaiting = () => {};

  /** What this context added, until it saw the end of it. */
  const own = new Map<string, Waiting<What>>();

  async function drop(isIt: (one: Waiting<What>) => boolean): Promise<void> {
    for (const one of [...own.values()]) if (isIt(one)) own.delete(one.id);
    await waiting.change((all) => all.filter((one) => !isIt(one)));
  }

  /** Both script contexts write the record: one that wrote at the same time may have left out what the other added. */
  async function whole(): Promise<readonly Waiting<What>[]> {
    const all = await waiting.read();
    const lost = [...own.values()].filter(({ id }) => !all.some((one) => one.id === id));
    return lost.length > 0 ? waiting.change((now) => [...now, ...lost]) : all;
  }

  /** Whether the server may still take what it refused. */
  async function hasTime({ id, refusedAt = Date.now() }: Waiting<What>): Promise<boolean> {
    if (Date.now() - refusedAt >= refusedMaxMs) return false;
    await waiting.change((all) => {
      const isNoted = all.every((one) => one.id !== id || one.refusedAt !== undefined);
      return isNoted ? all : all.map((one) => (one.id === id ? { ...one, refusedAt } : one));
    });
    return true;
  }

  /** Gives the reason why it still waits. */
  async function trySending(one: Waiting<What>, sender: Person | null): Promise<string | undefined> {
    // In the future lies what was done before the clock was set back.
    const isStale = Date.now() - one.at > freshMs(one.what);
    if (!isStale) {
      const mayGo = sender && !hasExpired(sender);
      const reply = mayGo ? await send(one, sender) : ({ error: "login_required" } as Reply<Answer>);
      if (outcomes.has(one.id)) outcomes.set(one.id, reply);
      const { error } = reply;
      if (error !== undefined && !(isAnswer(reply) && isFinal(error) && !(await hasTime(one)))) return error;
    }
    await drop(({ id }) => id === one.id);
    return undefined;
  }

  async function pass(): Promise<{ hasAnswered: boolean; isBusy: boolean }> {
    const tried = new Set<string>();
    /** Threads of which one waits, and people who have to sign in first. */
    const held = new Set<string>();
    // Whoever has just done something is told why it waits.
    const isHeld = (one: Waiting<What>): boolean =>
      held.has(threadWith(one)) || (held.has(one.by) && !outcomes.has(one.id));
    let isBusy = false;
    const threadWith = ({ by, what }: Waiting<What>): string => `${by} ${threadOf(what)}`;
    for (;;) {
      // Read each time: the other script context sends, too, and the user may have taken something back.
      const next = (await whole()).find((one) => !tried.has(one.id) && !isHeld(one));
      if (!next) break;
      tried.add(next.id);
      const sender = await senderOf(next.by);
      const reason = sender === undefined ? "net" : await trySending(next, sender);
      if (reason === "net") return { hasAnswered: false, isBusy: true };
      if (!reason) continue;
      held.add(!sender || hasExpired(sender) ? next.by : threadWith(next));
      // Only a new sign-in helps there.
      isBusy ||= reason !== "login_required";
    }
    await forgetIdle();
    return { hasAnswered: true, isBusy };
  }

  let next: Promise<boolean> | undefined;
  function sendAll(): Promise<boolean> {
    next ??= inTurn(async () => {
      next = undefined;
      const { hasAnswered, isBusy } = await pass();
      patience.note(!isBusy);
      stopWaiting();
      if (isBusy) stopWaiting = patience.again(sendAll);
      return hasAnswered;
    });
    return next;
  }

  return {
    waiting,
    drop,
    sendAll,
    async add(what) {
      const by = await remember();
      const id = newId();
      const one = { id, by, at: Date.now(), what };
      outcomes.set(id, { error: "net" });
      own.set(id, one);
      await waiting.change((all) => [...all, one]);
      await sendAll();
      const outcome = outcomes.get(id) ?? { error: "net" };
      outcomes.delete(id);
      return outcome as Reply<Answer>;
    },
    start() {
      const sendNow = (): void => void sendAll();
      const ends = [
        appState.onChange((state) => state === "active" && sendNow()),
        account.onChange(() => void takeOver()),
        onRenewed(sendNow),
      ];
      void takeOver().then(sendAll);
      return () => {
        for (const end of ends) end();
      };
    },
  };
}
