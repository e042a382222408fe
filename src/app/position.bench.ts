// What a position costs with every feature in place: the guide among 200 points, a route of 8000 points, 200 reports
// and 500 ads, and all that runs by itself in the three seconds until the next position.
import { test, vi } from "vitest";
import { newPhone, runProgram, START_MS } from "../../dev/testing/phone.ts";
import { fakeServer } from "../core/testing/fakeServer";
import { webStorage } from "../platform/browser/webStorage";

const POINTS = 8000;
const STEP_M = 45;
const EVERY_MS = 3000;
const METRE = 1 / 111_195;

/** A road that winds to the north, with a turn every four kilometres. */
const points = Array.from({ length: POINTS }, (_, i) => {
  return [i * STEP_M * METRE * 0.9, 100 + Math.sin(i / 20) * 300 * METRE] as const;
});
const maneuvers = points
  .filter((_, i) => i % 90 === 0)
  .map(([lat, lon], i) => ({ type: i ? "turn" : "depart", mod: i % 2 ? "left" : "right", lat, lon }));
const line = { km: 360, min: 300, tag: "fast" as const, points, limits: points.map(() => 80), maneuvers };

/** Beside the road, from a kilometre behind the car to where it is in five minutes. */
function around<T>(at: number, count: number, make: (n: number, lat: number, lon: number) => T): T[] {
  return Array.from({ length: count }, (_, n) => {
    const [lat = 0, lon = 0] = points[Math.min(POINTS - 1, Math.max(0, at - 20 + (n % 120)))] ?? [];
    return make(n, lat, lon + (n % 2 ? 40 + n : -40 - n) * METRE);
  });
}

async function onTheRoad(from: number) {
  vi.useFakeTimers({
    now: START_MS,
    toFake: ["Date", "setTimeout", "clearTimeout", "setInterval", "clearInterval"],
  });
  newPhone();
  webStorage().setItem("kv:qv_owner", "1");
  let at = from;
  fakeServer(({ path }) => {
    if (path.startsWith("/ads/bundle")) {
      const rule = { trig: "place", dow: "0123456", h0: 0, h1: 24, surface: ["card"] };
      return {
        json: { ads: around(at, 500, (n, lat, lon) => ({ ...rule, c: `c${n}`, id: `ad${n}`, lat, lon })) },
      };
    }
    if (path.startsWith("/svc/reports"))
      return {
        json: { items: around(at, 200, (id, lat, lon) => ({ id, kind: "accident", lat, lon, confirms: 1 })) },
      };
    if (path.startsWith("/nearby"))
      return {
        json: {
          items: around(at, 200, (n, lat, lon) => ({
            id: `n${at} ${n}`,
            lat,
            lon,
            cat: "food",
            name: `Ресторан ${n}`,
          })),
        },
      };
    return { json: { ok: true } };
  });
  const program = await runProgram();
  // Or its queue would grow for as long as the benchmark runs.
  (await import("../core/navlog/install")).install();
  (await import("./wiring")).wire();
  await program.open();
  await program.trip.startTrip("center_btn");
  (await import("../guide/narrator")).start();
  const { emit } = await import("../nav/routeState");
  const { follow } = await import("../nav/route/followedLine");
  const [lat, lon] = points.at(-1) ?? [0, 0];
  emit({ dest: { lat, lon, name: "There" }, variants: [line], ...follow(line) });
  const come = async () => {
    const [lat = 0, lon = 0] = points[at++] ?? [];
    const fix = { lat, lon, ts: Date.now(), speed: 15, heading: 0, acc: 5, mock: false };
    await program.handleFixes([fix], "подписка");
    await vi.advanceTimersByTimeAsync(EVERY_MS);
  };
  for (let n = 0; n < 50; n++) await come();
  return come;
}

test("a position on a long route among points, reports and ads", async ({ bench }) => {
  await bench("at the start", await onTheRoad(0)).run();
  await bench("at the end", await onTheRoad(POINTS / 2)).run();
});
