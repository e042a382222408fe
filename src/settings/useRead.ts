import { useEffect, useEffectEvent, useState } from "react";

/** Whether what a screen shows was read from the phone, so that it does not begin with what nobody chose. */
export function useRead(read: () => Promise<unknown>): boolean {
  const [isRead, setRead] = useState(false);
  const begin = useEffectEvent(() => void read().then(() => setRead(true)));
  useEffect(() => begin(), []);
  return isRead;
}
