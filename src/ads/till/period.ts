import { localDay } from "../../core/localDay";
import type { Period } from "./api";

export type PeriodKind = "today" | "week" | "month";

const DAYS: Readonly<Record<PeriodKind, number>> = { today: 1, week: 7, month: 30 };

/** So many days of the calendar, today being the last. */
export function range(kind: PeriodKind, now = new Date()): Period {
  // By the calendar, not by hours: a day on which the clocks change is a day, too.
  const from = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1 - DAYS[kind]);
  return { from: localDay(from), to: localDay(now) };
}
