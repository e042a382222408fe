// What the user drives: as chosen, and as learnt from what they pick for their routes.
import * as v from "valibot";
import { entriesOf } from "../core/checked";
import { KEYS } from "../core/config";
import { stored, storedWord } from "../core/kept/stored";
import { record } from "../core/navlog/record";

const VEHICLES = ["car", "moto", "walk", "bike"] as const;
export type Vehicle = (typeof VEHICLES)[number];
const PICKS_KEPT = 5;
const PICKS_TO_DECIDE = 3;

export const {
  read: getVehicle,
  write: setVehicle,
  source: vehicleChoice,
} = storedWord<Vehicle>(KEYS.vehicle, VEHICLES, "car");
const recentPicks = stored(KEYS.vehiclePicks, entriesOf(v.picklist(VEHICLES)), []);

/** The most frequent pick; among equally frequent ones the latest. */
function mostPicked<T extends Vehicle>(picks: readonly T[]): T | undefined {
  const countOf = (code: T): number => picks.filter((pick) => pick === code).length;
  const newest = picks.at(-1);
  return newest && picks.reduceRight((best, code) => (countOf(code) > countOf(best) ? code : best), newest);
}

/** A pick on the route screen. Once there are enough of them they decide what the user drives. Nothing calls it yet. */
export async function pickVehicleOnRoute(code: Vehicle): Promise<void> {
  const picks = await recentPicks.change((before) => [...before, code].slice(-PICKS_KEPT));
  if (picks.length >= PICKS_TO_DECIDE) await setVehicle(mostPicked(picks) ?? code);
  record("vehicle_pick", { mode: code, source: "route_screen" });
}

/** A pick in the settings counts at once, and what was picked before no longer does. */
export async function pickVehicleInSettings(code: Vehicle): Promise<void> {
  await setVehicle(code);
  await recentPicks.write([]);
  record("vehicle_pick", { mode: code, source: "settings" });
}

/** What the user most likely drives who is on the road although the vehicle says walking. */
export async function mainDrivingVehicle(): Promise<"car" | "moto"> {
  const picks = (await recentPicks.read()).filter((code) => code === "car" || code === "moto");
  return mostPicked(picks) ?? ((await getVehicle()) === "moto" ? "moto" : "car");
}
