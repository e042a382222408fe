import { useEffect, useEffectEvent, useState } from "react";
import { failed, type Reply } from "../core/server";
import { useIsSheetOpen } from "../ui/kit";

export interface Loaded<T> {
  /** Null until it has come. */
  value: T | null;
  hasFailed: boolean;
}

const WAITING = { value: null, hasFailed: false };

/** What the server says for a screen: asked when it first opens, and after a failure when it opens again. */
export function useLoadedOnce<T>(load: () => Promise<Reply<T> | null>): Loaded<T> {
  const isOpen = useIsSheetOpen();
  const [loaded, setLoaded] = useState<Loaded<T>>(WAITING);
  const begin = useEffectEvent(async () => {
    if (loaded.value !== null) return;
    setLoaded(WAITING);
    const reply = await load();
    const value = reply && !failed(reply) ? reply : null;
    // A request that was given up on may still bring it.
    setLoaded((now) => (now.value === null ? { value, hasFailed: value === null } : now));
  });
  useEffect(() => {
    if (isOpen) void begin();
  }, [isOpen]);
  return loaded;
}
