/*
 * Plays the phone's notifications in a browser. Messages enter through `push`, from the controls
 * or from the `listen` loop; taps enter through `tap`, from the controls or from a banner. Both
 * decide by the app's state whether the screens, the started tasks or both are told. The push
 * token, the number of the last message and the marks of started tasks lie in web storage and
 * outlive a reload; what is shown, the button sets and the listeners live in the module.
 */
import * as v from "valibot";
import { appState, appStateControls } from "./appState.web";
import { hideBanner, showBanner } from "./browser/banner";
import { simulatedPermission } from "./browser/permissions";
import { browserFetch, controls, happened, startOption } from "./browser/phone";
import { webStorage } from "./browser/webStorage";
import { build } from "./build";
import { notificationData } from "./notificationData";
import type {
  NotificationData,
  NotificationResponse,
  Notifications,
  NotificationTaskHandler,
  NotificationToShow,
  ReceivedNotification,
} from "./notifications.types";

const permission = simulatedPermission("notifications");
const buttonSets = new Map<string, readonly { id: string; title: string }[]>();
/**
 * What is there now, by id. Showing an id again replaces its entry, and a tap on the notification
 * itself removes it.
 */
const shade = new Map<string, NotificationToShow>();
const receivers = new Set<(notification: ReceivedNotification) => void>();
const responders = new Set<(response: NotificationResponse) => void>();

/** The system remembers which task it wakes, over a restart of the app. */
const TASK = "notificationTask:";
const tasks = new Map<string, NotificationTaskHandler>();

const isInFront = (): boolean => appState.current() === "active";

/**
 * A task hears an event only if it was defined since the page loaded and its mark is in storage,
 * perhaps from an earlier load. The handler is not waited for, so `push` and `tap` return before
 * it is done.
 */
function tellTasks(event: Parameters<NotificationTaskHandler>[0]): void {
  for (const [task, handler] of tasks) if (webStorage().getItem(TASK + task) !== null) void handler(event);
}

/** ?notification={"kind":"dm"} is a launch by a tap on a notification with that data. */
const launchedBy = startOption("notification");
/**
 * The launch by {"kind":"dm"} gives a response with the id "launch", no button and the data {
 * kind: "dm" }. It never was in the shade, so it cannot be tapped again.
 */
let lastTap: NotificationResponse | null = launchedBy
  ? { id: "launch", button: "", title: "", body: "", data: notificationData(JSON.parse(launchedBy)) }
  : null;

/**
 * Shared by `show` and `push`. Without the permission it returns before anything is kept, logged
 * or drawn. An unknown set of buttons counts as none, and a press on the banner takes the same way
 * as the `tap` of the controls.
 */
function present(notification: NotificationToShow): void {
  if (!permission.isGranted()) return;
  const { id, title, body } = notification;
  const buttons = buttonSets.get(notification.buttons ?? "") ?? [];
  shade.set(id, notification);
  happened("notified", { ...notification, buttons: buttons.map((button) => button.title) });
  showBanner({ id, title, body, buttons, onPress: (button) => notificationControls.tap(id, button) });
}

function dismiss(id: string): void {
  shade.delete(id);
  hideBanner(id);
}

let pushes = 0;

export const notificationControls = controls("notifications", {
  /** A message from the server. What has a title or a body is shown by the system itself. */
  push(data: NotificationData, { title = "", body = "" } = {}): void {
    // Empty texts become null for the listeners, who can tell by that that nothing was shown.
    const received = { title: title || null, body: body || null, data: notificationData(data) };
    // The counter gives ids such as push-1 and push-2, so one message does not replace another.
    if (title || body) present({ id: `push-${++pushes}`, channel: "", title, body, data: received.data });
    if (isInFront()) for (const receiver of [...receivers]) receiver(received);
    // Tasks hear a message whether or not the app is in front.
    tellTasks({ received });
  },
  /** Taps a notification that is there, or one of its buttons. */
  tap(id: string, button = ""): void {
    const notification = shade.get(id);
    if (!notification) throw new Error(`No notification ${id}; there are: ${[...shade.keys()].join(", ")}`);
    const { title, body, data = {} } = notification;
    const response = { id, button, title, body, data };
    // A button pressed outside the app is for the tasks alone: the notification stays, the app is
    // not brought forward and `lastTap` keeps its value.
    if (button && !isInFront()) {
      tellTasks({ response });
      return;
    }
    if (!button) {
      dismiss(id);
      appStateControls.foreground();
      // With a responder the tap is told below, so nothing is kept; without one it waits for
      // screens that ask later. Otherwise the same tap could be followed twice.
      lastTap = responders.size ? null : response;
    }
    for (const responder of [...responders]) responder(response);
  },
  shown: () => [...shade.values()],
});

const TOKEN = "pushToken";
/** The number of the last message that came for it. */
const HEARD = "pushHeard";
const ASK_AGAIN_MS = 5000;

const Messages = v.array(
  v.object({
    n: v.number(),
    data: v.record(v.string(), v.string()),
    title: v.optional(v.string()),
    body: v.optional(v.string()),
  }),
);

/** The stand-in server keeps what it sends until the phone asks for it, as the phone's own service does. */
async function listen(token: string): Promise<void> {
  // Runs as long as the stored token is its own. Deleting the token thus ends the loop, and a new
  // token gets a loop of its own.
  while (webStorage().getItem(TOKEN) === token) {
    // Asks for what came after the last number kept: once message 7 was taken, the next request
    // says after=7.
    const address = `${build.apiBase}/dev/push/${token}?after=${webStorage().getItem(HEARD)}`;
    // A failed request and an answer that is not JSON both become null. That does not fit
    // `Messages`, so the loop waits five seconds before it asks again.
    const reply = await browserFetch(address)
      .then((answer) => answer.json())
      .catch(() => null);
    const messages = v.safeParse(Messages, reply);
    if (!messages.success) await new Promise((resolve) => setTimeout(resolve, ASK_AGAIN_MS));
    // The token may have been deleted or replaced during the request or the pause; messages for
    // the old one are then dropped.
    if (webStorage().getItem(TOKEN) !== token) return;
    for (const { n, data, ...shown } of messages.success ? messages.output : []) {
      // The number is kept before the message is handed on, so a message whose handling fails is
      // not fetched a second time.
      webStorage().setItem(HEARD, `${n}`);
      notificationControls.push(data, shown);
    }
  }
}

const knownToken = webStorage().getItem(TOKEN);
// After a reload the loop goes on with the known token and from the number kept in storage.
if (knownToken) void listen(knownToken);

export const notifications: Notifications = {
  permission: permission.get,
  requestPermission: permission.request,
  async setChannel() {
    // Each notification names its channel in the log.
  },
  async setButtons(id, buttons) {
    buttonSets.set(id, buttons);
  },
  async show(notification) {
    present(notification);
    const { title, body, data = {} } = notification;
    // Our own notification is told to the screens in front but, unlike a pushed one, not to the
    // tasks.
    if (isInFront()) for (const receiver of [...receivers]) receiver({ title, body, data });
  },
  dismiss: async (id) => dismiss(id),
  shown: async () => [...shade.keys()],
  setBadge: async (count) => happened("badge", { count }),

  onReceived(listener) {
    receivers.add(listener);
    return () => receivers.delete(listener);
  },
  onResponse(listener) {
    responders.add(listener);
    return () => responders.delete(listener);
  },
  lastTap: () => lastTap,
  clearLastTap() {
    lastTap = null;
  },

  async pushToken() {
    // The same token is given until it is deleted. A new one begins at number 0 and starts its own
    // loop, while a known one has its loop already.
    const known = webStorage().getItem(TOKEN);
    if (known) return known;
    const token = crypto.randomUUID();
    webStorage().setItem(TOKEN, token);
    webStorage().setItem(HEARD, "0");
    void listen(token);
    return token;
  },
  deletePushToken: async () => webStorage().removeItem(TOKEN),
  defineTask(task, handler) {
    tasks.set(task, handler);
  },
  // `tellTasks` asks only whether there is an entry, not what it says.
  startTask: async (task) => webStorage().setItem(TASK + task, "started"),
};
