import { useCallback, useEffect, useRef, useState } from "react";

export interface Opening<T> {
  isOpen: boolean;
  /** What it was last opened with: it stays while the sheet goes away. */
  value: T | null;
  /** Each opening has its own, also with the same value. */
  count: number;
}

/** For a sheet that is open while it is given something to show. */
export function useOpening<T>(given: T | null): Opening<T> {
  const [opening, setOpening] = useState<Opening<T>>({ isOpen: false, value: null, count: 0 });
  if (given === null) {
    if (opening.isOpen) setOpening({ ...opening, isOpen: false });
  } else if (!opening.isOpen || opening.value !== given) {
    setOpening({ isOpen: true, value: given, count: opening.count + 1 });
  }
  return opening;
}

/** Whether the component is still there, for an answer that comes late: what was opened since is not its own. */
export function useIsThere(): () => boolean {
  const isThere = useRef(false);
  useEffect(() => {
    isThere.current = true;
    return () => {
      isThere.current = false;
    };
  }, []);
  return useCallback(() => isThere.current, []);
}
