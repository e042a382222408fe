import { useEffect, useEffectEvent } from "react";
import { backKey } from "../../platform/backKey";

/** Takes the back key while `isOpen`. It keeps its turn when `onBack` changes: what opened last closes first. */
export function useBack(isOpen: boolean, onBack: () => void): void {
  const answer = useEffectEvent(onBack);
  useEffect(() => {
    if (!isOpen) return;
    return backKey.onBack(() => {
      answer();
      return true;
    });
  }, [isOpen]);
}
