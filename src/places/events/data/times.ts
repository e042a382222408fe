// When events take place.
import { spanText } from "../../../i18n/dates";
import type { EventInfo, Span } from "../api";

/** By the clock of the place where it is held, whatever zone the phone is in. */
export const fmtWhen = ({ startsAt, endsAt, tz }: Pick<EventInfo, "startsAt" | "endsAt" | "tz">): string =>
  spanText(startsAt, endsAt, tz);

/** The start of the day that lies so many days after another, also where clocks change in between. */
export const midnightAfter = (at: Date, days: number): Date =>
  new Date(at.getFullYear(), at.getMonth(), at.getDate() + days);

export type When = "all" | "today" | "weekend";

/** Null for no limits. On Saturday and Sunday the weekend has begun. */
export function windowOf(when: When, now = Date.now()): Span | null {
  if (when === "all") return null;
  const today = new Date(now);
  if (when === "today") return { from: now, to: midnightAfter(today, 1).getTime() };
  const toSaturday = today.getDay() === 0 ? -1 : 6 - today.getDay();
  return {
    from: Math.max(now, midnightAfter(today, toSaturday).getTime()),
    to: midnightAfter(today, toSaturday + 2).getTime(),
  };
}

/** Of the phone; none where it does not tell. */
export function deviceTz(): string | undefined {
  try {
    return new Intl.DateTimeFormat().resolvedOptions().timeZone || undefined;
  } catch {
    return undefined;
  }
}
