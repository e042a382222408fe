// How many messages wait to be read.

import { failed } from "../../core/asking/server";
import { INQ_ENABLED, KEYS } from "../../core/config";
import { peek, readIdentity } from "../../core/kept/storage";
import { createLoader } from "../../core/screens/loaded";
import { createLoadTimes } from "../../core/screens/loadTimes";
import { derive } from "../../core/state/derive";
import { createState, type Source } from "../../core/state/state";
import { appState } from "../../platform/appState";
import { unreadCount } from "./api";
import { retryOutbox, start } from "./outbox";

const POLL_MS = 60_000;

const count = createLoader<{ n: number }>({
  async ask() {
    await readIdentity();
    if (!INQ_ENABLED || !peek(KEYS.ticket)) return { n: 0 };
    const reply = await unreadCount();
    if (failed(reply)) return reply;
    // What waits may go, too, now that the server answers.
    void retryOutbox();
    return reply.ok ? { n: reply.n ?? 0 } : { error: "bad_json" };
  },
});

/** After a failure it is still what the server said last. */
export const unread = derive([count], ({ value }) => value?.n ?? 0);

export const pollUnread = count.load;

const arrived = createState(0);
/** Another value whenever a message may have come: an open conversation shows it at once. */
export const arrivals: Source<number> = arrived;

/** The phone was told of something, or could not be. */
export const hearNews = (): void => arrived.set(arrived.read() + 1);

/**
 * Asks once a minute while the app is in front, and sends what waits. For the interface alone; gives the function that
 * ends it.
 */
export function follow(): () => void {
  if (!INQ_ENABLED) return () => {};
  const times = createLoadTimes(count, { everyMs: POLL_MS, changes: arrivals });
  const ends = [
    start(),
    // Nobody tells the screens of what comes while the app is hidden.
    appState.onChange((state) => state === "active" && hearNews()),
    times.open(),
    times.repeat(),
  ];
  return () => {
    for (const end of ends) end();
  };
}
