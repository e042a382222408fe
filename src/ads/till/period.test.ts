/*
 * Checks the first day of each period: seven days that end on 3 March begin on 25 February.
 */
import { expect, test } from "vitest";
import { range } from "./period";

test.each([
  ["today", new Date(2026, 2, 3, 23), "2026-03-03"],
  ["week", new Date(2026, 2, 3, 0, 5), "2026-02-25"],
  ["month", new Date(2026, 2, 1, 12), "2026-01-31"],
] as const)("%s begins on the day it says", (kind, now, from) => expect(range(kind, now).from).toBe(from));
