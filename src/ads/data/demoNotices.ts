// Tells the user once of each demo ad that reaches them.
import * as v from "valibot";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { caught } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { t } from "../../i18n/engine";
import { appState } from "../../platform/appState";
import { notifications } from "../../platform/notifications";
import type { DemoAd } from "../api";

const CHANNEL = "demo";
/**
 * Goes before the campaign in each notification's id, so that dropStale can tell these from the
 * app's other notifications and leave those alone.
 */
const PREFIX = "demo-";

/** Shared by both script contexts: neither tells what the other one told. */
const seen = stored<readonly string[]>(
  KEYS.demoSeen,
  v.array(v.string()),
  [],
  caught("adDemo.notifyNew.parseSeen"),
);

/**
 * Asks the user only while the app is active and the system still lets it ask; otherwise what is
 * granted already decides. An error counts as a no.
 */
async function mayNotify(): Promise<boolean> {
  try {
    const { granted, canAskAgain } = await notifications.permission();
    if (granted || !canAskAgain || appState.current() !== "active") return granted;
    return (await notifications.requestPermission()).granted;
  } catch {
    return false;
  }
}

/** Those of `near` that are new. What no longer runs is forgotten. */
export async function notifyOf(near: readonly DemoAd[], live: readonly DemoAd[]): Promise<void> {
  if (near.length === 0) return;
  let fresh: readonly DemoAd[] = [];
  // What is new is decided inside the change, against the list as it is stored then. With old [a,
  // b], live [b, c] and near [b, c], fresh becomes c and [b, c] is stored: a has ended and is
  // dropped.
  await seen.change((old) => {
    fresh = near.filter(({ c }) => !old.includes(c));
    if (fresh.length === 0) return old;
    return [...old.filter((c) => live.some((ad) => ad.c === c)), ...fresh.map(({ c }) => c)];
  });
  if (fresh.length === 0) return;
  // The new ads are already stored as told here, so a later call passes over them while they run,
  // whether or not a notification came of it.
  if (!(await mayNotify())) return note("демо-реклама: уведомления не разрешены");
  await notifications.setChannel(CHANNEL, t("ad_demo_channel")).catch(() => {});
  for (const { c, title, adv, text } of fresh) {
    const headline = title || adv || "";
    const body = [text, t("ad_demo_mark")].filter(Boolean).join("\n");
    await notifications
      .show({ id: PREFIX + c, channel: CHANNEL, title: headline, body, data: { demo: c }, isQuiet: true })
      .catch(() => {});
    note(`демо-реклама: уведомление «${headline}»`);
  }
}

/** Takes away those of ads that have ended. */
export async function dropStale(live: readonly DemoAd[]): Promise<void> {
  try {
    for (const id of await notifications.shown()) {
      // Compares the whole id, so that demo-1 does not stay because demo-12 still runs.
      if (id.startsWith(PREFIX) && !live.some(({ c }) => id === PREFIX + c)) await notifications.dismiss(id);
    }
  } catch (error) {
    caught("adDemo.dropStale")(error);
  }
}
