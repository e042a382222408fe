/*
 * Checks rounding at the points where a text changes its unit or its decimals.
 */
import { expect, test } from "vitest";
import { fmtDur, fmtKm, fmtMeters, fmtNum } from "./numberTexts";

test("distances, numbers and durations as texts", () => {
  expect([null, 944, 947, 1234, 9499, 9500].map((m) => fmtMeters(m, "m", "km"))).toEqual([
    "",
    "940 m",
    "950 m",
    "1.2 km",
    "9.5 km",
    "10 km",
  ]);
  expect([fmtNum(1234567, " "), fmtNum(999, ","), fmtNum(-1234, ",")]).toEqual([
    "1 234 567",
    "999",
    "-1,234",
  ]);
  expect([9.96, 10.5].map(fmtKm)).toEqual(["10.0 км", "11 км"]);
  // Minutes are rounded before they are split, so 59.6 gives a full hour, not 60 minutes.
  expect([0.4, 59.4, 59.6, 61].map(fmtDur)).toEqual(["меньше минуты", "59 мин", "1 ч", "1 ч 1 мин"]);
});
