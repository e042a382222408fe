// Asks the server for a way to the destination and takes it up. The way before stays in use until then, and for
// good when no new one comes.

import { createLatest } from "../../core/asking/latest";
import { failed } from "../../core/asking/server";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import type { LatLon } from "../../core/here/position";
import { get, peek, set } from "../../core/kept/storage";
import { lang } from "../../core/language";
import { record } from "../../core/navlog/record";
import { note } from "../../core/trouble/traceLog";
import { getVehicle } from "../../drive/vehicle";
import {
  lineOf,
  type RouteLine,
  type RouteQuery,
  type RouteTag,
  route,
  routeSteps,
  routeVariants,
} from "../api";
import { tellPartners } from "../partners";
import { changeProgress } from "../progress";
import { type Destination, emit, getState, type RouteState, type RouteStop } from "../routeState";
import { etaBegin } from "./etaBase";
import { follow, readFollowing } from "./followedLine";
import { resume, savePlan } from "./storedPlan";

/** Sooner than this no request can have reached the server. */
const OFFLINE_MS = 50;

const requests = createLatest();
/** When a way was last asked for, found, missed or chosen. */
let lastPlanAt = 0;

export const noteRequest = (): void => {
  lastPlanAt = Date.now();
};
/** Whether a route was asked for or chosen less than so long ago. */
export const hasJustPlanned = (ms: number): boolean => isWithin(ms + 1, lastPlanAt);

const AVOIDS: Readonly<Record<RouteTag, RouteQuery["ex"]>> = {
  fast: null,
  nohwy: "motorway",
  notoll: "toll",
};

/** What every request for a way says. A way by a stop is of the same kind as the one before. */
export async function queryFor(from: LatLon, to: Destination, stop: RouteStop | null): Promise<RouteQuery> {
  const { line } = getState();
  return {
    from,
    to,
    lang: lang(),
    u: peek(KEYS.deviceId),
    mode: await getVehicle(),
    ...(stop && { via: stop, ex: line && AVOIDS[line.tag] }),
  };
}

interface Answer {
  line: RouteLine | null;
  variants: readonly RouteLine[];
  capped: boolean;
}

async function askFor(query: RouteQuery): Promise<Answer> {
  const reply = await routeVariants(query);
  const { via, ex: _, ...direct } = query;
  const variants = (reply.routes ?? [])
    .filter(({ same, points }) => !same && points?.length)
    .map(lineOf)
    // The driver chooses by the kind: a second way of one could not be told from the first.
    .filter(({ tag }, idx, all) => all.findIndex((one) => one.tag === tag) === idx);
  const preferred = await get(KEYS.routePref);
  const chosen = variants.find(({ tag }) => tag === preferred) ?? variants[0];
  if (chosen) {
    // The maneuvers that can be had extra are those of the fastest way, without a stop.
    const line = via || chosen.tag !== "fast" ? chosen : await withManeuvers(chosen, direct);
    return { line, variants: variants.map((one) => (one === chosen ? line : one)), capped: false };
  }
  const { lang: __, ...plain } = direct;
  const single = await route(plain);
  const capped = reply.capped === true || single.capped === true;
  if (failed(single) || single.km === undefined) return { line: null, variants, capped };
  return { line: await withManeuvers(lineOf(single), direct), variants, capped };
}

/** Asks for the maneuvers of a way that came without. They come with the line on which they lie. */
async function withManeuvers(line: RouteLine, query: RouteQuery): Promise<RouteLine> {
  if (line.maneuvers.length > 0) return line;
  const steps = await routeSteps(query);
  if (!steps.maneuvers?.length) return line;
  const { points = [], limits, maneuvers } = steps;
  return points.length > 1
    ? lineOf({ ...line, points, limits: limits ?? [], maneuvers })
    : { ...line, maneuvers };
}

/** Follows a line from now on, and tells everybody. */
export async function adopt(
  line: RouteLine,
  heading: number | null,
  change: Partial<RouteState>,
): Promise<void> {
  noteRequest();
  changeProgress({ wantsRoad: false });
  tellPartners((its) => its.keepMapAlong?.(line.points));
  emit({ ...follow(line, heading), ...change });
  await savePlan();
}

function fail(startedAt: number, capped: boolean): void {
  const ms = Date.now() - startedAt;
  const { dest, line } = getState();
  const reason = capped ? "capped" : ms < OFFLINE_MS ? "offline" : "no_response";
  record("route_fail", { reason, ms, capped, hasOldLine: line !== null, dest: dest?.name ?? "" });
  const cause = capped ? "дневной лимит исчерпан" : "нет ответа сети или сервера";
  note(`прокладка: не удалась (${cause}), ${ms} мс`);
  noteRequest();
  emit({ planning: false });
}

/**
 * Plans the way to the destination. Null when there is none, and when another plan or destination came in between:
 * what was asked for earlier is then dropped whole.
 */
export async function plan(
  from: LatLon,
  reason = "цель",
  heading: number | null = null,
): Promise<RouteLine | null> {
  const { dest, stop } = getState();
  if (!dest) return null;
  const isNewest = requests.begin();
  const startedAt = Date.now();
  emit({ planning: true });
  note(`прокладка: начало (${reason})`);
  const query = await queryFor(from, dest, stop);
  const { line, variants, capped } = await askFor({ ...query, hd: heading });
  // The other context may have dropped the destination meanwhile: this plan would bring it back.
  await resume();
  if (!isNewest() || getState().dest !== dest) return null;
  // The driver is past the stop by now, or has chosen one: this way would lead back to it, or not there.
  if (stop !== getState().stop) return plan(getState().lastFix ?? from, reason, heading);
  if (!line) {
    fail(startedAt, capped);
    return null;
  }
  const ms = Date.now() - startedAt;
  const km = Math.round(line.km * 10) / 10;
  note(`прокладка: готово - ${km.toFixed(1)} км, ${variants.length || 1} вариант(ов), ${ms} мс`);
  record(
    "route_km",
    { km, min: Math.round(line.min), ms, vars: variants.length, name: dest.name ?? "" },
    dest,
  );
  await Promise.all([
    adopt(line, heading, { variants, planning: false }),
    etaBegin({ at: Date.now(), min: line.min, km: line.km }),
  ]);
  return line;
}

/** Follows another of the ways that were planned, and prefers its kind from now on. */
export async function selectVariant(tag: RouteTag): Promise<void> {
  const line = getState().variants.find((one) => one.tag === tag);
  if (!line) return;
  await Promise.all([
    set(KEYS.routePref, tag),
    adopt(line, readFollowing()?.heading ?? null, { limit: null }),
  ]);
}
