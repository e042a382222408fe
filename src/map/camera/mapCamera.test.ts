/*
 * Runs the camera's modules together against a map that merely records its moves. `open` loads
 * fresh modules, starts the camera and reports the first sight; a test then emits route and guide
 * state or reports regions, and compares `moves` and `follow`. Time is faked, so a pause between
 * two moves passes when a test advances it. The `told` that `open` returns plays the map's part:
 * until it is called, the camera goes on believing the zoom and bearing that were last reported.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import type { CameraMove, MapHandle } from "../../platform/MapView.types";
import { mercY } from "./cameraMath";

const NOW = Date.parse("2026-03-20T05:00:00Z");
const SCENE = {
  running: true,
  width: 400,
  height: 800,
  padT: 60,
  stackH: 200,
  inset: { top: 300 },
  pitch: 0,
  autoZoom: true,
};
/**
 * Points are [lat, lon] here, while the center of a camera move is [lon, lat].
 */
const LINE = {
  km: 10,
  min: 12,
  points: [
    [12.6, 101.9],
    [12.6, 102],
  ] as const,
  limits: null,
  tag: "fast" as const,
  maneuvers: [],
};

/**
 * Does nothing until `open` has started a camera, so the cleanup works even after a test that
 * failed earlier.
 */
let end = () => {};

/** The map on the screen, as it is three seconds after it opened. */
async function open(scene = SCENE) {
  // Scene, shown region and last fit live in module variables. The reset has to come before the
  // imports, and these are made together so that all of them share the same new instances.
  vi.resetModules();
  const [camera, following, { setMapView }, route, guide, { setHere }] = await Promise.all([
    import("./mapCamera"),
    import("./following"),
    import("../theMap"),
    import("../../nav/routeState"),
    import("../../guide/guideState"),
    import("../../core/testing/setHere"),
  ]);
  const moves: CameraMove[] = [];
  // Async because `move` hangs a `catch` on what `setCamera` returns.
  const view = { setCamera: async (move: CameraMove) => void moves.push(move) };
  setMapView(view as unknown as MapHandle);
  end = camera.start();
  // After `start`, which forgets the scene. Being the first one, it does not reach
  // `following.sceneChanged`.
  camera.setScene(scene);
  // Reports a finished move. One made by a finger ends the following first; the bounds are the
  // same each time, as the camera keeps only zoom and bearing.
  const told = (zoom: number, bearing = 0, byUser = false) => {
    if (byUser) following.followEnded();
    camera.regionChanged({ bounds: [101, 12, 102, 13], zoom, bearing, byUser });
  };
  told(14);
  await vi.advanceTimersByTimeAsync(3000);
  return { camera, following, route, guide, setHere, moves, told };
}

beforeEach(() => vi.useFakeTimers({ now: NOW }));
afterEach(() => {
  end();
  vi.useRealTimers();
});

test("the map zooms by speed, nearer before a maneuver, and not all the time", async () => {
  const { following, guide, route, moves, told } = await open();
  guide.emit({ speedKmh: 50 });
  expect(moves).toEqual([{ zoom: 16, durationMs: 0 }]);
  told(16);
  const turn = { type: "turn", mod: "left", lat: 12.6, lon: 102 } as never;
  const near = (manDist: number) =>
    route.emit({ dest: { lat: 12.6, lon: 102 }, line: LINE, maneuvers: [turn], manIdx: 0, manDist });
  near(450);
  guide.emit({ speedKmh: 51 });
  expect(moves).toHaveLength(1);
  // So soon after the zoom to 16 the maneuver at 450 m changes nothing; eight seconds later it
  // brings 17.3.
  vi.advanceTimersByTime(8000);
  guide.emit({ speedKmh: 50 });
  expect(moves.at(-1)).toMatchObject({ zoom: 17.3 });
  told(17.3);
  // Once near, the map stays near a little longer: 690 m still keeps 17.3, 710 m gives 16 again.
  for (const [metres, zoom] of [
    [690, 17.3],
    [710, 16],
  ] as const) {
    near(metres);
    vi.advanceTimersByTime(8000);
    guide.emit({ speedKmh: metres % 2 ? 50 : 49 });
    expect(moves.findLast((move) => move.zoom)?.zoom).toBe(zoom);
  }
  // From here a finger has the map, so even a speed of 5 leaves the last zoom at 16.
  told(16, 0, true);
  expect(following.follow.read()).toBe(false);
  vi.advanceTimersByTime(8000);
  guide.emit({ speedKmh: 5 });
  expect(moves.findLast((move) => move.zoom)?.zoom).toBe(16);
});

test("the way ahead is up, without trembling at every position, until a finger takes the map over", async () => {
  // Without the automatic zoom `moves` holds nothing but turns.
  const { following, guide, moves, told } = await open({ ...SCENE, autoZoom: false });
  const turnsAt = (heading: number, speedKmh = 60) => {
    vi.advanceTimersByTime(1000);
    guide.emit({ heading, speedKmh });
  };
  // Neither counts: the first heading comes at a mere 8 km/h, the second is 5 degrees from the
  // bearing shown.
  turnsAt(40, 8);
  turnsAt(5);
  expect(moves).toEqual([]);
  turnsAt(100);
  expect(moves).toEqual([{ bearing: 100, durationMs: 600 }]);
  told(14, 100);
  // A large change is taken whole, 0 to 100, a smaller one in part: of the 20 degrees from 100 to
  // 120 the map turns 7.
  turnsAt(120);
  expect(moves.at(-1)?.bearing).toBe(107);
  // The map tells only at the end of the gesture where it led.
  following.followEnded();
  turnsAt(200);
  expect([following.follow.read(), moves.length]).toEqual([false, 2]);
});

test("a clock that is set back under way keeps the map neither from turning nor from coming nearer", async () => {
  const { guide, moves } = await open();
  guide.emit({ heading: 40, speedKmh: 60 });
  // An hour before the start, and no timer advances afterwards: a last move that now lies in the
  // future must not count as a recent one.
  vi.setSystemTime(NOW - 3_600_000);
  guide.emit({ heading: 200, speedKmh: 15 });
  expect(moves.slice(-2)).toEqual([
    { zoom: 16.8, durationMs: 0 },
    { bearing: 200, durationMs: 600 },
  ]);
});

test("a new way is shown whole before the trip, and left alone during it", async () => {
  const { camera, following, route, moves } = await open({ ...SCENE, running: false });
  // The road ends before the place.
  route.emit({ dest: { lat: 12.6, lon: 102.05 }, line: LINE });
  // Enough for `fitRoute` to get as far as `leaveFollow`. The call of `followEnded` lets it go on
  // at once; tests without that call advance two seconds instead.
  await vi.advanceTimersByTimeAsync(0);
  expect(following.follow.read()).toBe(false);
  following.followEnded();
  await vi.advanceTimersByTimeAsync(0);
  expect(moves).toMatchObject([{ bearing: 0, pitch: 0, durationMs: 600 }]);
  // The fit reaches to the place, not just to the road's end: 0.15 degrees over 400 - 40 - 88 =
  // 272 px gives 2^zoom = 272 * 360 / (0.15 * 512) = 1275, zoom 10.3. For the road's 0.1 degrees
  // it would be 10.9.
  expect(moves[0]?.zoom).toBeCloseTo(10.3, 1);

  camera.setScene(SCENE);
  expect(following.follow.read()).toBe(true);
  await vi.advanceTimersByTimeAsync(0);
  // Counted after setting off, so that moves made by that itself do not matter.
  const before = moves.length;
  route.emit({ line: { ...LINE, tag: "nohwy" } });
  await vi.advanceTimersByTimeAsync(2000);
  expect(moves).toHaveLength(before);
});

// The foot takes 200 + 96 = 296. At 800 the top margin is padT + 104 = 164, which leaves 340. At
// 640 it shrinks to 427 - 296 = 131, leaving 213, a third of the screen. At 500 that rule would
// give 37, so the room for the chips, 112, wins and 92 remain.
test.each([
  [800, 340],
  [640, 213],
  [500, 92],
])("on a screen %i high a way to the north takes %i", async (height, shown) => {
  const { route, moves } = await open({ ...SCENE, running: false, height });
  const [from, to] = [12.6, 12.9];
  // One longitude for both ends, so the height alone decides the zoom.
  const points = [from, to].map((lat) => [lat, 101.9] as const);
  route.emit({ dest: { lat: to, lon: 101.9 }, line: { ...LINE, points } });
  await vi.advanceTimersByTimeAsync(2000);
  // The world is 512 px wide at zoom 0 and doubles with each step; `mercY` grows southwards, hence
  // `from` minus `to`.
  const worldPx = 512 * 2 ** (moves[0]?.zoom ?? 0);
  expect((mercY(from) - mercY(to)) * worldPx).toBeCloseTo(shown, 0);
});

test("a destination without a way is shown, too, but not while one is asked for", async () => {
  const { route, moves } = await open({ ...SCENE, running: false });
  const dest = { lat: 12.6, lon: 102.05 };
  route.emit({ dest });
  // The first emit has already begun a fit. It finds `toShow` empty once its points are known, and
  // gives up.
  route.emit({ planning: true });
  await vi.advanceTimersByTimeAsync(2000);
  expect(moves).toEqual([]);
  route.emit({ planning: false });
  await vi.advanceTimersByTimeAsync(2000);
  expect(moves.map(({ center }) => center?.[0])).toEqual([expect.closeTo(dest.lon, 2)]);
});

test("the driver gets the map back: near enough, turned and leaning as it was", async () => {
  const { following, setHere, guide, moves, told } = await open({ ...SCENE, pitch: 55 });
  setHere(12.6, 101.91);
  guide.emit({ heading: 90, speedKmh: 40 });
  // A finger left the map at zoom 10 and north up; `recenterHere` must bring back zoom, heading
  // and the scene's pitch in one move.
  told(10, 0, true);
  await following.recenterHere();
  expect(moves.at(-1)).toEqual({ center: [101.91, 12.6], zoom: 15, bearing: 90, pitch: 55, durationMs: 500 });
  expect(following.follow.read()).toBe(true);
});

test("after a trip the map goes to where the driver is now, nearer and no more as fingers had tilted it", async () => {
  const { camera, following, setHere, moves, told } = await open({ ...SCENE, running: false });
  setHere(12.6, 101.91);
  told(10, 0, true);
  await following.recenterHere();
  // The following is on at once, but the move that brings the map nearer comes a moment later.
  expect([following.follow.read(), moves]).toEqual([true, []]);
  await vi.advanceTimersByTimeAsync(0);
  expect(moves).toEqual([{ zoom: 15, pitch: 0, durationMs: 0 }]);
  told(15, 0, true);
  following.toggleFollow();
  // The map still slid from the finger's push, and tells of it only when it is stopped.
  camera.regionChanged({ bounds: [101, 12, 102, 13], zoom: 15, bearing: 0, byUser: true });
  await vi.advanceTimersByTimeAsync(0);
  // The late report of the finger's push does not end the new following. The map already stands at
  // 15, so the move levels it and names no zoom.
  expect([following.follow.read(), moves.at(-1)]).toEqual([true, { pitch: 0, durationMs: 0 }]);
});

test("a way that comes while the driver sets off does not take the map away", async () => {
  const { camera, following, route, moves } = await open({ ...SCENE, running: false });
  route.emit({ dest: { lat: 12.6, lon: 102 }, line: LINE });
  // By now the fit has passed its first check of `running` and waits in `leaveFollow`. The check
  // after that wait is what has to stop it.
  await vi.advanceTimersByTimeAsync(0);
  camera.setScene(SCENE);
  following.followEnded();
  await vi.advanceTimersByTimeAsync(2000);
  expect([following.follow.read(), moves]).toEqual([true, []]);
});
