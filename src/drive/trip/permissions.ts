// What a trip has to be allowed to do, and how the user is asked.
import { KEYS } from "../../core/config";
import { get, set } from "../../core/kept/storage";
import { caught } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { t } from "../../i18n/engine";
import { device } from "../../platform/device";
import { location } from "../../platform/location";
import type { LocationPermission } from "../../platform/location.types";
import { notifications } from "../../platform/notifications";
import { showDialog } from "../../ui/kit/showDialog";

export interface PermissionResult {
  foreground: boolean;
  background: boolean;
  /** What to show the user; empty when nothing is wrong. */
  problem: string;
}

/** From this version on Android asks before an app may notify. */
const NOTIFICATIONS_ASKED_FROM = 33;

/** A phone that gives no answer allows nothing. */
const isGranted = (answer: ReturnType<LocationPermission["get"]>): Promise<boolean> =>
  answer.then(
    ({ granted }) => granted,
    () => false,
  );

/**
 * Whether the user agreed to positions being collected while the app is closed. The app shops require
 * that this is told before the system asks; it is told once.
 */
async function bgDisclosureAccepted(): Promise<boolean> {
  const stored = await get(KEYS.backgroundDisclosed);
  if (stored === "yes" || stored === "no") return stored === "yes";
  const isAccepted = await new Promise<boolean>((resolve) => {
    showDialog(t("bg_disc_title"), t("bg_disc_body"), [
      { text: t("bg_disc_later"), style: "cancel", onPress: () => resolve(false) },
      { text: t("bg_disc_ok"), onPress: () => resolve(true) },
    ]);
  });
  await set(KEYS.backgroundDisclosed, isAccepted ? "yes" : "no");
  note(`раскрытие фона: ${isAccepted ? "продолжить" : "не сейчас"}`);
  return isAccepted;
}

/** A trip shows a notification as long as it runs. Whether it may is asked once. */
async function ensureNotifications(): Promise<void> {
  try {
    if (device.apiLevel() < NOTIFICATIONS_ASKED_FROM) return;
    if ((await notifications.permission()).granted || (await get(KEYS.notificationsAsked))) return;
    await set(KEYS.notificationsAsked, "1");
    const { granted, status } = await notifications.requestPermission();
    note(granted ? "уведомления разрешены" : `уведомления не разрешены (${status}), больше не спрашиваю`);
  } catch (error) {
    caught("tracking.ensureNotifications")(error);
  }
}

/** Asks for what is missing. Positions in the background are asked for only when told to. */
export async function ensurePermissions(askBackground = false): Promise<PermissionResult> {
  if (!(await isGranted(location.foreground.request())))
    return { foreground: false, background: false, problem: t("perm_no_geo") };
  let background = await isGranted(location.background.get());
  if (!background && askBackground && (await bgDisclosureAccepted()))
    background = await isGranted(location.background.request());
  await ensureNotifications();
  return { foreground: true, background, problem: "" };
}
