/*
 * Checks the wording at each threshold, with the server's clock an hour ahead.
 */
import { beforeAll, expect, test } from "vitest";
import { setLang } from "../../core/language";
import { leftText } from "./leftText";

const MIN_MS = 60_000;
const HOUR_MS = 60 * MIN_MS;
const NOW = Date.UTC(2026, 2, 7, 9);

beforeAll(() => setLang("en"));

// Minutes are rounded up before they are split: 59 minutes and a second count as 60, hence "1 h 0
// min".
test.each([
  [0, "Expired"],
  [MIN_MS / 2, "1 min left"],
  [59 * MIN_MS + 1000, "1 h 0 min left"],
  [48 * HOUR_MS - MIN_MS, "47 h 59 min left"],
  [48 * HOUR_MS, /^until .*2026/],
])("%i ms before its end a coupon says how long it holds", (leftMs, text) => {
  const off = HOUR_MS;
  expect(leftText(NOW + off + leftMs, off, NOW)).toMatch(text);
});
