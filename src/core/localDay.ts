import { twoDigits } from "./twoDigits";

/** The device's local calendar date, such as 2024-03-05. */
export function localDay(at: Date = new Date()): string {
  return `${at.getFullYear()}-${twoDigits(at.getMonth() + 1)}-${twoDigits(at.getDate())}`;
}
