// What ads add to the cost of a position, with many of them around: most positions only look at the clock, some at
// every place.
import { beforeAll, test, vi } from "vitest";
import { fakeServer } from "../../core/testing/fakeServer";
import { webStorage } from "../../platform/browser/webStorage";

const HERE = { lat: 12, lon: 100 };

beforeAll(() => {
  webStorage().setItem("kv:qv_owner", "1");
});

async function driving(count: number, tick: number) {
  // All are near, and have to wait once one of them has shown: none is passed over early.
  const ads = Array.from({ length: count }, (_, n) => ({
    c: "campaign",
    id: `ad${n}`,
    trig: "place",
    lat: HERE.lat + n / 1_000_000,
    lon: HERE.lon,
    dow: "0123456",
    h0: 0,
    h1: 24,
    capUser: 1,
    surface: ["card"],
  }));
  fakeServer(({ path }) => ({ json: path.startsWith("/ads/bundle") ? { ads, tick, gap: 0 } : {} }));
  const { warmUp } = await import("../../core/kept/storage");
  await warmUp();
  const { setHere } = await import("../../core/testing/setHere");
  const { bundle } = await import("./bundle");
  const { onFix, onTripStart } = await import("./driveAds");
  onTripStart();
  await new Promise((resolve) => setTimeout(resolve, 10));
  const deliver = async () => {
    setHere(HERE.lat, HERE.lon);
    await onFix({ ...HERE, km: 1, tier: "free" });
  };
  await deliver();
  while (!bundle()) await new Promise((resolve) => setTimeout(resolve, 1));
  return deliver;
}

test.for([
  ["of which none is looked at", 500, 3_600_000],
  ["each of which is looked at", 500, 0],
] as const)("a position among 500 ads, %s", async ([when, count, tick], { bench }) => {
  vi.resetModules();
  const deliver = await driving(count, tick);
  await bench(when, deliver).run();
});
