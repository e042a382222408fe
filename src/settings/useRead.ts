import { startTransition, useEffect, useEffectEvent, useState } from "react";

/**
 * Whether what a screen shows was read from the phone, so that it does not begin with what nobody chose. What
 * it shows then is drawn in small steps.
 */
export function useRead(read: () => Promise<unknown>): boolean {
  const [isRead, setRead] = useState(false);
  const begin = useEffectEvent(() => void read().then(() => startTransition(() => setRead(true))));
  useEffect(() => begin(), []);
  return isRead;
}
