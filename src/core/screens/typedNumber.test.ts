/*
 * Pins down which typed numbers typedNumber reads and which it refuses with null.
 */
import { expect, test } from "vitest";
import { typedNumber } from "./typedNumber";

test.each([
  ["1,200", 1200],
  ["150,000", 150_000],
  ["1,250,000", 1_250_000],
  ["15 000", 15_000],
  ["1\u00a0200,50", 1200.5],
  ["12,5", 12.5],
  ["12.50", 12.5],
  ["0,5", 0.5],
  ["0", 0],
])("%s is read as it was meant", (text, value) => expect(typedNumber(text)).toBe(value));

// "1.500" has three decimals where two are allowed, "0,500" is no thousands group as it starts
// with 0, and 300 nines exceed the largest safe integer.
test.each([
  "",
  " ",
  "1,500.00",
  "1.500",
  "0,500",
  "1234,567",
  "12,345,6",
  "-5",
  "about 5",
  "5 %",
  "1e3",
  "9".repeat(300),
])("%s is refused", (text) => expect(typedNumber(text)).toBeNull());
