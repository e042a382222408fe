import type { Permission } from "./permission.types";

export type NotificationData = Readonly<Record<string, unknown>>;

/** One that the app shows itself. */
export interface NotificationToShow {
  /** Takes the place of one that is still there under the same id. */
  id: string;
  channel: string;
  title: string;
  body: string;
  data?: NotificationData;
  /** A set of buttons by its id. */
  buttons?: string;
  /** Makes no sound while the app is in front. */
  isQuiet?: boolean;
}

/** A message from the server, or one of our own. Without title and body nothing was shown. */
export interface ReceivedNotification {
  title: string | null;
  body: string | null;
  data: NotificationData;
}

export interface NotificationResponse {
  /** The notification's. */
  id: string;
  /** The pressed button's id; empty for a tap on the notification itself. */
  button: string;
  title: string;
  body: string;
  data: NotificationData;
}

/** Everything that returns a promise may reject. Without the permission nothing is shown. */
export interface Notifications {
  permission(): Promise<Permission>;
  requestPermission(): Promise<Permission>;

  /** Makes a channel of high importance, or gives it another name. */
  setChannel(id: string, name: string): Promise<void>;
  /** Buttons that answer without bringing the app to the front. */
  setButtons(id: string, buttons: readonly { id: string; title: string }[]): Promise<void>;
  show(notification: NotificationToShow): Promise<void>;
  dismiss(id: string): Promise<void>;
  /** The ids of those that are there. */
  shown(): Promise<string[]>;
  /** The number at the app's icon. */
  setBadge(count: number): Promise<void>;

  /** Comes while the app is in front, for our own notifications, too. */
  onReceived(listener: (notification: ReceivedNotification) => void): () => void;
  /** Taps, and buttons that were pressed while the app is in front. */
  onResponse(listener: (response: NotificationResponse) => void): () => void;
  /** The tap that launched the app, until it is cleared; null for one that `onResponse` told. */
  lastTap(): NotificationResponse | null;
  clearLastTap(): void;

  /** What the server addresses this phone by. */
  pushToken(): Promise<string>;
  /** What is addressed to the old token goes nowhere; the next `pushToken` is another. */
  deletePushToken(): Promise<void>;
  /**
   * Says who takes messages from the server, and buttons pressed while the app is not in front. To be
   * called while the program loads, in every script context; nothing comes before `startTask`.
   */
  defineTask(task: string, handler: NotificationTaskHandler): void;
  startTask(task: string): Promise<void>;
}

export type NotificationTaskHandler = (
  event: { received: ReceivedNotification } | { response: NotificationResponse },
) => Promise<void>;
