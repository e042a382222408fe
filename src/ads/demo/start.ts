// Keeps the list of demo ads up to date while the app is open, and opens the one whose notification was tapped.
import { caught } from "../../core/navlog/record";
import { appState } from "../../platform/appState";
import { notifications } from "../../platform/notifications";
import type { NotificationResponse } from "../../platform/notifications.types";
import { byCampaign, refresh, setHere } from "../data/demoAds";
import { promoOn } from "../data/owner";
import { openDemo } from "../data/ownerDemo";

const EVERY_MS = 60_000;

async function answer({ data }: Pick<NotificationResponse, "data">): Promise<void> {
  const c = data["demo"];
  if (typeof c !== "string") return;
  if (!byCampaign(c)) await refresh(true);
  const ad = byCampaign(c);
  if (ad) openDemo(ad);
}

/** For the screens; gives the function that ends it. */
export function start(): () => void {
  if (!promoOn()) return () => {};
  void refresh(true);
  const timer = setInterval(() => void refresh(), EVERY_MS);
  const respond = (response: NotificationResponse) => void answer(response).catch(caught("adDemo.open"));
  const ends = [
    appState.onChange((state) => {
      if (state === "active") void refresh();
    }),
    notifications.onResponse(respond),
  ];
  const launchedBy = notifications.lastTap();
  if (launchedBy?.data["demo"]) {
    notifications.clearLastTap();
    respond(launchedBy);
  }
  return () => {
    clearInterval(timer);
    for (const end of ends) end();
  };
}

/** While a trip runs. Nobody waits for the server. */
export async function onFix(fix: { lat: number; lon: number }): Promise<void> {
  setHere(fix);
  void refresh();
}
