// Ways into a conversation.
import { failed } from "../../core/asking/server";
import { t } from "../../i18n/engine";
import { type ThreadOpen, threadHandoff } from "../../navigation/handoff";
import type { ScreenStack } from "../../navigation/screenStack";
import { type ThreadRow, threads } from "./api";

type Nav = Pick<ScreenStack, "open">;

/** Whom or what it is with. */
export const titleOf = ({ peer_name, ctx_title }: ThreadRow, other = ""): string =>
  peer_name || ctx_title || other || t("dm_title");

/** `more`: what its opener knows besides. */
export function openThread(nav: Nav, thread: ThreadRow, more: Partial<ThreadOpen> = {}): void {
  const { id, status, role, ctx_kind, ctx_id, no, expires_at } = thread;
  threadHandoff.set({
    threadId: id,
    status: status ?? null,
    role: role ?? null,
    ctxKind: ctx_kind ?? null,
    ctxId: ctx_id ?? null,
    no: no ?? null,
    expiresAt: expires_at ?? null,
    ...more,
    title: titleOf(thread, more.title),
  });
  nav.open("dmthread");
}

/** For who knows only its id, such as a link; null where it cannot be found. */
export async function findThread(threadId: string): Promise<ThreadRow | null> {
  const reply = await threads();
  return (!failed(reply) && reply.threads?.find(({ id }) => id === threadId)) || null;
}

/** What cannot be found may still stand in the inbox a moment later. */
export function openFound(nav: Nav, thread: ThreadRow | null): void {
  if (thread) openThread(nav, thread);
  else nav.open("dm");
}
