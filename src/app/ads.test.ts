// What an owner of a business hears and sees of ads on drives through the whole region, beside what the way needs:
// with dead zones, and the app ended between them. The list beside the other drives is meant to be read.
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { adEventsOf, campaigns } from "../../dev/advertisers.ts";
import { drive as driveRoads } from "../../dev/drives/car.ts";
import { chance } from "../../dev/region/make/chance.ts";
import { type Place, placeById } from "../../dev/region/region.ts";
import { createServer, endPrograms, newPhone, runProgram, START_MS } from "../../dev/testing/phone.ts";
import { webStorage } from "../platform/browser/webStorage";

const TOWNS = ["don-it", "rattanawari", "hat-muk", "suan-udom", "laem-insi", "pak-khluen"];
const CLIP_MS = 12_000;
const LATE_MS = 3000;
/** As the server wants it. */
const CAMPAIGN_GAP_MS = 1_800_000;
const GAP_MS = 120_000;

interface Sound {
  trip: number;
  atMs: number;
  said: string;
  /** The campaign; null for the sponsor, undefined for what is no ad. */
  ad?: string | null;
}

async function begin() {
  const program = await runProgram();
  const { wire } = await import("./wiring");
  const { initLang } = await import("../core/language");
  const ads = await import("../ads/drive/driveAds");
  const { start } = await import("../ads/drive/adStats");
  const guide = await import("../guide/narrator");
  const { setDest } = await import("../nav/route/destination");
  const { audioControls } = await import("../platform/audio.web");
  const { phoneLog } = await import("../platform/browser/phone");
  wire();
  audioControls.clipMs = CLIP_MS;
  await program.open();
  await initLang();
  await ads.loadBundle();
  start();
  return { ...program, ads, guide, setDest, phoneLog };
}

/** Drives from town to town, each a trip of its own. */
async function driveAll(asOwner: boolean) {
  vi.clearAllTimers();
  vi.setSystemTime(START_MS);
  newPhone();
  for (const [key, value] of Object.entries({ qv_lang: "en", qv_mode: "guide" }))
    webStorage().setItem(`kv:${key}`, value);
  if (asOwner) {
    webStorage().setItem("kv:qv_ticket", "ticket-owner");
    webStorage().setItem("kv:qv_owner", "1");
  }
  const server = createServer();
  const heard: Sound[] = [];
  const places = TOWNS.map((id) => placeById(`place:${id}`) as Place);
  let program = await begin();
  for (const [trip, to] of places.slice(1).entries()) {
    const from = places[trip] as Place;
    if (trip % 2 === 1) {
      await endPrograms(program);
      program = await begin();
    }
    const { guide, drive, network, setDest, phoneLog } = program;
    const track = driveRoads({ mode: "car", through: [from, to] }, chance(`ads-${trip}`));
    // A third of the positions is enough, and as much faster.
    const rows = track.filter((_, n) => n % 3 === 0);
    const lastMs = rows.at(-1)?.[0] ?? 0;
    await drive.play({ rows });
    const startMs = Date.now();
    await program.trip.startTrip("center_btn");
    guide.start();
    void setDest({ lat: to.lat, lon: to.lon, name: to.name.en }, from, "search");
    await vi.advanceTimersByTimeAsync(0.4 * lastMs);
    network.offline();
    await vi.advanceTimersByTimeAsync(0.2 * lastMs);
    network.online();
    await vi.advanceTimersByTimeAsync(0.4 * lastMs + 30_000);
    guide.stop();
    await program.trip.stopTrip("center_btn");
    const spoken = phoneLog("spoke").map(({ text, startMs }) => ({ startMs, said: String(text) }));
    const played = phoneLog("played").flatMap(({ source, startMs }) => {
      const { pathname, searchParams } = new URL(String(source), "http://trovik.test");
      if (pathname === "/ad") return { startMs, said: `Sponsor ${searchParams.get("i")}`, ad: null };
      const ad = searchParams.get("c");
      return pathname === "/ad-clip" && ad ? { startMs, said: `Ad of ${ad.slice(3)}`, ad } : [];
    });
    for (const { startMs: atMs, ...sound } of [...spoken, ...played])
      if (Number(atMs) >= startMs) heard.push({ trip, atMs: Number(atMs), ...sound });
    // The driver rests, and what waits reaches the server.
    await vi.advanceTimersByTimeAsync(60_000);
  }
  return { heard: heard.sort((a, b) => a.atMs - b.atMs), server };
}

beforeEach(() => {
  vi.useFakeTimers({ now: START_MS });
  const draw = chance("ads");
  vi.spyOn(Math, "random").mockImplementation(() => draw.next());
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const two = (n: number): string => String(Math.floor(n)).padStart(2, "0");

test("ads are few, near and never in the way of a turn", async () => {
  const without = await driveAll(false);
  const { heard, server } = await driveAll(true);
  const ads = heard.filter(({ ad }) => ad);

  const lines = heard.map(({ trip, atMs, said, ad }) => {
    const s = (atMs - START_MS) / 1000;
    return `${trip + 1}  ${two(s / 3600)}:${two((s / 60) % 60)}:${two(s % 60)}  ${ad === undefined ? said : `♪ ${said}`}`;
  });
  await expect(`${lines.join("\n")}\n`).toMatchFileSnapshot("heard/ads.txt");

  const late = without.heard.filter(
    ({ atMs, said }) => !heard.some((its) => its.said === said && Math.abs(its.atMs - atMs) <= LATE_MS),
  );
  expect(late).toEqual([]);

  const known = campaigns(server.world);
  expect(known.length).toBeGreaterThan(100);
  expect(ads.length).toBeGreaterThan(10);
  for (const [n, { trip, atMs, ad }] of ads.entries()) {
    const before = ads.slice(0, n);
    expect(before.filter((its) => its.ad === ad && atMs - its.atMs < CAMPAIGN_GAP_MS)).toEqual([]);
    expect(before.filter((its) => its.trip === trip && atMs - its.atMs < GAP_MS)).toEqual([]);
  }

  const told = [...adEventsOf(server.world).values()].filter(({ t }) => t === "play");
  expect(told.map(({ c }) => c)).toEqual(ads.map(({ ad }) => ad));
});
