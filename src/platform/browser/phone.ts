// The simulated phone of the browser. Facilities write down here what they did (spoke, notified,
// vibrated, shared, opened), and offer the controls by which tests and a person at the browser
// steer them. The page shows it as `window.phone`:
//
//   phone.log                       what happened, oldest first, each with its time
//   phone.network.offline()         the controls of one facility, by its name
//
// The same can be set from the first moment by the address, such as ?network=offline: each
// facility reads its own parameter with `startOption`.

import { jumpClock } from "./clock";

/** One thing that the phone did, in the words of its facility. */
export interface PhoneEvent {
  what: string;
  atMs: number;
  [detail: string]: unknown;
}

const LOG_MAX = 2000;

interface Phone {
  log: PhoneEvent[];
  [facility: string]: unknown;
}

const phone: Phone = { log: [] };

const page = typeof window === "undefined" || typeof document === "undefined" ? null : window;
if (page) Object.assign(page, { phone });

const plainFetch = globalThis.fetch;
/** Fetches what belongs to the simulation, which is there while the simulated network is not. */
export const browserFetch: typeof fetch = (input, init) => plainFetch(input, init);

/** For what goes on for a while: gives the event, to which its facility adds how it ended. */
export function begun(what: string, details: Readonly<Record<string, unknown>> = {}): PhoneEvent {
  const event = { ...details, what, atMs: Date.now() };
  phone.log.push(event);
  if (phone.log.length > LOG_MAX) phone.log.splice(0, phone.log.length - LOG_MAX);
  return event;
}

export function happened(what: string, details?: Readonly<Record<string, unknown>>): void {
  begun(what, details);
}

/** What happened so far, of one kind or all. */
export function phoneLog(what?: string): readonly PhoneEvent[] {
  return what === undefined ? phone.log : phone.log.filter((event) => event.what === what);
}

/** Shows a facility's controls under its name on `window.phone` and gives them back for tests. */
export function controls<T extends object>(facility: string, its: T): T {
  phone[facility] = its;
  return its;
}

// Also sees to it that time is the phone's own before anything else looks at a clock.
controls("clock", { jump: jumpClock });

/** The value that the page's address gives a facility to start with. */
export function startOption(name: string): string | null {
  return page ? new URLSearchParams(page.location.search).get(name) : null;
}

/** Writes a choice into the page's address, so that a reload finds it there; null takes it out. */
export function keepStartOption(name: string, value: string | null): void {
  if (!page) return;
  const url = new URL(page.location.href);
  if (value === null) url.searchParams.delete(name);
  else url.searchParams.set(name, value);
  // On a desktop the page stands in another one, whose address people see and reload.
  for (const each of new Set([page, page.parent])) each.history.replaceState(null, "", url);
}
