/*
 * Connects the app's notifications to expo-notifications and expo-task-manager, and turns what
 * they deliver into the app's own shapes. While the app is active its screens hear messages and
 * button presses through listeners; the task gets its events through the handler given to
 * `defineTask`. A tap that launched the app is asked for with `lastTap`. Loading the module also
 * installs the handler that decides how a notification appears while the app is in front.
 */
import * as Native from "expo-notifications";
import { defineTask } from "expo-task-manager";
import { AppState } from "react-native";
import { notificationData } from "./notificationData";
import type { NotificationResponse, Notifications } from "./notifications.types";
import { permissionOf } from "./permission";

// What comes while the app is in front is shown as at any other time.
Native.setNotificationHandler({
  // Sound depends on the content, which is how `isQuiet` in `show` takes effect here; banner and
  // list are the same for all.
  handleNotification: async ({ request: { content } }) => ({
    shouldShowBanner: true,
    shouldShowList: true,
    shouldPlaySound: content.sound !== null,
    shouldSetBadge: false,
  }),
});

/**
 * Serves the listener, `lastTap` and the task, so a response looks the same whichever way it came.
 * The library's identifier for a tap on the notification itself becomes the empty `button`, and a
 * missing title or body becomes an empty text.
 */
function responseOf({ actionIdentifier, notification }: Native.NotificationResponse): NotificationResponse {
  const { content, identifier } = notification.request;
  return {
    id: identifier,
    button: actionIdentifier === Native.DEFAULT_ACTION_IDENTIFIER ? "" : actionIdentifier,
    title: content.title ?? "",
    body: content.body ?? "",
    // Tasks get the phone's own form, in which the data is still a text beside the title.
    data: notificationData("dataString" in content ? content : content.data),
  };
}

/**
 * Missing, empty and non-text values all become null: "" gives null, "Hi" stays "Hi".
 */
const textOf = (value: unknown): string | null => (typeof value === "string" && value ? value : null);

export const notifications: Notifications = {
  permission: async () => permissionOf(await Native.getPermissionsAsync()),
  requestPermission: async () => permissionOf(await Native.requestPermissionsAsync()),

  async setChannel(id, name) {
    await Native.setNotificationChannelAsync(id, { name, importance: Native.AndroidImportance.HIGH });
  },
  async setButtons(id, buttons) {
    // The id given here is what `show` passes on as `categoryIdentifier`, so a set has to be there
    // before a notification names it.
    await Native.setNotificationCategoryAsync(
      id,
      buttons.map((button) => ({
        identifier: button.id,
        buttonTitle: button.title,
        options: { opensAppToForeground: false },
      })),
    );
  },
  async show({ id, channel, title, body, data, buttons, isQuiet }) {
    // Optional parts are left out altogether when they are missing, rather than passed as
    // undefined. Without `isQuiet` the sound is true.
    await Native.scheduleNotificationAsync({
      identifier: id,
      content: {
        title,
        body,
        sound: !isQuiet,
        ...(data && { data }),
        ...(buttons && { categoryIdentifier: buttons }),
      },
      trigger: { channelId: channel },
    });
  },
  dismiss: Native.dismissNotificationAsync,
  shown: async () => (await Native.getPresentedNotificationsAsync()).map(({ request }) => request.identifier),
  async setBadge(count) {
    await Native.setBadgeCountAsync(count);
  },

  onReceived(listener) {
    const subscription = Native.addNotificationReceivedListener(({ request: { content } }) => {
      // Beneath a clip that fills the screen the library tells the screens as well as the task.
      if (AppState.currentState !== "active") return;
      listener({ title: content.title, body: content.body, data: notificationData(content.data) });
    });
    return () => subscription.remove();
  },
  onResponse(listener) {
    const subscription = Native.addNotificationResponseReceivedListener((native) => {
      // Only button presses depend on the app's state below; a tap on the notification itself
      // passes in any state.
      const response = responseOf(native);
      // The task has it, too, and must not share the answer with the screens.
      if (response.button && AppState.currentState !== "active") return;
      // Once told here, the response must not come again from `lastTap`, which reads the same one
      // from the library.
      Native.clearLastNotificationResponse();
      listener(response);
    });
    return () => subscription.remove();
  },
  lastTap() {
    const last = Native.getLastNotificationResponse();
    // A button pressed without the app was the task's, though the system still holds it.
    return last?.actionIdentifier === Native.DEFAULT_ACTION_IDENTIFIER ? responseOf(last) : null;
  },
  clearLastTap: Native.clearLastNotificationResponse,

  async pushToken() {
    const { data } = await Native.getDevicePushTokenAsync();
    // Callers are promised a text, so a token in another form rejects instead of being passed on.
    if (typeof data !== "string") throw new Error("The push token is no text");
    return data;
  },
  deletePushToken: Native.unregisterForNotificationsAsync,
  defineTask(task, handler) {
    defineTask<Native.NotificationTaskPayload | undefined>(task, async ({ data, error }) => {
      // A failed or empty event ends here without reaching the handler.
      if (error || !data) return;
      // A response carries an action identifier, a message does not. This tells the two apart, and
      // each goes to the handler under its own key.
      if ("actionIdentifier" in data) return handler({ response: responseOf(data) });
      // A message of data alone may have no `notification`; title and body are then undefined, and
      // `textOf` makes them null.
      const { title, body } = data.notification ?? {};
      return handler({
        received: { title: textOf(title), body: textOf(body), data: notificationData(data.data) },
      });
    });
  },
  async startTask(task) {
    await Native.registerTaskAsync(task);
  },
};
