// Finds positions as a phone does: late after a subscription, at the asked interval, together in the
// background, and not at all without permission or services. They come from the drive that plays.
import * as v from "valibot";
import { appState } from "./appState";
import { connectReceiver, positionClockMs } from "./browser/drivePlayer";
import { simulatedPermission } from "./browser/permissions";
import { controls, happened, startOption } from "./browser/phone";
import { storedUnder, webStorage } from "./browser/webStorage";
import { build } from "./build";
import { device } from "./device";
import type { Address, Delivery, Location, Position } from "./location.types";

/** A phone needs a moment to find itself; callers rely on nothing coming before they are ready. */
const FIRST_FIX_MS = 3000;
const GIVE_UP_MS = 30_000;
/** So much later than a watch the background task is told the same position, by turns. */
const TASK_LATE_MS = [50, 700, 1500, 300] as const;
/** Positions that were held back come one by one. */
const HELD_APART_MS = 20;
/** How much too early a timer may come. */
const TIMER_MS = 50;
/** Positions to remember for `phone.drive.repeat`. */
const REMEMBERED = 20;

interface LocationControls {
  /** "refuse": off, and the person declines to switch them on. */
  services: "on" | "off" | "refuse";
  /** Positions are marked as made up by another app. */
  mocked: boolean;
  /** Many phones tell no speed and direction, or a speed of 0 while they move. */
  speeds: "told" | "none" | "zero";
  /** How many positions the background task is given at once while the app is not in front. */
  perDelivery: number;
  /** For so many seconds positions are found but told to nobody, and then one right after another. */
  hold(seconds: number): void;
}

const services = startOption("services");
export const locationControls = controls<LocationControls>("location", {
  services: services === "off" || services === "refuse" ? services : "on",
  mocked: false,
  speeds: "told",
  perDelivery: 3,
  hold(seconds) {
    held ??= [];
    setTimeout(release, seconds * 1000);
  },
});

const foreground = simulatedPermission("location");
const background = simulatedPermission("backgroundLocation");

interface Subscriber {
  readonly intervalMs: number;
  readonly sinceMs: number;
  /** The last ones it was told. */
  told: Position[];
  /** Only while the app is in front. */
  readonly isWatch: boolean;
  tell(positions: readonly Position[]): void;
}

const subscribers = new Set<Subscriber>();
const waitingForOne = new Set<(position: Position) => void>();
let newest: Position | null = null;

/** One that fails must not silence the others, nor stop the drive. */
function tell(subscriber: Subscriber, positions: readonly Position[]): void {
  try {
    subscriber.tell(positions);
  } catch (error) {
    queueMicrotask(() => {
      throw error;
    });
  }
}

function isDue({ told, intervalMs, sinceMs, isWatch }: Subscriber, { atMs }: Position): boolean {
  if (positionClockMs() - sinceMs < FIRST_FIX_MS || (isWatch && appState.current() !== "active"))
    return false;
  const last = told.at(-1);
  // A position that is told twice in a recording is told twice here.
  return !last || atMs <= last.atMs || atMs - last.atMs >= intervalMs - TIMER_MS;
}

const SPEEDS: Readonly<Record<LocationControls["speeds"], Partial<Position>>> = {
  told: {},
  none: { speedMs: null, headingDeg: null },
  zero: { speedMs: 0, headingDeg: null },
};

function hear(found: Position): void {
  if (locationControls.services !== "on") return;
  const { mocked, speeds } = locationControls;
  newest = { ...found, ...SPEEDS[speeds], mocked };
  if (held) held.push(newest);
  else pass(newest);
}

/** Those that are held back; null while none is. */
let held: Position[] | null = null;

function release(): void {
  const next = held?.shift();
  if (next) {
    pass(next);
    setTimeout(release, HELD_APART_MS);
  } else held = null;
}

function pass(position: Position): void {
  for (const take of [...waitingForOne]) take(position);
  for (const subscriber of [...subscribers]) {
    if (!subscribers.has(subscriber) || !isDue(subscriber, position)) continue;
    subscriber.told = [...subscriber.told, position].slice(-REMEMBERED);
    tell(subscriber, [position]);
  }
}

connectReceiver({
  hear,
  hearAgain(count) {
    for (const its of [...subscribers]) if (its.told.length) tell(its, its.told.slice(-count));
  },
});

function subscribe(subscriber: Omit<Subscriber, "sinceMs" | "told">): () => void {
  const its: Subscriber = { ...subscriber, sinceMs: positionClockMs(), told: [] };
  subscribers.add(its);
  return () => subscribers.delete(its);
}

function mustBeAllowed(): void {
  if (!foreground.isGranted()) throw new Error("Not authorized to use location services");
}

// The system keeps background updates going without the app: the store holds which tasks have them,
// so that a reloaded page or a second script context is given positions as soon as it defines the task.
const STARTED = "locationUpdates:";
const handlers = new Map<string, (delivery: Delivery) => void>();
const running = new Map<string, () => void>();

function run(task: string): void {
  running.get(task)?.();
  let waiting: Position[] = [];
  let deliveries = 0;
  const end = subscribe({
    isWatch: false,
    intervalMs: Number(webStorage().getItem(STARTED + task)),
    tell(positions) {
      waiting.push(...positions);
      if (appState.current() !== "active" && waiting.length < locationControls.perDelivery) return;
      const delivered = waiting;
      waiting = [];
      setTimeout(
        () => {
          if (webStorage().getItem(STARTED + task) !== null)
            handlers.get(task)?.({ positions: delivered, error: null });
        },
        TASK_LATE_MS[deliveries++ % TASK_LATE_MS.length],
      );
    },
  });
  running.set(task, end);
}

const part = v.nullable(v.string());
const Addresses = v.array(
  v.object({
    name: part,
    street: part,
    streetNumber: part,
    city: part,
    subregion: part,
    region: part,
    isoCountryCode: part,
  }),
);

export const location: Location = {
  foreground,
  background,
  servicesOn: async () => locationControls.services === "on",
  async askServicesOn() {
    happened("asked", { permission: "location services", granted: locationControls.services !== "refuse" });
    if (locationControls.services === "refuse") throw new Error("The person left location services off");
    locationControls.services = "on";
  },
  async lastKnown() {
    mustBeAllowed();
    return newest;
  },
  async current() {
    mustBeAllowed();
    return new Promise((resolve, reject) => {
      const take = (position: Position) => {
        clearTimeout(timer);
        waitingForOne.delete(take);
        resolve(position);
      };
      const timer = setTimeout(() => {
        waitingForOne.delete(take);
        reject(new Error("No position was found"));
      }, GIVE_UP_MS);
      waitingForOne.add(take);
    });
  },
  async watch({ intervalMs }, listener) {
    mustBeAllowed();
    return subscribe({
      isWatch: true,
      intervalMs,
      tell(positions) {
        for (const position of positions) listener(position);
      },
    });
  },
  async reverseGeocode(lat, lon) {
    const query = new URLSearchParams({ lat: `${lat}`, lon: `${lon}`, lang: device.locale().slice(0, 2) });
    try {
      const reply = await fetch(`${build.apiBase}/dev-geo/reverse?${query}`);
      return v.parse(Addresses, await reply.json()) satisfies Address[];
    } catch {
      return [];
    }
  },

  defineTask(task, handler) {
    handlers.set(task, handler);
    if (storedUnder(STARTED).includes(task)) run(task);
  },
  async startUpdates(task, { intervalMs, notification }) {
    mustBeAllowed();
    if (appState.current() !== "active")
      throw new Error("Location updates cannot start while the app is in the background");
    webStorage().setItem(STARTED + task, String(intervalMs));
    run(task);
    happened("location updates", { task, started: true, notification });
  },
  async stopUpdates(task) {
    webStorage().removeItem(STARTED + task);
    running.get(task)?.();
    running.delete(task);
    happened("location updates", { task, started: false });
  },
  updatesStarted: async (task) => webStorage().getItem(STARTED + task) !== null,
};
