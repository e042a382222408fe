// Whole drives for tests: a car on the region's roads, the guidance as the app runs it, the stand-in server behind
// it, and a clock that costs no time. What comes out is what the driver heard, and where.
import { vi } from "vitest";
import { drive, type Journey } from "../../../dev/drives/car.ts";
import type { Fix } from "../../../dev/drives/drive.ts";
import type { Call } from "../../../dev/operation.ts";
import { Reply } from "../../../dev/operation.ts";
import { operations } from "../../../dev/operations/index.ts";
import { chance } from "../../../dev/region/make/chance.ts";
import { createWorld } from "../../../dev/world.ts";
import { haversine } from "../../core/geo";
import { webStorage } from "../../platform/browser/webStorage";

export type { Fix };

type Spot = { lat: number; lon: number };

/** How long the server takes for an answer, by the seconds since the drive began; null for none. */
export type ServerAt = (seconds: number) => number | null;
export const healthy: ServerAt = () => 150;
export const slow: ServerAt = () => 9000;
export const dead: ServerAt = () => null;

export interface Utterance {
  text: string;
  /** Seconds since the drive began: when the guidance asked for it, when it was heard, when it was over. */
  askedS: number;
  heardS: number | null;
  endS: number | null;
  /** The maneuver that was next. */
  manIdx: number;
}

/** The car's positions, one a second. */
export const carFixes = (journey: Journey, seed = "drive"): Fix[] => drive(journey, chance(seed));

/** Worse positions: scattered by up to so many metres, and knowing it. */
export function scattered(rows: readonly Fix[], metres: number): Fix[] {
  const draw = chance("scatter");
  const off = (): number => draw.between(-metres, metres) / 111_000;
  return rows.map(([t, lat, lon, speed, heading, acc]) => [
    t,
    lat + off(),
    lon + off(),
    speed,
    heading,
    acc + metres,
  ]);
}

export interface Simulation {
  rows: readonly Fix[];
  /** Seconds from one position to the next. */
  everyS?: number;
  server?: ServerAt;
  lang?: "ru" | "en" | "th";
  vehicle?: string;
}

/** A fresh start of the app on a phone that has nothing stored but the choices given. */
export async function startPhone({
  rows,
  everyS = 1,
  server = healthy,
  lang = "en",
  vehicle = "car",
}: Simulation) {
  vi.useFakeTimers({ now: Date.UTC(2026, 2, 5, 3) });
  const startMs = Date.now();
  const seconds = (): number => (Date.now() - startMs) / 1000;
  const world = createWorld();
  const asked: { path: string; atS: number }[] = [];
  vi.stubGlobal("fetch", async (address: string, init: RequestInit = {}) => {
    const url = new URL(address);
    asked.push({ path: url.pathname, atS: seconds() });
    const waitMs = server(seconds());
    if (waitMs === null) {
      await new Promise((_, reject) => {
        init.signal?.addEventListener("abort", () => reject(init.signal?.reason));
        setTimeout(() => reject(new TypeError("Network request failed")), 20);
      });
    }
    await new Promise((resolve) => setTimeout(resolve, waitMs ?? 0));
    const operation = operations.get(`${init.method ?? "GET"} ${url.pathname}`);
    const call = {
      world,
      body: JSON.parse(String(init.body ?? "{}")),
      query: url.searchParams,
      headers: {},
      rest: "",
    };
    const result = operation ? await operation(call as unknown as Call) : new Reply(404, {});
    return result instanceof Reply
      ? new Response(String(result.content), { status: result.status })
      : new Response(JSON.stringify(result));
  });
  const asks: { text: string; askedS: number; manIdx: number }[] = [];
  vi.doMock("../../drive/voice/voiceQueue", async (original) => {
    const queue = await original<typeof import("../../drive/voice/voiceQueue")>();
    const { getState } = await import("../routeState");
    const { inSpeech } = await import("../../i18n/engine");
    const sayApp: typeof queue.sayApp = (makeText, options) => {
      asks.push({ text: inSpeech(makeText), askedS: seconds(), manIdx: getState().manIdx });
      queue.sayApp(makeText, options);
    };
    return { ...queue, sayApp };
  });
  webStorage().clear();
  webStorage().setItem("kv:qv_lang", lang);
  webStorage().setItem("kv:qv_vehicle", vehicle);
  const context = await startContext();
  const heard = (): Utterance[] => {
    const sounds = context.phoneLog("spoke");
    const inDrive = (ms: unknown): number | null => (typeof ms === "number" ? (ms - startMs) / 1000 : null);
    return asks.map((ask, i) => ({
      ...ask,
      heardS: inDrive(sounds[i]?.["startMs"]),
      endS: inDrive(sounds[i]?.["endMs"]),
    }));
  };
  return { ...context, startMs, seconds, asked, heard, rows, everyS };
}

/** One more script context over the same store. */
export async function startContext() {
  vi.resetModules();
  const { phoneLog } = await import("../../platform/browser/phone");
  await (await import("../../core/storage")).warmUp();
  await (await import("../../core/language")).initLang();
  const { onFix } = await import("../guidance/onFix");
  const { resume, restore } = await import("../route/storedPlan");
  const { setDest, clearDest } = await import("../route/destination");
  const { getState, onState } = await import("../routeState");
  return { phoneLog, onFix, resume, restore, setDest, clearDest, getState, onState };
}
export type Phone = Awaited<ReturnType<typeof startPhone>>;
export type Context = Awaited<ReturnType<typeof startContext>>;

/** Lets the positions come from a second of the drive up to another one. */
export async function driveOn(
  phone: Phone,
  fromS = 0,
  toS = Number.POSITIVE_INFINITY,
  context: Context = phone,
) {
  const { rows, everyS, startMs } = phone;
  let dueS = fromS;
  for (const [t, lat, lon, speed, heading, acc] of rows) {
    const atS = t / 1000;
    if (atS < dueS) continue;
    if (atS >= toS) break;
    dueS = atS + everyS;
    await vi.advanceTimersByTimeAsync(Math.max(0, startMs + t - Date.now()));
    await context.resume();
    await context.onFix(lat, lon, Math.max(0, speed * 3.6), heading, acc);
  }
}

/** When the car passes each of some places, in their order; nothing for one that it never comes to. */
export function passedAt(
  rows: readonly Fix[],
  places: readonly Spot[],
  withinM = 30,
): (number | undefined)[] {
  let from = 0;
  return places.map(({ lat, lon }) => {
    let best = withinM;
    let at: number | undefined;
    for (let i = from; i < rows.length; i++) {
      const row = rows[i] as Fix;
      const d = haversine(row[1], row[2], lat, lon);
      if (d < best) {
        best = d;
        at = i;
      } else if (at !== undefined && d > withinM * 2) break;
    }
    if (at === undefined) return undefined;
    from = at + 1;
    return (rows[at] as Fix)[0] / 1000;
  });
}
