// Who drove a trip whose reports still wait. They go out under that name alone, whoever uses the app by then.
import * as v from "valibot";
import { recordOf } from "../../core/checked";
import { KEYS, nameKey } from "../../core/config";
import { identBody } from "../../core/identity";
import { lang } from "../../core/language";
import { peek, readIdentity } from "../../core/storage";
import { stored } from "../../core/stored";

/** Both are empty for a guest, who is known by the device. */
const Driver = v.object({ ticket: v.string(), name: v.string() });
type Driver = v.InferOutput<typeof Driver>;

/** By trip id. */
const drivers = stored<Readonly<Record<string, Driver>>>(KEYS.tripDrivers, recordOf(Driver), {});

const whoIsHere = (): Driver => ({ ticket: peek(KEYS.ticket) ?? "", name: peek(nameKey(lang())) ?? "" });

export async function rememberDriver(trip: string): Promise<void> {
  const driver = whoIsHere();
  await drivers.change((all) => ({ ...all, [trip]: driver }));
}

/** Only the drivers of these trips are still needed. */
export async function keepDriversOf(trips: ReadonlySet<string>): Promise<void> {
  await drivers.change((all) => {
    const needed = Object.entries(all).filter(([trip]) => trips.has(trip));
    return needed.length === Object.keys(all).length ? all : Object.fromEntries(needed);
  });
}

/** What a device collected as a guest's belongs to whoever signs in on it. */
export async function adoptGuestTrips(): Promise<void> {
  const driver = whoIsHere();
  if (!driver.ticket) return;
  await drivers.change((all) =>
    Object.values(all).every(({ ticket }) => ticket)
      ? all
      : Object.fromEntries(Object.entries(all).map(([trip, its]) => [trip, its.ticket ? its : driver])),
  );
}

/** The request's fields with the identity of the trip's driver; null while nobody can tell who that is. */
export async function asDriver(trip: string, fields: object): Promise<object | null> {
  const all = await drivers.lookUp();
  if (!all) return null;
  await readIdentity();
  const body = identBody(fields);
  const driver = all[trip];
  if (!driver?.ticket) return body;
  const { name, ...others } = body;
  return { ...others, sessionToken: driver.ticket, ...(driver.name && { name: driver.name }) };
}
