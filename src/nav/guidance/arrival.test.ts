// Where a driver stops on the way, and what the guidance takes for the end of it.
import { afterEach, expect, test, vi } from "vitest";
import { metresBetween } from "../../core/here/position";
import { carFixes, driveOn, type Fix, spot, startPhone, thenFixes } from "../testing/simulation";

afterEach(() => {
  vi.useRealTimers();
});

/**
 * One row a second at speed 0. The times start at 0 again, so the rows have to go through
 * thenFixes before they can follow a drive.
 */
const standing = ([, lat, lon, , heading]: Fix, seconds: number): Fix[] =>
  Array.from({ length: seconds }, (_, s): Fix => [s * 1000, lat, lon, 0, heading, 5]);

test("through town with a red light at every turn, the driver arrives at the place and not before", async () => {
  for (const [from, to, turns] of [
    ["big-wave-beach", "shell-temple", 4],
    ["bat-park", "temple-of-floating-lamps", 4],
    ["rattanawari", "suan-udom", 7],
  ] as const) {
    const place = spot(to);
    // 100 s is longer than the 12 s that count as parked at the place, but shorter than the two
    // minutes needed farther off, so no red light may end the drive.
    const waits = Array.from({ length: turns }, (_, turn) => ({ turn, seconds: 100 }));
    const rows = carFixes({ through: [spot(from), place], waits });
    const phone = await startPhone();
    const [, lat, lon] = rows[0] as Fix;
    await phone.setDest(place, { lat, lon }, "search");
    const rest = await driveOn(phone, rows, { everyS: 3, until: () => phone.getState().dest === null });
    // The first row left over tells where guidance ended. If the drive used up all rows, the last
    // one stands in, and the distance is still checked.
    const [, endLat, endLon] = rest[0] ?? (rows.at(-1) as Fix);
    expect(metresBetween({ lat: endLat, lon: endLon }, place)).toBeLessThan(60);
    expect(phone.heard().filter(({ text }) => /You have arrived/.test(text))).toHaveLength(1);
  }
});

test("who parks round the corner has arrived after two minutes", async () => {
  const place = spot("shell-temple");
  const rows = carFixes({ through: [spot("big-wave-beach"), place] });
  const there = rows.findIndex(([, lat, lon]) => metresBetween({ lat, lon }, place) < 110);
  const driven = rows.slice(0, there);
  const phone = await startPhone();
  await phone.setDest(place, spot("big-wave-beach"), "search");
  await driveOn(phone, driven, { everyS: 3 });
  const parked = thenFixes(driven, standing(driven.at(-1) as Fix, 130));
  // The car stands within 110 m for 130 s. After 110 rows the two minutes are not over and the
  // destination must remain; the other 20 rows carry the standstill past 120 s. Were the spot
  // close enough to count as the place itself, 12 s would have ended it in the first part.
  await driveOn(phone, parked.slice(0, 110), { everyS: 3 });
  expect(phone.getState().dest).not.toBeNull();
  await driveOn(phone, parked.slice(110), { everyS: 3 });
  expect(phone.getState().dest).toBeNull();
});

test("a stop on the other side of a divided road is reached there, not in passing", async () => {
  const [from, shop, to] = [
    spot("business-kaeo-wari-trading"),
    spot("shop_food-khong-di-pa-mok-road"),
    spot("fuel-orion-oil-rattanawari"),
  ];
  const untilStop = carFixes({ through: [from, shop] });
  const rows = carFixes({ through: [from, shop, to] });
  const phone = await startPhone();
  await phone.setDest(to, from, "search");
  await phone.previewStop(shop, from);
  await phone.confirmStop();
  const rest = await driveOn(phone, rows, { everyS: 3, until: () => phone.getState().stop === null });
  // A stop that is not reached leaves no rows, and Infinity then fails the comparison. Otherwise
  // the time must lie within 20 s of the end of a drive that goes to the shop alone, which rules
  // out clearing the stop much earlier in passing.
  const reachedS = (rest[0]?.[0] ?? Number.POSITIVE_INFINITY) / 1000;
  const thereS = (untilStop.at(-1)?.[0] ?? 0) / 1000;
  expect(Math.abs(reachedS - thereS)).toBeLessThan(20);
});

test("far beside the end of the line nobody hears that hardly any way is left", async () => {
  const [from, place] = [spot("suan-udom"), spot("don-it")];
  const rows = carFixes({ through: [from, place] }).slice(0, 60);
  const phone = await startPhone();
  await phone.setDest(place, from, "search");
  await driveOn(phone, rows, { everyS: 3 });
  // Behind a ferry.
  const ashore: Fix = [0, place.lat + 0.012, place.lon, 0, null, 5];
  // The position is 0.012 degrees north of the place, about 1.3 km.
  await driveOn(phone, thenFixes(rows, standing(ashore, 5)));
  expect(phone.heard().filter(({ text }) => /to go/.test(text))).toEqual([]);
});

test("who drives past the destination does not hear behind it how near it is", async () => {
  const [from, place, on] = [
    spot("health-dr-bunmi-clinic"),
    spot("market-bun-charoen-market"),
    spot("coffee-rattan-chair"),
  ];
  const phone = await startPhone();
  await phone.setDest(place, from, "search");
  await driveOn(phone, carFixes({ through: [from, place, on] }), { everyS: 3 });
  // Texts without a match become an empty list, which flatMap drops. The exact list below
  // therefore also excludes "almost there".
  const about = phone.heard().flatMap(({ text }) => /destination is on|almost there/.exec(text)?.[0] ?? []);
  expect(about).toEqual(["destination is on", "destination is on"]);
});
