import { expect, test } from "vitest";
import { curWindow, manualCode, qrText, WINDOW_MS } from "../../src/ads/coupons/codes.ts";
import { createStandIn } from "../standIn.ts";
import { type Coupon, couponsOf } from "../trade/coupons.ts";
import { jobsOf } from "../trade/tills.ts";

function openTills() {
  const server = createStandIn();
  const [coupon] = couponsOf(server.world) as [Coupon];
  const [resort, hotel] = coupon.outlets.map(({ id }) => id);
  const w = (agoMs = 0) => curWindow(0, server.world.nowMs() - agoMs).w;
  return {
    server,
    coupon,
    hotel,
    digits: (agoMs?: number) => manualCode(coupon.k, w(agoMs)),
    qr: () => qrText(String(coupon.id), coupon.k, w(), true),
    async scan(who: string, code: string, outlet_id = resort) {
      const reply = (await server.as(who).post("/svc/cashier-scan", { code, outlet_id })) as Record<
        string,
        string
      >;
      return reply["error"] ?? reply["scan_id"];
    },
  };
}

test("a code is good in its half minute and the next, at one till at a time", async () => {
  const { server, scan, digits, qr, coupon, hotel } = openTills();
  const first = await scan("anton", digits(WINDOW_MS));
  expect(first).toMatch(/^[\da-f-]{36}$/);
  expect(await scan("anton", qr())).toBe(first);
  expect(await scan("nui", digits())).toBe("held");
  expect(await scan("anton", digits(), hotel)).toBe("not_your_outlet");
  // The copy shares the secret `k`, so the digits now fit two coupons, while the QR text also
  // names the coupon's id.
  couponsOf(server.world).push({ ...coupon, id: 1 });
  expect(await scan("anton", digits())).toBe("ambiguous");
  expect(await scan("anton", qr())).toBe(first);
  jobsOf(server.world).length = 0;
  expect(await scan("anton", qr())).toBe("unauthorized");
});

test("yesterday's code is worth nothing, and who goes on trying waits", async () => {
  const { server, scan, digits } = openTills();
  const old = digits(24 * 3600_000);
  for (let tries = 0; tries < 5; tries++) expect(await scan("anton", old)).toBe("bad_code");
  // Even a good code is refused now, because the lock is checked before the code.
  expect(await scan("anton", digits())).toBe("locked");
  server.world.passTime(0.1);
  expect(await scan("anton", digits())).toMatch(/^[\da-f-]{36}$/);
});
