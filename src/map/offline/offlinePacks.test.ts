/*
 * Runs the packs, the corridor and the catalogue against a fake server and the web versions of the
 * platform modules, with time moved by hand. Each call of run() loads the modules afresh while the
 * stored packs stay, which is how a restart of the program is played. A test sets what tiles
 * answer, changes the network, and lets become() move the clock until the packs reach the expected
 * states.
 */
import { isDeepStrictEqual } from "node:util";
import { beforeEach, expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import type { NetworkReport } from "../../platform/network.types";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { sampleStyle } from "../testing/sampleStyle";

emptyPhone(Date.UTC(2026, 2, 7, 9));

/**
 * The box lies within a single tile at each zoom from 8 to 12, so the whole area is five tiles.
 * The percentages and byte counts below rest on that.
 */
const hills = {
  code: "hills",
  name: "Hills",
  bounds: [101.9, 12.5, 101.92, 12.52] as [number, number, number, number],
  zmin: 8,
  zmax: 12,
  bytes: 5000,
  ver: "1",
};
const line = [
  [12.5, 101.9],
  [12.51, 101.91],
] as const;

/** What the server answers for tiles; everything else it has. */
let tile: (path: string) => Answer;
const hasTiles = (): Answer => ({ text: "a tile" });

// The browser's own would wait in real time.
beforeEach(() => {
  vi.spyOn(AbortSignal, "timeout").mockImplementation((ms) => {
    const late = new AbortController();
    setTimeout(() => late.abort(new Error("No answer")), ms);
    return late.signal;
  });
});

/** A run of the program on the phone as the runs before left it. */
async function run(type: NetworkReport["type"] = "wifi") {
  // Fresh modules forget what they held in memory, such as which packs the user wanted off Wi-Fi.
  // Timers of the run before must go too, or its downloads would continue beside the new ones.
  vi.resetModules();
  vi.clearAllTimers();
  tile = hasTiles;
  const asked = fakeServer(({ path }) => (path.startsWith("/tiles/") ? tile(path) : { json: sampleStyle }));
  const [netState, { networkControls }, offline, { cacheCorridor }] = await Promise.all([
    import("../../core/asking/netState"),
    import("../../platform/network.web"),
    import("./offlinePacks"),
    import("./corridor"),
  ]);
  // The network has to be known before offline.start(), which at once resumes or pauses packs by
  // its kind.
  networkControls.online(type);
  netState.start();
  await netState.check();
  offline.start();
  const all = async () =>
    (await offline.packs()).map(({ name, state, hasFailed }) => [name, hasFailed ? "failed" : state]);
  /** Becomes so, in as much time as it takes. */
  async function become(...expected: [name: string, state: string][]) {
    // Moves on second by second, for a minute at most. The check after the loop then shows the
    // difference if the state never came.
    for (let s = 0; s < 60 && !isDeepStrictEqual(await all(), expected); s++)
      await vi.advanceTimersByTimeAsync(1000);
    expect(await all()).toEqual(expected);
  }
  return { ...offline, cacheCorridor, network: networkControls, asked, all, become };
}

test("an area that was broken off with the program goes on from there: by itself on Wi-Fi, else when asked for", async () => {
  const first = await run();
  // Three of five tiles come and the fourth never answers, hence 60 percent.
  let left = 3;
  tile = () => (left-- > 0 ? hasTiles() : "silent");
  await first.download(hills);
  await vi.advanceTimersByTimeAsync(1000);
  expect(await first.packs()).toMatchObject([{ percent: 60, state: "active" }]);

  const onTheRoad = await run("cellular");
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await onTheRoad.all()).toEqual([["Hills", "inactive"]]);
  expect(onTheRoad.asked).toHaveLength(0);
  await onTheRoad.download(hills);
  await onTheRoad.become(["Hills", "complete"]);
  // Only the two missing tiles are asked for, so the three from the first run were kept.
  expect(onTheRoad.asked).toHaveLength(2);
  expect(await onTheRoad.usedBytes()).toBe(5 * "a tile".length);

  const [pack] = await onTheRoad.packs();
  await onTheRoad.remove(pack?.id ?? "");
  expect([await onTheRoad.all(), await onTheRoad.usedBytes()]).toEqual([[], 0]);
});

test("the way along the route is kept on Wi-Fi, rests on mobile data, and gives way to a newer one", async () => {
  const its = await run();
  tile = () => "silent";
  await its.cacheCorridor(line);
  await its.download(hills);
  await its.become(["Коридор маршрута", "active"], ["Hills", "active"]);
  const [old] = await its.packs();
  its.network.online("cellular");
  // The area was begun on Wi-Fi, so it does not count as asked for off it and stops like the
  // route.
  await its.become(["Коридор маршрута", "inactive"], ["Hills", "inactive"]);
  // Now the user wants the area, whatever it costs.
  await its.download(hills);
  its.network.online("ethernet");
  await its.become(["Коридор маршрута", "inactive"], ["Hills", "active"]);
  await vi.advanceTimersByTimeAsync(60_000);
  // Ethernet is not Wi-Fi here, so cacheCorridor() returns before it touches the packs, and the id
  // stays.
  await its.cacheCorridor(line);
  expect((await its.packs())[0]?.id).toBe(old?.id);

  const later = await run();
  await later.become(["Коридор маршрута", "complete"], ["Hills", "complete"]);
  // A way past the next corner lies in the same map; one to the next town gets its own, and the old one stays so long.
  const ways = async () =>
    (await later.packs())
      .filter(({ kind }) => kind === "route")
      .map(({ id, state }) => [id === old?.id, state]);
  // The detour with its 2 km margin still lies within the 5 km kept around the first line. The
  // town, about 21 km farther north, does not.
  const detour = [...line, [12.515, 101.9] as const];
  const toTown = [...line, [12.7, 101.9] as const];
  await later.cacheCorridor(detour);
  expect(await ways()).toEqual([[true, "complete"]]);
  tile = () => "silent";
  await later.cacheCorridor(toTown);
  // The call came within a minute of the last one, so it only set a timer. The new pack is begun
  // when that runs out.
  await vi.advanceTimersByTimeAsync(61_000);
  expect(await ways()).toEqual([
    [true, "complete"],
    [false, "active"],
  ]);
  tile = hasTiles;
  await later.become(["Hills", "complete"], ["Коридор маршрута", "complete"]);
  // The old route is removed only when the new one reports that it is complete.
  expect(await ways()).toEqual([[false, "complete"]]);
});

test.each<[string, () => Answer]>([
  ["the network is gone", () => "down"],
  ["the server answers nonsense", () => ({ status: 502, text: "<html>" })],
  ["the server falls silent", () => "silent"],
])("a pack fails while %s, and goes on afterwards", async (_, answer) => {
  const its = await run();
  tile = answer;
  await its.download(hills);
  await its.become(["Hills", "failed"]);
  tile = hasTiles;
  // Nothing is called in between: the download recovers without the user, and the failure mark
  // goes with it.
  await its.become(["Hills", "complete"]);
});

test("an area that takes far more than was said stops, and goes on only when the user agrees", async () => {
  const its = await run();
  // Ten bytes said allow twenty. Tiles take six each, so the fourth brings 24 and stops the pack
  // at 80 percent, from which the whole is reckoned as 30.
  const small = { ...hills, bytes: 10 };
  await its.download(small);
  await its.become(["Hills", "inactive"]);
  expect(await its.packs()).toMatchObject([{ isTooLarge: true, wholeBytes: 5 * "a tile".length }]);
  its.network.online("cellular");
  its.network.online("wifi");
  await vi.advanceTimersByTimeAsync(60_000);
  expect(await its.all()).toEqual([["Hills", "inactive"]]);
  // Asking again counts as agreement to 30 bytes, which allows 60, enough for the rest.
  await its.download(small);
  await its.become(["Hills", "complete"]);
});

test("what cannot be begun is said, and nothing of it stays", async () => {
  const its = await run();
  // Imported after run(), since the modules are reset there and an earlier import would control
  // another instance.
  const { fileControls } = await import("../../platform/files.web");
  fileControls.full = true;
  expect(await its.download(hills)).toBeNull();
  fileControls.full = false;
  // In turn: closer than zoom 18, least zoom above the greatest, no greatest zoom, west beyond
  // east, and north beyond the pole.
  for (const wrong of [
    { zmax: 30 },
    { zmin: 13 },
    { zmax: undefined },
    { bounds: [102, 12, 101, 13] },
    { bounds: [101, 12, 102, 95] },
  ])
    expect(await its.download({ ...hills, ...(wrong as object) })).toBeNull();
  expect(await its.all()).toEqual([]);
});

test("large downloads and those off Wi-Fi ask first", async () => {
  const its = await run();
  const limit = 52_428_800;
  expect([its.mayStartSilently(limit), its.mayStartSilently(limit + 1)]).toEqual([true, false]);
  its.network.online("ethernet");
  expect(its.mayStartSilently(0)).toBe(false);
  // Nothing shows as less than 1 МБ, not even a size that is no number. One byte below 2 ** 30
  // still rounds to 1024 МБ.
  const sizes = [0, 1, Number.NaN, 2 ** 30 - 1, 2 ** 30, 1.5 * 2 ** 30];
  expect(sizes.map(its.mb)).toEqual(["1 МБ", "1 МБ", "1 МБ", "1024 МБ", "1,0 ГБ", "1,5 ГБ"]);
});

test("a list of areas that came meanwhile outlasts the failure of an earlier question", async () => {
  const { areas } = await import("./catalogue");
  let answer: Answer = "silent";
  fakeServer(() => answer);
  const early = areas("en");
  await vi.advanceTimersByTimeAsync(1000);
  answer = { json: { ok: true, areas: [hills] } };
  expect(await areas("en")).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(60_000);
  // The first question runs out of time, but areas() looks at the stored list again after waiting
  // and finds what the second one brought.
  expect(await early).toHaveLength(1);
});
