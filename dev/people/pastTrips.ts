// What the account that exists from the start has driven: the recorded drives, there and back, over months.
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { RoutePoint } from "../../src/drive/trip/api.ts";
import type { Drive } from "../drives/drive.ts";
import { distanceM } from "../region/geo.ts";
import { adminAt } from "../region/region.ts";

export interface PastTrip {
  km: number;
  startedAtMs: number;
  city: string | null;
  points: Map<number, RoutePoint>;
}

/** In turn, the latest first. */
const WAYS = ["coast", "town", "coast", "highway", "detour", "town", "coast", "coast"];
const SPACING_M = 120;
const HOUR_MS = 3_600_000;
/** From one trip to the one before it. */
const EVERY_MS = 37.4 * HOUR_MS;

/** The way there, an hour's stay and the way back. */
function thereAndBack(name: string): { km: number; points: readonly RoutePoint[] } {
  const { rows }: Drive = JSON.parse(
    readFileSync(join(import.meta.dirname, "../drives", `${name}.json`), "utf8"),
  );
  const points: RoutePoint[] = [];
  let km = 0;
  for (const [ts, lat, lon] of rows) {
    const last = points.at(-1);
    const segmentM = last ? distanceM(last.lat, last.lon, lat, lon) : SPACING_M;
    if (segmentM < SPACING_M) continue;
    if (last) km += segmentM / 1000;
    points.push({ seq: points.length, lat, lon, ts });
  }
  const endMs = rows.at(-1)?.[0] ?? 0;
  const back = points.toReversed().map((point, i) => ({
    ...point,
    seq: points.length + i,
    ts: 2 * endMs - point.ts + HOUR_MS,
  }));
  return { km: 2 * km, points: [...points, ...back] };
}

export function pastTrips(count: number, nowMs: number): PastTrip[] {
  const ways = new Map([...new Set(WAYS)].map((name) => [name, thereAndBack(name)]));
  return Array.from({ length: count }, (_, i) => {
    const { km, points } = ways.get(WAYS[i % WAYS.length] ?? "") ?? { km: 0, points: [] };
    const startedAtMs = nowMs - (i + 1) * EVERY_MS;
    const [first] = points;
    const area = first && adminAt(first.lat, first.lon);
    return {
      km,
      startedAtMs,
      city: (area?.locality ?? area?.district)?.name.ru ?? null,
      points: new Map(points.map((point) => [point.seq, { ...point, ts: startedAtMs + point.ts }])),
    };
  });
}
