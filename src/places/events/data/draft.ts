// What somebody fills in to announce an event, and when that makes it take place.
import type { TextKey } from "../../../i18n/engine";
import { midnightAfter } from "./times";

export interface Draft {
  kind: string;
  title: string;
  /** Midnight of the chosen day; none is today, also when the form stays open into the next. */
  day: number | null;
  /** As typed. */
  time: string;
  /** None for the whole day. */
  hours: number | null;
  every: "none" | "day" | "week" | "2week";
  count: number;
  descr: string;
  contact: string;
  onBehalf: string;
}

const NO_WORDS = { title: "", descr: "", contact: "", onBehalf: "" };
export const FIRST_DRAFT: Draft = {
  ...NO_WORDS,
  kind: "meetup",
  day: null,
  time: "19:00",
  hours: 2,
  every: "none",
  count: 4,
};
/** For the next one: the same people often hold the same kind of event. */
export const nextDraft = (draft: Draft): Draft => ({ ...draft, ...NO_WORDS });

const HOUR_MS = 3_600_000;
const MINUTE_MS = 60_000;

/** Hours and minutes of "19:30" or "19.30". */
function typedTime(text: string): [hours: number, minutes: number] | null {
  const [, hours, minutes] = /^(\d{1,2})[:.](\d{2})$/.exec(text.trim()) ?? [];
  const time = [Number(hours), Number(minutes)] as [number, number];
  return time[0] <= 23 && time[1] <= 59 ? time : null;
}

/** What has just begun may still be announced. */
export function timesOf(
  { day, time, hours }: Pick<Draft, "day" | "time" | "hours">,
  now: number,
): { startsAt: number; endsAt: number } | { wrong: TextKey } {
  const typed = typedTime(time);
  if (!typed) return { wrong: "ev_err_time" };
  const start = midnightAfter(new Date(day ?? now), 0);
  if (hours === null) {
    const endsAt = midnightAfter(start, 1).getTime() - MINUTE_MS;
    // The form may have stayed open since the day that was chosen.
    return endsAt < now - HOUR_MS ? { wrong: "ev_err_past" } : { startsAt: start.getTime(), endsAt };
  }
  const startsAt = start.setHours(...typed);
  if (startsAt < now - HOUR_MS) return { wrong: "ev_err_past" };
  return { startsAt, endsAt: startsAt + hours * HOUR_MS };
}
