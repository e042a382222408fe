// Drivers who do not do as they are told, and what the guidance makes of it.
import { afterEach, expect, test, vi } from "vitest";
import { metresBetween } from "../../core/here/position";
import {
  carFixes,
  driveOn,
  type Fix,
  leftAt,
  type Phone,
  passedAt,
  scattered,
  spot,
  startPhone,
  thenFixes,
  turnsOf,
} from "../testing/simulation";

afterEach(() => {
  vi.useRealTimers();
});

/** Begins to guide from where the car stands. */
async function headFor(phone: Phone, id: string, [, lat, lon]: Fix) {
  const to = spot(id);
  // The call is started first and awaited after 100 ms of test time, so that timers it depends on
  // can fire in between.
  const setting = phone.setDest(to, { lat, lon }, "search");
  await vi.advanceTimersByTimeAsync(100);
  await setting;
  return to;
}

/**
 * Rows that are still driven the old way once the new line is there; with one row a second these
 * are seconds.
 */
const REACTION_S = 4;

/** Drives on until there is a new way, and then that way to its end; gives all positions. */
async function obeyInTheEnd(
  phone: Phone,
  rows: readonly Fix[],
  to: { lat: number; lon: number },
  everyS: number,
) {
  // The first line comes from the chosen destination, so a second one means that the way was
  // rebuilt. What comes back are the rows not yet driven.
  const rest = await driveOn(phone, rows, { everyS, until: () => phone.lines.length > 1 });
  const reaction = rest.slice(0, REACTION_S);
  await driveOn(phone, reaction, { everyS });
  const [, lat, lon, , headingDeg] = reaction.at(-1) ?? (rows.at(-1) as Fix);
  // Of 100 rows with 60 left over and 4 for the reaction, 100 - 60 + 4 = 44 were really driven.
  // The obedient drive must follow on these, or its times would not fit.
  const driven = rows.slice(0, rows.length - rest.length + reaction.length);
  // The new drive starts where the reaction ended and in the direction the car had there; an
  // unknown heading is left out instead of passed as null.
  const after = carFixes({ through: [{ lat, lon }, to], ...(headingDeg !== null && { headingDeg }) });
  // The car does not stand at first, as those of a new drive do.
  const obedient = thenFixes(driven, after.slice(4));
  await driveOn(phone, obedient, { everyS });
  return [...driven, ...obedient];
}

/**
 * The first way costs one request, so 2 means exactly one rebuild.
 */
const routeRequests = ({ server }: Phone): number =>
  server.requests.filter(({ path }) => path === "/routes").length;
const said = (phone: Phone, words: RegExp) => phone.heard().filter(({ text }) => words.test(text));

// The coordinates are where the driver really goes, while the second id names the destination that
// was set. The seconds are the longest time allowed between leaving the line and hearing of it.
test.each([
  ["a wrong turn", 6, "bat-park", "temple-of-floating-lamps", 12.5781, 101.9058],
  ["a wrong turn", 6, "bat-park", "temple-of-floating-lamps", 12.5789, 101.8993],
  ["a wrong turn", 6, "museum-of-nets", "rattanawari", 12.5356, 101.8503],
  ["straight on past a turn", 8, "sleeping-cannon", "hat-muk", 12.56, 101.9042],
  ["straight on past a turn", 8, "two-moons-bay", "radio-cinema", 12.5488, 101.9824],
  ["straight on past a turn, fast", 8, "rattanawari", "radio-cinema", 12.5651, 101.9897],
])("%s is noticed within %i s, and one new way leads there", async (_, withinS, from, dest, lat, lon) => {
  // Detection has to keep the same limit whether positions come every second or every third.
  for (const everyS of [1, 3]) {
    const rows = carFixes({ through: [spot(from), { lat, lon }] });
    const phone = await startPhone();
    const to = await headFor(phone, dest, rows[0] as Fix);
    const driven = await obeyInTheEnd(phone, rows, to, everyS);
    const [first, second, ...more] = phone.lines;
    if (!first || !second) throw new Error("No new way");
    // No third line and no third request: one departure must not set off a series of rebuilds.
    expect([more.length, routeRequests(phone)]).toEqual([0, 2]);
    const [off] = said(phone, /left the route/);
    // If nothing was said, 1e9 takes the place of the time and the limit fails.
    expect((off?.askedS ?? 1e9) - leftAt(rows, first.line)).toBeLessThanOrEqual(withinS);

    // Turns are judged from the moment the driver follows the new line. Those within the reaction
    // time are left out, since the car was still on its wrong way.
    const since = driven.filter(([t]) => t / 1000 > second.sinceS + REACTION_S);
    const heard = phone.heard().filter(({ askedS }) => askedS >= second.sinceS);
    const turns = turnsOf(since, second.line.maneuvers, heard);
    // A turn may lack its near announcement where gapM is 90 or less; beyond that the silence is
    // an error.
    expect(turns.filter(({ near, gapM }) => !near && gapM > 90)).toEqual([]);
    expect(said(phone, /You have arrived/)).toHaveLength(1);
  }
});

test("without a network the old way stays, the driver hears of it once, and the next chance is taken", async () => {
  const phone = await startPhone();
  const lost = carFixes({ through: [spot("rattanawari"), { lat: 12.5651, lon: 101.9897 }] });
  const to = await headFor(phone, "radio-cinema", lost[0] as Fix);
  phone.server.net = "down";
  await driveOn(phone, lost, { everyS: 3 });
  // The exact list proves that the failure is told once, however many positions off the line
  // follow. The pattern is in lower case and would miss "Route rebuilt"; the count of lines below
  // covers that.
  expect(said(phone, /route/).map(({ text }) => text)).toEqual([
    "You left the route",
    "Can't rebuild the route. Sticking to the old one",
  ]);
  expect(phone.lines).toHaveLength(1);
  phone.server.net = "up";
  // The way back begins at the last lost position, so the phone is still off the old line when the
  // network returns and has a reason to ask again.
  const [, lat, lon] = lost.at(-1) as Fix;
  const back = thenFixes(lost, carFixes({ through: [{ lat, lon }, to] }));
  await driveOn(phone, back, { everyS: 3 });
  expect(said(phone, /Route rebuilt/)).toHaveLength(1);
  expect(said(phone, /You have arrived/)).toHaveLength(1);
});

test("while a new way is asked for nobody asks for another, and a late answer for an old destination counts for nothing", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("rattanawari"), { lat: 12.5651, lon: 101.9897 }] });
  await headFor(phone, "radio-cinema", rows[0] as Fix);
  phone.server.net = "late";
  const isLost = () => said(phone, /left the route/).length > 0;
  const rest = await driveOn(phone, rows, { until: isLost });
  // Thirteen more rows off the line while the answer is pending: the second request stays the
  // last, and the old line is still the one in use.
  await driveOn(phone, rest.slice(0, 13));
  expect([routeRequests(phone), phone.lines.length]).toEqual([2, 1]);

  // Not awaited at once: the drive in between moves the clock on, and the late answers need that
  // to come in.
  const elsewhere = phone.setDest(spot("museum-of-nets"), null, "search");
  await driveOn(phone, rest.slice(13, 20));
  await elsewhere;
  // The new destination counts immediately, but no line does until its own answer is there. An
  // answer for the radio cinema that was taken up would show here as a line.
  expect(phone.getState()).toMatchObject({ dest: { name: "Museum of Nets and Knots" }, line: null });
  await driveOn(phone, rest.slice(20, 60));
  expect(phone.getState().line?.km).toBeGreaterThan(15);
});

test("one position beside the line is no departure when the phone is unsure of it", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] }).slice(0, 260);
  await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  // Rows 49, 99, 149, 199 and 249 lie about 145 m north of the drive. The row after each is back
  // in place, which sets the start of the far stretch to 0 in findDeparture, so its 10 s never
  // fill up.
  const jumps = rows.map(([t, lat, lon, speed, heading], s): Fix => {
    return [t, lat + (s % 50 === 49 ? 0.0013 : 0), lon, speed, heading, 25];
  });
  await driveOn(phone, jumps);
  expect([said(phone, /the route/), routeRequests(phone)]).toEqual([[], 1]);
});

test("who crawls through a car park has not left the route, who turns round has", async () => {
  const phone = await startPhone();
  const there = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] }).slice(0, 400);
  await headFor(phone, "mosque-of-boat-timber", there[0] as Fix);
  await driveOn(phone, there);
  const [t, lat, lon, , heading] = there.at(-1) as Fix;
  const crawl = Array.from({ length: 120 }, (_, s): Fix => {
    // Goes out for 60 s and comes back for 60 s. At s = 60 the shift is 150 m both north and east,
    // and at s = 119 it is down to 2.5 m. The reported speed of 2.2 m/s is about 8 km/h.
    const aside = (150 * Math.min(s, 120 - s)) / 60 / 111_000;
    // The times continue from the last row of the drive, so these rows need no thenFixes.
    return [t + 1000 * (s + 1), lat + aside, lon + aside, 2.2, s < 60 ? 45 : 225, 5];
  });
  await driveOn(phone, crawl);
  expect([said(phone, /the route/).length, routeRequests(phone)]).toEqual([0, 1]);

  // A heading of 250 becomes 70. Who drives back along the line may stay close beside it, so
  // distance alone cannot show the departure; direction and the way lost since the furthest point
  // do.
  const back = carFixes({
    through: [{ lat, lon }, spot("bat-park")],
    ...(heading !== null && { headingDeg: (heading + 180) % 360 }),
  });
  await driveOn(phone, thenFixes(crawl, back.slice(0, 60)));
  expect(said(phone, /the route|rebuilt|U-turn/).map(({ text }) => text)).toEqual([
    "You left the route",
    "Route rebuilt",
    "Make a U-turn",
  ]);
});

test("who has to turn round first hears of the next turn when that is done", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] });
  const there = rows.slice(0, 105);
  // Up to here the phone has positions but no destination. The way is asked for in mid-drive,
  // while the car is heading away from it.
  await driveOn(phone, there);
  const [, lat, lon, , heading] = there.at(-1) as Fix;
  const to = await headFor(phone, "bat-park", there.at(-1) as Fix);
  const past = thenFixes(there, rows.slice(105, 110));
  await driveOn(phone, past);
  // The car drives on for five more rows the wrong way. Until it has turned, the maneuver after
  // the U-turn must not be mentioned, as its distance would mean nothing to the driver.
  expect(said(phone, /turn/i).map(({ text }) => text)).toEqual(["Make a U-turn"]);
  const { nextManeuver } = await import("../route/ahead");
  // The U-turn stays the next maneuver at distance 0, although the car moves away from where it
  // was asked for.
  expect(nextManeuver()).toMatchObject({ m: { mod: "uturn" }, dist: 0 });
  const back = carFixes({ through: [{ lat, lon }, to], headingDeg: ((heading ?? 0) + 180) % 360 });
  // The first four rows are skipped because a new drive begins standing.
  await driveOn(phone, thenFixes(past, back.slice(4, 30)));
  expect(nextManeuver()).toMatchObject({ m: { mod: "right" } });
  // The list covers the whole run, so a second "Make a U-turn" after the car has turned would show
  // up here.
  expect(said(phone, /turn/i).map(({ text }) => text)).toEqual([
    "Make a U-turn",
    "In 200 meters, Turn right",
    "Turn right",
  ]);
});

test("on a ferry nobody is told again and again of ways on land", async () => {
  const phone = await startPhone();
  const ashore = carFixes({ through: [spot("bat-park"), spot("big-wave-beach")] });
  const [, lat, lon] = ashore.at(-1) as Fix;
  // Twenty minutes due south at 7 m/s, some 8.4 km in all, with good positions; weak reception
  // cannot be what keeps the phone quiet.
  const atSea = Array.from(
    { length: 1200 },
    (_, s): Fix => [s * 1000, lat - (s * 7) / 111_195, lon, 7, 180, 5],
  );
  await headFor(phone, "ko-samo", ashore[0] as Fix);
  await driveOn(phone, thenFixes(ashore, atSea), { everyS: 3 });
  // Two minutes after the shore are allowed for noticing the departure and speaking of it. The
  // remaining 18 must bring no word of routes or U-turns.
  const sailedS = (ashore.at(-1) as Fix)[0] / 1000 + 120;
  expect(said(phone, /route|u-turn/i).filter(({ askedS }) => askedS > sailedS)).toEqual([]);
});

test("a destination chosen without a signal gets its way when the signal is back", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] });
  phone.server.net = "down";
  await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  const rest = await driveOn(phone, rows.slice(0, 60));
  expect(phone.heard().map(({ text }) => text)).toEqual(["Can't build a route. Heading straight there"]);
  phone.server.net = "up";
  // Rows the first drive left over go in front, so the car does not jump. The roundabout phrase
  // needs a line with maneuvers, so hearing it proves that the way was fetched without choosing
  // the destination again.
  await driveOn(phone, [...rest, ...rows.slice(60, 135)]);
  expect(phone.heard().at(-1)?.text).toBe("At the roundabout, take the second exit, onto Route 391");
});

test("of a way that the driver has yet to reach nothing counts as done, or as left", async () => {
  const phone = await startPhone();
  const unseen = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] });
  const to = await headFor(phone, "temple-of-floating-lamps", unseen[0] as Fix);
  // The way was asked for from the park, but the phone sees the car only from the mosque on. The
  // drive between serves just to set the clock.
  const rows = carFixes({ through: [spot("mosque-of-boat-timber"), to] }).slice(0, 30);
  await driveOn(phone, thenFixes(unseen, rows), { everyS: 3 });
  // "You left the route" must be missing: the car had not been on the line yet, so there was
  // nothing to leave. The way is still rebuilt from where the car is.
  expect(phone.heard().map(({ text }) => text)).toEqual([
    "Turn left, onto Route 3901",
    "Route rebuilt, plus 23 min",
  ]);
});

test("a first position that is kilometres off silences no turn", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("bat-park"), spot("mosque-of-boat-timber")] });
  const { lat, lon } = await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  // headFor returns the destination, so this lies about 2.2 km north of the end of the way, not of
  // its start. Were the car taken to be near the end, the turns before it would count as passed.
  const wrong: Fix[] = [[0, lat + 0.02, lon, 0, null, 25]];
  await driveOn(phone, [...wrong, ...thenFixes(wrong, rows.slice(0, 80))], { everyS: 3 });
  expect(phone.heard().map(({ text }) => text)).toEqual([
    "In 400 meters, Turn left, onto Route 391",
    "Turn left, onto Route 391",
  ]);
});

test("a stop in a side road: the way comes back to the junction, and each turn there has its word", async () => {
  const phone = await startPhone();
  const [from, to, stop] = [
    spot("bat-park"),
    spot("mosque-of-boat-timber"),
    spot("temple-of-floating-lamps"),
  ];
  const rows = carFixes({ through: [from, stop, to] });
  await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  expect(await phone.previewStop(stop, from)).toEqual({ addMin: 2, viaFast: false });
  await phone.confirmStop();
  await driveOn(phone, rows, { everyS: 3 });
  // Confirming the stop brings a newer line, so the last one is used. Should there be none, the
  // list of turns is empty and the count below fails, instead of the filter passing on nothing.
  const { line } = phone.lines.at(-1) ?? {};
  const turns = turnsOf(rows, line?.maneuvers ?? [], phone.heard());
  expect(turns.length).toBeGreaterThan(5);
  // Here the near announcement must also come before the turn: heard at second 95 and passed at
  // 100 is right, heard at 101 is not. The junction is passed more than once, so a phrase for one
  // passage must not serve for another.
  expect(turns.filter(({ near, gapM, passedS }) => !((near?.heardS ?? 1e9) < passedS) && gapM > 90)).toEqual(
    [],
  );
  expect(phone.getState().stop).toBeNull();
  expect(said(phone, /the route|rebuilt/)).toEqual([]);
});

test("a stop off the road is reached where the way passes it: no later way leads back there", async () => {
  const phone = await startPhone();
  const [from, to] = [spot("bat-park"), spot("mosque-of-boat-timber")];
  const waterfall = { lat: 12.555828, lon: 101.882314, name: "Waterfall" };
  const rows = carFixes({ through: [from, waterfall, to] });
  await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  await phone.previewStop(waterfall, from);
  await phone.confirmStop();
  // The index of the row that passes the waterfall within 130 m. Ten rows before it the stop must
  // still stand and ten rows after it be gone, so both too early and too late fail.
  const [passed = 0] = passedAt(rows, [waterfall], 130);
  await driveOn(phone, rows.slice(0, passed - 10), { everyS: 3 });
  expect(phone.getState().stop?.name).toBe("Waterfall");
  await driveOn(phone, rows.slice(passed - 10, passed + 10), { everyS: 3 });
  expect(phone.getState().stop).toBeNull();
});

test("who drives past the side street with the stop is still led there", async () => {
  const phone = await startPhone();
  const [from, stop] = [spot("bat-park"), spot("food-pla-chicken-rice")];
  const rows = carFixes({ through: [from, spot("mosque-of-boat-timber")] });
  await headFor(phone, "mosque-of-boat-timber", rows[0] as Fix);
  await phone.previewStop(stop, from);
  await phone.confirmStop();
  await driveOn(phone, rows.slice(0, 250), { everyS: 3 });
  // One departure, and the stop survives it. If passing the side street counted as reaching the
  // stop, the new way would no longer lead there.
  expect(said(phone, /You left the route/)).toHaveLength(1);
  expect(phone.getState().stop).toEqual(stop);
});

test("a place off the road is reached where its road ends", async () => {
  const phone = await startPhone();
  const lagoon = { lat: 12.561731, lon: 101.884527, name: "Lagoon" };
  const rows = carFixes({ through: [spot("bat-park"), lagoon] });
  const [, lat, lon] = rows[0] as Fix;
  await phone.setDest(lagoon, { lat, lon }, "search");
  await driveOn(phone, rows, { everyS: 3 });
  const [, endLat, endLon] = rows.at(-1) as Fix;
  // Twenty seconds are enough for the 12 s at the place but far from the two minutes needed
  // farther off. The end of the road must therefore count as being there, although the lagoon lies
  // beyond it.
  const parked = Array.from({ length: 20 }, (_, s): Fix => [s * 1000, endLat, endLon, 0, null, 5]);
  await driveOn(phone, thenFixes(rows, parked), { everyS: 3 });
  expect(said(phone, /You have arrived/)).toHaveLength(1);
  expect(phone.getState().dest).toBeNull();
});

test.each([
  ["car", 9],
  ["car", 4],
  ["walk", 1.4],
])("by %s on a track that no map knows, at %f m/s, the place itself is reached", async (vehicle, speedMs) => {
  const phone = await startPhone({ vehicle });
  const lagoon = { lat: 12.561731, lon: 101.884527, name: "Lagoon" };
  // The way is asked for from 20 rows before the end of the road drive, so the line is short and
  // its last point is where the known road stops.
  const [, lat, lon] = carFixes({ through: [spot("bat-park"), lagoon] }).at(-20) as Fix;
  await phone.setDest(lagoon, { lat, lon }, "search");
  const [endLat = 0, endLon = 0] = phone.getState().line?.points.at(-1) ?? [];
  // Rounded up to whole seconds: 300 m would take 34 s at 9 m/s and 215 s at 1.4 m/s.
  const thereS = Math.ceil(metresBetween({ lat: endLat, lon: endLon }, lagoon) / speedMs);
  const rows = Array.from({ length: thereS + 20 }, (_, s): Fix => {
    // Grows evenly from 0 to 1 and stays there for the last 20 rows, in which the speed is 0. The
    // heading is null throughout, so arrival cannot depend on it.
    const part = Math.min(1, s / thereS);
    const at = [endLat + (lagoon.lat - endLat) * part, endLon + (lagoon.lon - endLon) * part] as const;
    return [s * 1000, ...at, part < 1 ? speedMs : 0, null, 5];
  });
  await driveOn(phone, rows);
  const [arrival, ...more] = said(phone, /You have arrived/);
  expect(more).toEqual([]);
  // Arrival may come less than 30 s before the place is reached. This keeps the end of the known
  // road from counting as the destination when the track beyond it is long.
  expect(arrival?.askedS).toBeGreaterThan(thereS - 30);
});

test("a turn in a tunnel is announced if it was near before, and the next one rightly afterwards", async () => {
  const phone = await startPhone();
  const rows = carFixes({ through: [spot("bat-park"), spot("temple-of-floating-lamps")] });
  await headFor(phone, "temple-of-floating-lamps", rows[0] as Fix);
  // Without a signal from 20 s before the roundabout to 30 s behind it.
  const [, , inside = 0] = passedAt(rows, phone.getState().maneuvers);
  // The gap is centred 5 s after the roundabout: passed at 100, the rows from 80 to 130 are
  // missing.
  const seen = rows.filter(([t]) => Math.abs(t / 1000 - inside - 5) > 25);
  await driveOn(phone, seen, { everyS: 3 });
  // Begins 20 s before the signal goes and ends 50 s after it is back, so the list would also show
  // a late word for the roundabout already passed.
  const words = phone.heard().filter(({ askedS }) => askedS > inside - 40 && askedS < inside + 80);
  expect(words.map(({ text }) => text)).toEqual([
    "In 400 meters, At the roundabout, take the second exit, onto Route 391",
    "0.9 kilometers to go by road",
    "In 400 meters, Turn right",
    "Turn right",
    "In 400 meters, Turn left",
  ]);
});

test("on a weak signal, each turn has its word, and the way back on a divided road leads there", async () => {
  const phone = await startPhone();
  const rows = carFixes({
    through: [spot("health-phet-rattana-dental-clinic"), spot("money-khwan-ngoen-bank-atm-4")],
  });
  await headFor(phone, "money-khwan-ngoen-bank-atm-4", rows[0] as Fix);
  // The phone gets the scattered positions, while the turns below are timed by the true rows.
  await driveOn(phone, scattered(rows, 40), { everyS: 3 });
  const turns = turnsOf(rows, phone.lines[0]?.line.maneuvers ?? [], phone.heard());
  // Makes sure that the way has a U-turn and that it was announced near. Without this, a line that
  // has none would pass the next check as well.
  expect(turns.map(({ maneuver: { mod }, near }) => [mod, near !== undefined])).toContainEqual([
    "uturn",
    true,
  ]);
  expect(turns.filter(({ near, gapM }) => !near && gapM > 90)).toEqual([]);
  expect(said(phone, /You have arrived/)).toHaveLength(1);
});

test("somebody who walks at 50 km/h is guided as a driver", async () => {
  const phone = await startPhone({ vehicle: "walk" });
  const rows = carFixes({ through: [spot("bat-park"), spot("temple-of-floating-lamps")] });
  await headFor(phone, "temple-of-floating-lamps", rows[0] as Fix);
  await driveOn(phone, rows.slice(0, 100), { everyS: 3 });
  // The switch from walking to driving happens by itself and is shown as a notice. The second
  // request is the way asked for again, now for a car.
  expect(phone.getState()).toMatchObject({ vehicle: "car", autoSwitchNotice: { to: "car" } });
  expect(routeRequests(phone)).toBe(2);
});
