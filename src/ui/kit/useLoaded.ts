import { useEffect, useState } from "react";
import { createLoadTimes, type Loadable, type LoadTimes } from "../../core/screens/loadTimes";
import { useSource } from "../../core/screens/useSource";
import type { Readable } from "../../core/state/state";
import { useIsSheetOpen, useIsSheetSeen } from "./sheetGround";

/** What a screen shows of the server, a `createLoader`, `createPages` or `createForm`, loaded when it is time. */
export function useLoaded<T>(thing: Loadable & Readable<T>, times: LoadTimes = {}): T {
  const isOpen = useIsSheetOpen();
  const isSeen = useIsSheetSeen();
  const [loads] = useState(() => createLoadTimes(thing, times));
  useEffect(() => (isOpen ? loads.open() : undefined), [loads, isOpen]);
  useEffect(() => (isSeen ? loads.repeat() : undefined), [loads, isSeen]);
  return useSource(thing);
}
