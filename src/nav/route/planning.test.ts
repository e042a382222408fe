// What becomes of odd answers, of variants and of stops.
import { afterEach, expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { carFixes, driveOn, type Fix, spot, startContext, startPhone } from "../testing/simulation";

afterEach(() => {
  vi.useRealTimers();
});

const rows = carFixes({ through: [spot("bat-park"), spot("temple-of-floating-lamps")] });
const [, lat, lon] = rows[0] as Fix;
const to = spot("temple-of-floating-lamps");

/**
 * Every fourth position makes a point of the way, so the simulated car drives along the line it is
 * given.
 */
const way = rows.filter((_, i) => i % 4 === 0).map(([, a, b]) => [a, b]);
/**
 * Point 25 of the way is row 100 of the drive. A test has to drive beyond that row to hear the
 * turn itself.
 */
const turn = { type: "turn", mod: "left", lat: way[25]?.[0], lon: way[25]?.[1] };
const line = { km: 2.7, min: 5, points: way, limits: way.map(() => 50), tag: "fast", maneuvers: [turn] };
/**
 * Three degrees off in both directions is hundreds of kilometres away, so the car cannot come near
 * this line.
 */
const far = way.map(([a = 0, b = 0]) => [a + 3, b + 3]);

/**
 * Replies are looked up by the path without its query. A path that a test does not list gets an
 * empty object: an answer came, but with no way in it.
 */
const answers =
  (replies: Record<string, unknown>) =>
  ({ path }: { path: string }): Answer => ({ json: replies[path.split("?")[0] ?? ""] ?? {} });

const HEARD = ["In 400 meters, Turn left", "Turn left"];
const FAILED = ["Can't build a route. Heading straight there"];
// The columns are the name, the replies by path, the paths asked in their order, and the sentences
// heard on the drive.
test.each<[string, Record<string, unknown>, string[], string[]]>([
  ["usual", { "/routes": { routes: [line] } }, ["/routes"], HEARD],
  [
    "the variants are none",
    { "/routes": { routes: [{ ...line, same: true }] }, "/route": line, "/route-steps": line },
    ["/routes", "/route", "/route-steps"],
    HEARD,
  ],
  [
    "the turns come extra",
    { "/routes": { routes: [{ ...line, maneuvers: [] }] }, "/route-steps": { maneuvers: [turn] } },
    ["/routes", "/route-steps"],
    HEARD,
  ],
  [
    "a turn that says only where to",
    { "/routes": { routes: [{ ...line, maneuvers: [{ ...turn, type: null }] }] } },
    ["/routes"],
    HEARD,
  ],
  ["no turns", { "/routes": { routes: [{ ...line, maneuvers: null }] } }, ["/routes", "/route-steps"], []],
  ["one point", { "/routes": { routes: [{ ...line, points: [way[0]] }] } }, ["/routes"], []],
  ["nonsense", { "/routes": { routes: "none" }, "/route": { km: "far" } }, ["/routes", "/route"], FAILED],
  ["refused", { "/route": { error: "capped", capped: true, km: 1 } }, ["/routes", "/route"], FAILED],
])("a plan: %s", async (_, replies, asked, heard) => {
  const phone = await startPhone();
  const requests = fakeServer(answers(replies));
  await phone.setDest(to, { lat, lon }, "search");
  // Compared before the drive begins, so that requests made on the way cannot mix with those of
  // the plan itself.
  expect(requests.map(({ path }) => path.split("?")[0])).toEqual(asked);
  // The 110 rows end shortly after the turn at row 100, so both the early prompt and the one at
  // the turn fall within the drive.
  await driveOn(phone, rows.slice(0, 110), { everyS: 3 });
  // Sentences with "kilometer" or "close" are left out, which leaves the turn prompts and the
  // message of a failed plan to compare.
  expect(phone.heard().flatMap(({ text }) => (/kilometer|close/.test(text) ? [] : [text]))).toEqual(heard);
});

test("turns that came extra stay with their way, and are not asked for one that goes elsewhere", async () => {
  const phone = await startPhone();
  const bare = { ...line, maneuvers: [] };
  // The second way has one point fewer, so the length of the line tells later which of the two is
  // followed.
  const routes = [bare, { ...bare, tag: "notoll", points: way.slice(1), limits: null }];
  const steps = { maneuvers: [turn], points: way };
  const requests = fakeServer(answers({ "/routes": { routes }, "/route-steps": steps }));
  await phone.setDest(to, { lat, lon }, "search");
  await phone.selectVariant("notoll");
  // Coming back to the fastest way takes it from the variants in the state. Its extra turn is
  // there only if plan put the completed line among them, not the bare one.
  await phone.selectVariant("fast");
  expect(phone.getState().maneuvers).toHaveLength(1);

  await phone.selectVariant("notoll");
  // Empties the recorded list in place, so that the count below covers the new plan alone.
  requests.length = 0;
  await phone.plan({ lat, lon });
  expect(phone.getState().line?.points).toHaveLength(way.length - 1);
  // The stored preference picks "notoll" again, and withManeuvers is asked for the fastest kind
  // alone, so "/routes" is the single request.
  expect(requests).toHaveLength(1);
});

test("a way for somewhere else breaks nothing, and is asked for anew", async () => {
  const phone = await startPhone();
  // The turn lies elsewhere too, away from both the drive and its own line.
  const elsewhere = { ...line, points: far, maneuvers: [{ ...turn, lat: 3, lon: 4 }] };
  const requests = fakeServer(answers({ "/routes": { routes: [elsewhere] } }));
  await phone.setDest(to, { lat, lon }, "search");
  await driveOn(phone, rows.slice(0, 60), { everyS: 3 });
  // More than one request means that the drive itself led to a new plan, since setDest got its way
  // with the first.
  expect(requests.length).toBeGreaterThan(1);
  expect(phone.heard().filter(({ turn: its }) => its)).toEqual([]);
});

test("the driver's kind of way is preferred from then on, and a stop counts for its destination alone", async () => {
  const phone = await startPhone();
  const noToll = { ...line, tag: "notoll", km: 3 };
  const requests = fakeServer(answers({ "/routes": { routes: [line, noToll, { ...line, tag: "new" }] } }));
  await phone.setDest(to, { lat, lon }, "search");
  expect(phone.getState().line?.tag).toBe("fast");
  // A tag that the app does not know adds no third choice.
  expect(phone.getState().variants.map(({ tag }) => tag)).toEqual(["fast", "notoll"]);
  await phone.selectVariant("notoll");
  // The copy is a destination of its own, since destinations are compared by identity. Setting it
  // clears the line and the variants, so "notoll" can only come from the stored preference.
  await phone.setDest({ ...to }, { lat, lon }, "search");
  expect(phone.getState().line?.tag).toBe("notoll");

  const stop = spot("bat-park");
  // Not awaited, so that the destination changes while the answer is still out. The query has read
  // the line by then, which is why it still asks for a way without tolls.
  const preview = phone.previewStop(stop, { lat, lon });
  // Without a position nothing is planned here, so the last request below is still that of the
  // preview.
  await phone.setDest(spot("museum-of-nets"), null, "search");
  expect(await preview).toBeNull();
  expect(requests.at(-1)?.path).toContain("&ex=toll");
  // The preview was dropped before it got a line, so there is nothing to confirm and the new
  // destination stays without a stop.
  await phone.confirmStop();
  expect(phone.getState()).toMatchObject({ stop: null, line: null });
});

test("a stop: the one looked at last counts, also for a way that was asked for before, until it is removed", async () => {
  const phone = await startPhone();
  const requests = fakeServer(answers({ "/routes": { routes: [line] } }));
  await phone.setDest(to, { lat, lon }, "search");
  const [first, second] = [spot("bat-park"), spot("museum-of-nets")];
  const previews = [first, second].map((stop) => phone.previewStop(stop, { lat, lon }));
  // The second preview replaces the first, which then gives null. The way by the stop takes 5
  // minutes like the one without, and the difference of 0 is raised to 1.
  expect(await Promise.all(previews)).toEqual([null, { addMin: 1, viaFast: false }]);

  // Begun without a stop and not awaited. The stop is confirmed while the answer is out, so plan
  // finds another stop in the state than it started with and asks again, now by way of it.
  const planning = phone.plan({ lat, lon });
  await phone.confirmStop();
  await planning;
  expect(phone.getState().stop?.name).toBe(second.name);
  expect(requests.at(-1)?.path).toContain(`via=${second.lat}`);

  // With the server down, removeStop can only drop the stop and save that a way is wanted.
  fakeServer(() => "down");
  await phone.removeStop({ lat, lon });
  const other = await startContext();
  const later = fakeServer(answers({ "/routes": { routes: [line] } }));
  await driveOn(other, rows.slice(0, 30));
  // The new context asks exactly once, and without the stop: both the removal and the wish for a
  // new way outlived the context that made them.
  expect(later.map(({ path }) => path.includes("via"))).toEqual([false]);
});
