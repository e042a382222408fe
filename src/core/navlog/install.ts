// Brings the journal up in a script context: tells how the last run ended, notes the app's way in and
// out of the foreground, and finds the occasions for an upload.
import { appState } from "../../platform/appState";
import { network } from "../../platform/network";
import { KEYS } from "../config";
import * as storage from "../kept/storage";
import { gc } from "./dayFiles";
import { flush, onWrite, record, versionText } from "./record";
import { isUnmetered, trySend } from "./upload";

let isInstalled = false;
let isArmed = false;

async function begin(): Promise<void> {
  if ((await storage.get(KEYS.navlogAlive)) === "1") {
    const note = "прошлый запуск не ушёл в фон штатно - подозрение на падение/выгрузку";
    record("session_dirty_exit", { note });
  }
  isArmed = true;
  await storage.set(KEYS.navlogAlive, "1");
  record("session_start", { v: versionText });
  gc();
  // With the first write, a moment later, all that waits is uploaded: the screens come first.
}

/** A second call does nothing. */
export function install(): void {
  if (isInstalled) return;
  isInstalled = true;
  void begin();
  onWrite(() => void trySend());
  appState.onChange((state) => {
    record("app_state", { state });
    if (state === "active") {
      void trySend();
      return;
    }
    // From now on the phone runs no timers, and may end the app at any moment.
    flush();
    if (isArmed) void storage.set(KEYS.navlogAlive, "0");
  });
  try {
    network.onChange((report) => {
      if (report.isConnected && isUnmetered(report)) void trySend(true);
    });
  } catch {
    // The other occasions remain.
  }
}
