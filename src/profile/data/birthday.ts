/**
 * Converts a day without a year to and from "MM-DD" text, and checks it against the month's
 * length. February counts 29 days, since no year is known.
 */
const MONTH_DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

export interface DayOfYear {
  day: number;
  month: number;
}

/** Null for what is no day of any year. */
export function readDay(text: string): DayOfYear | null {
  const [, month, day] = /^(\d\d)-(\d\d)$/.exec(text) ?? [];
  return month && day ? { day: Number(day), month: Number(month) } : null;
}

/**
 * Month 0 or 13 has no entry and counts as 0 days, so no day fits.
 */
export const isDay = ({ day, month }: DayOfYear): boolean => day >= 1 && day <= (MONTH_DAYS[month - 1] ?? 0);

const two = (n: number): string => `${n}`.padStart(2, "0");
export const writeDay = ({ day, month }: DayOfYear): string => `${two(month)}-${two(day)}`;
