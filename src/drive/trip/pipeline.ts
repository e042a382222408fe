// The way of every delivery of positions, whoever made it: into the trip, and then to all that a position
// feeds, always in the same order. Nothing here waits for the server.
import * as v from "valibot";
import { getTier } from "../../account/tier";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { type Fix, speedKmh } from "../../core/here/fix";
import { haversine } from "../../core/here/geo";
import { hear } from "../../core/here/here";
import type { Moving } from "../../core/here/motion";
import { createNews } from "../../core/here/news";
import { placeStale, setPlace } from "../../core/here/position";
import { stored } from "../../core/kept/stored";
import { createLine } from "../../core/line";
import { caught, record } from "../../core/navlog/record";
import { beat } from "../../core/trouble/traceLog";
import { location } from "../../platform/location";
import { getVehicle } from "../vehicle";
import { usesPhoneVoice } from "../voice/phoneVoice";
import { measure } from "./gpsQuality";
import { ingest } from "./ingest";
import { type GuideFix, readReceivers } from "./receivers";
import { findTrip, runningTrip } from "./running";
import { type FixSource, isGuiding } from "./screensHear";
import { gpsQuality, writeNum } from "./values";

/** A run that takes longer no longer holds the next one back. */
const RUN_MS = 10_000;
/** Receivers do not wait for the server. One that hangs all the same costs the others no more than this. */
const STEP_MS = 1000;
const GAP_MS = 6000;

/** Does one step so that neither its failure nor its slowness costs the next ones. */
async function step(tag: string, run: () => unknown): Promise<void> {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise((_, reject) => {
    timer = setTimeout(() => reject(new Error("It takes too long")), STEP_MS);
  });
  try {
    await Promise.race([run(), late]);
  } catch (error) {
    caught(tag)(error);
  } finally {
    clearTimeout(timer);
  }
}

const LastRun = v.object({
  ts: v.number(),
  lat: v.number(),
  lon: v.number(),
  src: v.optional(v.string()),
  trip: v.string(),
});
const lastRun = stored(KEYS.fixGap, v.nullable(LastRun), null, caught("tracking.fixGap.read"));

/** Notes a longer time without positions, whichever script context had the last ones. */
async function noteGap(
  newest: Fix,
  count: number,
  src: FixSource,
  startMs: number,
  trip: string,
): Promise<void> {
  const { lat, lon } = newest;
  const previous = await lastRun.read();
  await lastRun.write({ ts: startMs, lat, lon, src, trip });
  if (previous?.trip !== trip) return;
  const ms = startMs - previous.ts;
  if (ms < GAP_MS) return;
  const distM = Math.round(haversine(previous.lat, previous.lon, lat, lon));
  record("fix_gap", { ms, distM, src, prevSrc: previous.src ?? null, n: count }, newest);
}

const newToQuality = createNews();

async function noteQuality(batch: readonly Fix[], src: FixSource): Promise<void> {
  const before = await gpsQuality.lookUp();
  if (!before) return;
  const { quality, gaps } = measure(before, newToQuality(batch, before.lastTs));
  await gpsQuality.write(quality);
  for (const { sec, distM, fix } of gaps) {
    record("gps_gap", { sec, distM, src, acc: fix.acc === null ? null : Math.round(fix.acc) }, fix);
  }
}

const PLACE_REST_MS = 30_000;
let isLookingUpPlace = false;
/** When looking it up came to nothing. */
let placeMissedMs = Number.NEGATIVE_INFINITY;

async function maybeRefreshPlace({ lat, lon }: Fix): Promise<void> {
  if (isLookingUpPlace || isWithin(PLACE_REST_MS, placeMissedMs) || !placeStale(lat, lon)) return;
  isLookingUpPlace = true;
  try {
    const [address] = await location.reverseGeocode(lat, lon);
    if (address)
      setPlace(address.isoCountryCode, address.city || address.subregion || address.region, lat, lon);
  } catch {
    // A later position asks again.
  } finally {
    isLookingUpPlace = false;
    if (placeStale(lat, lon)) placeMissedMs = Date.now();
  }
}

async function fanOut(fix: Moving, km: number, isOn: () => boolean): Promise<void> {
  const { guide, navigation, reports, ads, demoAds } = readReceivers();
  const { lat, lon, heading, acc } = fix;
  const kmh = speedKmh(fix);
  if (guide) await step("tracking.handleFixesInner.narratorOnFix", () => guide.onFix(guideFix(fix)));
  if (navigation && isOn()) {
    await step("tracking.handleFixesInner.routeOnFix", async () => {
      await navigation.resume();
      await navigation.onFix(lat, lon, kmh, heading, acc, fix.speedErr * 3.6);
    });
  }
  if (reports && isOn()) {
    await step("tracking.handleFixesInner.reports", async () => {
      reports.load(lat, lon).catch(caught("tracking.handleFixesInner.reports"));
      const vehicle = await getVehicle();
      await reports.evalAnnounce({
        lat,
        lon,
        heading,
        phoneVoice: await usesPhoneVoice(),
        speedKmh: kmh,
        limitKmh: navigation?.currentLimit() ?? null,
        suppressCamera: vehicle === "walk" || vehicle === "bike",
      });
    });
  }
  if (ads && isOn()) {
    await step("tracking.handleFixesInner.ads", async () =>
      ads.onFix({ lat, lon, km, tier: await getTier() }),
    );
  }
  if (demoAds && isOn()) void step("tracking.handleFixesInner.adDemo", () => demoAds.onFix({ lat, lon }));
}

const guideFix = ({ lat, lon, speed, heading, acc, headingSrc }: Moving): GuideFix => ({
  ...{ lat, lon, speed, heading, acc, headingSrc },
});

/** Takes positions into the trip; gives its kilometres. */
async function takeIn(news: readonly Fix[], newest: Fix, source: FixSource, trip: string): Promise<number> {
  const startMs = Date.now();
  await writeNum(KEYS.fixAt, startMs);
  await step("tracking.fixGap", () => noteGap(newest, news.length, source, startMs, trip));
  await step("tracking.gpsQuality", () => noteQuality(news, source));
  const km = await ingest(news);
  beat(`fix:${source}`, `координаты от ${source}, всего ${km.toFixed(2)} км`);
  return km;
}
const oneByOne = createLine();

/** When the run that is under way began; 0 without one. */
let runMs = 0;

/**
 * Takes positions, oldest first. The guide hears of the newest at once; the rest is left out while an earlier
 * delivery is still being handled. Those that were held back only count for the way, and all of them do. While the
 * screens guide, another context only counts the way.
 */
export async function handleFixes(batch: readonly Fix[], source: FixSource): Promise<void> {
  const { news, now } = hear(batch);
  const newest = news.at(-1);
  if (!newest) return;
  const trip = await findTrip();
  const count = () => oneByOne(() => takeIn(news, newest, source, trip));
  const guides = trip !== "" && (await isGuiding(source));
  const isOn = () => guides && runningTrip.read() === trip;
  if (!now) {
    if (trip) await count();
    return;
  }
  const { guide } = readReceivers();
  if (guide && (guides || !trip)) {
    const tag = "tracking.handleFixes.narratorLight";
    // After a trip the guide has stopped, and a late position must not make it speak again.
    if (isOn()) await step(tag, () => guide.resume());
    await step(tag, () => guide.onFixLight(guideFix(now)));
  }
  if (!trip || (runMs && isWithin(RUN_MS, runMs))) return;
  runMs = Date.now();
  try {
    const km = await count();
    await findTrip();
    if (!isOn()) return;
    void maybeRefreshPlace(now);
    await fanOut(now, km, isOn);
  } finally {
    runMs = 0;
  }
}
