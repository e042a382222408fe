import { useEffect, useState } from "react";
import { t } from "../../i18n/engine";
import type { Said } from "./press";
import { useIsSheetOpen } from "./sheetGround";

/** For a field that is shown anew: says so when something got through although the user was told that it did not. */
export function useBegin(writing: { begin(): Promise<boolean> }): Said | null {
  const isOpen = useIsSheetOpen();
  const [isOut, setOut] = useState(false);
  useEffect(() => {
    if (isOpen) void writing.begin().then(setOut);
  }, [writing, isOpen]);
  return isOut ? { text: t("sent_after_all"), tone: "good" } : null;
}
