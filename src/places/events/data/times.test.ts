/*
 * Runs windowOf and timesOf on fixed moments and compares the spans as text. Inputs are read and
 * results printed in the zone of the machine that runs the tests, so the expected texts name local
 * days and hours.
 */
import { expect, test } from "vitest";
import { type Draft, timesOf } from "./draft";
import { windowOf } from "./times";

/**
 * A date with a time but no zone is parsed as local time, the same clock that midnightAfter counts
 * in.
 */
const at = (text: string): number => new Date(text).getTime();
/**
 * The first 21 characters end with the minutes, which cuts off the seconds and the zone.
 */
const local = (ms: number): string => new Date(ms).toString().slice(0, 21);

// On Wednesday the 24th the weekend starts three days later. On Sunday the count to Saturday is
// -1, so that midnight has passed and the span starts now.
test.each([
  ["today", "2027-03-27T23:30", "Sat Mar 27 2027 23:30", "Sun Mar 28 2027 00:00"],
  ["weekend", "2027-03-24T12:00", "Sat Mar 27 2027 00:00", "Mon Mar 29 2027 00:00"],
  ["weekend", "2027-10-30T12:00", "Sat Oct 30 2027 12:00", "Mon Nov 01 2027 00:00"],
  ["weekend", "2027-10-31T15:00", "Sun Oct 31 2027 15:00", "Mon Nov 01 2027 00:00"],
] as const)("%s lasts from %s to midnight", (when, now, from, to) => {
  const span = windowOf(when, at(now));
  expect(span && [local(span.from), local(span.to)]).toEqual([from, to]);
});

// Now is 07:00 on the 27th and one hour of lateness is allowed: 06:30 passes and 05:59 does not. A
// whole day is judged by its end, so the 26th, over at 23:59, is refused.
test.each<[string, Partial<Draft>, string, string]>([
  ["a full stop will do", { time: " 7.30 " }, "Sat Mar 27 2027 07:30", "Sat Mar 27 2027 09:30"],
  ["half an hour ago", { time: "06:30" }, "Sat Mar 27 2027 06:30", "Sat Mar 27 2027 08:30"],
  ["61 minutes ago", { time: "05:59" }, "ev_err_past", ""],
  ["no such hour", { time: "25:00" }, "ev_err_time", ""],
  ["no such minute", { time: "19:60" }, "ev_err_time", ""],
  ["half a time", { time: "19:3" }, "ev_err_time", ""],
  ["a hidden time counts, too", { time: "24:00", hours: null }, "ev_err_time", ""],
  ["a day that has begun", { hours: null }, "Sat Mar 27 2027 00:00", "Sat Mar 27 2027 23:59"],
  ["a day that is over", { hours: null, day: at("2027-03-26T00:00") }, "ev_err_past", ""],
  [
    "a day chosen before midnight",
    { day: at("2027-03-28T00:00") },
    "Sun Mar 28 2027 19:00",
    "Sun Mar 28 2027 21:00",
  ],
])("a draft gives the times of the event: %s", (_, draft, start, end) => {
  const times = timesOf({ day: null, time: "19:00", hours: 2, ...draft }, at("2027-03-27T07:00"));
  expect("wrong" in times ? [times.wrong, ""] : [local(times.startsAt), local(times.endsAt)]).toEqual([
    start,
    end,
  ]);
});
