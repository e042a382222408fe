import { useEffect } from "react";
import { t } from "../../i18n/engine";
import { useNav } from "../../navigation/NavContext";
import { backKey } from "../../platform/backKey";
import { showNote } from "../../ui/kit/note";
import * as drive from "./drive";
import * as layout from "./layout";

const SECOND_PRESS_MS = 3000;

/** The back key where no sheet, menu or search takes it: a second press leaves the app, and a trip goes on. */
export function useBackOnMap(): void {
  const { stack, drawerOpen } = useNav();
  const isOnMap = stack.length === 0 && !drawerOpen;
  useEffect(() => {
    if (!isOnMap) return;
    let pressedAt = 0;
    return backKey.onBack(() => {
      const { running } = drive.read();
      const { hudPos } = layout.read();
      const now = Date.now();
      if (running && hudPos > 0) {
        layout.lay({ hudPos: hudPos - 1 });
        pressedAt = 0;
      } else if (Math.abs(now - pressedAt) < SECOND_PRESS_MS) backKey.leaveApp();
      else {
        pressedAt = now;
        showNote(t(running ? "back_exit_hint" : "back_exit_hint_idle"));
      }
      return true;
    }, true);
  }, [isOnMap]);
}
