/*
 * Gives `warnBeforeTrip` made-up forecast answers and checks whether a warning is spoken and what
 * the server was asked.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { setHere } from "../../core/testing/setHere";
import { sayApp } from "../voice/voiceQueue";
import { warnBeforeTrip } from "./rainWarning";

vi.mock("../voice/voiceQueue", () => ({ sayApp: vi.fn() }));

const hourly = (codes: unknown, chances: unknown): Answer => ({
  json: { hourly: { weathercode: codes, precipitation_probability: chances } },
});

// A warning needs a rain code and at least 50 percent in the same hour. Unusable entries count as
// no rain: in "odd entries" the third hour alone decides, with code 61 at 60 percent.
test.each<[string, Answer, boolean]>([
  ["as likely as not", hourly([61, 3], [50, 0]), true],
  ["in the second hour", hourly([3, 95], [0, 90]), true],
  ["hardly", hourly([61, 61], [49, 20]), false],
  ["clouds alone", hourly([3, 3], [90, 90]), false],
  ["no chances told", hourly([61, 61], [null]), false],
  ["odd entries", hourly([null, "x", 61], [99, 99, 60]), true],
  ["no lists", { json: {} }, false],
  ["refused", { status: 503, text: "busy" }, false],
  ["nobody answers", "down", false],
])("rain: %s", async (_, answer, isWarned) => {
  vi.mocked(sayApp).mockClear();
  const asked = fakeServer(() => answer);
  setHere(12.5678, 101.9012);
  await warnBeforeTrip();
  expect(vi.mocked(sayApp).mock.calls.map(([make]) => make())).toHaveLength(isWarned ? 1 : 0);
  // Holds for the failing answers too, as the request goes out before them. 12.5678 and 101.9012
  // leave the phone as 12.57 and 101.9.
  expect(asked[0]?.path).toBe(
    "/v1/forecast?latitude=12.57&longitude=101.9&hourly=precipitation_probability,weathercode&forecast_hours=2&timezone=auto",
  );
});
