import type { Source } from "../state/state";

const MINUTE_MS = 60_000;

/** The time in whole minutes, for what goes on being true while it is shown. */
export const minute: Source<number> = {
  read: () => Math.floor(Date.now() / MINUTE_MS),
  onChange(listener) {
    const timer = setInterval(() => listener(minute.read()), MINUTE_MS / 4);
    return () => clearInterval(timer);
  },
};
