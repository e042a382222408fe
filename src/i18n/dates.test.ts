/*
 * Pins down the texts that the date helpers give for fixed moments in March 2024. The phone's
 * locale and the app's language are set apart from each other, to show which of them shapes a
 * text. Where an age or a day's name is asked, the present is passed in, so the real clock plays
 * no part.
 */
import { beforeEach, expect, test } from "vitest";
import { setLang } from "../core/language";
import { deviceControls } from "../platform/device.web";
import {
  dateText,
  dayName,
  dayText,
  fmtAt,
  momentText,
  spanText,
  timeOrDayText,
  timeText,
  weekdayText,
} from "./dates";

/** Blanks that do not break differ between versions of the same locale. */
const plain = (text: string) => text.replace(/\s/g, " ");
/**
 * Months count from zero, so 2 is March. The time is local, so nine o'clock reads 09:00 in
 * whatever zone the tests run.
 */
const at = (day: number, hour: number, minute = 0) => new Date(2024, 2, day, hour, minute).getTime();

// Both settings outlive a test, and the first one changes them.
beforeEach(async () => {
  deviceControls.locale = "en-GB";
  await setLang("en");
});

test("the phone's locale writes the date, in its own calendar, whatever the app speaks", async () => {
  await setLang("ru");
  const written = (locale: string) => {
    deviceControls.locale = locale;
    return [dateText, dayText, weekdayText, timeText].map((write) => plain(write(at(5, 9, 5))));
  };
  expect(written("en-US")).toEqual(["3/5/2024", "Mar 5", "Tue, Mar 5", "09:05 AM"]);
  // The Buddhist year is 2024 + 543 = 2567.
  expect(written("th-TH")).toEqual(["5/3/2567", "5 มี.ค.", "อังคาร 5 มี.ค.", "09:05"]);
  expect(written("ru_RU")).toEqual(["05.03.2024", "5 мар.", "вт, 5 мар.", "09:05"]);
});

test("an event is told in its own time zone, named where it is not the phone's, and its end with another day", () => {
  const noon = Date.UTC(2024, 2, 5, 12);
  const hour = 3_600_000;
  // Noon UTC plus 5:45 is 17:45; twenty hours later it is 13:45 of the next day, so the end needs
  // its date.
  expect(spanText(noon, noon + 5 * hour, "Asia/Kathmandu")).toBe("5 Mar, 17:45 - 22:45 GMT+5:45");
  expect(spanText(noon, noon + 20 * hour, "Asia/Kathmandu")).toBe("5 Mar, 17:45 - 6 Mar, 13:45 GMT+5:45");
  const { timeZone } = new Intl.DateTimeFormat().resolvedOptions();
  expect(spanText(noon, null, timeZone)).toBe(momentText(noon));
  // An unknown zone must not throw: the start alone is written, in local time.
  const nine = at(5, 9);
  expect(spanText(nine, nine + hour, "Mars/Olympus")).toBe("05/03/2024, 09:00:00");
});

test("what has no time gives no text", () => {
  for (const none of [null, undefined, "", "soon", Number.NaN])
    expect([
      dateText(none),
      momentText(none),
      timeOrDayText(none, at(5, 9)),
      dayName(none, at(5, 9)),
      fmtAt(none),
    ]).toEqual(["", "", "", "", ""]);
});

test("milliseconds may come as a text", () => {
  const nine = at(5, 9);
  expect([dateText(`${nine}`), timeOrDayText(`${nine}`, nine)]).toEqual(["05/03/2024", "09:00"]);
});

test("near days have names and near moments an age", () => {
  const now = at(5, 0, 10);
  // Calendar days count, not hours: 23:50 is only twenty minutes ago, yet "Yesterday".
  expect([at(4, 23, 50), now, at(6, 23), at(7, 0)].map((day) => dayName(day, now))).toEqual([
    "Yesterday",
    "Today",
    "Tomorrow",
    "Thu 7 Mar",
  ]);
  expect([at(5, 0), at(4, 23, 50)].map((time) => timeOrDayText(time, now))).toEqual(["00:00", "4 Mar"]);

  const hoursAgo = (hours: number) => fmtAt(now - hours * 3_600_000, now);
  // Ages round down but not below an hour, even for a future moment; from 48 hours on the date
  // stands.
  expect([-1, 0.5, 23.9, 47, 48].map(hoursAgo)).toEqual(["1h", "1h", "23h", "1 day", "3 Mar 2024"]);
});
