// Where a trip's positions come from: the background task, which goes on with the screens closed, a watch of
// the screens' own, and a heartbeat that asks for itself when both have gone silent.
import { KEYS, LOCATION_TASK } from "../../core/config";
import { isWithin } from "../../core/elapsed";
import { fixOf } from "../../core/here/fix";
import { remembered } from "../../core/here/here";
import { warmUp } from "../../core/kept/storage";
import { initLang } from "../../core/language";
import { caught, setContext } from "../../core/navlog/record";
import * as traceLog from "../../core/trouble/traceLog";
import { location } from "../../platform/location";
import type { Accuracy, Delivery } from "../../platform/location.types";
import { paletteFor } from "../../ui/theme";
import { getPalette } from "../../ui/theme/look";
import { hasPhoneVoice } from "../voice/phoneVoice";
import { handleFixes } from "./pipeline";
import { readReceivers } from "./receivers";
import { readNum, tripId, writeNum } from "./values";

const INTERVAL_MS = 3000;
const HEARTBEAT_MS = 5000;
const SILENCE_MS = 12_000;
const KNOWN_MAX_MS = 30_000;
const SET_UP_MS = 8000;

/** What the start-up does for the screens, a context of the task alone has to do itself. */
async function setUp(): Promise<void> {
  await warmUp();
  await initLang();
  await traceLog.load();
  void hasPhoneVoice();
  await readReceivers().ads?.loadBundle();
}

let settingUp: Promise<void> | undefined;

async function ensureRuntime(): Promise<void> {
  settingUp ??= setUp().catch(() => {});
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<void>((resolve) => {
    timer = setTimeout(resolve, SET_UP_MS);
  });
  await Promise.race([settingUp, late]);
  clearTimeout(timer);
}

async function take({ positions, error }: Delivery): Promise<void> {
  if (error || positions.length === 0) return;
  await writeNum(KEYS.taskAt, Date.now());
  await writeNum(KEYS.taskCount, (await readNum(KEYS.taskCount)) + 1);
  setContext("bg");
  await ensureRuntime();
  startHeartbeat();
  await handleFixes(positions.map(fixOf), "задача");
}

/** To be called in every script context while the program loads. */
export function defineTripTask(): void {
  location.defineTask(LOCATION_TASK, (delivery) => {
    take(delivery).catch(caught("tracking.task"));
  });
}

/**
 * Positions while the app is in front, for who needs them often. Whoever else asks where the phone is knows them, too,
 * and so does a trip; `then` is called once they do. Gives the function that ends it; rejects when the phone refuses them.
 */
export const watchHere = (
  options: { accuracy: Accuracy; intervalMs: number },
  then?: () => void,
): Promise<() => void> =>
  location.watch(options, (position) => {
    handleFixes([fixOf(position)], "подписка").catch(caught("tracking.watch"));
    then?.();
  });

interface Watch {
  end?: () => void;
}
let watch: Watch | null = null;

/** Gives whether positions are watched now. */
export async function beginWatch(): Promise<boolean> {
  if (watch) return true;
  const its: Watch = {};
  watch = its;
  try {
    const end = await watchHere({ accuracy: "high", intervalMs: INTERVAL_MS });
    its.end = end;
    // It may have been stopped before it began.
    if (watch !== its) end();
  } catch {
    if (watch === its) watch = null;
  }
  return watch === its;
}

export function stopWatch(): void {
  const its = watch;
  watch = null;
  try {
    its?.end?.();
  } catch (error) {
    caught("tracking.stopWatch")(error);
  }
}

/** Rejects when the phone refuses them. */
export async function beginUpdates(): Promise<void> {
  await location.startUpdates(LOCATION_TASK, {
    intervalMs: INTERVAL_MS,
    notification: {
      title: "Trovik ведёт поездку",
      body: "Записываю маршрут и рассказываю, что вокруг",
      color: paletteFor(await getPalette(), true).accent,
    },
  });
}

/** Does nothing when there are none. */
export async function stopUpdates(): Promise<void> {
  const started = await location.updatesStarted(LOCATION_TASK).catch(() => false);
  if (started) await location.stopUpdates(LOCATION_TASK);
}

async function beatHeart(): Promise<void> {
  if (!(await tripId())) return;
  const fixAtMs = await readNum(KEYS.fixAt);
  if (isWithin(SILENCE_MS, fixAtMs)) return;
  const known = await remembered(KNOWN_MAX_MS);
  if (!known) return;
  const age = fixAtMs ? `${Math.round((Date.now() - fixAtMs) / 1000)} с` : "ни разу";
  traceLog.note(`координат нет ${age} (заходов задачи ${await readNum(KEYS.taskCount)}), беру сам`);
  await handleFixes([known], "подстраховка");
  // It may be one that the trip has had.
  await writeNum(KEYS.fixAt, Date.now());
}

let heartbeat: ReturnType<typeof setInterval> | undefined;

export function startHeartbeat(): void {
  heartbeat ??= setInterval(() => void beatHeart().catch(caught("tracking.heartbeat")), HEARTBEAT_MS);
}

export function stopHeartbeat(): void {
  clearInterval(heartbeat);
  heartbeat = undefined;
}
