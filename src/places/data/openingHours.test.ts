/*
 * Tests reading and answering together: `said` parses a text, asks for the status at a given
 * moment and puts it into words that a table row can state. The second table lists values that
 * must be refused as a whole. Dates are built by the local clock, which is also how `statusAt`
 * reads them.
 */
import { expect, test } from "vitest";
import { hhmm, parseHours, statusAt } from "./openingHours";

/** Monday 9 March 2026 and the days after it. */
const at = (day: "Mo" | "Tu" | "We" | "Sa" | "Su", time: string): Date => {
  const [hour, minute] = time.split(":").map(Number);
  // Months count from 0, so 2 is March; "Su" gives 9 + 6, the 15th.
  return new Date(2026, 2, 9 + ["Mo", "Tu", "We", "Th", "Fr", "Sa", "Su"].indexOf(day), hour, minute);
};

function said(text: string, ...when: Parameters<typeof at>): string {
  const hours = parseHours(text);
  // Keeps unreadable hours apart from a place that is merely closed.
  if (!hours) return "?";
  const status = statusAt(hours, at(...when));
  if (status.kind === "open") return `open until ${hhmm(status.until)}${status.soon ? ", soon" : ""}`;
  if (status.kind === "247") return "always";
  return status.opensAt === null ? "closed" : `closed until ${hhmm(status.opensAt)} in ${status.opensDay}`;
}

const WEEK = "Mo-Fr 09:00-18:00; Sa 10:00-14:00; Su off";

// In "Fr-Mo 10:00-02:00" the days run on past Sunday. Monday's span is 600 to 1560, which seen
// from Tuesday is -840 to 120; at 01:00, minute 60, an hour is left, and that still counts as
// soon.
test.each<[string, ...Parameters<typeof at>, string]>([
  [WEEK, "Mo", "09:00", "open until 18:00"],
  [WEEK, "Mo", "17:00", "open until 18:00, soon"],
  [WEEK, "Mo", "18:00", "closed until 09:00 in 1"],
  [WEEK, "Sa", "15:00", "closed until 09:00 in 2"],
  ["Fr-Mo 10:00-02:00", "Tu", "01:00", "open until 02:00, soon"],
  ["Fr-Mo 10:00-02:00", "Tu", "02:00", "closed until 10:00 in 3"],
  ["18:00-26:00", "Mo", "23:00", "open until 02:00"],
  ["14:00-18:00,09:00-12:00", "Mo", "08:00", "closed until 09:00 in 0"],
  ["Mo 10:00-18:00", "Mo", "19:00", "closed until 10:00 in 7"],
  ["Mo-Su off", "Mo", "10:00", "closed"],
  ["PH off; Monday 9:00 - 18:00+", "Mo", "10:00", "open until 18:00"],
  ["Mo-Fr 08:00-20:00; We closed", "We", "10:00", "closed until 08:00 in 1"],
  // Midnight is no closing time where the next day begins with it.
  ["24 / 7", "Mo", "10:00", "always"],
  ["daily 00:00-00:00", "Mo", "10:00", "always"],
  ["Mo-Fr 00:00-24:00; Sa,Su 00:00-24:00", "Su", "23:59", "always"],
  ["10:00-10:00", "Tu", "11:00", "always"],
  ["Mo-Sa 00:00-24:00", "Tu", "23:15", "always"],
  ["Mo-Sa 00:00-24:00", "Sa", "23:15", "open until 00:00, soon"],
  ["Mo-Sa 00:00-24:00", "Su", "12:00", "closed until 00:00 in 1"],
])("%s, %s at %s: %s", (text, day, time, expected) => {
  expect(said(text, day, time)).toBe(expected);
});

// "18:00-37:00" ends at minute 2220, above the limit of 2160, and "25:00-26:00" starts after 1440.
// "PH off" is skipped, which leaves no rule that was read.
test.each([
  "",
  "off",
  "Mo-Fr",
  "PH off",
  "SH off",
  "Su,PH off",
  "08:00 — 18:00",
  "8:00-20:00, closed on Sunday",
  "sunrise-sunset",
  "18:00-37:00",
  "25:00-26:00",
  "Mo 10:00-12:00,\n14:00-18:00",
  "Mo 10:00-18:00 || by appointment",
  "Mo 10:00-18:00, Tu 10:00-18:00",
  "ทุกวัน 10:00-18:00",
  null,
  7,
])("makes nothing of %j", (text) => expect(parseHours(text)).toBeNull());
