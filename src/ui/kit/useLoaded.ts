import { useContext, useEffect, useState } from "react";
import { createLoadTimes, type Loadable, type LoadTimes } from "../../core/loadTimes";
import type { Readable } from "../../core/state";
import { useSource } from "../../core/useSource";
import { SheetContext } from "./sheetGround";

/** What a screen shows of the server, a `createLoader`, `createPages` or `createForm`, loaded when it is time. */
export function useLoaded<T>(thing: Loadable & Readable<T>, times: LoadTimes = {}): T {
  const { isOpen, isInFront } = useContext(SheetContext);
  const [loads] = useState(() => createLoadTimes(thing, times));
  const isSeen = isOpen && isInFront;
  useEffect(() => (isOpen ? loads.open() : undefined), [loads, isOpen]);
  useEffect(() => (isSeen ? loads.repeat() : undefined), [loads, isSeen]);
  return useSource(thing);
}
