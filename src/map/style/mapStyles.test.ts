/*
 * Drives the style code from outside: a test fakes the clock, the server and often the network,
 * starts the app with start(), then checks which document resolve() gives and when listeners are
 * told. Module state is thrown away at each start() while storage and the disk remain, so a second
 * start() within a test is a restart of the app. Timers are faked too, so a wait has to be
 * advanced by hand before its result is awaited.
 */
import { expect, test, vi } from "vitest";
import { type Answer, fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";
import { emptyPhone } from "../../platform/testing/emptyPhone";
import { sampleStyle } from "../testing/sampleStyle";

/**
 * Thailand is seven hours ahead of UTC, so these are 12:00 and 22:00 there.
 */
const DAY_IN_THAILAND = Date.parse("2026-03-20T05:00:00Z");
const NIGHT_IN_THAILAND = Date.parse("2026-03-20T15:00:00Z");
const styles = (): Answer => ({ json: sampleStyle });

/** The app as it is after a start. */
async function start(lang = "ru") {
  // Drops what the modules hold in memory, such as downloaded styles and the last light. Whatever
  // shares that state must be imported after this, or a test would change one instance and read
  // another.
  vi.resetModules();
  webStorage().setItem("kv:qv_lang", lang);
  await (await import("../../core/kept/storage")).warmUp();
  await (await import("../../core/language")).initLang();
  const { setHere } = await import("../../core/testing/setHere");
  const { lastPlace } = await import("../../core/here/here");
  return { ...(await import("./mapStyles")), setHere, lastPlace };
}

emptyPhone(DAY_IN_THAILAND);

const backgroundOf = (style: unknown) =>
  (style as { layers: { paint: Record<string, string> }[] }).layers[0]?.paint["background-color"];

test("the sun at the last known place decides, without a place the clock", async () => {
  const maps = await start();
  expect(maps.lastPlace.read()).toBeNull();
  // Date parts are in the machine's own time zone, as is the clock that decides when no place is
  // known: 18:59 is still day, 19:00 is night.
  vi.setSystemTime(new Date(2026, 2, 20, 18, 59));
  expect(await maps.darkNow()).toBe(false);
  vi.setSystemTime(new Date(2026, 2, 20, 19, 0));
  expect(await maps.darkNow()).toBe(true);

  maps.setHere(12.6, 101.9);
  // A place that is no number comes last; the restart below still reads the one before it.
  maps.setHere(Number.NaN, 1);
  vi.setSystemTime(DAY_IN_THAILAND);
  expect(await maps.darkNow()).toBe(false);
  const later = await start();
  expect(later.lastPlace.read()).toEqual({ lat: 12.6, lon: 101.9 });

  const told = vi.fn();
  later.onChange(told);
  const stop = later.startSunWatch();
  // A second start while one watch runs adds no timer, so stop() of the first leaves a count of
  // zero.
  later.startSunWatch();
  await vi.advanceTimersByTimeAsync(180_000);
  expect(told).not.toHaveBeenCalled();
  vi.setSystemTime(NIGHT_IN_THAILAND);
  // Three looks at the sun, one a minute, but the listener hears only the first: after it the
  // remembered light is already night.
  await vi.advanceTimersByTimeAsync(180_000);
  expect(told).toHaveBeenCalledOnce();
  stop();
  expect(vi.getTimerCount()).toBe(0);
});

test("night falls also on a map that knew no place when it opened", async () => {
  const maps = await start();
  // The clock alone takes it for night, the sun at the place does not.
  vi.setSystemTime(new Date(2026, 2, 20, 22, 0));
  const end = maps.startSunWatch();
  // The longitude where the sun stands highest now, at 15 degrees an hour: at 15:00 UTC it is 180
  // - 225 = -45, three hours behind, so noon.
  const noonLon = 180 - new Date().getUTCHours() * 15;
  maps.setHere(12.6, noonLon);
  // This call also replaces the night remembered from the clock with the day at the place.
  // Otherwise the coming night would equal the remembered one and nobody would be told.
  expect(await maps.darkNow()).toBe(false);
  const told = vi.fn();
  maps.onChange(told);
  // Twelve hours on it is midnight at that place, though the clock alone would say day.
  vi.setSystemTime(new Date(2026, 2, 21, 10, 0));
  await vi.advanceTimersByTimeAsync(60_000);
  expect(told).toHaveBeenCalledOnce();
  end();
});

test("a style is downloaded once, for every language, and for the map with and without names of its own", async () => {
  const asked = fakeServer(styles);
  const maps = await start();
  const { style: shown } = await maps.resolve("street", "day");
  maps.setGeoCover(true);
  const covered = await maps.resolve("street", "day");
  expect(covered.style).not.toEqual(shown);
  // The very same object, not an equal one: finished documents are kept by their patch, and the
  // map draws nothing anew when given the same again.
  expect((await maps.resolve("street", "day", { withNames: true })).style).toBe(shown);
  await maps.setNames("th");
  expect((await maps.resolve("nonsense", "day", { withNames: true })).style).not.toEqual(shown);
  expect(asked.map(({ path }) => path)).toEqual(["/ostyle/liberty.json?v=3"]);
});

test("without a network the map shows what it once had, else the street map, else a bare ground", async () => {
  fakeServer(() => "down");
  const maps = await start();
  const bare = await maps.resolve("street", "night");
  expect(bare).toMatchObject({ isStandIn: true, style: { sources: {} } });
  expect(backgroundOf(bare.style)).toBe("#1e2734");

  fakeServer(styles);
  const day = await maps.resolve("street", "day");
  expect(day.isStandIn).toBe(false);
  for (const look of ["mt_streets", "mt_outdoor", "mt_hybrid"]) await maps.resolve(look, "day");
  fakeServer(() => "down");
  const restarted = await start();
  const { networkControls } = await import("../../platform/network.web");
  // Equal but not the same object, as the restarted app parses it from disk.
  expect(await restarted.resolve("street", "day")).toEqual(day);
  expect(await restarted.resolve("mt_outdoor", "day")).toHaveProperty("isStandIn", false);
  // Only the day look of mt_streets was loaded, so the kept street map stands in, recoloured for
  // the night.
  const night = await restarted.resolve("mt_streets", "night");
  expect([night.isStandIn, backgroundOf(night.style)]).toEqual([true, "#1e2734"]);
  expect(night.style.sources).toEqual(day.style.sources);

  networkControls.offline();
  const seen = await restarted.resolve("sat", "day");
  // The look sat is made of picture tiles. Offline the kept street map is joined with them, which
  // gives two sources; online the pictures stand alone.
  expect(Object.keys(seen.style.sources)).toEqual(["openmaptiles", "base"]);
  networkControls.online();
  expect(Object.keys((await restarted.resolve("sat", "day")).style.sources)).toEqual(["base"]);
});

/** The app on a phone that holds an area. */
async function startWithArea() {
  // The path becomes the document's name, so a test can tell whose style it was given.
  fakeServer(({ path }) => ({ json: { ...sampleStyle, name: path } }));
  const maps = await start();
  const { mapStore } = await import("../../platform/mapStore");
  const { networkControls } = await import("../../platform/network.web");
  // Bounds run west, south, east, north: longitude 101.9 lies inside, 102.1 outside.
  const metadata = { region: { bounds: [101, 12, 102, 13], minZoom: 5, maxZoom: 14 } };
  vi.spyOn(mapStore, "list").mockResolvedValue([{ id: "1", metadata }]);
  const whole = { state: "complete", percent: 100, tileBytes: 9 } as const;
  const status = vi.spyOn(mapStore, "status").mockResolvedValue(whole);
  await maps.fetchAhead("mt_hybrid", "day");
  return { maps, networkControls, status };
}

test("in a downloaded area a metered look is the street map while there is no network", async () => {
  const { maps, networkControls, status } = await startWithArea();
  // The street map stands in only when all three hold: offline, a complete area, a place inside
  // it. The online row comes first and leaves the look in memory, so the later rows depend on the
  // area and not on a download.
  for (const [network, state, lon, isStandIn] of [
    ["online", "complete", 101.9, false],
    ["offline", "complete", 101.9, true],
    ["offline", "complete", 102.1, false],
    ["offline", "inactive", 101.9, false],
  ] as const) {
    networkControls[network]();
    status.mockResolvedValue({ state, percent: 40, tileBytes: 9 });
    maps.setHere(12.6, lon);
    const name = isStandIn ? "/ostyle/liberty.json?v=3" : "/mtile/maps/hybrid/style.json";
    expect(await maps.resolve("mt_hybrid", "day")).toMatchObject({ isStandIn, style: { name } });
  }
});

test("the map changes once the network is gone for a while, not each time it comes and goes", async () => {
  const { maps, networkControls } = await startWithArea();
  maps.setHere(12.6, 101.9);
  await maps.setCurrent("mt_hybrid");
  const netState = await import("../../core/asking/netState");
  const { shownStyle, start: show } = await import("./shownStyle");
  netState.start();
  const end = show(false);
  await vi.advanceTimersByTimeAsync(100);
  const names = new Set<string | undefined>();
  const endNoting = shownStyle.onChange(({ ground }) => names.add(ground?.name));
  for (let times = 0; times < 5; times++) {
    networkControls.offline();
    // Shorter than the 5 s for which a load is put off when the network goes, so that load runs
    // once the network is back and finds the chosen look again.
    await vi.advanceTimersByTimeAsync(3000);
    networkControls.online();
    await vi.advanceTimersByTimeAsync(3000);
  }
  expect([...names]).toEqual(["/mtile/maps/hybrid/style.json"]);
  networkControls.offline();
  await vi.advanceTimersByTimeAsync(6000);
  expect(shownStyle.read().ground?.name).toBe("/ostyle/liberty.json?v=3");
  networkControls.online();
  // No such wait on return: a look that was stood in for is loaded at once.
  await vi.advanceTimersByTimeAsync(100);
  expect(shownStyle.read().ground?.name).toBe("/mtile/maps/hybrid/style.json");
  for (const stop of [endNoting, end, netState.stop]) stop();
});

test("a silent network keeps no map waiting; a late style is told of, and a new try needs no old one", async () => {
  const answerAfter = (ms: number) => () =>
    new Promise((resolve) => setTimeout(() => resolve(new Response(JSON.stringify(sampleStyle))), ms));
  const maps = await start();
  const told = vi.fn();
  maps.onChange(told);
  vi.stubGlobal("fetch", answerAfter(8000));
  // Not awaited yet, because the 3 s limit passes only when the timers are advanced.
  const shown = maps.resolve("street", "day");
  await vi.advanceTimersByTimeAsync(3500);
  expect(await shown).toMatchObject({ isStandIn: true, style: { sources: {} } });
  expect(told).not.toHaveBeenCalled();
  // 8.5 s in all, past the answer at 8 s: the late style is kept and told of.
  await vi.advanceTimersByTimeAsync(5000);
  expect(told).toHaveBeenCalledOnce();
  expect(await maps.resolve("street", "day")).toHaveProperty("isStandIn", false);

  vi.stubGlobal("fetch", answerAfter(14_000));
  void maps.resolve("mt_streets", "day");
  await vi.advanceTimersByTimeAsync(1000);
  vi.stubGlobal("fetch", answerAfter(100));
  // Had this joined the request that still hangs, 200 ms would not be enough.
  const again = maps.resolve("mt_streets", "day");
  await vi.advanceTimersByTimeAsync(200);
  expect(await again).toHaveProperty("isStandIn", false);
});

// The last two are valid JSON that isStyle refuses: one has no layers, the other has layers naming
// a source that is not there.
test.each<[string, Answer]>([
  ["an error", { status: 500, json: {} }],
  ["no JSON", { text: "<html>" }],
  ["another document", { json: { version: 8, layers: [] } }],
  ["one with a layer of nothing", { json: { ...sampleStyle, sources: {} } }],
])("what is no style is not kept: %s", async (_, answer) => {
  fakeServer(() => answer);
  const maps = await start();
  expect(await maps.resolve("street", "day")).toHaveProperty("isStandIn", true);
  fakeServer(styles);
  expect(await maps.resolve("street", "day")).toHaveProperty("isStandIn", false);
});

test("a style that the map can make nothing of is fetched anew, also after a restart", async () => {
  fakeServer(styles);
  const maps = await start();
  maps.forget((await maps.resolve("street", "day")).style);
  // Both runs start before the loop does. The first one writes the file again, so the second has
  // to download only because forget() removes it from disk as well as from memory.
  for (const run of [maps, await start()]) {
    const asked = fakeServer(styles);
    const { style } = await run.resolve("street", "day");
    expect(asked).toHaveLength(1);
    run.forget(style);
  }
});

test("the disk keeps each style once, none of an older version, and renews an old one behind the reader's back", async () => {
  fakeServer(styles);
  const { files } = await import("../../platform/files");
  const dir = `${files.cacheDir}trovik-mapstyle`;
  files.ensureDir(dir);
  // No address hashes to this name, so the first style written sweeps it away.
  files.writeText(`${dir}/older.json`, "{}");
  const maps = await start();
  for (const id of maps.ORDER) for (const scheme of ["day", "night"]) await maps.resolve(id, scheme);
  expect(files.list(dir)).toHaveLength(7);

  vi.setSystemTime(DAY_IN_THAILAND + 8 * 86_400_000);
  // Age is checked only on reading from disk, hence the restart. Eight days exceed the limit of
  // seven: the old style is given at once, and the one request renews it.
  const later = await start();
  const asked = fakeServer(styles);
  expect(await later.resolve("street", "night")).toHaveProperty("isStandIn", false);
  expect(asked).toHaveLength(1);
});

test("a choice of an older version becomes today's", async () => {
  webStorage().setItem("kv:qv_mapstyle", "light");
  const maps = await start();
  // Asked before current(), while "light" is still stored: the scheme is derived from it. Then
  // current() stores the scheme before it replaces the style, or the day would be lost.
  expect(await maps.currentScheme()).toBe("day");
  expect(await maps.current()).toBe("street");
  expect(webStorage().getItem("kv:qv_mapscheme")).toBe("day");
  await maps.setScheme("dusk");
  expect(await maps.currentScheme()).toBe("auto");
});

test("who has chosen no letters for the map reads those of his language, whichever it is by now", async () => {
  await start("en");
  const { mapChoices } = await import("./mapChoices");
  expect(mapChoices.read().names).toBe("own");
  // No letters are stored here; the names follow because the language is one of the sources of
  // mapChoices.
  await (await import("../../core/language")).setLang("th");
  expect(mapChoices.read().names).toBe("th");
});
