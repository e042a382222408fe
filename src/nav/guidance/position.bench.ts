// What a position costs on a long route with many reports around: it comes every second or three for hours. And
// what a new plan costs, which comes in mid-drive, too.
import nearestPointOnLine from "@turf/nearest-point-on-line";
import { expect, test } from "vitest";
import { newPhone } from "../../../dev/testing/phone.ts";
import { fakeServer } from "../../core/testing/fakeServer";
import { locate, type Sighting } from "../line/locate";
import { placeTurns } from "../line/placeTurns";
import { measure, placeAt } from "../line/routeGeometry";
import { startContext } from "../testing/simulation";

const POINTS = 8000;
/**
 * The points lie 0.9 × 45 = 40.5 m apart to the north and swing up to 300 m to either side, so a
 * step along the road measures roughly 40 to 43 m, and the whole line some 335 km.
 */
const STEP_M = 45;
const METRE = 1 / 111_195;

/** A road that winds to the north, with a turn every four kilometres. */
const points = Array.from({ length: POINTS }, (_, i) => {
  return [i * STEP_M * METRE * 0.9, 100 + Math.sin(i / 20) * 300 * METRE] as const;
});
const maneuvers = points
  .filter((_, i) => i % 90 === 0)
  .map(([lat, lon], i) => ({ type: i ? "turn" : "depart", mod: i % 2 ? "left" : "right", lat, lon }));
const line = { km: 360, min: 300, tag: "fast" as const, points, limits: points.map(() => 80), maneuvers };

/**
 * Sets up a route with the car near point `at` and returns the step to be measured. The 200
 * reports share 40 points, from ten before `at` to 29 after it, five to each.
 */
async function onTheRoad(at: number) {
  newPhone();
  // All within the range of a crash, beside the road: none is ever done with.
  const items = Array.from({ length: 200 }, (_, i) => {
    const [near = 0, beside = 0] = points[Math.min(POINTS - 1, Math.max(0, at - 10 + (i % 40)))] ?? [];
    return { id: i, kind: "accident", lat: near, lon: beside + (170 + i) * METRE, confirms: 1 };
  });
  fakeServer(() => ({ json: { items } }));
  const context = await startContext();
  const { emit } = await import("../routeState");
  const { follow } = await import("../route/followedLine");
  const { evalAnnounce } = await import("../reports/warnings");
  const [lat, lon] = points.at(-1) ?? [0, 0];
  emit({ dest: { lat, lon, name: "There" }, variants: [line], ...follow(line) });
  await (await import("../reports/roadReports")).load(lat, lon, true);
  let i = at;
  const come = async () => {
    const [hereLat, hereLon] = points[i] ?? [0, 0];
    // The car goes to and fro between `at` and the point after it. However often the step runs, it
    // stays in the same place on the line, among the same reports.
    i = i === at ? at + 1 : at;
    await context.resume();
    await context.onFix(hereLat, hereLon, 50, 0, 5);
    await evalAnnounce({
      lat: hereLat,
      lon: hereLon,
      heading: 0,
      phoneVoice: true,
      speedKmh: 50,
      limitKmh: 80,
      suppressCamera: false,
    });
  };
  await come();
  return come;
}

test("a position on a route of 8000 points, with 200 reports around", async ({ bench }) => {
  await bench("at the start", await onTheRoad(100)).run();
  await bench("at the end", await onTheRoad(POINTS - 100)).run();
});

test("finding the place on a line of 8000 points", async ({ bench }) => {
  const measured = measure(points);
  // This is 315 km along, far from the start, and still short of the end.
  const at = 7000 * STEP_M;
  const before = { ...placeAt(measured, at), atM: at, offM: 0 };
  const [lat, lon] = points[before.idx + 1] ?? [0, 0];
  // The car is seen on the line within the 120 m it may have come, so `locate` looks at a handful
  // of segments and does not search the whole line.
  const sighting: Sighting = { lat, lon, heading: 0, accM: 5, drivenM: STEP_M, reachM: 120 };
  const own = await bench("near where the car was", () => locate(measured, before, sighting)).run();
  const feature = { type: "LineString" as const, coordinates: points.map(([a, b]) => [b, a]) };
  const turf = await bench("with nearestPointOnLine", () => nearestPointOnLine(feature, [lon, lat])).run();
  // A ratio holds on a slow machine as on a fast one; it would collapse if `locate` went through
  // all points.
  expect(turf.latency.mean / own.latency.mean).toBeGreaterThan(100);
});

// The road bends gently where the maneuvers say 90 degrees, so apart from the departure no pass is
// taken at once, and each search goes on towards the end of the line.
test("placing the turns of a new plan of 8000 points that bends nowhere as they say", async ({ bench }) => {
  const measured = measure(points);
  await bench("all turns", () => placeTurns(measured, maneuvers)).run();
});
