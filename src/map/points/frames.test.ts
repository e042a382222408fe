/*
 * Checks what the map asks the server for as it moves, and what stays on it when answers are late,
 * missing or empty. Each test calls open, which loads the modules afresh, starts them against a
 * fake server and hands back show to move the map and count to tally requests. Time passes only as
 * the tests advance it. Starting already causes requests, so tallies are mostly compared with one
 * taken beforehand.
 */
import { afterEach, expect, test, vi } from "vitest";
import { type Answer, type Asked, fakeServer } from "../../core/testing/fakeServer";
import type { Bounds } from "../../platform/MapView.types";
import { emptyPhone } from "../../platform/testing/emptyPhone";

const HERE: Bounds = [101.9, 12.5, 101.94, 12.6];
/**
 * Shifted by 0.005 and 0.01 degrees, so it still lies within the widened box around HERE: a margin
 * of 0.35 adds 0.014 degrees in the west and east, and 0.035 in the south and north.
 */
const NEAR: Bounds = [101.905, 12.51, 101.945, 12.61];
const FAR: Bounds = [102.4, 12.5, 102.44, 12.6];

const poi = (id: string) => ({ id, cat: "cafe", name: id, lat: 12.55, lon: 101.92 });
/**
 * The point is named after the categories in the request, so a test can tell which request an
 * answer belongs to. Of the two names, B has coordinates that are no numbers.
 */
const replies: Record<string, (asked: Asked) => Answer> = {
  "/cats": () => ({ json: [{ key: "coffee", label: "Кофе", group: "stream" }] }),
  "/pois-box": ({ path }) => ({ json: { items: [poi(new URLSearchParams(path).get("cats") ?? "")] } }),
  "/geo-labels": () => ({
    json: {
      features: [
        {
          type: "Feature",
          geometry: { type: "Point", coordinates: [101.9, 12.5] },
          properties: { name: "A" },
        },
        { type: "Feature", geometry: { type: "Point", coordinates: ["x", null] }, properties: { name: "B" } },
      ],
    },
  }),
  "/events-box": () => ({ json: { items: [] } }),
};
/**
 * Looks the reply up at each request, so a test can swap an entry midway. Unknown paths get an
 * empty object.
 */
const answer = (asked: Asked): Answer => replies[asked.path.split("?")[0] ?? ""]?.(asked) ?? { json: {} };

let end = () => {};

async function open() {
  // The modules keep their region, timers and loaded boxes in variables of their own; without the
  // reset these would pass from one test to the next. Later imports within a test get the same
  // fresh modules.
  vi.resetModules();
  const asked = fakeServer(answer);
  const [frames, wanted, { framePois }, { frameLabels }, { setMapView }] = await Promise.all([
    import("./frames"),
    import("./wanted"),
    import("./poiFrame"),
    import("./labelFrame"),
    import("../theMap"),
  ]);
  setMapView({ getBounds: async () => HERE } as never);
  // Keeps the latest end function for afterEach, and lets a test start a second time.
  const start = () => {
    end = frames.start();
  };
  start();
  await vi.advanceTimersByTimeAsync(100);
  const show = (bounds: Bounds, zoom = 14) => frames.frameMoved({ bounds, zoom, bearing: 0, byUser: false });
  const count = (path: string) => asked.filter((one) => one.path.startsWith(path)).length;
  return { start, wanted, framePois, frameLabels, show, count, asked };
}

emptyPhone(Date.parse("2026-03-20T05:00:00Z"));
afterEach(() => end());

test("points are asked for when the map leaves what is known of, or comes nearer", async () => {
  const { show, count, framePois, frameLabels } = await open();
  // Starting has already asked for the points of HERE, which is why showing HERE adds nothing.
  const before = count("/pois-box");
  const after = async (bounds: Bounds, zoom?: number) => {
    show(bounds, zoom);
    // Longer than the 350 ms for which a move waits for the next one.
    await vi.advanceTimersByTimeAsync(400);
    return count("/pois-box") - before;
  };
  // The zoom counts in whole steps: 14.4 still rounds to 14, while 14.6 rounds to 15 and asks
  // again.
  expect([await after(HERE), await after(NEAR), await after(NEAR, 14.4), await after(NEAR, 14.6)]).toEqual([
    0, 0, 0, 1,
  ]);
  // Two since the start of the count: one for the nearer zoom and one for FAR.
  expect(await after(FAR)).toBe(2);
  expect(framePois.read()).toHaveLength(1);
  // The name with broken coordinates has been left out.
  expect(frameLabels.read()).toHaveLength(1);
  // Zoom 6 is below MIN_ZOOM, so nothing is asked for and the points go.
  expect(await after(FAR, 6)).toBe(2);
  expect(framePois.read()).toEqual([]);
});

test("a map that never rests gets its points, too", async () => {
  const { show, count } = await open();
  const before = count("/pois-box");
  // Moves come every 100 ms, so the wait of 350 ms never runs out. The longest wait ends at 1500
  // ms and loads once; the next one would end at 3000 ms, after the loop has stopped at 2000 ms.
  for (let i = 0; i < 20; i++) {
    show([102 + i / 10, 12.5, 102.04 + i / 10, 12.6]);
    await vi.advanceTimersByTimeAsync(100);
  }
  expect(count("/pois-box") - before).toBe(1);
});

test("behind another app the map asks for nothing, and once when it is in front again", async () => {
  const { show, count } = await open();
  const { appStateControls } = await import("../../platform/appState.web");
  const asked = () => ["/pois-box", "/geo-labels", "/events-box"].map(count);
  show(HERE);
  await vi.advanceTimersByTimeAsync(400);
  const before = asked();
  appStateControls.background();
  for (const east of [0, 1, 2]) {
    show([102 + east, 12.5, 102.04 + east, 12.6]);
    await vi.advanceTimersByTimeAsync(60_000);
  }
  // The moves are still remembered, so coming back loads the last place alone.
  expect(asked()).toEqual(before);
  appStateControls.foreground();
  await vi.advanceTimersByTimeAsync(400);
  expect(asked()).toEqual(before.map((times) => times + 1));
});

/** Gives what answers the next such request at last. */
function hold(part: string): (json: object) => void {
  const plain = globalThis.fetch;
  let release = (_: Response) => {};
  vi.stubGlobal("fetch", (address: string, init: RequestInit) =>
    address.includes(part)
      ? new Promise<Response>((resolve) => {
          // Only the first matching request is held back. The plain fetch returns at once, so that
          // later ones are answered as usual.
          release = resolve;
          vi.stubGlobal("fetch", plain);
        })
      : plain(address, init),
  );
  return (json) => release(new Response(JSON.stringify(json)));
}

test("an answer for other categories than wanted is not shown", async () => {
  const { show, wanted, framePois } = await open();
  // The ampersand ends the list, so only a request for coffee alone is held.
  const release = hold("cats=coffee&");
  show(FAR);
  await vi.advanceTimersByTimeAsync(400);
  wanted.chipCategory.set("fuel");
  // By now the points for fuel have been asked for and answered; the late coffee must not replace
  // them.
  release({ items: [poi("coffee")] });
  await vi.advanceTimersByTimeAsync(10);
  expect(framePois.read().map(({ id }) => id)).toEqual(["fuel"]);
});

test("points go at once when their last category is switched off, also where the map stands", async () => {
  const { framePois } = await open();
  expect(framePois.read()).toHaveLength(1);
  const { changeSwitches } = await import("../../drive/categories");
  // Coffee is the only category that the server offers, so none is left. The map has not been
  // moved here, so the bounds come from getBounds.
  await changeSwitches(() => ({ coffee: { v: true, n: true, m: false } }));
  await vi.advanceTimersByTimeAsync(400);
  expect(framePois.read()).toEqual([]);
});

test("where the map went on to while names were on their way gets its own", async () => {
  const { show, asked } = await open();
  const release = hold("/geo-labels");
  for (const bounds of [FAR, HERE]) {
    show(bounds);
    await vi.advanceTimersByTimeAsync(400);
  }
  release({ features: [] });
  await vi.advanceTimersByTimeAsync(10);
  // The western edge of HERE, 101.9, less 0.3 of the width of 0.04 is 101.888, and the grid takes
  // it down to 101.885. FAR would begin at 102.385.
  expect(asked.findLast(({ path }) => path.startsWith("/geo-labels"))?.path).toContain("101.88");
});

test("names that come late do not stay for the map in another language", async () => {
  const { start, show, asked } = await open();
  const release = hold("/geo-labels");
  show(FAR);
  await vi.advanceTimersByTimeAsync(400);
  // Ended while the names are still on their way, so their answer arrives after everything was
  // emptied.
  end();
  release({ features: [] });
  await vi.advanceTimersByTimeAsync(10);
  await (await import("../../core/language")).setLang("en");
  start();
  // The same place as before: only the language can be the reason to ask again.
  show(FAR);
  await vi.advanceTimersByTimeAsync(400);
  expect(asked.findLast(({ path }) => path.startsWith("/geo-labels"))?.path).toContain("lang=en");
});

test("without an answer the points stay, names that are not there give way to the ground's, and both come back", async () => {
  const { show, framePois, frameLabels, count } = await open();
  show(HERE);
  await vi.advanceTimersByTimeAsync(400);
  const { STYLES: _, ...styles } = await import("../style/mapStyles");
  const told = vi.fn();
  styles.onChange(told);
  fakeServer(() => "silent");
  show(FAR);
  // Long enough for the silent requests to count as failed.
  await vi.advanceTimersByTimeAsync(16_000);
  expect(framePois.read()).toHaveLength(1);
  expect(frameLabels.read()).toEqual([]);
  expect(told).toHaveBeenCalledOnce();
  const asked = fakeServer(answer);
  // The map does not move here; the points are asked for again on their own.
  await vi.advanceTimersByTimeAsync(12_000);
  expect(asked.some(({ path }) => path.startsWith("/pois-box"))).toBe(true);
  expect(count("/pois-box")).toBeGreaterThan(0);
});

test("an event that is announced, or fails to load, leaves the others on the map", async () => {
  replies["/events-box"] = () => ({ json: { items: [{ id: "fair", lat: 12.55, lon: 101.92 }] } });
  const { show, count } = await open();
  const { frameEvents } = await import("./poiFrame");
  show(HERE);
  await vi.advanceTimersByTimeAsync(400);
  const before = count("/events-box");
  // A failed answer keeps the event on the map, whereas the empty list further down removes it.
  replies["/events-box"] = () => "down";
  (await import("../../places/events/data/changes")).eventsChanged();
  await vi.advanceTimersByTimeAsync(10);
  expect(count("/events-box")).toBe(before + 1);
  expect(frameEvents.read()).toHaveLength(1);
  replies["/events-box"] = () => ({ json: { items: [] } });
  (await import("../../places/events/data/changes")).eventsChanged();
  await vi.advanceTimersByTimeAsync(10);
  expect(frameEvents.read()).toEqual([]);
});
