/*
 * Runs the wallet against a fake server to see what it keeps for a till without a network. Each
 * run loads the modules afresh over the same storage, so what a later run shows while the server
 * is down was read from the stored copy.
 */
import { expect, test, vi } from "vitest";
import { KEYS } from "../../core/config";
import { fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";

const NOW = Date.UTC(2026, 2, 7, 9);
const HOUR_MS = 3600_000;
emptyPhone(NOW);

/** A new run of the program on the same phone. */
async function run() {
  vi.resetModules();
  return { ...(await import("./wallet")), storage: await import("../../core/kept/storage") };
}
/**
 * The id is a number here and is expected back as text, "7".
 */
const claim = { id: 7, status: "active", k: "its-key", exp: NOW + 2 * HOUR_MS };
/** Its clock is an hour ahead of the phone's. */
const full = () => ({ json: { active: [claim], badge: 1, srv_ts: Date.now() + HOUR_MS } });

test("without a network at the till the coupon is there, with its key and the server's time", async () => {
  // There is one answer; each request after it finds the network down.
  const answers = [full()];
  fakeServer(() => answers.shift() ?? "down");
  await (await run()).coupons.load();
  await vi.advanceTimersByTimeAsync(10);
  const { coupons, liveOf } = await run();
  await coupons.load();
  const { value } = coupons.read();
  expect(value).toMatchObject({ off: HOUR_MS, badge: 1, active: [{ id: "7", k: "its-key" }] });
  // The end is two hours after NOW by a server clock that is one hour ahead, so by the phone's
  // clock the coupon holds until just before NOW plus one hour.
  expect(liveOf(value, NOW + HOUR_MS - 1)).toHaveLength(1);
  expect(liveOf(value, NOW + HOUR_MS)).toHaveLength(0);
  const kept = Object.values({ ...webStorage() }).join();
  // The second run got the key back, so it is stored, but not in readable form.
  expect(kept).not.toContain("its-key");
});

test("a coupon taken right before the network went is there at the till", async () => {
  let isDown = false;
  fakeServer(({ path }) => {
    if (isDown) return "down";
    if (!path.endsWith("accept")) return full();
    // The reload that follows the accepted offer already fails, so coupon 8 can only come from the
    // reply itself.
    isDown = true;
    return { json: { claim: { ...claim, id: 8, k: "new-key" } } };
  });
  const { coupons, accept } = await run();
  await coupons.load();
  await accept({ campaignId: "ad", lang: "en" });
  await vi.advanceTimersByTimeAsync(30_000);
  const next = await run();
  await next.coupons.load();
  expect(next.coupons.read().value?.active.map(({ id, k }) => [id, k])).toEqual([
    ["7", "its-key"],
    ["8", "new-key"],
  ]);
});

test("of years of used coupons the phone keeps the newest, of those still good all", async () => {
  // A negative step puts the ends into the past, and id 0 is then the one that ended last.
  const many = (count: number, dayMs: number) =>
    Array.from({ length: count }, (_, n) => ({ id: n, exp: NOW + (n + 1) * dayMs }));
  const answers = [{ json: { active: many(30, HOUR_MS), past: many(400, -HOUR_MS) } }];
  fakeServer(() => answers.shift() ?? "down");
  const first = await run();
  await first.coupons.load();
  await vi.advanceTimersByTimeAsync(10);
  const next = await run();
  await next.coupons.load();
  const counts = [first, next].map(({ coupons }) => {
    const { active = [], past = [] } = coupons.read().value ?? {};
    return [active.length, past.length, past.at(-1)?.id];
  });
  // The first run still holds all that the server sent. The second has the stored copy: past ids 0
  // to 19, the latest ends, and all 30 active ones.
  expect(counts).toEqual([
    [30, 400, "399"],
    [30, 20, "19"],
  ]);
});

test("what the server answers while its owner signs out is not the next person's", async () => {
  fakeServer(full);
  const { coupons, storage } = await run();
  await storage.set(KEYS.ticket, "of-one");
  await coupons.load();
  await vi.advanceTimersByTimeAsync(10);
  // The stored copy carries the tag of the earlier owner, so keptCoupons has to turn it down now.
  await storage.set(KEYS.ticket, "of-another");
  fakeServer(() => "down");
  const next = await run();
  await next.storage.warmUp();
  await next.coupons.load();
  expect(next.coupons.read().value).toBeNull();
});
