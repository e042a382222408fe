/*
 * Checks the speeding warning at two levels. `warnings` feeds `watchSpeed` one sample a second and
 * carries its state along, as the caller must; the other tests drive a simulated phone along a
 * route and count what is heard.
 */
import { afterEach, expect, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { carFixes, driveOn, type Fix, spot, startPhone } from "../testing/simulation";
import { watchSpeed } from "./speeding";

afterEach(() => {
  vi.useRealTimers();
});

/** Drives at some speeds for some seconds each, at a limit of 60; gives the seconds of the warnings. */
function warnings(...parts: readonly [speedKmh: number, seconds: number][]): number[] {
  const due: number[] = [];
  let sinceMs = 0;
  // Before the clock was set back.
  let warnedAt = 5_000_000;
  // The clock must not start at 0, since a `sinceMs` of 0 means that nobody speeds.
  let nowMs = 1_000_000;
  for (const [speedKmh, seconds] of parts) {
    for (let s = 0; s < seconds; s++, nowMs += 1000) {
      const now = watchSpeed(sinceMs, { speedKmh, limitKmh: 60, warnedAt, nowMs });
      sinceMs = now.sinceMs;
      if (!now.isDue) continue;
      warnedAt = nowMs;
      due.push(nowMs / 1000 - 1000);
    }
  }
  return due;
}

test("well above the limit for 5 s, a driver is warned once a minute", () => {
  // 69 is not above 60 + 10, so the count never starts.
  expect(warnings([69, 300])).toEqual([]);
  expect(warnings([71, 130])).toEqual([5, 65, 125]);
  // 66 lies between 65 and 70, where the count neither starts nor ends: it runs on from second 0,
  // and the first 71 after it, at 13, is due at once.
  expect(warnings([71, 3], [66, 10], [71, 3])).toEqual([13]);
  // 65 ends the count. It starts anew at second 4, and the drive is over at 7, before 5 s are
  // full.
  expect(warnings([71, 3], [65, 1], [71, 4])).toEqual([]);
});

test.each([
  ["on it", 0, 0, 2],
  ["on its other carriageway", 100, 0, 2],
  ["on it, of which a phone that tells no speed is not sure", 0, 12, 0],
])(
  "a straight road without a point for a kilometre has one limit, and one warning a minute %s",
  async (_, besideM, speedErrKmh, warnings) => {
    const phone = await startPhone();
    const north = (m: number) => 12 + m / 111_195;
    const points = [0, 1, 2, 3, 4].map((km) => [north(km * 1000), 102]);
    const line = { km: 4, min: 3, tag: "fast", points, limits: points.map(() => 80), maneuvers: [] };
    fakeServer(() => ({ json: { routes: [line] } }));
    await phone.setDest({ lat: north(4000), lon: 102 }, { lat: 12, lon: 102 });
    const limits = new Set<number | null>();
    phone.onState(({ limit }) => limits.add(limit));
    // `driveOn` passes no speed error, so it is added here.
    const onFix: typeof phone.onFix = (lat, lon, kmh, heading, accM) =>
      phone.onFix(lat, lon, kmh, heading, accM, speedErrKmh);
    await driveOn(
      { ...phone, onFix },
      Array.from(
        { length: 100 },
        (_, s): Fix => [s * 1000, north(s * 28), 102 + besideM / 108_800, 28, 0, 5],
      ),
    );
    // Had the limit been lost between two points, a null would be in the set.
    expect([...limits]).toEqual([80]);
    expect(phone.heard().filter(({ text }) => text.startsWith("Speeding"))).toHaveLength(warnings);
  },
);

test("who drives past the turn into a slow street hears nothing of its limit", async () => {
  const phone = await startPhone();
  const from = spot("car_service-pueng-auto-electric");
  await phone.setDest(spot("market-muk-thale-market"), from);
  // The route leads to one place and the car drives towards another, so it leaves the line on the
  // way.
  const rows = carFixes({ through: [from, spot("money-rattana-people-s-bank-atm")] });
  await driveOn(phone, rows.slice(0, 160), { everyS: 3 });
  expect(phone.heard().filter(({ text }) => text.startsWith("Speeding"))).toEqual([]);
});
