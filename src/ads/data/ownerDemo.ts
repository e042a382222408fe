// What owners of a business do with the ads that they try out, from the map, a place's card or a link.

import { failed, isAnswer, type Refusal } from "../../core/asking/server";
import type { LatLon } from "../../core/here/position";
import { caught } from "../../core/navlog/record";
import { createListeners } from "../../core/state/listeners";
import { note } from "../../core/trouble/traceLog";
import { t } from "../../i18n/engine";
import { handoffSlot } from "../../navigation/handoff";
import { type DemoAd, ownerDemo, ownerDemoOff } from "../api";
import { byCampaign, refresh } from "./demoAds";

const REACH_KM = 30;

/** The ad whose page is open. */
export const demoHandoff = handoffSlot<DemoAd>("addemo");
const opened = createListeners(caught("adDemo.open.notify"));
/** Somebody wants to see the page of an ad. */
export const onOpen = opened.add;
export function openDemo(ad: DemoAd): void {
  demoHandoff.set(ad);
  opened.tell();
}

type Spot = Partial<LatLon> & { name?: string | null; cat?: string | null; phone?: string | null };

/** Gives what the owner is told. */
export async function createDemo(place: Spot | { gmaps: string }): Promise<{ ok: boolean; msg: string }> {
  const { name, ...spot } = "gmaps" in place ? { ...place, name: null } : place;
  const reply = await ownerDemo({ ...spot, placeName: name });
  if (failed(reply) || !reply.c) {
    const { error = "" } = reply;
    note(`демо-реклама: не создана (${error === "net" ? "нет связи" : error})`);
    return { ok: false, msg: t(error === "gmaps" ? "ad_demo_err_link" : "ad_demo_err") };
  }
  note(`демо-реклама: создана «${reply.name ?? ""}»`);
  await refresh(true);
  const ad = byCampaign(reply.c);
  if (ad) openDemo(ad);
  return { ok: true, msg: t("ad_demo_made", { km: ad?.r ? Math.round(ad.r / 1000) : REACH_KM }) };
}

/** Gives why it could not be removed. */
export async function removeDemo(c: string): Promise<Refusal | null> {
  const reply = await ownerDemoOff(c);
  if (failed(reply) && !isAnswer(reply)) return reply;
  await refresh(true);
  // When the answer to the first try was lost, the second one is refused: the ad is gone.
  if (failed(reply) && byCampaign(c)) return reply;
  note("демо-реклама: снята");
  return null;
}
