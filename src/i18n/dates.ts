// Dates and times in the phone's own manner: its order, its words, its calendar, 12 or 24 hours,
// whatever language the app speaks. What cannot be written gives an empty text.
import { type UiLang, uiLang } from "../core/language";
import { twoDigits } from "../core/twoDigits";
import { device } from "../platform/device";
import { type TextKey, t } from "./engine";

/** Milliseconds since the epoch, or a text that names a moment. */
export type Moment = number | string | Date | null | undefined;

const DAY_MS = 86_400_000;

const FORMATS = {
  date: { day: "numeric", month: "numeric", year: "numeric" },
  day: { day: "numeric", month: "short" },
  weekday: { weekday: "short", day: "numeric", month: "short" },
  time: { hour: "2-digit", minute: "2-digit" },
  moment: { day: "numeric", month: "short", hour: "2-digit", minute: "2-digit" },
  zoned: { hour: "2-digit", timeZoneName: "short" },
  full: {
    day: "numeric",
    month: "numeric",
    year: "numeric",
    hour: "numeric",
    minute: "numeric",
    second: "numeric",
  },
} satisfies Record<string, Intl.DateTimeFormatOptions>;

type Format = keyof typeof FORMATS;

/** The system's locale as `Intl` wants it. */
export const phoneLocale = (): string | undefined => device.locale().replaceAll("_", "-") || undefined;

const formats = new Map<string, Intl.DateTimeFormat>();

/** To make one takes a phone longer than to write hundreds of dates with it. */
function formatOf(name: Format, zone: string | undefined): Intl.DateTimeFormat {
  const locale = phoneLocale();
  // One made before a border was crossed goes on writing the hours of the country left behind.
  const place = zone ?? new Date().getTimezoneOffset();
  const key = `${name} ${locale} ${place}`;
  let format = formats.get(key);
  if (!format) {
    format = new Intl.DateTimeFormat(locale, { ...FORMATS[name], timeZone: zone });
    formats.set(key, format);
  }
  return format;
}

/** No valid date where there is none. The milliseconds may have come as a text. */
const dateOf = (at: Moment): Date =>
  new Date((typeof at === "string" && /^\d{9,}$/.test(at) ? Number(at) : at) ?? Number.NaN);

function written(name: Format, at: Moment, zone?: string | null): string {
  const date = dateOf(at);
  if (Number.isNaN(date.getTime())) return "";
  try {
    return formatOf(name, zone || undefined).format(date);
  } catch {
    // A zone or a locale that the phone does not know.
    return "";
  }
}

/** 05/03/2024. Here as below, without a time zone it is the phone's. */
export const dateText = (at: Moment, zone?: string | null): string => written("date", at, zone);
/** 5 Mar */
export const dayText = (at: Moment, zone?: string | null): string => written("day", at, zone);
/** Tue 5 Mar */
export const weekdayText = (at: Moment, zone?: string | null): string => written("weekday", at, zone);
/** 09:05 */
export const timeText = (at: Moment, zone?: string | null): string => written("time", at, zone);
/** 5 Mar, 09:05 */
export const momentText = (at: Moment, zone?: string | null): string => written("moment", at, zone);

/** 07.03: the shortest form, alike in all languages, in the phone's time zone. */
export function plainDayText(at: Moment): string {
  const date = dateOf(at);
  return Number.isNaN(date.getTime()) ? "" : `${twoDigits(date.getDate())}.${twoDigits(date.getMonth() + 1)}`;
}
/** 07.03 09:05 */
export function plainMomentText(at: Moment): string {
  const day = plainDayText(at);
  const date = dateOf(at);
  return day && `${day} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}`;
}

/** GMT+3: which zone it is, where its clocks show another time then than the phone's. */
export function zoneText(at: number, zone?: string | null): string {
  if (!zone || momentText(at, zone) === momentText(at)) return "";
  try {
    const parts = formatOf("zoned", zone).formatToParts(at);
    return parts.find(({ type }) => type === "timeZoneName")?.value ?? "";
  } catch {
    return "";
  }
}

/** Where the end is as far as this from the start, it is told with its day. */
const NEXT_DAY_MS = 20 * 3_600_000;

/** 5 Mar, 10:00 - 15:00 GMT+7. In a zone that the phone does not know it tells the start by the phone's own clock. */
export function spanText(from: number, to?: number | null, zone?: string | null): string {
  const start = momentText(from, zone);
  if (!start) return written("full", from);
  const end = to && (to - from < NEXT_DAY_MS ? timeText(to, zone) : momentText(to, zone));
  return [end ? `${start} - ${end}` : start, zoneText(from, zone)].filter(Boolean).join(" ");
}

/** How many calendar days the moment lies after another, in the phone's time. */
function daysAfter(at: Date, from: Date): number {
  const dayOf = (date: Date) => Date.UTC(date.getFullYear(), date.getMonth(), date.getDate());
  return Math.round((dayOf(at) - dayOf(from)) / DAY_MS);
}

/** The time of what was today, the day of everything else: the rows of a list of messages. */
export function timeOrDayText(at: Moment, now: number): string {
  const isToday = at && daysAfter(dateOf(at), new Date(now)) === 0;
  return isToday ? timeText(at) : dayText(at);
}

const NEAR_DAYS: Readonly<Record<number, TextKey>> = {
  [-1]: "day_yesterday",
  0: "ev_today",
  1: "ev_tomorrow",
};

/** Yesterday, Today, Tomorrow, or the day with its weekday: the heading of a group. */
export function dayName(at: Moment, now: number): string {
  const near = at && NEAR_DAYS[daysAfter(dateOf(at), new Date(now))];
  return near ? t(near) : weekdayText(at);
}

const AGE_WORDS: Readonly<Record<UiLang, { hours: string; day: string }>> = {
  ru: { hours: "ч", day: "1 день" },
  en: { hours: "h", day: "1 day" },
  th: { hours: " ชม.", day: "1 วัน" },
  hy: { hours: "ժ", day: "1 օր" },
  az: { hours: "s", day: "1 gün" },
  es: { hours: "h", day: "1 day" },
};

/** The age of a post or comment: "5h", "1 day", then its date. Here the words are the app's own. */
export function fmtAt(at: Moment, now = Date.now()): string {
  const date = dateOf(at);
  if (Number.isNaN(date.getTime())) return "";
  const ageMs = Math.max(0, now - date.getTime());
  const { hours, day } = AGE_WORDS[uiLang()];
  if (ageMs < DAY_MS) return `${Math.max(1, Math.floor(ageMs / 3_600_000))}${hours}`;
  if (ageMs < 2 * DAY_MS) return day;
  const month = t("bday_months").split(",")[date.getMonth()]?.trim();
  return `${date.getDate()} ${month} ${date.getFullYear()}`;
}
