const twoDigits = (n: number): string => String(n).padStart(2, "0");

/** The device's local calendar date, such as 2024-03-05. */
export function localDay(at: Date = new Date()): string {
  return `${at.getFullYear()}-${twoDigits(at.getMonth() + 1)}-${twoDigits(at.getDate())}`;
}
