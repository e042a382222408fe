// Asks the server what lies around, now and then, and has it told.

import { getTier } from "../account/tier";
import { createPatience } from "../core/asking/patience";
import { failed } from "../core/asking/server";
import { lastGetFail } from "../core/asking/transport";
import { KEYS } from "../core/config";
import { isWithin } from "../core/elapsed";
import { haversine } from "../core/here/geo";
import type { LatLon } from "../core/here/position";
import { set } from "../core/kept/storage";
import { followLang, type Lang, lang } from "../core/language";
import { caught, record } from "../core/navlog/record";
import { note } from "../core/trouble/traceLog";
import { voiceCats } from "../drive/categories";
import { noteAdmin } from "../drive/placeNames";
import { readableReply } from "../drive/readable";
import { routeAheadPoints } from "../nav/route/ahead";
import { announcePlaces, tellArea, tellStory } from "./announceAround";
import { announceNearby } from "./announceNearby";
import { type NearbyReply, nearby } from "./api";
import { withArea, withTown } from "./areas";
import { getMode } from "./guideMode";
import { emit, getState } from "./guideState";
import { headingNow, memory } from "./memory";
import { isNearPlace, placeKey } from "./places";
import * as poiBuffer from "./poiBuffer";
import { loadSaidStories } from "./saidStories";
import { seenFrom } from "./seenFrom";
import { setOptedIn } from "./tell";
import { loadToldPoints } from "./toldPoints";

const SCAN_MIN_MS = 8000;
const SCAN_IDLE_MS = 30_000;
const SCAN_MOVE_M = 120;
/** On a weak line nothing tells that it is back, and the driver hears only what is known already. */
const patience = createPatience(15_000, 2 * 60_000);

/** When and where the server was asked last. */
let last: { startMs: number; at: LatLon | null } = { startMs: 0, at: null };
/** Raised when a trip begins and ends: what was asked before that is no longer told. */
let era = 0;
/** The era of the question that waits for its answer. */
let underWay: number | null = null;
/** The language of the last answer. Where the program finds itself first is no news, whatever its name. */
let answeredIn: Lang | null = null;

/** The next position asks at once. */
export function scanAnew(): void {
  era++;
  last = { ...last, startMs: 0 };
  patience.note(true);
}

/** The mode, the language and what was told may have changed in the other script context. */
export async function followOtherContext(): Promise<void> {
  const [mode] = await Promise.all([getMode(), loadSaidStories(), loadToldPoints(), followLang()]);
  setOptedIn(mode === "companion");
}

function isDue(at: LatLon): boolean {
  if (underWay === era || patience.isResting() || isWithin(SCAN_MIN_MS, last.startMs)) return false;
  const hasMoved = !last.at || haversine(at.lat, at.lon, last.at.lat, last.at.lon) >= SCAN_MOVE_M;
  return hasMoved || !isWithin(SCAN_IDLE_MS, last.startMs);
}

/** Nobody waits for it: what comes after the guide needs the position now. */
export function scanIfDue(at: LatLon): void {
  if (!isDue(at)) return;
  last = { startMs: Date.now(), at };
  const its = era;
  underWay = its;
  void scan(at, its)
    .catch((error) => {
      caught("narrator.scan")(error);
      return announceNearby();
    })
    .finally(() => {
      if (underWay === its) underWay = null;
    });
}

function countsOf(items: readonly { cat?: string | undefined }[]): Record<string, number> {
  const counts: Record<string, number> = {};
  for (const { cat = "?" } of items) counts[cat] = (counts[cat] ?? 0) + 1;
  return counts;
}

function takeIn({ items = [], admin = {}, where, road = "" }: NearbyReply, at: LatLon): void {
  const { locality, district, province } = admin;
  noteAdmin([locality, district, province, where]);
  poiBuffer.ingest(items, at.lat, at.lon, headingNow(), memory.toldPoints);
  void set(KEYS.poiBuffer, poiBuffer.serialize());
  const size = poiBuffer.size();
  note(`опрос: ${where || "?"}, объектов ${items.length} (буфер: ${size})`);
  emit({ where: where || getState().where, road });
  record(
    "narr_scan",
    {
      candidates_n: items.length,
      buffer_size: size,
      dropped_cooldown_n: items.filter(({ id }) => memory.toldPoints.has(id)).length,
      dropped_density_n: 0,
      where: where ?? null,
      cats_top: countsOf(items.slice(0, 10)),
      cats_all: countsOf(items),
    },
    at,
  );
}

function adoptFirst({ admin = {}, places = [] }: NearbyReply): void {
  const near = places.filter(isNearPlace);
  memory.areas = near.reduce((areas, { name }) => withTown(areas, name), withArea(memory.areas, admin));
  memory.toldPlaces = new Set([...memory.toldPlaces, ...near.map(placeKey)]);
}

async function scan(at: LatLon, its: number): Promise<void> {
  const isOver = () => !memory.isRunning || era !== its;
  await followOtherContext();
  const route = routeAheadPoints().map(([lat, lon]) => `${lat.toFixed(5)},${lon.toFixed(5)}`);
  const reply = await nearby({
    ...at,
    lang: lang(),
    cats: (await voiceCats()).join(","),
    tier: await getTier(),
    route: route.join(";"),
  });
  await loadSaidStories();
  if (isOver()) return;
  patience.note(!failed(reply));
  if (failed(reply)) {
    const failure = lastGetFail();
    note(`опрос «что вокруг» не ответил (${failure.reason})`);
    record("narr_offline_scan_fail", { buffer_size: poiBuffer.size(), ...failure }, at);
    await announceNearby();
    return;
  }
  takeIn(reply, at);
  const here = memory.here ?? at;
  // The user may have chosen another one meanwhile.
  const language = lang();
  const readable = readableReply(reply, language);
  const { places, story } = readable;
  const seen = {
    ...readable,
    places: places?.map((place) => seenFrom(place, at, here)),
    story: story && seenFrom(story, at, here),
  };
  if (answeredIn === language) {
    await tellArea(seen).catch(caught("narrator.tellArea"));
    if (isOver()) return;
    await announcePlaces(seen).catch(caught("narrator.announcePlaces"));
    if (isOver()) return;
  } else adoptFirst(readable);
  answeredIn = language;
  await announceNearby();
  await tellStory(seen).catch(caught("narrator.tellStory"));
}
