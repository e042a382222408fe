/*
 * Checks airOf: a campaign in review or refused stays on air only if it was shown before, and "<5"
 * counts as shown.
 */
import { expect, test } from "vitest";
import { airOf } from "./campaigns";

test.each([
  [{ status: "open", review: "approved", shown: 0 }, "live"],
  [{ status: "open", review: "rejected", shown: 0 }, null],
  [{ status: "open", review: "rejected", shown: "<5" }, "live"],
  [{ status: "paused", review: "pending", shown: 7 }, "paused"],
  [{ status: "done", review: "rejected", shown: 7 }, null],
  [{ status: "open", shown: 0 }, null],
])("what drivers get of %o: %s", (campaign, air) => expect(airOf(campaign)).toBe(air));
