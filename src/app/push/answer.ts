// What a touch on a notification does: a tap opens what it is about, a button answers without opening the app.

import { campaignsChanged } from "../../ads/cabinet/campaigns";
import { failed, isAnswer } from "../../core/asking/server";
import { as } from "../../core/checked";
import { initLang } from "../../core/language";
import { t } from "../../i18n/engine";
import type * as navigation from "../../navigation/screenStack";
import { card } from "../../places/events/api";
import { openEvent } from "../../places/events/data/opened";
import { appState } from "../../platform/appState";
import { links } from "../../platform/links";
import { notifications } from "../../platform/notifications";
import type { NotificationResponse } from "../../platform/notifications.types";
import { isOwnPage } from "../../sharing/links";
import { setInboxTab } from "../../social/messages/inboxTab";
import { findThread, openFound } from "../../social/messages/openThread";
import { APP_NAME, BUTTON_PREFIX, isEvent, isMessage, isQuestion, show } from "./announce";
import { fbAct, PushData } from "./api";

type Nav = Pick<navigation.ScreenStack, "open" | "unmoved">;

const openPage = (address: string): Promise<void> => links.open(address).catch(() => {});

/** Gives whether it was a button of ours. */
export async function answerButton(response: NotificationResponse): Promise<boolean> {
  const { id, button, title, body, data } = response;
  const { kind = "", c, n, u } = as(PushData)(data) ?? {};
  if (!button.startsWith(BUTTON_PREFIX) || !isQuestion(kind)) return false;
  const a = Math.round(Number(button.slice(BUTTON_PREFIX.length)));
  const dismiss = () => notifications.dismiss(id).catch(() => {});
  if (kind === "fb") {
    const hasPage = a === 1 && u && isOwnPage(u);
    // Behind another app nothing may open. A touch on what stays opens the page.
    if (hasPage && appState.current() !== "active") await show({ id, title, body, data, isQuiet: true });
    else {
      if (hasPage) await openPage(u);
      await dismiss();
    }
    return true;
  }
  if (!c || n === undefined || !(a >= 1 && a <= 3)) {
    await dismiss();
    return true;
  }
  await initLang();
  const reply = await fbAct({ c, n, a });
  // Unanswered, the question stays where it is.
  if (failed(reply) || !reply.ok) return true;
  await show({
    id: kind,
    title: APP_NAME,
    body: t(reply.pts ? "push_fb_thanks_pts" : "push_fb_thanks"),
    data: { kind },
  });
  return true;
}

/** Opens what a notification with this data is about. */
export async function openFrom(nav: Nav, given: unknown): Promise<void> {
  const { kind, u, event_id, thread_id, v } = as(PushData)(given) ?? {};
  if (!kind) return;
  if (u && isOwnPage(u)) return openPage(u);
  const isStill = nav.unmoved();
  if (isEvent(kind)) {
    const reply = event_id ? await card(event_id) : null;
    if (!isStill()) return;
    // Without a network the event's own page waits for one.
    const event =
      reply && !failed(reply) ? reply.event : event_id && !isAnswer(reply ?? {}) && { id: event_id };
    if (event) openEvent(nav, event);
    else nav.open("events");
  } else if (kind === "adcab" || (kind === "dig" && v === "biz")) {
    if (kind === "adcab") campaignsChanged();
    nav.open("adcab");
  } else if (isMessage(kind)) {
    const thread = thread_id ? await findThread(thread_id) : null;
    if (!isStill()) return;
    if (!thread && kind !== "dm") setInboxTab("requests");
    openFound(nav, thread);
  }
}
