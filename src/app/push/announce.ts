// Turns a message from the server into a notification. It runs without any screen, too.

import { isStale, readPreview, setChannels } from "../../account/push";
import { me as cabinetMe } from "../../ads/cabinet/api";
import { failed } from "../../core/asking/server";
import { readIdentity, warmUp } from "../../core/kept/storage";
import { initLang } from "../../core/language";
import { isSame, whoActs } from "../../core/who/identity";
import { spanText } from "../../i18n/dates";
import { type TextKey, t } from "../../i18n/engine";
import { notifications } from "../../platform/notifications";
import type { NotificationToShow } from "../../platform/notifications.types";
import { notificationOf } from "../../social/messages/api";
import { digestPeek, eventPeek, fbPeek, type PushData, pushPeek } from "./api";

export const APP_NAME = "Trovik";

type Announcement = Pick<NotificationToShow, "id" | "title" | "body" | "data"> & Partial<NotificationToShow>;

const MESSAGE_TEXTS: Readonly<Record<string, TextKey>> = {
  dm: "push_new_dm",
  hs_in: "push_new_hs",
  hs_ans: "push_new_hs_ans",
};
export const isMessage = (kind: string): boolean => Object.hasOwn(MESSAGE_TEXTS, kind);
export const isEvent = (kind: string): boolean => kind.startsWith("ev_");
export const isQuestion = (kind: string): boolean => kind === "fb" || kind === "fbf";

async function ofMessage(kind: string, { thread_id, badge }: PushData): Promise<Announcement> {
  const preview = kind === "dm" && thread_id && (await readPreview()) ? await pushPeek(thread_id) : null;
  const its = preview && !failed(preview) && preview.ok ? preview : null;
  if (badge !== undefined) void notifications.setBadge(badge).catch(() => {});
  return {
    id: thread_id ? notificationOf(thread_id) : kind,
    title: its?.name || APP_NAME,
    body: its?.text || t(MESSAGE_TEXTS[kind] ?? "push_generic"),
    data: { kind, ...(thread_id && { thread_id }) },
  };
}

/** What is said of an event: without knowing it, and with its title above. */
const EVENT_TEXTS: Readonly<Record<string, readonly [unknown: TextKey, known: TextKey]>> = {
  ev_cancel: ["push_ev_cancel_generic", "push_ev_cancel"],
  ev_day: ["push_ev_day_generic", "push_ev_day"],
  ev_invite: ["push_ev_invite_generic", "push_ev_invite"],
  ev_talk: ["push_ev_talk_generic", "push_ev_talk"],
};

async function ofEvent(kind: string, { event_id }: PushData): Promise<Announcement | null> {
  if (!event_id) return null;
  const [unknown, known] = EVENT_TEXTS[kind] ?? ["push_ev_soon_generic", "push_ev_soon"];
  const its = { id: `ev_${event_id}`, channel: "events", data: { kind, event_id } };
  const event = await eventPeek(event_id);
  if (failed(event) || !event.ok || !event.title) return { ...its, title: APP_NAME, body: t(unknown) };
  const { title, startsAt, tz, from } = event;
  const who = from?.name || (from?.handle ? `@${from.handle}` : "");
  const when = startsAt === undefined ? "" : spanText(startsAt, null, tz);
  return { ...its, title, body: t(known, { who, when }) };
}

async function ofCampaign({ campaign_id, act }: PushData): Promise<Announcement | null> {
  if (!campaign_id) return null;
  const reply = await cabinetMe();
  const its = failed(reply) ? undefined : reply.campaigns?.find(({ id }) => id === campaign_id);
  const texts: Readonly<Record<string, TextKey>> = { ok: "push_adcab_ok", no: "push_adcab_no_generic" };
  const why = act === "no" ? its?.review_note : "";
  return {
    id: `adcab_${campaign_id}`,
    title: its?.name || APP_NAME,
    body: why ? t("push_adcab_no", { why }) : t(texts[act ?? ""] ?? "push_adcab_generic"),
    data: { kind: "adcab", campaign_id },
  };
}

const WEEK: Readonly<Record<"drv" | "biz", readonly (readonly [field: string, text: TextKey])[]>> = {
  drv: [
    ["km", "dig_km"],
    ["followers", "dig_followers"],
    ["going", "dig_going"],
    ["votes", "dig_votes"],
    ["shareOpens", "dig_shares"],
    ["newTerr", "dig_terr"],
    ["stops", "dig_stops"],
  ],
  biz: [
    ["views", "dig_views"],
    ["via", "dig_via"],
    ["redemptions", "dig_redeem"],
  ],
};
const WEEK_LINES = 3;

async function ofWeek(data: PushData): Promise<Announcement> {
  const whose = data.v === "biz" ? "biz" : "drv";
  const reply = await digestPeek(whose);
  const nums = failed(reply) || !reply.ok ? {} : (reply.nums ?? {});
  const lines = WEEK[whose]
    .filter(([field]) => (nums[field] ?? 0) > 0)
    .slice(0, WEEK_LINES)
    .map(([field, text]) => t(text, { n: Math.round(nums[field] ?? 0) }));
  return {
    id: `dig_${whose}`,
    title: t(whose === "biz" ? "push_dig_title_biz" : "push_dig_title"),
    body: lines.join("\n") || t("push_dig_generic"),
    data: { kind: "dig", v: whose },
  };
}

const BUTTONS = 3;
/** Before the number of a question's button, from 1 on. */
export const BUTTON_PREFIX = "fb:";

async function ofQuestion(kind: string, data: PushData): Promise<Announcement> {
  const reply = await fbPeek(kind, data.n);
  const its = failed(reply) || !reply.ok || !reply.body ? null : reply;
  const question = {
    id: kind,
    title: its?.title || APP_NAME,
    body: its?.body || t(kind === "fb" ? "push_fb_generic" : "push_fbf_generic"),
    data: { ...data },
  };
  const buttons = (its?.buttons ?? [])
    .slice(0, BUTTONS)
    .map((title, n) => ({ id: `${BUTTON_PREFIX}${n + 1}`, title }));
  const { cat = "" } = data;
  if (buttons.length === 0 || !/^[a-z0-9_]{1,16}$/.test(cat)) return question;
  await notifications.setButtons(cat, buttons).catch(() => {});
  return { ...question, buttons: cat };
}

function announcementOf(kind: string, data: PushData): Promise<Announcement | null> | Announcement {
  if (isQuestion(kind)) return ofQuestion(kind, data);
  if (isEvent(kind)) return ofEvent(kind, data);
  if (kind === "adcab") return ofCampaign(data);
  if (kind === "dig") return ofWeek(data);
  if (isMessage(kind)) return ofMessage(kind, data);
  return { id: kind || "generic", title: APP_NAME, body: t("push_generic"), data: { kind } };
}

/** Shows what the app says itself; its own data never counts as a message from the server. */
export async function show({ data, ...its }: Announcement): Promise<void> {
  await setChannels();
  await notifications.show({ channel: "messages", ...its, data: { ...data, _local: true } });
}

/** Nothing is shown of a message for somebody who has left, also not when they left while it was looked up. */
export async function announce(data: PushData): Promise<void> {
  await warmUp();
  await initLang();
  const who = whoActs();
  if (!who.ticket || (await isStale())) return;
  const its = await announcementOf(data.kind ?? "", data);
  await readIdentity();
  if (its && isSame(who, whoActs())) await show(its);
}
