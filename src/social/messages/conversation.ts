// One conversation: what was said, and what the user wrote that is still on its way.

import { failed } from "../../core/asking/server";
import { mayBeBetween } from "../../core/asking/serverClock";
import { createLoader, type Loader } from "../../core/screens/loaded";
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { createAccountState } from "../../core/who/accountState";
import { appState } from "../../platform/appState";
import { notifications } from "../../platform/notifications";
import { type Message, markRead, messages, notificationOf } from "./api";
import { type Delivered, type OutboxEntry, onDelivered, outbox } from "./outbox";
import { pollUnread } from "./unread";

/** A message as the conversation shows it. */
export interface Bubble {
  key: string;
  message: Message;
  /** The server has not taken it yet. */
  isWaiting: boolean;
}

const NONE: readonly never[] = [];

const isAlike = (a: Message, b: Message): boolean => JSON.stringify(a) === JSON.stringify(b);

/** The newest list, made of the messages that are known already: rows that stay the same are not drawn anew. */
function renewed(known: readonly Message[], all: readonly Message[]): readonly Message[] {
  const byId = new Map(known.map((message) => [message.id, message]));
  const next = all.map((message) => {
    const old = byId.get(message.id);
    return old && isAlike(old, message) ? old : message;
  });
  return next.length === known.length && next.every((message, n) => message === known[n]) ? known : next;
}

const isThis = ({ at, what }: OutboxEntry, { mine, body, pt, created_at = 0 }: Message): boolean =>
  Boolean(mine) &&
  // People repeat themselves.
  mayBeBetween(created_at, at) &&
  (body ?? "") === (what.body ?? "") &&
  pt?.lat === what.pt?.lat &&
  pt?.lon === what.pt?.lon;

/** By the server's ids, what it took without being heard: such a message waits here, but is no longer on its way. */
function takenUnheard(
  said: readonly Message[],
  waiting: readonly OutboxEntry[],
): ReadonlyMap<string, string> {
  const taken = new Map<string, string>();
  for (const entry of waiting) {
    const its = said.find((message) => !taken.has(message.id) && isThis(entry, message));
    if (its) taken.set(its.id, entry.id);
  }
  return taken;
}

/**
 * What was said, oldest first, then what waits: it will arrive last, whatever the phone's clock said when it was
 * written.
 */
export function bubblesOf(
  said: readonly Message[],
  waiting: readonly OutboxEntry[],
  delivered: readonly Delivered[],
): Bubble[] {
  const fresh = delivered.map(({ message }) => message);
  const missing = fresh.filter(({ id }) => !said.some((message) => message.id === id));
  const unheard = waiting.filter(({ id }) => !delivered.some(({ client_id }) => client_id === id));
  const taken = takenUnheard(
    said.filter(({ id }) => !fresh.some((message) => message.id === id)),
    unheard,
  );
  const stillWaiting = unheard.filter(({ id }) => ![...taken.values()].includes(id));
  // A message stays the same row on its way from here to the server's list.
  const rowOf = (id: string): string =>
    delivered.find(({ message }) => message.id === id)?.client_id ?? taken.get(id) ?? id;
  return [
    ...[...said, ...missing]
      .sort((a, b) => (a.created_at ?? 0) - (b.created_at ?? 0))
      .map((message) => ({ key: rowOf(message.id), message, isWaiting: false })),
    ...stillWaiting.map(({ id, at, what: { body, pt } }) => ({
      key: id,
      message: {
        id,
        mine: true,
        body: body ?? undefined,
        pt: pt ?? undefined,
        created_at: at,
        deleted: false,
      },
      isWaiting: true,
    })),
  ];
}

/** The conversations before the user's eyes: while another one slides in there are two. */
const inSight = new Set<{ threadId: string }>();

/** Who reads a conversation sees what comes there without being told. */
export const isBeingRead = (threadId: string): boolean =>
  appState.current() === "active" && [...inSight].some((one) => one.threadId === threadId);

export interface Conversation extends Pick<Loader<unknown>, "load" | "read" | "onChange"> {
  bubbles: Source<readonly Bubble[]>;
  /** The user looks at it: what is there counts as read. Gives the function that ends it. */
  look(): () => void;
  /** Shows what the server took meanwhile; gives the function that ends it. */
  follow(): () => void;
}

export function createConversation(threadId: string): Conversation {
  // The server may call a conversation unread in which nobody has written yet.
  let told: string | null = null;
  async function tellRead(all: readonly Message[]): Promise<void> {
    const ids = all.flatMap(({ mine, id }) => (mine ? [] : id));
    const theirs = ids.sort().join();
    // Messages also come while nobody looks.
    if (theirs === told || !isBeingRead(threadId)) return;
    // Not behind the answer: by then it may tell of a message that nobody saw.
    void notifications.dismiss(notificationOf(threadId)).catch(() => {});
    if (failed(await markRead(threadId))) return;
    told = theirs;
    void pollUnread();
  }

  const list = createLoader<{ said: readonly Message[] }>({
    async ask() {
      const reply = await messages(threadId);
      if (failed(reply)) return reply;
      const all = reply.messages ?? [];
      void tellRead(all);
      return { said: all };
    },
    join: (shown, { said }) => ({ said: renewed(shown?.said ?? [], said) }),
  });
  const said = derive([list], ({ value }) => value?.said ?? NONE);
  const waiting = derive([outbox], (all) => all.filter(({ what }) => what.thread_id === threadId));
  const delivered = createState<readonly Delivered[]>([]);
  return {
    read: list.read,
    onChange: list.onChange,
    load: list.load,
    bubbles: derive([said, waiting, delivered], bubblesOf),
    look() {
      const its = { threadId };
      inSight.add(its);
      const { value } = list.read();
      if (value) void tellRead(value.said);
      return () => void inSight.delete(its);
    },
    follow: () =>
      onDelivered((one) => {
        if (one.thread_id === threadId) delivered.set([...delivered.read(), one]);
      }),
  };
}

const drafts = createAccountState<Readonly<Record<string, string>>>({});

/** What the user began to write in a conversation: it waits there, whatever else they read meanwhile. */
export const draftIn = (threadId: string): string => drafts.read()[threadId] ?? "";
export const keepDraft = (threadId: string, text: string): void =>
  drafts.set({ ...drafts.read(), [threadId]: text });
