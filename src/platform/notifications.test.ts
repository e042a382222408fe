/*
 * Tests the notifications as played in a browser, driven through their controls. `context` loads
 * the modules afresh and records what the screens and the task hear, so calling it twice in one
 * test plays a restart of the app. What was written to storage outlives that restart, while
 * variables of the modules do not.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { NotificationTaskHandler } from "./notifications.types";

type Event = Parameters<NotificationTaskHandler>[0];

async function context() {
  // Without this the imports below would give the modules of the last context, with their
  // listeners, tasks and shown notifications.
  vi.resetModules();
  const [{ notifications, notificationControls }, { appStateControls }, { permissions }, { phoneLog }] =
    await Promise.all([
      import("./notifications"),
      import("./appState"),
      import("./browser/permissions"),
      import("./browser/phone"),
    ]);
  // Takes messages and responses alike, in the order in which they come.
  const heard: unknown[] = [];
  const task: Event[] = [];
  notifications.onReceived((received) => heard.push(received));
  notifications.onResponse((response) => heard.push(response));
  notifications.defineTask("task", async (event) => {
    task.push(event);
  });
  return {
    notifications,
    phone: notificationControls,
    app: appStateControls,
    permissions,
    phoneLog,
    heard,
    task,
  };
}

beforeEach(() => {
  vi.useFakeTimers();
});
afterEach(() => {
  vi.useRealTimers();
});

test("a message reaches the screens in front and, once started, the task everywhere", async () => {
  const first = await context();
  first.phone.push({ kind: "dm" });
  const received = { title: null, body: null, data: { kind: "dm" } };
  // The task is defined but not started yet, so only the screens hear of it.
  expect([first.heard, first.task]).toEqual([[received], []]);

  await first.notifications.startTask("task");
  // Nothing starts the task in this second context: it hears the messages because the first one
  // left its mark in storage.
  const { phone, app, heard, task } = await context();
  app.background();
  phone.push({ dataString: '{"kind":"dm"}' });
  phone.push({ dataString: "no JSON" });
  expect(heard).toEqual([]);
  // The wrapped JSON is unpacked to the same data as before; a text that cannot be parsed leaves
  // the data as it came.
  expect(task).toEqual([{ received }, { received: { ...received, data: { dataString: "no JSON" } } }]);
});

test("a shown notification is replaced, and answers from where the app is", async () => {
  const { notifications, phone, permissions, phoneLog, app, heard, task } = await context();
  const shown = {
    id: "fb",
    channel: "messages",
    title: "Trovik",
    body: "?",
    data: { kind: "fb" },
    buttons: "two",
  };
  await notifications.show(shown);
  // No permission has been granted yet, so the notification is dropped without an error.
  expect(await notifications.shown()).toEqual([]);

  permissions.set("notifications", "granted");
  await notifications.startTask("task");
  await notifications.setButtons("two", [{ id: "fb:1", title: "Good" }]);
  await notifications.show({ ...shown, body: "!" });
  await notifications.show(shown);
  expect(await notifications.shown()).toEqual(["fb"]);
  // The log keeps both showings, while the shade holds one notification, since they share an id.
  expect(phoneLog("notified")).toMatchObject([{ body: "!" }, { body: "?", buttons: ["Good"] }]);

  // Forgets what the three calls of `show` told the screens.
  heard.length = 0;
  app.background();
  phone.tap("fb", "fb:1");
  const response = { id: "fb", title: "Trovik", body: "?", data: { kind: "fb" } };
  expect([heard, task]).toEqual([[], [{ response: { ...response, button: "fb:1" } }]]);
  // The button left the notification in place, otherwise this second tap would throw. A tap
  // without a button brings the app to the front and goes to the screens instead of the task.
  phone.tap("fb");
  expect(heard).toEqual([{ ...response, button: "" }]);
  // Or the screens, opened anew, would go to its page a second time.
  expect(notifications.lastTap()).toBeNull();
  expect(await notifications.shown()).toEqual([]);
});
