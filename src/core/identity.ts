// Who is asking: what most requests to the app's server say of the user and the device.
import { KEYS, nameKey } from "./config";
import { lang } from "./language";
import { localDay } from "./localDay";
import { lastFix } from "./position";
import { logCoord } from "./privacy";
import { peek } from "./storage";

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

/**
 * The identity fields, then those of `extra`. A field of the same name takes the identity's place;
 * null and missing ones are left out. Knows only what this context has read of the store.
 */
export function identBody(extra: object = {}): IdentBody & Record<string, unknown> {
  const body: IdentBody & Record<string, unknown> = {
    deviceId: peek(KEYS.deviceId) ?? "",
    day: localDay(),
    client: "apk",
  };
  const ticket = peek(KEYS.ticket);
  if (ticket) body.sessionToken = ticket;
  const name = peek(nameKey(lang()));
  if (name) body.name = name;
  const at = lastFix();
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
export function identHeaders(): Record<string, string> {
  const deviceId = peek(KEYS.deviceId);
  const ticket = peek(KEYS.ticket);
  return { ...(deviceId && { "x-qv-dev": deviceId }), ...(ticket && { "x-qv-ticket": ticket }) };
}
