/*
 * Checks when onFix reports an arrival, and that it repeats only a failed report.
 */
import { expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { onFix } from "./arrivals";
import { coupons } from "./wallet";

emptyPhone(Date.UTC(2026, 2, 7, 9));

const METRE = 1 / 111_195;

test("an arrival is told within reach of an outlet, again after a failure, and then no more", async () => {
  const outlets = [{ lat: 12.5, lon: 101.9 }];
  const active = [
    { id: "near", status: "active", outlets },
    { id: "was-there", status: "active", outlets, arrived_at: 5 },
  ];
  fakeServer(() => ({ json: { active } }));
  await coupons.load();
  // Lets the copy get written, since onFix reads that and not the loader.
  await vi.advanceTimersByTimeAsync(10);

  let isDown = true;
  const asked = fakeServer(() => (isDown ? "down" : { json: {} }));
  // Without `r` an outlet reaches 100 m plus 50 m of blur: 160 is outside, 140 inside.
  await onFix(12.5 + 160 * METRE, 101.9);
  expect(asked).toHaveLength(0);
  await onFix(12.5 + 140 * METRE, 101.9);
  isDown = false;
  await onFix(12.5, 101.9);
  await onFix(12.5, 101.9);
  expect(asked.map(({ body }) => body.claim_id)).toEqual(["near", "near"]);
});
