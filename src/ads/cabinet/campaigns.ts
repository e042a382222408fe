// The user's campaigns, which the list shows and from which wizard and report take theirs.
import { createLoader } from "../../core/screens/loaded";
import { createState, type Readable } from "../../core/state/state";
import { handoffSlot } from "../../navigation/handoff";
import type { ScreenStack } from "../../navigation/screenStack";
import { appState } from "../../platform/appState";
import { businessChanges } from "../data/businessPoint";
import { type Cabinet, type Campaign, me } from "./api";

export const cabinet = createLoader<Cabinet>({ ask: me });

export const campaignBy = (id: string | null): Campaign | null =>
  cabinet.read().value?.campaigns?.find((one) => one.id === id) ?? null;

const bumps = createState(0);
/** Something happened to a campaign: whoever shows them asks again. */
export const campaignsChanged = (): void => bumps.set(bumps.read() + 1);

/** The list is no longer true, or was not looked at for a while. */
export const listChanges: Readable<number> = {
  read: () => bumps.read() + businessChanges.read(),
  onChange(listener) {
    const ends = [
      bumps.onChange(listener),
      businessChanges.onChange(listener),
      appState.onChange((state) => state === "active" && listener()),
    ];
    return () => {
      for (const end of ends) end();
    };
  },
};

/** The id of the campaign that is changed; nothing for a new one. */
export const editHandoff = handoffSlot<string | null>("adcabedit");
/** The id of the campaign whose figures are shown. */
export const reportHandoff = handoffSlot<string>("adcabstats");

export function openEdit(nav: Pick<ScreenStack, "open">, id: string | null): void {
  editHandoff.set(id);
  nav.open("adcabedit");
}

export function openReport(nav: Pick<ScreenStack, "open">, id: string): void {
  reportHandoff.set(id);
  nav.open("adcabstats");
}

export type DisplayStatus = "draft" | "pending" | "rejected" | "live" | "paused" | "done";

export function statusOf({ status, review }: Pick<Campaign, "status" | "review">): DisplayStatus {
  if (status === "done") return "done";
  if (review === "pending" || review === "rejected") return review;
  if (review === "approved") return status === "paused" ? "paused" : "live";
  return "draft";
}

/**
 * What drivers get of it, if anything: while a change waits for its review, and after it was refused, the campaign goes
 * on as it was.
 */
export function airOf(campaign: Pick<Campaign, "status" | "review" | "shown">): "live" | "paused" | null {
  const status = statusOf(campaign);
  if (status === "live" || status === "paused") return status;
  const wasSeen = Boolean(campaign.shown) && campaign.shown !== "0";
  if (!wasSeen || (status !== "pending" && status !== "rejected")) return null;
  return campaign.status === "paused" ? "paused" : "live";
}
