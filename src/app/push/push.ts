// Messages from the server, with the screens and without them.
import { forgetShown, isRegistered, PUSH_TASK, register } from "../../account/push";
import { campaignsChanged } from "../../ads/cabinet/campaigns";
import * as netState from "../../core/asking/netState";
import { as } from "../../core/checked";
import { caught } from "../../core/navlog/record";
import * as account from "../../core/who/account";
import type { ScreenStack } from "../../navigation/screenStack";
import { appState } from "../../platform/appState";
import { notifications } from "../../platform/notifications";
import type { NotificationResponse, ReceivedNotification } from "../../platform/notifications.types";
import { isBeingRead } from "../../social/messages/conversation";
import { hearNews, unread } from "../../social/messages/unread";
import { announce } from "./announce";
import { answerButton, openFrom } from "./answer";
import { PushData } from "./api";

type Nav = Pick<ScreenStack, "open" | "unmoved">;

/** The data of a message from the server of which nothing was shown yet. */
function silent({ title, body, data }: ReceivedNotification): PushData | null {
  const its = as(PushData)(data);
  // Null means that nothing is to be announced: there is no kind, the message is marked `_local`,
  // or it came with a title or body and would otherwise be shown twice.
  return its?.kind && !its._local && !title && !body ? its : null;
}

/** For the phone, which wakes the app for messages: in every script context. */
export function definePushTask(): void {
  notifications.defineTask(PUSH_TASK, async (event) => {
    try {
      // The task gets touches as well as messages. Only buttons are dealt with here, as there is
      // no stack of screens to open anything on.
      if ("response" in event) {
        await answerButton(event.response);
        return;
      }
      // In front the screens hear of it themselves.
      const data = appState.current() === "active" ? null : silent(event.received);
      if (data) await announce(data);
    } catch (error) {
      caught("push.bg")(error);
    }
  });
}

/** For the interface; gives the function that ends it. */
export function start(nav: Nav): () => void {
  const respond = async (response: NotificationResponse): Promise<void> => {
    // `answerButton` tells whether the touch was dealt with; only if not does it open a screen or
    // page.
    if (!(await answerButton(response))) await openFrom(nav, response.data);
  };
  const setBadge = (count: number) => void notifications.setBadge(count).catch(() => {});
  const take = (received: ReceivedNotification): void => {
    const its = as(PushData)(received.data);
    if (!its?.kind || its._local) return;
    // Comes before the checks below: the unread count also matters for messages that bring their
    // own title or belong to the conversation being read.
    hearNews();
    if (its.kind === "adcab") campaignsChanged();
    const data = silent(received);
    if (data && !isBeingRead(data.thread_id ?? "")) void announce(data).catch(caught("push.announce"));
  };
  // The order within the account's listener matters: the earlier account's messages leave the
  // shade before the phone registers for the new one.
  const ends = [
    unread.onChange(setBadge),
    notifications.onResponse((response) => void respond(response).catch(caught("push.respond"))),
    notifications.onReceived(take),
    account.onChange(() => void forgetShown().then(register)),
    netState.onChange((state) => {
      // Makes up for a registration that failed without a network; one that succeeded is not
      // repeated.
      if (state === "online" && !isRegistered()) void register();
    }),
  ];
  void register();
  const launchedBy = notifications.lastTap();
  if (launchedBy) {
    // Cleared before it is answered, so that a later `start` in the same process does not follow
    // the same touch again.
    notifications.clearLastTap();
    void respond(launchedBy).catch(caught("push.respond"));
  }
  return () => {
    for (const end of ends) end();
  };
}
