// One conversation: what was said, and what the user wrote that is still on its way.
import { createAccountState } from "../../core/accountState";
import { derive } from "../../core/derive";
import { createLoader } from "../../core/loaded";
import { failed } from "../../core/server";
import { createState, type Source } from "../../core/state";
import { appState } from "../../platform/appState";
import { notifications } from "../../platform/notifications";
import { type Message, markRead, messages, notificationOf } from "./api";
import { type OutboxEntry, onDelivered, outbox } from "./outbox";
import { pollUnread } from "./unread";

/** A message as the conversation shows it. */
export interface Bubble {
  key: string;
  message: Message;
  /** The server has not taken it yet. */
  isWaiting: boolean;
}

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

/**
 * What was said, oldest first, then what waits: it will arrive last, whatever the phone's clock said when it was
 * written.
 */
export function bubblesOf(said: readonly Message[], waiting: readonly OutboxEntry[]): Bubble[] {
  const inOrder = said.toSorted((a, b) => (a.created_at ?? 0) - (b.created_at ?? 0));
  return [
    ...inOrder.map((message) => ({ key: message.id, message, isWaiting: false })),
    ...waiting.map(({ id, at, what: { body, pt } }) => ({
      key: id,
      isWaiting: true,
      message: {
        id,
        mine: true,
        body: body ?? undefined,
        pt: pt ?? undefined,
        created_at: at,
        deleted: false,
      },
    })),
  ];
}

export interface Conversation extends Source<{ isFresh: boolean }> {
  bubbles: Source<readonly Bubble[]>;
  load(): Promise<void>;
  /** Shows what the server took meanwhile; gives the function that ends it. */
  follow(): () => void;
}

export function createConversation(threadId: string): Conversation {
  let readUpTo: string | undefined;
  async function tellRead(newest: string | undefined): Promise<void> {
    // The network may bring messages while nobody looks.
    if (newest === readUpTo || appState.current() !== "active") return;
    if (failed(await markRead(threadId))) return;
    readUpTo = newest;
    void notifications.dismiss(notificationOf(threadId)).catch(() => {});
    void pollUnread();
  }

  const list = createLoader<{ said: readonly Message[] }>({
    async ask() {
      const reply = await messages(threadId);
      if (failed(reply)) return reply;
      const all = reply.messages ?? [];
      void tellRead(all.findLast(({ mine }) => !mine)?.id);
      return { said: all };
    },
    join: (shown, { said }) => ({ said: renewed(shown?.said ?? [], said) }),
  });
  /** What the server took, and no list holds yet. */
  const delivered = createState<readonly Message[]>([]);
  const said = derive([list, delivered], ({ value }, fresh) => {
    const listed = value?.said ?? [];
    const missing = fresh.filter(({ id }) => !listed.some((message) => message.id === id));
    return missing.length > 0 ? [...listed, ...missing] : listed;
  });
  const waiting = derive([outbox], (all) => all.filter(({ what }) => what.thread_id === threadId));
  return {
    read: list.read,
    onChange: list.onChange,
    load: list.load,
    bubbles: derive([said, waiting], bubblesOf),
    follow: () =>
      onDelivered(({ thread_id, message }) => {
        if (thread_id === threadId && message) delivered.set([...delivered.read(), message]);
      }),
  };
}

const drafts = createAccountState<Readonly<Record<string, string>>>({});

/** What the user began to write in a conversation: it waits there, whatever else they read meanwhile. */
export const draftIn = (threadId: string): string => drafts.read()[threadId] ?? "";
export const keepDraft = (threadId: string, text: string): void =>
  drafts.set({ ...drafts.read(), [threadId]: text });
