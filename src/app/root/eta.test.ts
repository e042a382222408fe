/*
 * Checks etaOf and statsLineOf with fixed figures, so neither a clock nor a server takes part.
 */
import { expect, test } from "vitest";
import type { UserProfile } from "../../account/identify";
import type { RouteLine } from "../../nav/routeState";
import { etaOf, statsLineOf } from "./eta";

/**
 * At 12 minutes for 10 km, the 5 km left take 6 minutes, and 09:05 becomes 09:11.
 */
const line = { km: 10, min: 12 } as RouteLine;
/**
 * Built from local parts, as etaOf reads local hours: the expected times hold in any time zone.
 */
const atNine = new Date(2026, 2, 7, 9, 5).getTime();

test.each([
  [
    { line, remainKm: 5, remainRoad: true },
    { mins: 6, km: 5, at: "09:11" },
  ],
  [
    { line, remainKm: 7, remainRoad: false },
    { mins: 12, km: 10, at: "09:17" },
  ],
  [
    { line: null, remainKm: 7, remainRoad: false },
    { mins: 0, km: 0, at: "" },
  ],
])("the rest of the way %#", (route, eta) => {
  // Without remainRoad the 7 km are ignored and the whole line counts.
  expect(etaOf(route, atNine)).toEqual(eta);
});

test.each<[Partial<UserProfile> | null, string]>([
  [null, ""],
  [{ km_total: 12.6, trips_count: 1 }, "С Trovik пройдено 13 км"],
  [{ km_total: 1284, trips_count: 40, points_balance: 0 }, "С Trovik пройдено 1\u00A0284 км · поездок: 40"],
  [{ points_balance: 2.345 }, "🪙 2.35 баллов"],
  [
    { km_total: 3, points_balance: 1, claimed: false },
    "С Trovik пройдено 3 км · 🪙 1 баллов · Баллы копятся. Чтобы их тратить, войдите в аккаунт.",
  ],
])("the account's sums %#", (me, text) => {
  expect(statsLineOf(me as UserProfile | null)).toBe(text);
});
