import { useEffect, useState } from "react";
import { t } from "../../i18n/engine";
import type { Said } from "./press";
import { useIsSheetOpen } from "./sheetGround";

/**
 * For a field that is shown anew: says so when something got through although the user was told that it did not. Then
 * `onOut` puts right what else the screen says.
 */
export function useBegin(writing: { begin(): Promise<boolean> }, onOut?: () => void): Said | null {
  const isOpen = useIsSheetOpen();
  const [isOut, setOut] = useState(false);
  useEffect(() => {
    if (!isOpen) return;
    void writing.begin().then((isNowOut) => {
      setOut(isNowOut);
      if (isNowOut) onOut?.();
    });
  }, [writing, isOpen, onOut]);
  return isOut ? { text: t("sent_after_all"), tone: "good" } : null;
}
