/*
 * Pins the codes to known values and the windows to their edges.
 */
import { expect, test } from "vitest";
import { curWindow, manualCode, qrText } from "./codes";

const KEY = "k-Пляж-7f3a";

test("phone and server make the same codes of a key and a time", () => {
  expect(qrText("1207", KEY, 58907520, false)).toBe("QV1.1207.58907520.0.KeXaMag7XBd2");
  expect(qrText("1207", KEY, 58907520, true)).toMatch(/^QV1\.1207\.58907520\.1\.(?!KeXaMag7XBd2)[\w-]{12}$/);
  expect(manualCode(KEY, 58907520)).toBe("397183");
  // A small remainder keeps its leading zeros, so there are still six digits.
  expect(manualCode(KEY, 58907534)).toBe("006277");
});

test("a window begins on the server's clock, not on the phone's", () => {
  // 60 000 opens window 2 with all its time; 59 999 is the last millisecond of window 1.
  expect(curWindow(0, 60_000)).toEqual({ w: 2, leftMs: 30_000 });
  expect(curWindow(0, 59_999)).toEqual({ w: 1, leftMs: 1 });
  expect(curWindow(3_600_000, 0)).toEqual({ w: 120, leftMs: 30_000 });
});
