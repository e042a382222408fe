/*
 * Compares rounded positions and the daily device key with values worked out by hand.
 */
import { expect, test } from "vitest";
import { coarseCoord, crashDevKey, logCoord, utcDay } from "./whatLeaves";

test("positions are rounded upwards at the half, without a negative zero", () => {
  // -1.05 at one digit is -10.5 before rounding, and `Math.round` takes that up to -10.
  const rounded = [logCoord(-0.00004), logCoord(100.12345), coarseCoord(13.756), coarseCoord(-1.05, 1)];
  expect(rounded).toEqual([0, 100.1235, 13.76, -1]);
});

test("the device's name in crash reports changes at midnight UTC", () => {
  // 20:00 UTC on the day before.
  const lateOn4th = Date.parse("2024-03-05T03:00:00+07:00");
  expect(utcDay(lateOn4th)).toBe("2024-03-04");
  const [today, tomorrow] = [crashDevKey("abc", "2024-03-04"), crashDevKey("abc", "2024-03-05")];
  expect(today).toMatch(/^[0-9a-f]{24}$/);
  expect(tomorrow).not.toBe(today);
  expect(crashDevKey("")).toBe("");
});
