import { useEffect, useEffectEvent } from "react";
import { backKey } from "../../platform/backKey";

/**
 * Hears the back key while `isOpen`; `onBack` answers whether it took the press. It keeps its turn when
 * `onBack` changes: what opened last is asked first.
 */
export function useBack(isOpen: boolean, onBack: () => boolean): void {
  const answer = useEffectEvent(onBack);
  useEffect(() => {
    if (!isOpen) return;
    return backKey.onBack(() => answer());
  }, [isOpen]);
}
