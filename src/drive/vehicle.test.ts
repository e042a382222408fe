/*
 * Picks vehicles on the route screen, then one in the settings, and checks what the user is taken
 * to drive.
 */
import { expect, test } from "vitest";
import { emptyPhone } from "../platform/testing/emptyPhone";
import { getVehicle, mainDrivingVehicle, pickVehicleInSettings, pickVehicleOnRoute } from "./vehicle";

emptyPhone();

// Two picks are too few, so the default stays; a tie goes to the latest; of six picks only the
// last five count.
test.each([
  ["car moto", "car"],
  ["car moto moto", "moto"],
  ["car moto car moto", "moto"],
  ["walk walk walk bike bike bike", "bike"],
] as const)("after the picks %s the user drives: %s", async (picks, vehicle) => {
  const codes = picks.split(" ") as ("car" | "moto" | "walk" | "bike")[];
  await Promise.all(codes.map(pickVehicleOnRoute));
  expect(await getVehicle()).toBe(vehicle);
  await pickVehicleInSettings("bike");
  expect([await getVehicle(), await mainDrivingVehicle()]).toEqual(["bike", "car"]);
});
