// Whole drives for tests: a car on the region's roads, the guidance as the app runs it, the stand-in server behind
// it, and a clock that costs no time. What comes out is what the driver heard, and where.
import { vi } from "vitest";
import { drive, type Journey, type Spot } from "../../../dev/drives/car.ts";
import type { Fix } from "../../../dev/drives/drive.ts";
import { nearestOnLine } from "../../../dev/region/geo.ts";
import { chance } from "../../../dev/region/make/chance.ts";
import * as region from "../../../dev/region/region.ts";
import { createServer, newPhone, START_MS } from "../../../dev/testing/phone.ts";
import { haversine } from "../../core/here/geo";
import { metresBetween } from "../../core/here/position";
import type { Lang } from "../../core/language";
import { webStorage } from "../../platform/browser/webStorage";
import type { Maneuver, RouteLine } from "../api";

export type { Fix };

/** A point or a settlement of the region. */
export function spot(id: string): Spot & { name: string } {
  const found = region.pointById(id) ?? region.placeById(`place:${id}`);
  if (!found) throw new Error(`Nothing is called ${id}`);
  return { lat: found.lat, lon: found.lon, name: found.name.en };
}

/** The car's positions, one a second. */
export const carFixes = (journey: Omit<Journey, "mode">): Fix[] =>
  drive({ mode: "car", ...journey }, chance("drive"));

/** What comes after earlier positions, a second later. */
export function thenFixes(before: readonly Fix[], after: readonly Fix[]): Fix[] {
  const fromMs = (before.at(-1)?.[0] ?? -1000) + 1000;
  const startMs = after[0]?.[0] ?? 0;
  return after.map(([t, ...rest]) => [t - startMs + fromMs, ...rest]);
}

/** Worse positions, scattered by up to so many metres; the phone knows it. */
export function scattered(rows: readonly Fix[], metres: number): Fix[] {
  const draw = chance("scatter");
  const off = (): number => draw.between(-metres, metres) / 111_000;
  return rows.map(([t, lat, lon, speed, heading, accM]) => {
    return [t, lat + off(), lon + off(), speed, heading, accM + metres];
  });
}

/** Something that the driver was told, in seconds since the drive began. */
export interface Utterance {
  text: string;
  askedS: number;
  /** When the voice began and ended; missing while it waits. */
  heardS: number | undefined;
  endS: number | undefined;
  /** The maneuver that it announces, and whether from afar. */
  turn: { idx: number; isFar: boolean } | undefined;
}

export async function startPhone({ lang = "en", vehicle = "car" }: { lang?: Lang; vehicle?: string } = {}) {
  vi.useFakeTimers({ now: START_MS });
  newPhone();
  webStorage().setItem("kv:qv_lang", lang);
  webStorage().setItem("kv:qv_vehicle", vehicle);
  const server = createServer();
  const asked: Pick<Utterance, "text" | "askedS" | "turn">[] = [];
  vi.doMock("../../drive/voice/voiceQueue", async (original) => {
    const queue = await original<typeof import("../../drive/voice/voiceQueue")>();
    const { inSpeech } = await import("../../i18n/engine");
    const sayApp: typeof queue.sayApp = (makeText, options) => {
      // Only turns tell the journal how far they were.
      const about = options?.probe?.();
      const turn = about && { idx: Number(about["manIdx"]), isFar: about["decided_m"] !== null };
      asked.push({ text: inSpeech(makeText), askedS: seconds(), turn });
      queue.sayApp(makeText, options);
    };
    return { ...queue, sayApp };
  });
  const context = await startContext();
  /** Every way that was followed, and since when. */
  const lines: { line: RouteLine; sinceS: number }[] = [];
  context.onState(({ line }) => {
    if (line && line !== lines.at(-1)?.line) lines.push({ line, sinceS: seconds() });
  });
  const heard = (): Utterance[] => {
    const sounds = context.phoneLog("spoke");
    const secondsAt = (ms: unknown) => (typeof ms === "number" ? (ms - START_MS) / 1000 : undefined);
    return asked.map((one, i) => ({
      ...one,
      heardS: secondsAt(sounds[i]?.["startMs"]),
      endS: secondsAt(sounds[i]?.["endMs"]),
    }));
  };
  return { ...context, server, heard, lines };
}
export type Phone = Awaited<ReturnType<typeof startPhone>>;

/** One more script context over the phone's store. */
export async function startContext() {
  vi.resetModules();
  const { phoneLog } = await import("../../platform/browser/phone");
  await (await import("../../core/kept/storage")).warmUp();
  await (await import("../../core/language")).initLang();
  return {
    phoneLog,
    ...(await import("../guidance/onFix")),
    ...(await import("../guidance/speedLimit")),
    ...(await import("../route/storedPlan")),
    ...(await import("../route/destination")),
    ...(await import("../route/planning")),
    ...(await import("../route/stops")),
    ...(await import("../routeState")),
  };
}
export type Context = Awaited<ReturnType<typeof startContext>>;

const seconds = (): number => (Date.now() - START_MS) / 1000;

/**
 * Lets the car drive on, as far as its positions lead or until something happens; gives those that were not
 * driven. The phone finds itself every so many seconds.
 */
export async function driveOn(
  context: Pick<Context, "resume" | "onFix">,
  rows: readonly Fix[],
  { everyS = 1, until = () => false }: { everyS?: number; until?: () => boolean } = {},
): Promise<readonly Fix[]> {
  let nextMs = Number.NEGATIVE_INFINITY;
  for (const [i, [t, lat, lon, speed, heading, accM]] of rows.entries()) {
    if (until()) return rows.slice(i);
    if (t < nextMs) continue;
    nextMs = t + everyS * 1000;
    await vi.advanceTimersByTimeAsync(Math.max(0, START_MS + t - Date.now()));
    await context.resume();
    await context.onFix(lat, lon, speed * 3.6, heading, accM);
  }
  return [];
}

/** When the car was last on a line that it left for good, in seconds. */
export function leftAt(rows: readonly Fix[], { points }: RouteLine): number {
  const line = points.flatMap(([lat, lon]) => [lon, lat]);
  let on = 0;
  for (const [t, lat, lon] of rows) {
    const { offM } = nearestOnLine(line, lat, lon);
    if (offM < 10) on = t / 1000;
    if (offM > 60) break;
  }
  return on;
}

/** When the car passes each of some places in their order, in seconds; nothing for one that it never comes to. */
export function passedAt(
  rows: readonly Fix[],
  places: readonly Spot[],
  withinM = 30,
): (number | undefined)[] {
  let from = 0;
  return places.map((place) => {
    let nearestM = withinM;
    let found: number | undefined;
    for (let i = from; i < rows.length; i++) {
      const [, lat, lon] = rows[i] as Fix;
      const distM = haversine(lat, lon, place.lat, place.lon);
      if (distM < nearestM) {
        nearestM = distM;
        found = i;
      } else if (found !== undefined && distM > 2 * withinM) break;
    }
    if (found === undefined) return undefined;
    from = found + 1;
    return (rows[found] as Fix)[0] / 1000;
  });
}

/** A turn that the car took on its line, with what the driver heard of it. */
export interface Turn {
  maneuver: Maneuver;
  /** When the car is there. */
  passedS: number;
  /** Metres from the maneuver before. */
  gapM: number;
  near: Utterance | undefined;
  far: Utterance | undefined;
}

export function turnsOf(
  rows: readonly Fix[],
  maneuvers: readonly Maneuver[],
  heard: readonly Utterance[],
): Turn[] {
  const passed = passedAt(rows, maneuvers);
  return maneuvers.flatMap((maneuver, idx): Turn[] => {
    const before = maneuvers[idx - 1];
    const passedS = passed[idx];
    if (!before || passedS === undefined || maneuver.type === "arrive") return [];
    const said = (isFar: boolean) => heard.find(({ turn }) => turn?.idx === idx && turn.isFar === isFar);
    const gapM = metresBetween(before, maneuver);
    return [{ maneuver, passedS, gapM, near: said(false), far: said(true) }];
  });
}
