// Drives the region's roads the way people do: a little over or under the limit, slower into bends and turns,
// standing at a light. What comes out are the positions that a phone in the car would find.

import { bearingDeg, distanceM, METRES_PER_DEGREE, turnDeg } from "../region/geo.ts";
import type { Chance } from "../region/make/chance.ts";
import * as region from "../region/region.ts";
import type { Fix } from "./drive.ts";

export type Spot = { lat: number; lon: number };

export type Journey = {
  mode: "car" | "walk";
  /** Driven one after the other; more than two make a way round. */
  through: Spot[];
  /** Which way the car faces at first. */
  headingDeg?: number;
  /** Seconds of standing at the n-th turn. */
  waits?: { turn: number; seconds: number }[];
  /** Where the driver is in a hurry: metres from the start, and how much over the limit. */
  hurries?: { fromM: number; toM: number; overKmh: number }[];
  /** High buildings throw the satellites' signal back and forth. */
  isWeak?: boolean;
};

const BRAKE_MS2 = 1.9;
const SPEED_UP_MS2 = 1.5;
/** What passengers put up with sideways. */
const SIDEWAYS_MS2 = 2.1;
const STEP_M = 4;

type Track = { lat: number; lon: number; bearing: number; capMs: number; road: region.Road }[];

function layTrack(plan: Journey, draw: Chance): { track: Track; waits: Map<number, number> } {
  const track: Track = [];
  const turns: number[] = [];
  for (let k = 1; k < plan.through.length; k++) {
    const from = plan.through[k - 1] as Spot;
    const to = plan.through[k] as Spot;
    const last = track[track.length - 1];
    const headingDeg = last?.bearing ?? plan.headingDeg;
    const found = region.route({
      from,
      to,
      mode: plan.mode,
      ...(headingDeg !== undefined && { headingDeg }),
    });
    if (!found) throw new Error(`no road for leg ${k}`);
    const startM = track.length * STEP_M;
    let done = 0;
    let next = 0;
    for (let i = 1; i < found.points.length; i++) {
      const [lat1, lon1] = found.points[i - 1] as [number, number];
      const [lat2, lon2] = found.points[i] as [number, number];
      const len = distanceM(lat1, lon1, lat2, lon2);
      const road = region.roads()[found.roads[i] as number] as region.Road;
      const bearing = bearingDeg(lat1, lon1, lat2, lon2);
      for (; next < done + len; next += STEP_M) {
        const t = (next - done) / len;
        track.push({ lat: lat1 + (lat2 - lat1) * t, lon: lon1 + (lon2 - lon1) * t, bearing, capMs: 0, road });
      }
      done += len;
    }
    for (const m of found.maneuvers) {
      if (m.type === "depart" || m.type === "arrive" || m.type === "merge") continue;
      turns.push(Math.round((startM + m.atM) / STEP_M));
    }
  }

  // The wish: a mood around the limit, and no more than the bend allows.
  let mood = 0;
  track.forEach((p, i) => {
    mood = mood * 0.995 + draw.between(-1, 1) * 0.006;
    const hurry = plan.hurries?.find(({ fromM, toM }) => i * STEP_M >= fromM && i * STEP_M < toM);
    const ownMs = (p.road.limitKmh / 3.6) * (0.95 + mood);
    const carMs = hurry ? (p.road.limitKmh + hurry.overKmh) / 3.6 : ownMs;
    const wish = plan.mode === "walk" ? 1.35 * (1 + mood) : carMs;
    const a = track[Math.max(0, i - 4)] as Track[number];
    const b = track[Math.min(track.length - 1, i + 4)] as Track[number];
    const bend = (Math.abs(turnDeg(a.bearing, b.bearing)) * Math.PI) / 180 / (8 * STEP_M);
    const bendMs = bend > 0.0005 ? Math.max(3.6, Math.sqrt(SIDEWAYS_MS2 / bend)) : 99;
    p.capMs = Math.min(wish, bendMs);
  });
  const waits = new Map<number, number>();
  for (const wait of plan.waits ?? []) {
    const at = Math.max(0, (turns[wait.turn] ?? Number.NaN) - 3);
    const stop = track[at];
    if (!stop) throw new Error(`there is no turn ${wait.turn}`);
    stop.capMs = 0;
    waits.set(at, wait.seconds);
  }
  const last = track[track.length - 1] as Track[number];
  last.capMs = 0;
  for (let i = track.length - 2; i >= 0; i--) {
    const here = track[i] as Track[number];
    const ahead = track[i + 1] as Track[number];
    here.capMs = Math.min(here.capMs, Math.sqrt(ahead.capMs ** 2 + 2 * BRAKE_MS2 * STEP_M));
  }
  return { track, waits };
}

/** About one position a second, and none in a tunnel. */
export function drive(plan: Journey, draw: Chance): Fix[] {
  const { track, waits } = layTrack(plan, draw);
  const rows: Fix[] = [];
  let alongM = 0;
  let speed = 0;
  let drift: [number, number] = [0, 0];
  let heading: number | null = null;
  let lostFor = 0;
  const round = (v: number, digits: number) => Math.round(v * 10 ** digits) / 10 ** digits;
  /** Between the track's points, too: else a slow car would move in jerks. */
  const here = (): Track[number] => {
    const i = Math.min(track.length - 1, Math.floor(alongM / STEP_M));
    const p = track[i] as Track[number];
    const next = track[Math.min(track.length - 1, i + 1)] as Track[number];
    const t = alongM / STEP_M - i;
    return { ...p, lat: p.lat + (next.lat - p.lat) * t, lon: p.lon + (next.lon - p.lon) * t };
  };
  const write = (t: number) => {
    const p = here();
    if (p.road.structure === "tunnel") {
      lostFor++;
      return;
    }
    // After a tunnel the first positions are poor.
    const settling = lostFor > 0 ? 5 : 0;
    if (settling) lostFor = Math.max(0, Math.min(lostFor, 4) - 1);
    const accuracy = plan.isWeak
      ? 55 + 25 * Math.sin(t / 9) * draw.between(0.6, 1)
      : draw.between(3.2, 7) + settling * draw.between(2, 5);
    const swayM = plan.isWeak ? 13 : 0.45 * (1 + settling / 3);
    drift = [drift[0] * 0.9 + draw.between(-swayM, swayM), drift[1] * 0.9 + draw.between(-swayM, swayM)];
    const swing = plan.isWeak ? 14 : 2;
    if (speed > 0.8) heading = (p.bearing + draw.between(-swing, swing) + 360) % 360;
    const metres = 1 / METRES_PER_DEGREE;
    rows.push([
      t * 1000,
      round(p.lat + drift[1] * metres, 6),
      round(p.lon + (drift[0] * metres) / Math.cos((p.lat * Math.PI) / 180), 6),
      round(Math.max(0, speed + (speed > 0.5 ? draw.between(-0.25, 0.25) : 0)), 1),
      heading === null ? null : Math.round(heading) % 360,
      round(accuracy, 0),
    ]);
  };
  let t = 0;
  // A phone lies still for a moment before anybody drives off.
  for (; t < 4; t++) write(t);
  const endM = (track.length - 1) * STEP_M;
  while (alongM < endM - 1.5) {
    for (let part = 0; part < 10; part++) {
      const i = Math.min(track.length - 1, Math.floor(alongM / STEP_M));
      const cap = (track[Math.min(track.length - 1, i + 1)] as Track[number]).capMs;
      speed = Math.max(cap < 0.5 ? 0.5 : 0.8, Math.min(speed + SPEED_UP_MS2 / 10, cap));
      if (speed > cap + 0.01 && cap >= 0.5) speed = cap;
      alongM = Math.min(endM, alongM + speed / 10);
    }
    const at = Math.floor(alongM / STEP_M);
    const due = [...waits].find(([stop]) => at >= stop - 1);
    write(t++);
    if (due) {
      waits.delete(due[0]);
      speed = 0;
      for (let s = 0; s < due[1]; s++) write(t++);
    }
  }
  speed = 0;
  for (let s = 0; s < 4; s++) write(t++);
  return rows;
}
