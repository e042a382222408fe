// Messages from the server to this phone: who is signed in gets them, under a token of the phone's own. What a
// message says and opens stands in `app/push/`.
import * as v from "valibot";
import { ask as askServer, failed } from "../core/asking/server";
import { AnyReply, flag } from "../core/checked";
import { KEYS } from "../core/config";
import { peek, warmUp } from "../core/kept/storage";
import { storedFlag } from "../core/kept/stored";
import { createLine } from "../core/line";
import { caught } from "../core/navlog/record";
import { t } from "../i18n/engine";
import { appState } from "../platform/appState";
import { device } from "../platform/device";
import { notifications } from "../platform/notifications";

export const PUSH_TASK = "qv-push-bg";
/** What this app makes of messages: the server sends older ones less. */
const CAPS = 4;
const MODEL_CHARS = 60;

/** Whether notifications show who writes, and what. */
const preview = storedFlag(KEYS.pushPreview, true);
export const previewShown = preview.source;
export const readPreview = preview.read;
export const setPreview = (on: boolean): void => void preview.write(on);

/** The phone's token still belongs to somebody who has left: whatever comes for it is not for who uses the app now. */
const stale = storedFlag(KEYS.pushStale);
export const isStale = stale.read;
/** Somebody has left whom the server can no longer be told of. */
export const leaveStale = (): Promise<void> => stale.write(true);

export async function setChannels(): Promise<void> {
  await notifications.setChannel("messages", t("push_channel_messages"));
  await notifications.setChannel("events", t("ev_title"));
}

const inTurn = createLine();

/** Only once: the next token is somebody else's. */
const dropStale = (): Promise<void> =>
  inTurn(async () => {
    if (!(await stale.read())) return;
    await notifications.deletePushToken();
    await stale.write(false);
  });

function model(): string | null {
  const names = [device.brand, device.model].map((ask) => {
    try {
      return ask();
    } catch {
      return undefined;
    }
  });
  return names.filter(Boolean).join(" ").slice(0, MODEL_CHARS) || null;
}

/** What was shown to one person is not for the next. */
export async function forgetShown(): Promise<void> {
  try {
    await Promise.all([
      notifications.setBadge(0),
      ...(await notifications.shown()).map(notifications.dismiss),
    ]);
  } catch (error) {
    caught("push.forgetShown")(error);
  }
}

/** Whose phone the server knows this to be. */
let registered: string | null = null;

async function tryToRegister(): Promise<void> {
  await warmUp();
  // What a sign-out without a network left undone comes first: later it would hit the next person's token.
  await dropStale();
  const ticket = peek(KEYS.ticket);
  // The program may have ended while somebody signed out.
  if (!ticket) return forgetShown();
  if (!(await notifications.permission()).granted) return;
  await setChannels();
  const token = await notifications.pushToken();
  if (!token) return;
  await notifications.startTask(PUSH_TASK).catch(() => {});
  const reply = await askServer(AnyReply, {
    path: "/svc/push-register",
    fields: { token, platform: "android", caps: CAPS, model: model() },
  });
  if (!failed(reply)) registered = ticket;
}

/** Asks nothing of the user, and does nothing for a guest. */
export const register = (): Promise<void> => tryToRegister().catch(() => {});

/** The server does not know yet that this is the user's phone, or still takes it for somebody else's. */
export const isRegistered = (): boolean => registered === peek(KEYS.ticket) && !stale.peek();

/** Asks the user, if that makes sense now; gives whether notifications are allowed. */
export async function ask(): Promise<boolean> {
  try {
    let { granted, canAskAgain } = await notifications.permission();
    if (!granted) {
      if (!canAskAgain || appState.current() !== "active") return false;
      ({ granted } = await notifications.requestPermission());
    }
    if (granted) void register();
    return granted;
  } catch (error) {
    caught("push.ask")(error);
    return false;
  }
}

/** The phone's user goes. To be called while the server still knows them. */
export async function unregister(): Promise<void> {
  if (!peek(KEYS.ticket)) return;
  try {
    registered = null;
    await stale.write(true);
    const token = await notifications.pushToken();
    await askServer(AnyReply, { path: "/svc/push-unregister", fields: { token } });
    await dropStale();
  } catch {
    // `register` makes up for it.
  }
}

const PushPrefs = v.object({ dm: flag, hs: flag, ev: flag, dig: flag });
/** What the user wants to hear of: messages, contact requests, events, the weekly summary. */
export type PushPrefs = v.InferOutput<typeof PushPrefs>;

export const getPrefs = () => askServer(PushPrefs, { path: "/svc/push-prefs", fields: {} });

export const setPrefs = (prefs: PushPrefs) => {
  const bits = Object.entries(prefs).flatMap(([name, on]) => (on === undefined ? [] : [[name, on ? 1 : 0]]));
  return askServer(AnyReply, { path: "/svc/push-prefs", fields: Object.fromEntries(bits) });
};
