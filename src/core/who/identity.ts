// Who is asking: what most requests to the app's server say of the user and the device.
import { KEYS, nameKey } from "../config";
import { here } from "../here/here";
import { peek } from "../kept/storage";
import { lang } from "../language";
import { localDay } from "../localDay";
import { logCoord } from "../whatLeaves";

/** What the server is told of the place is true now, or missing. */
const HERE_MS = 60_000;

export interface IdentBody {
  deviceId: string;
  /** The device's local date. */
  day: string;
  client: "apk";
  /** The sign-in ticket. */
  sessionToken?: string;
  name?: string;
  atLat?: number;
  atLon?: number;
}

/** Somebody by whom the server knows what they did; a guest has no ticket. */
export interface Person {
  readonly device: string;
  readonly ticket: string;
  readonly name: string;
}

/** Who uses the app now, as far as this context has read the store. */
export const whoActs = (): Person => ({
  device: peek(KEYS.deviceId) ?? "",
  ticket: peek(KEYS.ticket) ?? "",
  name: peek(nameKey(lang())) ?? "",
});

/** For what must not tell whose it is. */
export const NOBODY: Person = { device: "", ticket: "", name: "" };

/**
 * Whether both stand for one sign-in on one phone, also over a restart and in the other script context. Whether anything
 * of the account changed in this run, such as who signed in again, tells `sameAccount` of `accountState.ts`.
 */
export const isSame = (a: Person, b: Person): boolean => a.device === b.device && a.ticket === b.ticket;

/**
 * The identity fields, then those of `extra`. A field of the same name takes the identity's place;
 * null and missing ones are left out. Somebody else than who uses the app now is not where the phone is.
 */
export function identBody(extra: object = {}, who = whoActs()): IdentBody & Record<string, unknown> {
  const body: IdentBody & Record<string, unknown> = {
    deviceId: who.device,
    day: localDay(),
    client: "apk",
  };
  if (who.ticket) body.sessionToken = who.ticket;
  if (who.name) body.name = who.name;
  const at = isSame(who, whoActs()) ? here(HERE_MS) : null;
  if (at) {
    body.atLat = logCoord(at.lat);
    body.atLon = logCoord(at.lon);
  }
  for (const [field, value] of Object.entries(extra)) {
    if (value !== null && value !== undefined) body[field] = value;
  }
  return body;
}

/** The same for requests that carry no fields: reads, uploads, pictures. */
export function identHeaders({ device, ticket } = whoActs()): Record<string, string> {
  return { ...(device && { "x-qv-dev": device }), ...(ticket && { "x-qv-ticket": ticket }) };
}
