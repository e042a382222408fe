// Plays recorded drives as a phone's satellite receiver would hear them, one position after another.
// Who gets which of them, and how often, is up to `location.web.ts`.
//
// A drive that is played faster speeds up the time of the whole page. In Node, tests replace the clock and
// play an hour in a moment.
import * as v from "valibot";
import { build } from "../build";
import type { Position } from "../location.types";
import { satelliteMs, setPace } from "./clock";
import { browserFetch, controls, happened, startOption } from "./phone";

/** Milliseconds since the start, latitude, longitude, metres a second, heading in degrees, accuracy in metres. */
const Row = v.tuple([
  v.number(),
  v.number(),
  v.number(),
  v.nullable(v.number()),
  v.nullable(v.number()),
  v.nullable(v.number()),
]);
const DriveFile = v.object({ rows: v.pipe(v.array(Row), v.minLength(1)) });
const text = v.string();
const DriveList = v.array(v.object({ id: text, name: v.object({ ru: text, en: text, th: text }) }));
export type DriveRow = Readonly<v.InferOutput<typeof Row>>;
export interface Drive {
  rows: readonly DriveRow[];
}

/** A phone at rest still finds its position, once a second. */
const AT_REST_MS = 1000;

interface Playing {
  rows: readonly DriveRow[];
  index: number;
  isPaused: boolean;
  timer?: ReturnType<typeof setTimeout>;
}

let playing: Playing | null = null;
let hasSignal = true;
/** When the last position was found. */
let reachedMs = 0;

interface Receiver {
  hear(position: Position): void;
  hearAgain(count: number): void;
}
let receiver: Receiver | null = null;

/** Whoever passes positions on; there is one. */
export function connectReceiver(its: Receiver): void {
  receiver = its;
}

/** The time by which the age of a position counts. */
export const positionClockMs = (): number => Math.max(reachedMs, satelliteMs());

function tell(its: Playing, isMoving: boolean): void {
  const [, lat, lon, speedMs, headingDeg, accuracyM] = rowAt(its, its.index);
  if (!hasSignal) return;
  const speed = isMoving ? speedMs : 0;
  receiver?.hear({ lat, lon, speedMs: speed, headingDeg, accuracyM, atMs: reachedMs, mocked: false });
}

function rowAt({ rows }: Playing, index: number): DriveRow {
  const row = rows[index];
  if (!row) throw new Error(`The drive has no position ${index}`);
  return row;
}

/** Waits for the next position of the drive, or for the next second at rest. */
function goOn(its: Playing): void {
  const isMoving = !its.isPaused && its.index < its.rows.length - 1;
  const passesMs = isMoving ? rowAt(its, its.index + 1)[0] - rowAt(its, its.index)[0] : AT_REST_MS;
  its.timer = setTimeout(
    () => {
      reachedMs += passesMs;
      if (isMoving) its.index += 1;
      if (isMoving && its.index === its.rows.length - 1) happened("drive ended");
      goOn(its);
      tell(its, isMoving);
    },
    reachedMs + passesMs - satelliteMs(),
  );
}

/** Something about the drive changes between two positions. */
function change(next: (its: Playing) => void): void {
  if (!playing) throw new Error("No drive is playing");
  clearTimeout(playing.timer);
  reachedMs = positionClockMs();
  next(playing);
  goOn(playing);
}

function indexAt(rows: readonly DriveRow[], min: number): number {
  const index = rows.findIndex(([atMs]) => atMs >= min * 60_000);
  return index === -1 ? rows.length - 1 : index;
}

async function load(path: string): Promise<unknown> {
  const reply = await browserFetch(`${build.apiBase}/drives/${path}`);
  if (!reply.ok) throw new Error(`No such drive: ${path}`);
  return reply.json();
}

export interface PlayOptions {
  /** How many times as fast as it was driven; 0 stands still at the start. */
  speed?: number;
  fromMin?: number;
}

function setOff({ rows }: Drive, speed: number, fromMin: number): void {
  clearTimeout(playing?.timer);
  reachedMs = positionClockMs();
  hasSignal = true;
  playing = { rows, index: indexAt(rows, fromMin), isPaused: speed === 0 };
  setPace(speed || 1);
  goOn(playing);
  tell(playing, speed !== 0);
}

export const drive = controls("drive", {
  /** A recorded drive by its name, or one made by a test. */
  async play(what: string | Drive, { speed = 1, fromMin = 0 }: PlayOptions = {}): Promise<void> {
    const its = typeof what === "string" ? v.parse(DriveFile, await load(`${what}.json`)) : what;
    happened("drive", { name: typeof what === "string" ? what : "made", speed, fromMin });
    setOff(its, speed, fromMin);
  },
  /** The car stands; the phone goes on finding its position. */
  pause: () =>
    change((its) => {
      its.isPaused = true;
    }),
  resume: () =>
    change((its) => {
      its.isPaused = false;
    }),
  /** How many times as fast as it was driven it goes on from here; 0 pauses. */
  pace: (speed: number) =>
    change((its) => {
      its.isPaused = speed === 0;
      if (speed) setPace(speed);
    }),
  /** Nobody finds a position any more. */
  stop(): void {
    clearTimeout(playing?.timer);
    reachedMs = positionClockMs();
    playing = null;
    setPace(1);
  },
  /** Sets the car down at another minute of the drive, at once. */
  jump: (toMin: number) =>
    change((its) => {
      its.index = indexAt(its.rows, toMin);
    }),
  /** False: the car drives on, but no position is found, as in a tunnel. */
  signal(isThere: boolean): void {
    hasSignal = isThere;
  },
  /** Everybody is told the last positions that they were told once more. */
  repeat: (count = 1) => receiver?.hearAgain(count),
  /** The recorded drives. */
  list: async () => v.parse(DriveList, await load("")),
});

/** Where the car stands before a drive is chosen: on the main street of the region's town. */
const PARKED: Drive = { rows: [[0, 12.577649, 101.901936, 0, 26, 5]] };

const name = startOption("drive");
if (name) {
  void drive.play(name, {
    speed: Number(startOption("speed") ?? 1),
    fromMin: Number(startOption("fromMin") ?? 0),
  });
} else if (typeof document !== "undefined") {
  // Whoever passes positions on is not there yet while this file runs.
  queueMicrotask(() => setOff(PARKED, 0, 0));
}
