import { useCallback } from "react";
import { useInFront } from "../../platform/inFront";
import { useIsSheetOpen } from "./sheetGround";

/** The time in whole steps, for what counts down on a screen. It stands still while the sheet is closed. */
export function useNow(stepMs: number): number {
  const isOpen = useIsSheetOpen();
  const follow = useCallback(
    (listener: () => void) => {
      const timer = isOpen ? setInterval(listener, stepMs) : undefined;
      return () => clearInterval(timer);
    },
    [isOpen, stepMs],
  );
  return useInFront(follow, () => Math.floor(Date.now() / stepMs) * stepMs);
}
