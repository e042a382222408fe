// Choosing where to go, and dropping it again.

import { type LatLon, metresBetween } from "../../core/here/position";
import { caught, record } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { sayApp } from "../../drive/voice/voiceQueue";
import { t } from "../../i18n/engine";
import { tellPartners } from "../partners";
import { beginMilestones, changeProgress, readProgress } from "../progress";
import { type Destination, getState } from "../routeState";
import { addRecent } from "../saved/homework";
import { etaClear } from "./etaBase";
import { freshHeading, headFor } from "./followedLine";
import { hasJustPlanned, plan } from "./planning";
import { forgetTrip, savePlan, saveTrip } from "./storedPlan";
import { tellUturn } from "./uturn";

/** Who chose the destination. */
export type DestSource = "search" | "map_pick" | "chip" | "favorites" | "place_screen" | "ad" | "other";

/** Plans the first way to a destination; distances longer than it need no telling. */
async function findRoad(from: LatLon, reason?: string): Promise<boolean> {
  const line = await plan(from, reason, freshHeading());
  if (!line) return false;
  if (line.km > 0) beginMilestones(line.km);
  tellUturn(line);
  return true;
}

/** The way that a destination still lacks: none was found, or nobody knew from where. `here` tells it now. */
export function findMissingRoad(here: LatLon, coolDownMs = 0): void {
  const isDue = readProgress().wantsRoad && !getState().planning && !hasJustPlanned(coolDownMs);
  if (isDue) findRoad(here, "ещё раз").catch(caught("route.findMissingRoad"));
}

/** Guides to a place from now on, by road from where the driver is; without `from` the next position tells. */
export async function setDest(
  dest: Destination,
  from: LatLon | null = null,
  source: DestSource = "other",
): Promise<void> {
  const { poiId } = dest;
  const name = dest.name ?? "";
  headFor(dest);
  changeProgress({ wantsRoad: true });
  if (poiId) tellPartners((its) => its.markHighlight?.(poiId, "route"));
  record("target_set", { name }, dest);
  record("target_source", { source, name }, dest);
  void addRecent(dest);
  const saved = Promise.all([etaClear(), saveTrip(dest), savePlan()]);
  if (!from) {
    await saved;
    return;
  }
  beginMilestones(metresBetween(from, dest) / 1000);
  const isFound = await findRoad(from);
  await saved;
  const isStillWanted = getState().dest === dest && readProgress().wantsRoad && !getState().planning;
  if (isFound || !isStillWanted) return;
  sayApp(() => t("route_failed_straight"), { kind: "maneuver" });
  note("маршрут не построился, ведём по прямой");
}

export async function clearDest(): Promise<void> {
  const { dest, remainKm, lastFix } = getState();
  if (dest) {
    const { arrived } = readProgress();
    const leftKm = arrived || !lastFix || remainKm === null ? null : Math.round(remainKm * 10) / 10;
    record("target_cleared", { name: dest.name ?? "", arrived, remainKm: leftKm });
  }
  headFor(null);
  await Promise.all([etaClear(), forgetTrip(), savePlan()]);
}
