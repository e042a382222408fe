// The plan and how far it has got, in the store: the screens and the background task may run in script contexts
// of their own, and either may start anew in mid-drive. Whoever gets a position takes up first what is stored.
import * as v from "valibot";
import { flag, listOf, number, text, textOrEmpty } from "../../core/checked";
import { KEYS } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { lookUp, set } from "../../core/kept/storage";
import { stored } from "../../core/kept/stored";
import { createLine } from "../../core/line";
import { caught } from "../../core/navlog/record";
import { StoredLine } from "../api";
import { changeProgress, type Progress, readProgress } from "../progress";
import { type Destination, emit, getState, type RouteLine, type RouteStop } from "../routeState";
import { follow, headFor, readFollowing } from "./followedLine";

/** An older plan belongs to another drive. */
const PLAN_AGE_MS = 45 * 60_000;
/** At least this often the progress tells that somebody is still on the way. */
const SIGN_OF_LIFE_MS = 10 * 60_000;

const orNull = <T>(schema: v.GenericSchema<unknown, T>) => v.fallback(v.nullable(schema), null);
const Place = v.looseObject({ lat: v.number(), lon: v.number(), name: text });

const Plan = v.object({
  ts: v.number(),
  dest: v.pipe(
    Place,
    v.transform((dest): Destination => dest),
  ),
  line: orNull(StoredLine),
  variants: v.fallback(v.array(StoredLine), []),
  stop: orNull(
    v.pipe(
      Place,
      v.transform((stop): RouteStop => stop),
    ),
  ),
  /** The heading that the line was planned for. */
  hd: orNull(v.number()),
});
interface Plan extends v.InferOutput<typeof Plan> {}

const StoredProgress = v.object({
  manIdx: number,
  near: flag,
  far: flag,
  arrived: flag,
  almost: flag,
  km: listOf(v.number()),
  stopAt: number,
  spdAt: number,
  wantsRoad: flag,
  /** When somebody was last on the way, and by which plan. */
  at: number,
  rev: number,
});
type StoredProgress = v.InferOutput<typeof StoredProgress>;

const Trip = v.object({ lat: v.number(), lon: v.number(), name: textOrEmpty, ts: number });

const plans = stored<Plan | null>(KEYS.routePlan, Plan, null);
const progresses = stored<StoredProgress | null>(KEYS.routeProgress, StoredProgress, null);
const trips = stored<v.InferOutput<typeof Trip> | null>(KEYS.trip, Trip, null);

/** Names the plan that this context wrote or took up last; 0 before the first. */
let revision = 0;
/** What this context last wrote of its progress or took from the other one. */
let saved: StoredProgress | null = null;
/** Nothing is taken up while something is being written. */
const inTurn = createLine();

/** Writes the plan with its progress; without a destination they go. */
export function savePlan(): Promise<void> {
  const { dest, line, variants, stop } = getState();
  const hd = readFollowing()?.heading ?? null;
  const ts = Date.now();
  const rev = Math.max(ts, revision + 1);
  revision = rev;
  saved = null;
  const save = async (): Promise<void> => {
    if (dest) await plans.write({ ts, dest, line, variants: [...variants], stop, hd });
    else await Promise.all([plans.remove(), progresses.remove()]);
    // Last, for it tells the other context to look.
    await set(KEYS.routeRev, String(rev));
  };
  return inTurn(save).catch(caught("route.savePlan")).then(saveProgress);
}

const progressAt = (at: number): StoredProgress => ({
  ...readProgress(),
  km: [...readProgress().km],
  manIdx: getState().manIdx,
  at,
  rev: revision,
});

/** Writes what the driver was told, when something came to it. */
export async function saveProgress(): Promise<void> {
  if (!getState().dest) return;
  const signAt = saved?.at ?? 0;
  const next = progressAt(isWithin(SIGN_OF_LIFE_MS, signAt) ? signAt : Date.now());
  if (JSON.stringify(next) === JSON.stringify(saved)) return;
  saved = next;
  await inTurn(() => progresses.write(next)).catch(caught("route.saveProgress"));
}

const isAt = (a: { lat: number; lon: number }, b: { lat: number; lon: number }): boolean =>
  a.lat === b.lat && a.lon === b.lon;

function isSameLine(a: RouteLine | null, b: RouteLine | null): boolean {
  if (!a || !b) return a === b;
  return (
    a.tag === b.tag &&
    a.points.length === b.points.length &&
    a.points.every(([lat, lon], idx) => lat === b.points[idx]?.[0] && lon === b.points[idx]?.[1]) &&
    JSON.stringify(a.maneuvers) === JSON.stringify(b.maneuvers)
  );
}

/** Goes on with the other context's plan. What both agree on stays as it is, down to the record. */
function takeUp({ ts, dest, line, variants, stop, hd }: Plan): void {
  const held = getState();
  const keepsDest = held.dest !== null && isAt(held.dest, dest);
  // What was asked for on the way to another destination is no longer awaited.
  if (!keepsDest) headFor(dest);
  // A full store keeps the destination and loses the line. What else the driver waits for stands in the progress.
  changeProgress({ wantsRoad: line === null });
  const isNewLine = !isSameLine(getState().line, line);
  emit({ variants, stop, ...(isNewLine && follow(line, hd, ts)) });
}

/** Adds what the other context has told the driver of this plan. */
function merge(theirs: StoredProgress): void {
  const mine = readProgress();
  const { manIdx } = getState();
  const theirIdx = theirs.manIdx ?? 0;
  const either = (what: "arrived" | "almost" | "wantsRoad" | "near" | "far") =>
    mine[what] || theirs[what] === true;
  const merged: Progress = {
    near: theirIdx === manIdx ? either("near") : mine.near,
    far: theirIdx === manIdx ? either("far") : mine.far,
    arrived: either("arrived"),
    almost: either("almost"),
    wantsRoad: either("wantsRoad"),
    km: [...new Set([...mine.km, ...(theirs.km ?? [])])].sort((a, b) => a - b),
    stopAt: Math.max(mine.stopAt, theirs.stopAt ?? 0),
    spdAt: Math.max(mine.spdAt, theirs.spdAt ?? 0),
  };
  changeProgress(merged);
  if (theirIdx <= manIdx) return;
  // The other context is further on: what it has said of the next maneuver is all that was said of it.
  changeProgress({ near: theirs.near === true, far: theirs.far === true });
  emit({ manIdx: theirIdx, manDist: null });
}

/**
 * Takes up a newer plan and what was told of it, before each position. What cannot be read now changes nothing
 * and is read again at the next one.
 */
export async function resume(): Promise<void> {
  await inTurn(async () => {});
  const held = revision;
  const rev = Number(await lookUp(KEYS.routeRev));
  if (!rev) return;
  const progress = await progresses.lookUp();
  const plan = rev === held ? null : await plans.lookUp();
  const isOvertaken = revision !== held;
  if (progress === undefined || plan === undefined || isOvertaken) return;

  const its = progress && (progress.rev ?? rev) === rev ? progress : null;
  if (rev !== held) {
    revision = rev;
    const isRecent = (at: number | undefined): boolean => isWithin(PLAN_AGE_MS, at ?? 0);
    if (plan && (isRecent(plan.ts) || isRecent(its?.at))) takeUp(plan);
    else if (getState().dest) headFor(null);
  }
  if (!its || !getState().dest) return;
  merge(its);
  saved = progressAt(its.at ?? 0);
}

/** Remembers where the driver goes even when the plan itself is lost. */
export const saveTrip = ({ lat, lon, name }: Destination): Promise<void> =>
  trips.write({ lat, lon, name: name ?? "", ts: Date.now() });
export const forgetTrip = trips.remove;

/** What the driver was on the way to when the app ended a short while ago. */
export async function restore(): Promise<Destination | null> {
  await resume().catch(caught("route.restore.plan"));
  const { dest } = getState();
  if (dest) return dest;
  const trip = await trips.read();
  if (!trip) return null;
  if (!isWithin(PLAN_AGE_MS, trip.ts ?? 0)) {
    await trips.remove();
    return null;
  }
  const { lat, lon, name } = trip;
  headFor({ lat, lon, name });
  changeProgress({ wantsRoad: true });
  return getState().dest;
}
