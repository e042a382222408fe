// Reads the opening hours of a place, such as "Mo-Fr 09:00-18:00; Sa 10:00-14:00", and tells whether it is open.
// What is written in any other way is unreadable as a whole: no answer is better than a wrong one.
import { twoDigits } from "../../core/twoDigits";

/** Minutes from that day's midnight; an end above 1440 lies on the next day. */
type Span = readonly [startMin: number, endMin: number];
/** Monday first. */
export type OpeningHours = "24/7" | readonly (readonly Span[])[];

export type HoursStatus =
  | { kind: "247" }
  /** `until` counts from today's midnight. */
  | { kind: "open"; until: number; soon: boolean }
  /** `opensDay`: how many days ahead, 0 for today; both are null when it never opens. */
  | { kind: "closed"; opensAt: number | null; opensDay: number | null };

const DAY_MIN = 1440;
const LATEST_END_MIN = 2160;
const SOON_MIN = 60;
const DAYS = ["mo", "tu", "we", "th", "fr", "sa", "su"];

const ROUND_THE_CLOCK = /^24\s*\/\s*7$/;
const WHOLE_WEEK = /^(mo-su|daily)\s+00:00-(24|00):00$/i;
const RULE = /^((?:[a-z]{2,9}(?:\s*[-,]\s*[a-z]{2,9})*)?)\s*(.*)$/i;
const SPAN = /^\s*(\d{1,2}):(\d\d)\s*-\s*(\d{1,2}):(\d\d)\+?\s*$/;

const dayIn = (name: string): number => DAYS.indexOf(name.slice(0, 2).toLowerCase());

/** The days that a rule is about; null where one is none. */
function daysIn(part: string): number[] | null {
  if (!part) return [0, 1, 2, 3, 4, 5, 6];
  const days: number[] = [];
  for (const piece of part.replace(/\s/g, "").split(",")) {
    const ends = piece.split("-");
    const first = dayIn(piece);
    const last = ends.length === 2 ? dayIn(ends[1] ?? "") : first;
    if (first < 0 || last < 0) return null;
    for (let day = first; ; day = (day + 1) % 7) {
      days.push(day);
      if (day === last) break;
    }
  }
  return days;
}

function spanIn(piece: string): Span | null {
  const [, startH, startM, endH, endM] = SPAN.exec(piece)?.map(Number) ?? [];
  if (startH === undefined || startM === undefined || endH === undefined || endM === undefined) return null;
  const start = startH * 60 + startM;
  const end = endH * 60 + endM;
  if (start > DAY_MIN || end > LATEST_END_MIN) return null;
  return [start, end > start ? end : end + DAY_MIN];
}

function spansIn(times: string): readonly Span[] | null {
  if (/^(off|closed)$/i.test(times)) return [];
  if (ROUND_THE_CLOCK.test(times)) return [[0, DAY_MIN]];
  const spans = times.split(",").map(spanIn);
  return spans.every((span) => span !== null) ? spans : null;
}

/** Null when there is nothing to read. */
export function parseHours(value: unknown): OpeningHours | null {
  const text = typeof value === "string" ? value.trim() : "";
  if (ROUND_THE_CLOCK.test(text) || WHOLE_WEEK.test(text)) return "24/7";
  const week: (readonly Span[])[] = DAYS.map(() => []);
  let isRead = false;
  for (const part of text.split(";")) {
    const rule = part.trim();
    // Public holidays: this table has no room for them.
    if (!rule || /^PH\b/i.test(rule)) continue;
    const [, dayPart = "", times = ""] = RULE.exec(rule) ?? [];
    const days = daysIn(dayPart);
    const spans = spansIn(times);
    if (!days || !spans) return null;
    for (const day of days) week[day] = spans;
    isRead = true;
  }
  return isRead ? week : null;
}

/** `date` is read by the phone's own clock. */
export function statusAt(hours: OpeningHours, date: Date): HoursStatus {
  if (hours === "24/7") return { kind: "247" };
  const today = (date.getDay() + 6) % 7;
  const now = date.getHours() * 60 + date.getMinutes();
  // From what may go on since yesterday to the same day of next week, all from today's midnight.
  const spans = [-1, 0, 1, 2, 3, 4, 5, 6, 7].flatMap((ahead) =>
    (hours[(today + ahead + 7) % 7] ?? []).map(
      ([start, end]): Span => [start + ahead * DAY_MIN, end + ahead * DAY_MIN],
    ),
  );
  const endOfOneAt = (minute: number) => spans.find(([start, end]) => start <= minute && minute < end)?.[1];

  let until = endOfOneAt(now);
  if (until !== undefined) {
    // Who closes at midnight and opens at midnight does not close.
    for (let next = endOfOneAt(until); next !== undefined; next = endOfOneAt(next)) until = next;
    return until - now >= DAY_MIN ? { kind: "247" } : { kind: "open", until, soon: until - now <= SOON_MIN };
  }
  const opens = Math.min(...spans.map(([start]) => start).filter((start) => start > now));
  if (!Number.isFinite(opens)) return { kind: "closed", opensAt: null, opensDay: null };
  return { kind: "closed", opensAt: opens % DAY_MIN, opensDay: Math.floor(opens / DAY_MIN) };
}

/** 02:00, also for two o'clock of the next day. */
export function hhmm(minutes: number): string {
  const minute = ((minutes % DAY_MIN) + DAY_MIN) % DAY_MIN;
  return `${twoDigits(Math.floor(minute / 60))}:${twoDigits(minute % 60)}`;
}
