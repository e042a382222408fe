// Who drove a trip that runs, or of which something waits. It goes out under that name alone, whoever uses the app
// by then.
import * as v from "valibot";
import { recordOf } from "../../core/checked";
import { KEYS } from "../../core/config";
import { stored } from "../../core/kept/stored";
import { isSame, type Person, whoActs } from "../../core/who/identity";
import { isOwn, remember, senderOf } from "../../core/who/senders";

/** The tag of each trip's driver. */
const drivers = stored<Readonly<Record<string, string>>>(KEYS.tripDrivers, recordOf(v.string()), {});

export async function rememberDriver(trip: string): Promise<void> {
  const driver = await remember();
  await drivers.change((all) => ({ ...all, [trip]: driver }));
}

/** Only the drivers of these trips are still needed. */
export async function keepDriversOf(trips: ReadonlySet<string>): Promise<void> {
  await drivers.change((all) => {
    const needed = Object.entries(all).filter(([trip]) => trips.has(trip));
    return needed.length === Object.keys(all).length ? all : Object.fromEntries(needed);
  });
}

/** The tag of who drove; of a trip that began on a phone that stores nothing it is whoever uses the app now. */
export const driverTag = async (trip: string): Promise<string> =>
  (await drivers.lookUp())?.[trip] ?? (await remember());

/** Undefined while nobody can tell, null when the driver's sign-in is gone. */
export async function driverOf(trip: string): Promise<Person | null | undefined> {
  const all = await drivers.lookUp();
  return all && senderOf(all[trip] ?? (await remember()));
}

/** Whether its kilometres go to who uses the app now: on the way somebody may take another face. */
export async function isOwnTrip(trip: string): Promise<boolean> {
  const driver = await driverOf(trip);
  return !driver || isSame(driver, whoActs());
}

/** Tells the trips of who uses the app now. */
export async function ownTrips(): Promise<(trip: string) => boolean> {
  const all = await drivers.read();
  const isTheirs = isOwn.read();
  return (trip) => isTheirs(all[trip]);
}
