// What a driver hears of the reports around, and what the list of them makes of it.
import { afterEach, expect, test, vi } from "vitest";
import { alongCross, bearingTo } from "../../core/here/geo";
import { metresBetween } from "../../core/here/position";
import { webStorage } from "../../platform/browser/webStorage";
import { carFixes, driveOn, type Fix, scattered, spot, startPhone, thenFixes } from "../testing/simulation";

afterEach(() => {
  // Several tests advance fake timers by hand, and a clock left that way would carry over into the
  // next test.
  vi.useRealTimers();
});

/**
 * Index and second agree, since the drive has one fix a second: `rows[58]` is the car after 58 s.
 * Several tests place reports and cut stretches by these indexes, so another route or start moves
 * them all.
 */
const rows = carFixes({ through: [spot("suan-udom"), spot("don-it")] }).slice(0, 300);
const [, startLat, startLon] = rows[0] as Fix;

/** A phone that warns; the reports are those that its driver made before. */
async function phoneWith(
  reports: readonly (readonly [kind: "pit" | "camera", at: { lat: number; lon: number }])[],
  camMode = "over",
) {
  const phone = await startPhone();
  webStorage().setItem("kv:qv_cam_mode", camMode);
  const list = await import("./roadReports");
  const { evalAnnounce } = await import("./warnings");
  // Reports go out one after another and are awaited, so they are in the list before the first
  // position is judged.
  for (const [kind, { lat, lon }] of reports) await list.send(kind, lat, lon);
  const context = {
    resume: phone.resume,
    // The order matters: `phone.onFix` first brings the place on the route and the speed limit up
    // to this position, and `evalAnnounce` reads both. Loading the list is not awaited, so a
    // position is judged by the reports that are there by then.
    async onFix(
      lat: number,
      lon: number,
      speedKmh = 0,
      heading: number | null = null,
      accM: number | null = null,
    ) {
      await phone.onFix(lat, lon, speedKmh, heading, accM);
      void list.load(lat, lon);
      const limitKmh = phone.currentLimit();
      await evalAnnounce({ lat, lon, heading, speedKmh, limitKmh, phoneVoice: true, suppressCamera: false });
    },
  };
  // With `phoneVoice` on, `warn` joins the kind and the distance into one phrase, such as "Pothole
  // ahead, In 300 meters". Spoken as two parts, neither would match the comma after "ahead", and
  // turn prompts do not match it either.
  const warnings = () => phone.heard().flatMap(({ text }) => (/ ahead,/.test(text) ? [text] : []));
  return { ...phone, list, context, warnings };
}

/** Where the car is after so many seconds. */
const carAt = (s: number) => {
  const [, lat, lon] = rows[s] as Fix;
  return { lat, lon };
};

test("a hazard on the route is warned of round a sharp bend, one behind and one on another road are not", async () => {
  const afterBend = carAt(58);
  // Only the sign counts, so a distance of 1 m will do: `along` falls below 0 once the bearing is
  // more than 90° off the heading.
  const isBehind = ([, lat, lon, , heading]: Fix): boolean =>
    alongCross(1, bearingTo(lat, lon, afterBend.lat, afterBend.lon), heading ?? 0).along < 0;
  // Proves the premise: in the first 40 s the compass calls the pothole behind at least once.
  // Without such a bend the test would pass even if the route were ignored.
  expect(rows.slice(0, 40).some(isBehind)).toBe(true);
  // 180 m from the road, and ahead of the car for a long while.
  const besideRoad = { lat: 12.6842, lon: 101.9969 };
  // The second pothole lies within the 250 m allowed beside the direction of travel but beyond the
  // 50 m allowed beside a route, so only the route rules it out.
  const phone = await phoneWith([
    ["pit", afterBend],
    ["pit", besideRoad],
  ]);
  await phone.setDest(spot("don-it"), { lat: startLat, lon: startLon }, "search");
  await driveOn(phone.context, rows);
  const potholes = phone.warnings().filter((text) => text.startsWith("Pothole"));
  expect(potholes).toEqual(["Pothole ahead, In 300 meters"]);
});

test("on a hairpin road, what lies on the next stretch is neither behind nor near yet", async () => {
  const metre = 1 / 111_195;
  // East uses the length of a degree of latitude, so at 12.6° north 50 is really about 49 m. That
  // keeps the pothole within 50 m of the way up as well, and the nearer place on the way down has
  // to win.
  const at = (north: number, east: number) => ({ lat: 12.6 + north * metre, lon: 102 + east * metre });
  // Up in steps of 20 m to 600 m, across by 50 m, and down again in a single segment: about 1250 m
  // in all.
  const [up, down] = [Array.from({ length: 31 }, (_, i) => i * 20), [600, 0]];
  const way = [...up.map((north) => at(north, 0)), ...down.map((north) => at(north, 50))];
  const phone = await phoneWith([["pit", at(100, 50)]]);
  const { emit } = await import("../routeState");
  const { follow } = await import("../route/followedLine");
  const points = way.map(({ lat, lon }) => [lat, lon] as const);
  const line = { km: 1.3, min: 2, points, limits: null, tag: "fast" as const, maneuvers: [] };
  // The line is put into the state by hand, so the shape of the road does not depend on a planner.
  emit({ dest: { ...at(0, 50), name: "There" }, ...follow(line) });
  const fixes = Array.from({ length: 60 }, (_, s): Fix => {
    const isUp = s <= 30;
    const { lat, lon } = isUp ? at(20 * s, 0) : at(1200 - 20 * s, 50);
    return [s * 1000, lat, lon, 20, isUp ? 0 : 180, 5];
  });
  // These are seconds 0 to 39. The last one is at 1200 - 20 × 39 = 420 m north, still 320 m before
  // the pothole at 100 m. Second 40 brings it to 300 m, the range of its kind.
  await driveOn(phone.context, fixes.slice(0, 40));
  expect(phone.warnings()).toEqual([]);
  await driveOn(phone.context, fixes.slice(40));
  expect(phone.warnings()).toEqual(["Pothole ahead, In 300 meters"]);
});

// Bumps and gates are left out above 90 km/h when no route is followed; the two speeds lie on
// either side of that.
test.each([
  [80, 1],
  [110, 0],
])("at %i km/h without a route, %i speed bumps lie ahead", async (speedKmh, count) => {
  const phone = await phoneWith([]);
  await phone.list.load(startLat, startLon);
  const bump = phone.list.roadReports.read().items.find(({ kind }) => kind === "bump");
  if (!bump) throw new Error("No speed bump");
  // Due south of the bump and heading north, the car has it 150 m straight ahead, inside the 200 m
  // range of bumps.
  await phone.context.onFix(bump.lat - 150 / 111_195, bump.lon, speedKmh, 0);
  expect(phone.warnings().filter((text) => text.startsWith("Speed bump"))).toHaveLength(count);
});

test("who reports what is right here is not warned of it", async () => {
  const phone = await phoneWith([["pit", carAt(0)]]);
  const standing = Array.from({ length: 20 }, (_, s): Fix => [s * 1000, startLat, startLon, 0, null, 5]);
  // The scattered positions move about the pothole, but at speed 0 without a route `comingUp`
  // answers with an empty list.
  await driveOn(phone.context, scattered(standing, 8));
  expect(phone.warnings().filter((text) => text.startsWith("Pothole"))).toEqual([]);
});

test.each([
  [24, 1],
  [140, 3],
])("a stretch of potholes, %i s long, deserves %i words", async (seconds, words) => {
  // One pothole every 4 s: 24 s give 24 / 4 + 1 = 7, and 140 s give 36. One within 100 m of a
  // known pothole shares its word, until it is over 1000 m from the one that was spoken. The long
  // stretch therefore needs further words.
  const potholes = Array.from({ length: seconds / 4 + 1 }, (_, i) => ["pit", carAt(150 + 4 * i)] as const);
  const phone = await phoneWith(potholes);
  await driveOn(phone.context, rows.slice(100, 300));
  expect(phone.warnings().filter((text) => text.startsWith("Pothole"))).toHaveLength(words);
});

test("a car that stands hears nothing, parked or at a red light, and is warned once it drives on", async () => {
  const [t, lat, lon, , heading] = rows[150] as Fix;
  // The phone may still name the last direction of travel.
  for (const said of [heading, null]) {
    // Each heading gets a phone of its own, so the single warning expected below is counted
    // afresh.
    const phone = await phoneWith([["pit", carAt(160)]], "all");
    const standing = Array.from({ length: 30 }, (_, s): Fix => [t + s * 1000, lat, lon, 0, said, 5]);
    await driveOn(phone.context, scattered(standing, 8));
    expect(phone.warnings()).toEqual([]);
    await driveOn(phone.context, thenFixes(standing, rows.slice(150, 160)));
    expect(phone.warnings()).toEqual([expect.stringMatching(/^Pothole/)]);
  }
});

test("who parks and drives back the same way is warned of what lay behind the parked car", async () => {
  const phone = await phoneWith([["pit", carAt(135)]]);
  const { set } = await import("../../core/kept/storage");
  const there = rows.slice(140, 151);
  await driveOn(phone.context, there);
  // On the way out the pothole is already behind and is noted as passed. The new trip id makes
  // `evalAnnounce` forget that; under the old one the way back would be silent.
  await set("qv_trip_id", "back");
  const parked = there.map(([t]): Fix => [t, carAt(150).lat, carAt(150).lon, 0, null, 5]);
  // `slice` copies before `reverse` turns the order round, so the shared `rows` stay as they are.
  // Headings turn too: 270 becomes 450 % 360 = 90.
  const back = rows
    .slice(100, 150)
    .reverse()
    .map(
      ([, lat, lon, speed, heading], s): Fix => [s * 1000, lat, lon, speed, ((heading ?? 0) + 180) % 360, 5],
    );
  await driveOn(phone.context, thenFixes(there, [...parked, ...thenFixes(parked, back)]));
  expect(phone.warnings().filter((text) => text.startsWith("Pothole"))).toHaveLength(1);
});

test.each([
  ["over", 0, 0],
  ["over", 40, 1],
  ["all", 0, 1],
  ["off", 40, 0],
])("camera mode %s, %i km/h faster: %i warnings", async (mode, fasterKmh, count) => {
  const phone = await phoneWith([["camera", carAt(250)]], mode);
  await phone.setDest(spot("don-it"), { lat: startLat, lon: startLon }, "search");
  // Only the speed changes, in metres per second. A fix at 20 becomes 17 (61 km/h) for 0 and about
  // 28 (101 km/h) for 40. The 3 taken off keeps the plain drive below the limit plus 5 km/h, from
  // which mode "over" starts to speak.
  await driveOn(
    phone.context,
    rows.map(([t, lat, lon, speed, ...rest]) => [
      t,
      lat,
      lon,
      Math.max(0, speed - 3 + fasterKmh / 3.6),
      ...rest,
    ]),
  );
  const cameras = phone.warnings().filter((text) => text.startsWith("Speed camera"));
  expect(cameras).toHaveLength(count);
});

test("the evening's drive hears what the morning's heard, and nobody hears anything twice on one trip", async () => {
  const phone = await phoneWith([["pit", carAt(100)]]);
  const { set } = await import("../../core/kept/storage");
  await set("qv_trip_id", "morning");
  const morning = rows.slice(60, 130);
  await driveOn(phone.context, morning);
  const again = thenFixes(morning, morning);
  // Same road, same trip id: the key of the pothole is still in `said`, so the count stays at one.
  await driveOn(phone.context, again);
  expect(phone.warnings()).toHaveLength(1);
  await set("qv_trip_id", "evening");
  await driveOn(phone.context, thenFixes(again, morning));
  // The count covers everything heard since the phone started: one from the morning and one from
  // the evening.
  expect(phone.warnings()).toHaveLength(2);
});

test("a report is on the map at once, has its id from the server, and goes when nobody finds it any more", async () => {
  const { list, server } = await phoneWith([]);
  const read = () =>
    list.roadReports.read().items.map(({ id, kind, myVote }) => [id !== undefined, kind, myVote]);
  const sending = list.send("pit", startLat, startLon, "trip");
  // `send` is not awaited yet, so the report shows before the server has answered, with the
  // driver's own vote and no id.
  expect(read()).toEqual([[false, "pit", "yes"]]);
  await sending;
  expect(read()).toEqual([[true, "pit", "yes"]]);
  const [report] = list.roadReports.read().items;
  if (report) await list.vote(report, false);
  expect(read()).toEqual([]);
  server.net = "down";
  await list.load(startLat, startLon);
  // A failed load is not repeated at once: after 100 s the list still stays empty, and 20 s later
  // the next call fills it.
  await vi.advanceTimersByTimeAsync(100_000);
  server.net = "up";
  await list.load(startLat, startLon);
  expect(read()).toEqual([]);
  await vi.advanceTimersByTimeAsync(20_000);
  await list.load(startLat, startLon);
  expect(read().length).toBeGreaterThan(3);
  await (await import("../../core/kept/switches")).switches.hazardsOnly.write(true);
  expect(list.shown(list.roadReports.read()).some(({ kind }) => kind === "camera")).toBe(false);
});

test("who has arrived and looks for a place to park is not warned of what lies beyond", async () => {
  const place = spot("don-it");
  const way = carFixes({ through: [spot("suan-udom"), place] });
  const [, lat, lon] = way.at(-12) as Fix;
  const [, endLat, endLon, , heading] = way.at(-5) as Fix;
  const parking = Array.from({ length: 9 }, (_, s): Fix => [s * 1000, endLat, endLon, 3, heading, 5]);
  // A factor, not a length: if the two fixes are 75 m apart it is 2, and twice that step beyond
  // the end makes 150 m.
  const metres = 150 / metresBetween({ lat, lon }, { lat: endLat, lon: endLon });
  const beyond = { lat: endLat + (endLat - lat) * metres, lon: endLon + (endLon - lon) * metres };
  const phone = await phoneWith([["pit", beyond]]);
  await phone.setDest(place, spot("suan-udom"), "search");
  await driveOn(phone.context, thenFixes(way, parking), { everyS: 3 });
  // With the route gone, a pothole 150 m straight on would be within its 300 m range. The silence
  // asked for below has to come from the car being slow, as on a search for a parking space.
  expect(phone.getState().dest).toBeNull();
  expect(phone.warnings().filter((text) => text.startsWith("Pothole"))).toEqual([]);
});
