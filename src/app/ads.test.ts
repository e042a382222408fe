// What an owner of a business hears and sees of ads in ten hours on the region's roads, beside what the way needs:
// with dead zones, and the phone ending the app three times on the way. The list beside the other drives is meant to
// be read.
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { drive as driveRoads } from "../../dev/drives/car.ts";
import { distanceM } from "../../dev/region/geo.ts";
import { chance } from "../../dev/region/make/chance.ts";
import { type Place, placeById, pointById } from "../../dev/region/region.ts";
import { createServer, endPrograms, newPhone, runProgram } from "../../dev/testing/phone.ts";
import { adEventsOf, campaigns } from "../../dev/trade/advertisers.ts";
import type { DriveRow } from "../platform/browser/drivePlayer";
import { webStorage } from "../platform/browser/webStorage";

/** All ten hours are of one day, wherever the phone is. */
const BEGIN_MS = new Date(2026, 2, 7, 10).getTime();
const DAY_MS = 10 * 3600_000;
const TOWNS = ["don-it", "rattanawari", "hat-muk", "suan-udom", "laem-insi", "pak-khluen", "tha-samphao"];
/** On these ways the phone ends the app, and the driver begins another trip. */
const ENDED_ON = [3, 9, 16];
const REST_MS = 90_000;
const CLIP_MS = 12_000;
const LATE_MS = 3000;
const FAR_TURN = /^In \d+ meters, /;
const OF_TURNS = /^(In \d+ meters, )?(Turn|Keep|Take|Merge|Exit|Continue|At the roundabout|Your destination)/;
/** As the server wants it. */
const CAMPAIGN_GAP_MS = 1_800_000;
const CAMPAIGN_CAP = 3;
const GAP_MS = 120_000;

interface Trip {
  rows: readonly DriveRow[];
  to: Place;
  /** The app was ended, and the car drives on. */
  isRest: boolean;
}

interface Moment {
  trip: number;
  atMs: number;
  said: string;
  /** The campaign. */
  ad?: string;
}

/** From town to town, all day long. */
function tripsOfTheDay(): Trip[] {
  const draw = chance("ten hours");
  const trips: Trip[] = [];
  let from = placeById(`place:${TOWNS[0]}`) as Place;
  for (let ms = 0, way = 0; ms < DAY_MS; way++) {
    const to = placeById(`place:${draw.pick(TOWNS.filter((id) => from.id !== `place:${id}`))}`) as Place;
    const track = driveRoads({ mode: "car", through: [from, to] }, chance(`ads-${way}`));
    // A third of the positions is enough, and as much faster.
    const rows = track.filter((_, n) => n % 3 === 0);
    const end = ENDED_ON.includes(way) ? Math.floor(rows.length / 2) : rows.length;
    const endMs = rows[end]?.[0] ?? 0;
    trips.push({ rows: rows.slice(0, end), to, isRest: false });
    if (endMs)
      trips.push({ rows: rows.slice(end).map(([atMs, ...row]) => [atMs - endMs, ...row]), to, isRest: true });
    ms += (rows.at(-1)?.[0] ?? 0) + REST_MS;
    from = to;
  }
  return trips;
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

/** A clip of an ad or of the sponsor. */
function clipOf(source: unknown): Pick<Moment, "said" | "ad"> | null {
  const { pathname, searchParams } = new URL(String(source), "http://trovik.test");
  if (pathname === "/ad") return { said: `♪ Sponsor ${searchParams.get("i")}` };
  const ad = searchParams.get("c");
  return pathname === "/ad-clip" && ad ? { said: "♪ Ad", ad } : null;
}

async function driveAll(trips: readonly Trip[], asOwner: boolean) {
  vi.clearAllTimers();
  vi.setSystemTime(BEGIN_MS);
  newPhone();
  for (const [key, value] of Object.entries({ qv_lang: "en", qv_mode: "guide" }))
    webStorage().setItem(`kv:${key}`, value);
  if (asOwner) {
    webStorage().setItem("kv:qv_ticket", "ticket-owner");
    webStorage().setItem("kv:qv_owner", "1");
  }
  const server = createServer();
  // Nobody hears the map of the way, and it would take longest.
  for (const path of ["/tiles/", "/ofont/"]) server.faults.set(path, { text: "" });
  const heard: Moment[] = [];
  const seen: Moment[] = [];
  const startsMs: number[] = [];
  let program = await begin();
  for (const [trip, { rows, to, isRest }] of trips.entries()) {
    if (isRest) program = await begin();
    const { ads, guide, drive, network, setDest, phoneLog } = program;
    const startMs = Date.now();
    startsMs.push(startMs);
    const lastMs = rows.at(-1)?.[0] ?? 0;
    const [, lat = 0, lon = 0] = rows[0] ?? [];
    const endCards = ads.shownAd.onChange(() => {
      const ad = ads.shownAd.read()?.ad.c;
      if (ad) seen.push({ trip, atMs: Date.now(), said: "▭ Ad", ad });
    });
    await drive.play({ rows });
    await program.trip.startTrip("center_btn");
    guide.start();
    void setDest({ lat: to.lat, lon: to.lon, name: to.name.en }, { lat, lon }, "search");
    await vi.advanceTimersByTimeAsync(0.4 * lastMs);
    network.offline();
    await vi.advanceTimersByTimeAsync(0.2 * lastMs);
    network.online();
    await vi.advanceTimersByTimeAsync(0.4 * lastMs);
    if (trips[trip + 1]?.isRest) await endPrograms(program);
    else {
      // The driver gets out and rests, and what waits reaches the server.
      await vi.advanceTimersByTimeAsync(REST_MS / 3);
      guide.stop();
      await program.trip.stopTrip("center_btn");
      await vi.advanceTimersByTimeAsync((REST_MS * 2) / 3);
    }
    endCards();
    const take = (atMs: unknown, its: Pick<Moment, "said" | "ad"> | null) => {
      if (its && Number(atMs) >= startMs) heard.push({ trip, atMs: Number(atMs), ...its });
    };
    for (const { startMs: atMs, text } of phoneLog("spoke")) take(atMs, { said: String(text) });
    for (const { startMs: atMs, source } of phoneLog("played")) take(atMs, clipOf(source));
  }
  return { heard: heard.sort((a, b) => a.atMs - b.atMs), seen, startsMs, server };
}

beforeEach(() => {
  vi.useFakeTimers({ now: BEGIN_MS });
  const draw = chance("ads");
  vi.spyOn(Math, "random").mockImplementation(() => draw.next());
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const two = (n: number): string => String(Math.floor(n)).padStart(2, "0");

/** One line of the list. Of an ad it says how far away the advertiser is. */
function lineOf({ trip, atMs, said, ad }: Moment, { rows }: Trip, startMs: number): string {
  const s = (atMs - BEGIN_MS) / 1000;
  const when = `${two(trip + 1)}  ${two(s / 3600)}:${two((s / 60) % 60)}:${two(s % 60)}`;
  const to = ad && pointById(ad.slice("ad:".length));
  const [, lat, lon] = rows.findLast(([ms]) => startMs + ms <= atMs) ?? rows[0] ?? [0, 0, 0];
  const km = to && (distanceM(lat, lon, to.lat, to.lon) / 1000).toFixed(1);
  return `${when}  ${said}${to ? ` of ${to.name.en}, ${km} km` : ""}`;
}

// Twenty hours of driving: by far the most work of all tests, which a busy machine takes minutes for.
test("ads are few, near and never in the way of a turn", { timeout: 1_200_000 }, async () => {
  const trips = tripsOfTheDay();
  const without = await driveAll(trips, false);
  const { heard, seen, startsMs, server } = await driveAll(trips, true);
  expect(Date.now()).toBeGreaterThan(BEGIN_MS + DAY_MS);

  const isMute = (card: Moment) => !heard.some(({ ad, atMs }) => ad === card.ad && atMs === card.atMs);
  const all = [...heard, ...seen.filter(isMute)].sort((a, b) => a.atMs - b.atMs);
  const lines = all.map((its) => lineOf(its, trips[its.trip] as Trip, startsMs[its.trip] ?? 0));
  await expect(`${lines.join("\n")}\n`).toMatchFileSnapshot("heard/ads.txt");

  // A turn waits for nothing; how far it still is, at most for one clip.
  const late = without.heard.filter(({ atMs, said }) => {
    const mayWaitMs = OF_TURNS.test(said) ? LATE_MS : CLIP_MS;
    return !heard.some((its) => its.said === said && Math.abs(its.atMs - atMs) <= mayWaitMs);
  });
  expect(late).toEqual([]);
  const afterAnnounced = all.filter(
    ({ said }, n) => said.startsWith("♪") && FAR_TURN.test(all[n - 1]?.said ?? ""),
  );
  expect(afterAnnounced).toEqual([]);

  expect(campaigns(server.world).length).toBeGreaterThan(100);
  const ads = all.filter(({ ad }) => ad);
  expect(ads.length).toBeGreaterThan(50);
  for (const [n, { trip, atMs, ad }] of ads.entries()) {
    const before = ads.slice(0, n);
    const ofCampaign = before.filter((its) => its.ad === ad);
    expect(ofCampaign.length).toBeLessThan(CAMPAIGN_CAP);
    expect(ofCampaign.filter((its) => atMs - its.atMs < CAMPAIGN_GAP_MS)).toEqual([]);
    expect(before.filter((its) => its.trip === trip && atMs - its.atMs < GAP_MS)).toEqual([]);
  }

  const told = (kind: string) =>
    [...adEventsOf(server.world).values()].filter(({ t }) => t === kind).map(({ c }) => c);
  expect(told("play")).toEqual(heard.flatMap(({ ad }) => ad ?? []));
  expect(told("view")).toEqual(seen.map(({ ad }) => ad));
});
