// The user's conversations, as the inbox lists them.

import { failed } from "../../core/asking/server";
import { createLoader } from "../../core/screens/loaded";
import { type ThreadRow, threads } from "./api";
import { onDelivered } from "./outbox";
import { pollUnread } from "./unread";

/**
 * Each successful load also refreshes the unread count, without the list waiting for it. A failed
 * reply is passed on and leaves the count alone.
 */
export const threadList = createLoader<{ rows: readonly ThreadRow[] }>({
  async ask() {
    const reply = await threads();
    if (failed(reply)) return reply;
    void pollUnread();
    return { rows: reply.threads ?? [] };
  },
});

/** A stranger's first message, which the user has not answered. */
export const isRequest = ({ role, status }: Pick<ThreadRow, "role" | "status">): boolean =>
  role === "recipient" && status === "request";

// Subscribed once for the life of the module: a delivered message updates the preview and time of
// its row without asking the server again.
onDelivered(({ thread_id, message }) => {
  const withNewest = (row: ThreadRow): ThreadRow =>
    row.id === thread_id ? { ...row, last_preview: message.body, last_at: message.created_at } : row;
  threadList.add(({ rows }) => ({ rows: rows.map(withNewest) }));
});
